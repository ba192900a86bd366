#include "collision/ContactPass.h"

#include <bitset>

#include "collision/CollisionSpace.h"
#include "collision/geometry/Obstacle.h"
#include "events/UncaughtError.h"
#include "objects/GameObject.h"

namespace Orvanta {

using Geometry::Grid;
using Geometry::JustTouching;
using Geometry::Obstacle;

void RunContactPass() {
    Collisions().Contacts.Run();
}

void ContactPass::Run() {
    Update();
    if (std::exchange(_componentsMade, Component::_everMade) != Component::_everMade)
        for (Contact& contact : _contacts) contact.isQuiet = false;
    for (size_t i = 0; i < _contacts.size(); ++i)
        if (!_contacts[i].isQuiet) TellOf(i);
}

const Component* ContactPass::WholeOf(const GameObject& object) {
    for (const Component* component : object.Components())
        if (const Component* whole = component->Whole()) return whole;
    return nullptr;
}

// Returns the topmost object of the Whole() that the object belongs to, or null if it belongs to none.
GameObject* ContactPass::RootOf(GameObject& object) {
    GameObject* root = nullptr;
    const Component* whole = nullptr;
    for (GameObject* each = &object; each; each = each->Parent()) {
        const Component* its = WholeOf(*each);
        if (!its) continue;
        if (whole && its != whole) break;
        root = each;
        whole = its;
    }
    return root;
}

void ContactPass::FindMeetings() {
    CollisionSpace& space = Collisions();
    Grid& grid = space.Grid();
    _meetings.clear();
    for (const Ref<Collider>& moved : space.Moved()) {
        if (!moved || moved->_place == Collider::Nowhere) continue;
        Collider& self = *moved;
        const Grid::Placed& place = grid[self._place];
        grid.Visit(place.shape.Outer().Grown(-JustTouching), self.Object().GetLayer().Met(),
            [&](const Grid::Placed& there) {
                Collider& other = *there.collider;
                if (&other.Object() == &self.Object() || self.Ignores(other)) return;
                // Movers are notified of solid colliders by OnMoverHit instead.
                if (!place.trigger && !there.trigger && (self.IsMover() || other.IsMover())) return;
                if (Obstacle(there.shape, place.shape).GapAt({}).distance > -JustTouching) return;
                Collider* older = &self;
                Collider* younger = &other;
                if (older->_order > younger->_order) std::swap(older, younger);
                _meetings.push_back({uint64_t(older->_order) << 32 | younger->_order,
                    {{older, nullptr}, {younger, nullptr}}});
            });
    }
    // Two colliders that have both moved were found twice.
    std::sort(_meetings.begin(), _meetings.end());
    const auto isSame = [](const Contact& a, const Contact& b) { return a.order == b.order; };
    _meetings.erase(std::unique(_meetings.begin(), _meetings.end(), isSame), _meetings.end());
}

void ContactPass::Update() {
    FindMeetings();

    // Most contacts are between colliders that haven't moved. The bitset rules these out without reading the
    // colliders.
    std::vector<Ref<Collider>>& moved = Collisions().Moved();
    std::bitset<4096> mayHaveMoved;
    for (const Ref<Collider>& collider : moved)
        if (collider) mayHaveMoved.set(collider->_order % mayHaveMoved.size());
    for (Contact& contact : _contacts) {
        const uint64_t older = contact.order >> 32, younger = uint32_t(contact.order);
        if (!mayHaveMoved[older % mayHaveMoved.size()] && !mayHaveMoved[younger % mayHaveMoved.size()])
            continue;
        if (contact.isOver ||
            (!contact.sides[0].collider->_awaitsPass && !contact.sides[1].collider->_awaitsPass))
            continue;
        contact.lasts = std::binary_search(_meetings.begin(), _meetings.end(), contact);
        contact.isQuiet = false;
    }
    for (const Ref<Collider>& collider : moved)
        if (collider) collider->_awaitsPass = false;
    moved.clear();

    std::erase_if(_contacts, [](const Contact& contact) { return contact.isOver; });
    const size_t known = _contacts.size();
    for (const Contact& meeting : _meetings) {
        if (std::binary_search(_contacts.begin(), _contacts.begin() + ptrdiff_t(known), meeting)) continue;
        _contacts.push_back(meeting);
        for (Side& side : _contacts.back().sides) {
            side.root = RootOf(side.collider->Object());
            ++side.collider->_contacts;
        }
    }
    std::inplace_merge(_contacts.begin(), _contacts.begin() + ptrdiff_t(known), _contacts.end());
}

void ContactPass::TellOf(size_t index) {
    // Listeners can end contacts, but the list changes only between passes, so the index stays valid.
    bool isQuiet = true;
    for (const int side : {0, 1}) {
        const Contact& contact = _contacts[index];
        if (contact.isOver) return;
        const bool knows = contact.sides[side].knows;
        if (!contact.lasts) {
            if (knows) TellSide(index, side, &Component::OnTriggerExit);
        } else if (!knows) {
            TellSide(index, side, &Component::OnTriggerEnter);
            isQuiet = false;
        } else {
            isQuiet &= !TellSide(index, side, &Component::OnTriggerStay);
        }
    }
    _contacts[index].isQuiet = isQuiet;
    if (!_contacts[index].lasts) End(_contacts[index]);
}

bool ContactPass::TellSide(size_t index, int side, Step step) {
    Collider& self = *_contacts[index].sides[side].collider;
    Collider& other = *_contacts[index].sides[1 - side].collider;
    const bool isExit = step == &Component::OnTriggerExit, isStay = step == &Component::OnTriggerStay;
    const auto silent = [&] { return !isExit && !(self._isOn && other._isOn); };
    if (silent()) return true;
    _contacts[index].sides[side].knows = !isExit;

    const size_t first = _listeners.size();  // not 0 if a listener has caused this call
    bool isHeard = false;
    for (GameObject* object = &self.Object(); object; object = object->Parent()) {
        for (Component* component : object->Components()) {
            if (isStay && !component->_hearsStays) continue;
            isHeard = true;
            if (component->_created && component->_enabled) _listeners.push_back(component);
        }
        if (object == _contacts[index].sides[side].root) break;
    }
    for (size_t i = first; i < _listeners.size() && !silent(); ++i) {
        Component* listener = _listeners[i].Get();
        if (!listener) continue;
        try {
            (listener->*step)(other);
        } catch (...) {
            LogUncaught(listener->ClassName(), listener->Object().Name());
        }
    }
    _listeners.resize(first);
    return isHeard;
}

void ContactPass::Leave(Collider& collider) {
    for (size_t i = 0; i < _contacts.size(); ++i) {
        Contact& contact = _contacts[i];
        if (contact.isOver ||
            (contact.sides[0].collider != &collider && contact.sides[1].collider != &collider))
            continue;
        contact.lasts = false;
        TellOf(i);
    }
}

void ContactPass::End(Contact& contact) {
    if (contact.isOver) return;
    contact.isOver = true;
    for (const Side& side : contact.sides) --side.collider->_contacts;
}

}  // namespace Orvanta
