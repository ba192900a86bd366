#include "collision/ContactPass.h"

#include <bitset>

#include "collision/CollisionSpace.h"
#include "collision/geometry/Obstacle.h"
#include "events/UncaughtError.h"
#include "objects/GameObject.h"

namespace Orvanta {

using Geometry::GapBetween;
using Geometry::Grid;
using Geometry::TouchTolerance;

namespace {

// Returns whether the objects of two colliders are notified when the colliders overlap.
bool CanBeInContact(const Grid::Entry& a, const Grid::Entry& b) {
    if (&a.collider->Object() == &b.collider->Object() || a.collider->Ignores(*b.collider)) return false;
    // Movers are notified of solid colliders by OnMoverHit instead.
    const bool areSolid = !a.isTrigger && !b.isTrigger;
    return !areSolid || (!a.collider->IsMover() && !b.collider->IsMover());
}

}  // namespace

void RunContactPass() {
    Collisions().Contacts.Run();
}

void ContactPass::Run() {
    UpdateContacts();
    const bool hasNewComponents = _knownComponents != Component::_createdCount;
    _knownComponents = Component::_createdCount;
    if (hasNewComponents)  // they may implement OnTriggerStay
        for (Contact& contact : _contacts) contact.needsNotification = true;
    for (size_t i = 0; i < _contacts.size(); ++i)
        if (_contacts[i].needsNotification) Notify(i);
}

// Several objects can form a contact group, such as a networked runner and its children. The group is
// identified by one component, here the runner's NetworkObject. Returns this component, or null if no
// component of the object belongs to a group.
const Component* ContactPass::ContactGroupOf(const GameObject& object) {
    for (const Component* component : object.Components())
        if (const Component* group = component->ContactGroup()) return group;
    return nullptr;
}

// The contacts of an object are passed on to its parents, but not beyond its contact group. For example, a
// contact of a runner's child "Model/Hand" is passed on to the runner, but to no object above the runner.
// Returns the topmost object of the group, or null if the object belongs to no group.
GameObject* ContactPass::TopmostOfContactGroup(GameObject& object) {
    GameObject* topmost = nullptr;
    const Component* group = nullptr;  // identified by a component, such as the runner's NetworkObject
    for (GameObject* current = &object; current; current = current->Parent()) {
        const Component* currentGroup = ContactGroupOf(*current);
        if (!currentGroup) continue;  // it belongs to the group of the next parent that has one
        if (!group) group = currentGroup;
        const bool isInOtherGroup = currentGroup != group;
        if (isInOtherGroup) break;
        topmost = current;  // so far, because a parent may belong to the same group
    }
    return topmost;
}

ContactPass::Contact ContactPass::MakeContact(Collider& a, Collider& b) {
    const bool isAOlder = a.CreationNumber() < b.CreationNumber();
    Collider& older = isAOlder ? a : b;
    Collider& younger = isAOlder ? b : a;
    const uint64_t key = uint64_t(older.CreationNumber()) << 32 | younger.CreationNumber();
    return {key, {{&older, nullptr}, {&younger, nullptr}}};
}

// Finds all overlaps of the colliders that have changed since the last pass.
void ContactPass::FindOverlaps() {
    CollisionSpace& space = Collisions();
    Grid& grid = space.Grid();
    _overlaps.clear();
    for (const Ref<Collider>& changed : space.ChangedSinceContactPass()) {
        if (!changed || !changed->IsInGrid()) continue;
        const Grid::Entry& entry = grid[changed->_gridId];
        const auto addIfOverlapping = [&](const Grid::Entry& other) {
            if (!CanBeInContact(entry, other)) return;
            const double gap = GapBetween(other.shape, entry.shape).distance;
            if (gap <= -TouchTolerance) _overlaps.push_back(MakeContact(*entry.collider, *other.collider));
        };
        // Smaller overlaps than TouchTolerance don't count, so don't search at the border of the collider.
        const Geometry::Area area = entry.shape.BoundingBox().Shrunk(TouchTolerance);
        grid.Visit(area, changed->Object().GetLayer().CollidingLayers(), addIfOverlapping);
    }
    // If both colliders of an overlap have changed, the loop has found the overlap twice. Remove the
    // duplicates.
    std::sort(_overlaps.begin(), _overlaps.end());
    const auto isSame = [](const Contact& a, const Contact& b) { return a.key == b.key; };
    _overlaps.erase(std::unique(_overlaps.begin(), _overlaps.end(), isSame), _overlaps.end());
}

void ContactPass::UpdateContacts() {
    FindOverlaps();
    UpdateChangedContacts();
    std::vector<Ref<Collider>>& changed = Collisions().ChangedSinceContactPass();
    for (const Ref<Collider>& collider : changed)
        if (collider) collider->_isChangedSinceContactPass = false;
    changed.clear();
    std::erase_if(_contacts, [](const Contact& contact) { return contact.hasEnded; });
    AddNewContacts();
}

// Checks the known contacts of changed colliders: do the two colliders still overlap?
void ContactPass::UpdateChangedContacts() {
    // Most contacts are between colliders that haven't changed, and it would be slow to read the colliders of
    // them all. So mayHaveChanged only looks at a bit for each CreationNumber, and rules out nearly all of
    // these contacts. Several numbers share a bit, so hasChanged then reads the colliders of the others.
    std::bitset<4096> changedNumbers;
    for (const Ref<Collider>& collider : Collisions().ChangedSinceContactPass())
        if (collider) changedNumbers.set(collider->CreationNumber() % changedNumbers.size());
    const auto mayHaveChanged = [&](const Contact& contact) {
        return changedNumbers[contact.OlderCreationNumber() % changedNumbers.size()] ||
               changedNumbers[contact.YoungerCreationNumber() % changedNumbers.size()];
    };
    const auto hasChanged = [](const Contact& contact) {
        return contact.sides[0].collider->_isChangedSinceContactPass ||
               contact.sides[1].collider->_isChangedSinceContactPass;
    };
    for (Contact& contact : _contacts) {
        if (!mayHaveChanged(contact) || contact.hasEnded || !hasChanged(contact)) continue;
        contact.isTouching = std::binary_search(_overlaps.begin(), _overlaps.end(), contact);
        contact.needsNotification = true;
    }
}

void ContactPass::AddNewContacts() {
    const ptrdiff_t knownCount = ptrdiff_t(_contacts.size());  // only these are sorted until the merge below
    for (const Contact& overlap : _overlaps) {
        const bool isKnown = std::binary_search(_contacts.begin(), _contacts.begin() + knownCount, overlap);
        if (isKnown) continue;
        _contacts.push_back(overlap);
        for (Side& side : _contacts.back().sides) {
            side.topmostToNotify = TopmostOfContactGroup(side.collider->Object());
            ++side.collider->_contactCount;
        }
    }
    // Both parts of the list are sorted: the known contacts, and the new ones, which have the order of
    // _overlaps.
    std::inplace_merge(_contacts.begin(), _contacts.begin() + knownCount, _contacts.end());
}

// Notifies the objects of both colliders, and ends the contact if the colliders don't overlap any more.
void ContactPass::Notify(size_t contactIndex) {
    bool needsNextPass = false;
    for (const int sideIndex : {0, 1}) {
        const Contact& contact = _contacts[contactIndex];
        if (contact.hasEnded) return;  // a listener has ended it, for example by destroying an object
        const Side& side = contact.sides[sideIndex];
        if (!contact.isTouching) {
            if (side.hasEntered) NotifySide(contactIndex, sideIndex, &Component::OnTriggerExit);
        } else if (!side.hasEntered) {
            NotifySide(contactIndex, sideIndex, &Component::OnTriggerEnter);
            needsNextPass = true;  // the next pass may have to call OnTriggerStay
        } else if (NeedsTriggerStay(side)) {
            NotifySide(contactIndex, sideIndex, &Component::OnTriggerStay);
            needsNextPass = true;
        }
    }
    _contacts[contactIndex].needsNotification = needsNextPass;
    if (!_contacts[contactIndex].isTouching) EndContact(_contacts[contactIndex]);
}

GameObject* ContactPass::Side::NotifiedParentOf(const GameObject& object) const {
    return &object == topmostToNotify ? nullptr : object.Parent();
}

// Returns whether a component on this side implements OnTriggerStay. Disabled components count too, since
// they may be enabled later.
bool ContactPass::NeedsTriggerStay(const Side& side) {
    for (GameObject* object = &side.collider->Object(); object; object = side.NotifiedParentOf(*object))
        for (const Component* component : object->Components())
            if (component->_needsTriggerStay) return true;
    return false;
}

// Calls the callback of the components on one side of a contact. The side is 0 or 1.
void ContactPass::NotifySide(size_t contactIndex, int sideIndex, Callback callback) {
    // Listeners may destroy these colliders, but their memory is kept until the end of the frame.
    Collider& self = *_contacts[contactIndex].sides[sideIndex].collider;
    Collider& other = *_contacts[contactIndex].sides[1 - sideIndex].collider;
    const bool isExit = callback == &Component::OnTriggerExit;
    // Enter and Stay are only called while both colliders are active. Check this before each call, because
    // listeners may disable one of them.
    const auto mayNotify = [&] { return isExit || (self._isActive && other._isActive); };
    if (!mayNotify()) return;
    _contacts[contactIndex].sides[sideIndex].hasEntered = !isExit;

    // _listeners is a stack: a listener can cause another call of this function, for example by destroying an
    // object. That call adds its own listeners at the end, and removes them again.
    const size_t firstListener = _listeners.size();
    CollectListeners(_contacts[contactIndex].sides[sideIndex], callback);
    for (size_t i = firstListener; i < _listeners.size() && mayNotify(); ++i) {
        Component* listener = _listeners[i].Get();
        if (!listener) continue;
        try {
            (listener->*callback)(other);
        } catch (...) {
            LogUncaught(listener->ClassName(), listener->Object().Name());
        }
    }
    _listeners.resize(firstListener);
}

// Appends to _listeners the components on this side whose callback must be called.
void ContactPass::CollectListeners(const Side& side, Callback callback) {
    const bool isStay = callback == &Component::OnTriggerStay;
    for (GameObject* object = &side.collider->Object(); object; object = side.NotifiedParentOf(*object))
        for (Component* component : object->Components()) {
            const bool needsCallback = !isStay || component->_needsTriggerStay;
            if (needsCallback && component->_created && component->_enabled) _listeners.push_back(component);
        }
}

void ContactPass::EndContactsOf(Collider& collider) {
    for (size_t i = 0; i < _contacts.size(); ++i) {
        if (_contacts[i].hasEnded || !_contacts[i].Involves(collider)) continue;
        _contacts[i].isTouching = false;
        Notify(i);
    }
}

void ContactPass::EndContact(Contact& contact) {
    if (contact.hasEnded) return;
    contact.hasEnded = true;
    for (const Side& side : contact.sides) --side.collider->_contactCount;
}

}  // namespace Orvanta
