/*
 * Keeps objects findable by id and calls their behaviours in a fixed order, even while those calls
 * add or remove objects. New behaviours wait in a second list, and removed ones are only set to
 * null, until the next Tick or Render brings the main list up to date. So Tick and Render must not
 * be called from within a behaviour's call, as that would change the list during the loop.
 */
#include "network/session/ObjectTable.h"

#include "events/UncaughtError.h"
#include "network/NetworkBehaviour.h"
#include "objects/GameObject.h"

namespace Orvanta {

namespace {
bool HasLowerId(const NetworkObject* a, const NetworkObject* b) {
    return a->Id() < b->Id();
}
}  // namespace

void ObjectTable::Add(NetworkObject& object) {
    _byId[object.Id()] = &object;
    _objects.insert(std::upper_bound(_objects.begin(), _objects.end(), &object, HasLowerId), &object);
    StartTicking(object);
}

// Whether the object ticks here is copied into the entries. If that changes later, StopTicking and
// StartTicking must be called again.
void ObjectTable::StartTicking(const NetworkObject& object) {
    for (size_t i = 0; i < object.Behaviours().size(); ++i) {
        NetworkBehaviour* behaviour = object.Behaviours()[i];
        _added.push_back({.tickOrder = behaviour->TickOrder(),
            .objectId = object.Id(),
            .behaviourIndex = i,
            .behaviour = behaviour,
            .ticks = object.TicksHere()});
    }
}

void ObjectTable::Remove(NetworkObject& object) {
    // Does nothing if the id is unknown or now belongs to another object.
    if (Find(object.Id()) != &object) return;
    _byId.erase(object.Id());
    std::erase(_objects, &object);
    StopTicking(object);
}

void ObjectTable::StopTicking(const NetworkObject& object) {
    // Entries in _added can be erased at once, because ForEachBehaviour doesn't loop over them.
    std::erase_if(_added, [&](const Entry& entry) { return entry.objectId == object.Id(); });
    // ForEachBehaviour may be running, so the entries stay in the list until the next Tick or Render.
    for (Entry& entry : _behaviours)
        if (entry.objectId == object.Id()) entry.behaviour = nullptr;
    _hasRemoved = true;
}

NetworkObject* ObjectTable::Find(NetworkId id) const {
    const auto found = _byId.find(id);
    return found == _byId.end() ? nullptr : found->second;
}

void ObjectTable::ApplyAddedAndRemoved() {
    if (_hasRemoved) std::erase_if(_behaviours, [](const Entry& entry) { return !entry.behaviour; });
    _hasRemoved = false;
    // Sorted by tick order, then object id, then index: (0, 7, 1) runs before (0, 9, 0), and both
    // run after (-1, 12, 0).
    for (const Entry& entry : _added)
        _behaviours.insert(std::upper_bound(_behaviours.begin(), _behaviours.end(), entry), entry);
    _added.clear();
}

template <class Function>
void ObjectTable::ForEachBehaviour(const Function& function) {
    // The function may add and remove behaviours. This doesn't change the list until the next Tick or Render,
    // but the entry of a removed behaviour is set to null at once.
    for (const Entry& entry : _behaviours) {
        if (!entry.behaviour) continue;
        try {
            function(entry);
        } catch (...) {
            // `entry` refers to the element in the list, so it shows a removal made during the
            // call. The behaviour may then be destroyed, so its name can't be read.
            const bool hasRemovedItself = !entry.behaviour;
            if (hasRemovedItself)
                LogUncaught("a networked behaviour");
            else
                LogUncaught(entry.behaviour->ClassName(), entry.behaviour->Object().Name());
        }
    }
}

void ObjectTable::Tick() {
    ApplyAddedAndRemoved();
    ForEachBehaviour([](const Entry& entry) {
        if (entry.ticks) entry.behaviour->Tick();
    });
}

// Leaves added behaviours waiting, so that one added during Tick doesn't get AfterTick before its
// own first Tick. This needs AfterTick to follow Tick with no Render in between.
void ObjectTable::AfterTick() {
    ForEachBehaviour([](const Entry& entry) {
        if (entry.ticks) entry.behaviour->AfterTick();
    });
}

void ObjectTable::Render() {
    ApplyAddedAndRemoved();
    ForEachBehaviour([](const Entry& entry) { entry.behaviour->Render(); });
}

}  // namespace Orvanta
