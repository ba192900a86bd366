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
    if (Find(object.Id()) != &object) return;
    _byId.erase(object.Id());
    std::erase(_objects, &object);
    StopTicking(object);
}

void ObjectTable::StopTicking(const NetworkObject& object) {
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
    for (const Entry& entry : _added)
        _behaviours.insert(std::upper_bound(_behaviours.begin(), _behaviours.end(), entry), entry);
    _added.clear();
}

template <class Function>
void ObjectTable::ForEachBehaviour(const Function& function) {
    for (size_t i = 0; i < _behaviours.size(); ++i) {
        const bool isRemoved = !_behaviours[i].behaviour;
        if (isRemoved) continue;
        try {
            function(_behaviours[i]);
        } catch (...) {
            // Null if the function has removed the behaviour before it failed.
            const NetworkBehaviour* behaviour = _behaviours[i].behaviour;
            if (behaviour)
                LogUncaught(behaviour->ClassName(), behaviour->Object().Name());
            else
                LogUncaught("a networked behaviour");
        }
    }
}

void ObjectTable::Tick() {
    ApplyAddedAndRemoved();
    ForEachBehaviour([](const Entry& entry) {
        if (entry.ticks) entry.behaviour->Tick();
    });
}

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
