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
        _newcomers.push_back({behaviour->TickOrder(), object.Id(), i, behaviour, object.TicksHere()});
    }
}

void ObjectTable::Remove(NetworkObject& object) {
    if (Find(object.Id()) != &object) return;
    _byId.erase(object.Id());
    std::erase(_objects, &object);
    StopTicking(object);
}

void ObjectTable::StopTicking(const NetworkObject& object) {
    std::erase_if(_newcomers, [&](const Place& place) { return place.object == object.Id(); });
    for (Place& place : _places)
        if (place.object == object.Id()) place.behaviour = nullptr;
    _gaps = true;
}

NetworkObject* ObjectTable::Find(NetworkId id) const {
    const auto found = _byId.find(id);
    return found == _byId.end() ? nullptr : found->second;
}

void ObjectTable::LetNewcomersIn() {
    if (std::exchange(_gaps, false))
        std::erase_if(_places, [](const Place& place) { return !place.behaviour; });
    for (const Place& place : _newcomers)
        _places.insert(std::upper_bound(_places.begin(), _places.end(), place), place);
    _newcomers.clear();
}

template <class Step>
void ObjectTable::Visit(const Step& step) {
    for (size_t i = 0; i < _places.size(); ++i) {
        if (!_places[i].behaviour) continue;
        try {
            step(_places[i]);
        } catch (...) {
            // Null if the object was removed in the call.
            const NetworkBehaviour* failed = _places[i].behaviour;
            failed ? LogUncaught(failed->ClassName(), failed->Object().Name())
                   : LogUncaught("a networked behaviour");
        }
    }
}

void ObjectTable::Tick() {
    LetNewcomersIn();
    Visit([](const Place& place) {
        if (place.ticks) place.behaviour->Tick();
    });
}

void ObjectTable::AfterTick() {
    Visit([](const Place& place) {
        if (place.ticks) place.behaviour->AfterTick();
    });
}

void ObjectTable::Render() {
    LetNewcomersIn();
    Visit([](const Place& place) { place.behaviour->Render(); });
}

}  // namespace Orvanta
