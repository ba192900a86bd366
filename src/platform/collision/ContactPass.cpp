#include "collision/ContactPass.h"

#include "collision/CollisionSpace.h"
#include "collision/geometry/Obstacle.h"
#include "core/Log.h"
#include "network/NetworkBehaviour.h"
#include "objects/GameObject.h"
#include "tasks/TaskLoop.h"

namespace Orvanta {

using Geometry::Grid;
using Geometry::JustTouching;
using Geometry::Obstacle;

namespace {

// What hangs on a runner tells the runner nothing if it is a networked object of its own.
GameObject* RootOf(GameObject& object) {
    GameObject* root = &object;
    while (root->Parent() && !root->Get<NetworkBehaviour>()) root = root->Parent();
    return root;
}

}  // namespace

void RunContactPass() {
    CollisionSpace& space = Collisions();
    space.MoveBodies();
    space.Contacts.Run(ContactPass::Tell::All);
    Tasks().ResumeAfterContacts();
}

void RefreshContacts() {
    Collisions().Contacts.Run(ContactPass::Tell::Changes);
}

void ContactPass::Run(Tell what) {
    if (_telling > 0) {
        _again = true;  // somebody who was told of a contact asks for news of others
        return;
    }
    ++_telling;
    do {
        _again = false;
        Update();
        for (size_t i = 0; i < _contacts.size(); ++i) TellOf(i, what);
        what = Tell::Changes;
    } while (_again);
    --_telling;
}

void ContactPass::FindMeetings() {
    CollisionSpace& space = Collisions();
    Grid& grid = space.Grid();
    _meetings.clear();
    for (const Ref<Collider>& moved : space.Moved()) {
        if (!moved || moved->_place == Collider::Nowhere) continue;
        Collider& self = *moved;
        const Grid::Placed place = grid[self._place];
        grid.Visit(place.shape.Outer().Grown(-JustTouching), space.Matrix.MetBy(self.Object().GetLayer()),
            [&](const Grid::Placed& there) {
                Collider& other = *there.collider;
                if (&other.Object() == &self.Object() || self.Ignores(other)) return;
                // Movers stop at solids and are told so in their own way.
                if (!place.trigger && !there.trigger && (self.IsMover() || other.IsMover())) return;
                if (Obstacle(there.shape, place.shape).GapAt({}).distance > -JustTouching) return;
                Collider* older = &self;
                Collider* younger = &other;
                if (older->_order > younger->_order) std::swap(older, younger);
                _meetings.push_back({uint64_t(older->_order) << 32 | younger->_order,
                    {{older, nullptr}, {younger, nullptr}}});
            });
    }
    std::sort(_meetings.begin(), _meetings.end(),
        [](const Contact& a, const Contact& b) { return a.order < b.order; });
}

void ContactPass::Update() {
    FindMeetings();
    std::swap(_contacts, _before);
    _contacts.clear();

    auto meeting = _meetings.begin();
    const auto addMeetingsBefore = [&](uint64_t order) {
        for (; meeting != _meetings.end() && meeting->order < order; ++meeting) {
            if (!_contacts.empty() && _contacts.back().order == meeting->order) continue;  // both had moved
            _contacts.push_back(*meeting);
            for (Side& side : _contacts.back().sides) {
                side.root = RootOf(side.collider->Object());
                ++side.collider->_contacts;
            }
        }
    };
    for (Contact& contact : _before) {
        if (contact.isOver) continue;
        addMeetingsBefore(contact.order);
        const bool met = meeting != _meetings.end() && meeting->order == contact.order;
        const auto rests = [](const Side& side) {
            return side.collider->_place != Collider::Nowhere && !side.collider->_awaitsPass;
        };
        contact.lasts = met || (rests(contact.sides[0]) && rests(contact.sides[1]));
        _contacts.push_back(contact);
    }
    addMeetingsBefore(~uint64_t());

    std::vector<Ref<Collider>>& moved = Collisions().Moved();
    for (const Ref<Collider>& collider : moved)
        if (collider) collider->_awaitsPass = false;
    moved.clear();
}

void ContactPass::TellOf(size_t index, Tell what) {
    // Leaving a contact alone while others are told keeps its index, but who is told may end it.
    const bool wasEarly = std::exchange(_contacts[index].isEarly, false);
    for (const int side : {0, 1}) {
        Contact& contact = _contacts[index];
        if (contact.isOver) return;
        const bool knows = contact.sides[side].knows;
        if (!contact.lasts) {
            if (knows) TellSide(index, side, &Component::OnTriggerExit);
        } else if (!knows) {
            contact.isEarly = what == Tell::Changes;
            TellSide(index, side, &Component::OnTriggerEnter);
        } else if (what == Tell::All && !wasEarly) {
            TellSide(index, side, &Component::OnTriggerStay);
        }
    }
    if (!_contacts[index].lasts) End(_contacts[index]);
}

void ContactPass::TellSide(size_t index, int side, Step step) {
    Collider& self = *_contacts[index].sides[side].collider;
    Collider& other = *_contacts[index].sides[1 - side].collider;
    const bool isExit = step == &Component::OnTriggerExit;
    const auto silent = [&] { return !isExit && !(self._isOn && other._isOn); };
    if (silent()) return;
    _contacts[index].sides[side].knows = !isExit;

    const size_t first = _listeners.size();  // who is told may cause others to be told first
    for (GameObject* object = &self.Object(); object; object = object->Parent()) {
        for (Component* component : object->Components())
            if (component->_created && component->_enabled) _listeners.push_back(component);
        if (object == _contacts[index].sides[side].root) break;
    }
    self.Pin();
    other.Pin();
    for (size_t i = first; i < _listeners.size() && !silent(); ++i) {
        const Ref<Component> listener = _listeners[i];
        if (!listener) continue;
        try {
            ((*listener).*step)(other);
        } catch (...) {
            LogCurrentException("a component of " + listener->Object().Name() + " failed in a contact");
        }
    }
    _listeners.resize(first);
    self.Unpin();
    other.Unpin();
}

void ContactPass::Leave(Collider& collider) {
    ++_telling;
    for (size_t i = 0; i < _contacts.size(); ++i) {
        Contact& contact = _contacts[i];
        if (contact.isOver ||
            (contact.sides[0].collider != &collider && contact.sides[1].collider != &collider))
            continue;
        contact.lasts = false;
        TellOf(i, Tell::Changes);
    }
    if (--_telling == 0 && _again) Run(Tell::Changes);
}

void ContactPass::End(Contact& contact) {
    if (contact.isOver) return;
    contact.isOver = true;
    for (const Side& side : contact.sides) --side.collider->_contacts;
}

}  // namespace Orvanta
