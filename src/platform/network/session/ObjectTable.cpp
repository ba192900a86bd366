#include "network/session/ObjectTable.h"

#include "events/UncaughtError.h"
#include "network/NetworkBehaviour.h"
#include "objects/GameObject.h"

namespace Orvanta {

namespace {
bool ById(const NetworkObject* a, const NetworkObject* b) {
    return a->Id() < b->Id();
}
}  // namespace

void ObjectTable::Add(NetworkObject& object) {
    _byId[object.Id()] = &object;
    _objects.insert(std::upper_bound(_objects.begin(), _objects.end(), &object, ById), &object);
    StartTicking(object);
}

void ObjectTable::StartTicking(const NetworkObject& object) {
    for (size_t i = 0; i < object.Behaviours().size(); ++i) {
        NetworkBehaviour* behaviour = object.Behaviours()[i];
        _added.push_back({behaviour->TickOrder(), object.Id(), i, behaviour, object.TicksHere()});
    }
}

void ObjectTable::Remove(NetworkObject& object) {
    if (Find(object.Id()) != &object) return;
    _byId.erase(object.Id());
    std::erase(_objects, &object);
    StopTicking(object);
}

void ObjectTable::StopTicking(const NetworkObject& object) {
    std::erase_if(_added, [&](const Entry& entry) { return entry.object == object.Id(); });
    for (Entry& entry : _behaviours)
        if (entry.object == object.Id()) entry.behaviour = nullptr;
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

template <class Step>
void ObjectTable::ForEachBehaviour(const Step& step) {
    for (size_t i = 0; i < _behaviours.size(); ++i) {
        if (!_behaviours[i].behaviour) continue;
        try {
            step(_behaviours[i]);
        } catch (...) {
            // Null if the object was removed in the call.
            const NetworkBehaviour* failed = _behaviours[i].behaviour;
            failed ? LogUncaught(failed->ClassName(), failed->Object().Name())
                   : LogUncaught("a networked behaviour");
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
