#include "collision/ContactPass.h"

#include <bitset>

#include "collision/CollisionSpace.h"
#include "collision/geometry/Obstacle.h"
#include "events/UncaughtError.h"
#include "objects/GameObject.h"

namespace Orvanta {

using Geometry::Grid;
using Geometry::Obstacle;
using Geometry::TouchTolerance;

void RunContactPass() {
    Collisions().Contacts.Run();
}

void ContactPass::Run() {
    UpdateContacts();
    const bool hasNewComponents = _knownComponents != Component::_createdCount;
    _knownComponents = Component::_createdCount;
    if (hasNewComponents)
        for (Contact& contact : _contacts) contact.isQuiet = false;
    for (size_t i = 0; i < _contacts.size(); ++i)
        if (!_contacts[i].isQuiet) Notify(i);
}

const Component* ContactPass::ContactGroupOf(const GameObject& object) {
    for (const Component* component : object.Components())
        if (const Component* group = component->ContactGroup()) return group;
    return nullptr;
}

// Returns the topmost object of the contact group that the object belongs to, or null if it belongs to none.
GameObject* ContactPass::TopmostOfContactGroup(GameObject& object) {
    GameObject* topmost = nullptr;
    const Component* group = nullptr;
    for (GameObject* each = &object; each; each = each->Parent()) {
        const Component* groupOfEach = ContactGroupOf(*each);
        if (!groupOfEach) continue;
        if (group && groupOfEach != group) break;
        topmost = each;
        group = groupOfEach;
    }
    return topmost;
}

void ContactPass::FindOverlaps() {
    CollisionSpace& space = Collisions();
    Grid& grid = space.Grid();
    _overlaps.clear();
    for (const Ref<Collider>& changed : space.ChangedSincePass()) {
        if (!changed || !changed->IsInGrid()) continue;
        Collider& self = *changed;
        const Grid::Entry& entry = grid[self._gridId];
        const auto visit = [&](const Grid::Entry& otherEntry) {
            Collider& other = *otherEntry.collider;
            if (&other.Object() == &self.Object() || self.Ignores(other)) return;
            // Movers are notified of solid colliders by OnMoverHit instead.
            const bool areSolid = !entry.isTrigger && !otherEntry.isTrigger;
            if (areSolid && (self.IsMover() || other.IsMover())) return;
            if (Obstacle(otherEntry.shape, entry.shape).GapAt({}).distance > -TouchTolerance) return;
            Collider* older = &self;
            Collider* younger = &other;
            if (older->CreationNumber() > younger->CreationNumber()) std::swap(older, younger);
            const uint64_t key = uint64_t(older->CreationNumber()) << 32 | younger->CreationNumber();
            _overlaps.push_back({key, {{older, nullptr}, {younger, nullptr}}});
        };
        grid.Visit(entry.shape.BoundingBox().Grown(-TouchTolerance),
            self.Object().GetLayer().CollidingLayers(), visit);
    }
    // Two colliders that have both moved were found twice.
    std::sort(_overlaps.begin(), _overlaps.end());
    const auto isSame = [](const Contact& a, const Contact& b) { return a.key == b.key; };
    _overlaps.erase(std::unique(_overlaps.begin(), _overlaps.end(), isSame), _overlaps.end());
}

void ContactPass::UpdateContacts() {
    FindOverlaps();
    UpdateChangedContacts();
    std::vector<Ref<Collider>>& changed = Collisions().ChangedSincePass();
    for (const Ref<Collider>& collider : changed)
        if (collider) collider->_isChangedSincePass = false;
    changed.clear();
    std::erase_if(_contacts, [](const Contact& contact) { return contact.hasEnded; });
    AddNewContacts();
}

void ContactPass::UpdateChangedContacts() {
    // Most contacts are between colliders that haven't moved. The bitset rules these out without reading the
    // colliders.
    std::bitset<4096> mayHaveChanged;
    for (const Ref<Collider>& collider : Collisions().ChangedSincePass())
        if (collider) mayHaveChanged.set(collider->CreationNumber() % mayHaveChanged.size());
    for (Contact& contact : _contacts) {
        const uint64_t older = contact.key >> 32, younger = uint32_t(contact.key);
        if (!mayHaveChanged[older % mayHaveChanged.size()] &&
            !mayHaveChanged[younger % mayHaveChanged.size()])
            continue;
        if (contact.hasEnded || (!contact.sides[0].collider->_isChangedSincePass &&
                                    !contact.sides[1].collider->_isChangedSincePass))
            continue;
        contact.isTouching = std::binary_search(_overlaps.begin(), _overlaps.end(), contact);
        contact.isQuiet = false;
    }
}

void ContactPass::AddNewContacts() {
    const ptrdiff_t knownContacts = ptrdiff_t(_contacts.size());
    for (const Contact& overlap : _overlaps) {
        if (std::binary_search(_contacts.begin(), _contacts.begin() + knownContacts, overlap)) continue;
        _contacts.push_back(overlap);
        for (Side& side : _contacts.back().sides) {
            side.topmostNotified = TopmostOfContactGroup(side.collider->Object());
            ++side.collider->_contactCount;
        }
    }
    std::inplace_merge(_contacts.begin(), _contacts.begin() + knownContacts, _contacts.end());
}

void ContactPass::Notify(size_t contactIndex) {
    // Listeners can end contacts, but the list changes only between passes, so the index stays valid.
    bool isQuiet = true;
    for (const int side : {0, 1}) {
        const Contact& contact = _contacts[contactIndex];
        if (contact.hasEnded) return;
        const bool hasEntered = contact.sides[side].hasEntered;
        if (!contact.isTouching) {
            if (hasEntered) NotifySide(contactIndex, side, &Component::OnTriggerExit);
        } else if (!hasEntered) {
            NotifySide(contactIndex, side, &Component::OnTriggerEnter);
            isQuiet = false;
        } else {
            const bool needsStay = NotifySide(contactIndex, side, &Component::OnTriggerStay);
            isQuiet = isQuiet && !needsStay;
        }
    }
    _contacts[contactIndex].isQuiet = isQuiet;
    if (!_contacts[contactIndex].isTouching) End(_contacts[contactIndex]);
}

bool ContactPass::NotifySide(size_t contactIndex, int side, Callback callback) {
    Collider& self = *_contacts[contactIndex].sides[side].collider;
    Collider& other = *_contacts[contactIndex].sides[1 - side].collider;
    const bool isExit = callback == &Component::OnTriggerExit;
    const auto isSuppressed = [&] { return !isExit && !(self._isActive && other._isActive); };
    if (isSuppressed()) return true;
    _contacts[contactIndex].sides[side].hasEntered = !isExit;

    const size_t first = _listeners.size();  // not 0 if a listener has caused this call
    const bool isNeeded = CollectListeners(_contacts[contactIndex].sides[side], callback);
    for (size_t i = first; i < _listeners.size() && !isSuppressed(); ++i) {
        Component* listener = _listeners[i].Get();
        if (!listener) continue;
        try {
            (listener->*callback)(other);
        } catch (...) {
            LogUncaught(listener->ClassName(), listener->Object().Name());
        }
    }
    _listeners.resize(first);
    return isNeeded;
}

bool ContactPass::CollectListeners(const Side& side, Callback callback) {
    const bool isStay = callback == &Component::OnTriggerStay;
    bool isNeeded = false;
    for (GameObject* object = &side.collider->Object(); object; object = object->Parent()) {
        for (Component* component : object->Components()) {
            if (isStay && !component->_needsTriggerStay) continue;
            isNeeded = true;
            if (component->_created && component->_enabled) _listeners.push_back(component);
        }
        if (object == side.topmostNotified) break;
    }
    return isNeeded;
}

void ContactPass::EndContactsOf(Collider& collider) {
    for (size_t i = 0; i < _contacts.size(); ++i) {
        if (_contacts[i].hasEnded || !_contacts[i].Involves(collider)) continue;
        _contacts[i].isTouching = false;
        Notify(i);
    }
}

void ContactPass::End(Contact& contact) {
    if (contact.hasEnded) return;
    contact.hasEnded = true;
    for (const Side& side : contact.sides) --side.collider->_contactCount;
}

}  // namespace Orvanta
