#include "network/NetworkObject.h"

#include "events/UncaughtError.h"
#include "network/NetworkBehaviour.h"
#include "network/NetworkRunner.h"
#include "network/session/Session.h"
#include "objects/GameObject.h"

namespace Orvanta {

REGISTER_COMPONENT(NetworkObject)

namespace {

// Logs an exception of one behaviour, so that the others still run. Returns false if there was one.
template <class Step>
bool Guarded(const NetworkBehaviour& behaviour, const Step& step) {
    try {
        step();
        return true;
    } catch (...) {
        LogUncaught(behaviour.ClassName(), behaviour.Object().Name());
        return false;
    }
}

// Collects the behaviours on an object and its children, except those that belong to a NetworkObject further
// down.
void Collect(const GameObject& object, std::vector<NetworkBehaviour*>& into) {
    for (Component* component : object.Components())
        if (auto* behaviour = dynamic_cast<NetworkBehaviour*>(component)) into.push_back(behaviour);
    for (const GameObject* child : object.Children())
        if (!child->Get<NetworkObject>()) Collect(*child, into);
}

}  // namespace

bool NetworkObject::HasStateAuthority() const {
    return IsValid() && _session->IsAuthority();
}

bool NetworkObject::HasInputAuthority() const {
    return IsValid() && _inputAuthority && _inputAuthority == _session->LocalPlayer();
}

NetworkRunner& NetworkObject::Runner() const {
    return _session->Runner();
}

bool NetworkObject::TicksHere() const {
    return TicksOn == Ticks::Everywhere || HasStateAuthority() || HasInputAuthority();
}

bool NetworkObject::IsPredicted() const {
    return TicksOn == Ticks::WhereControlled && HasInputAuthority() && !HasStateAuthority();
}

void NetworkObject::Open(Session& session, NetworkId id, PlayerRef inputAuthority) {
    _session = &session;
    _id = id;
    _inputAuthority = inputAuthority;
    _rests = false;
    _behaviours.clear();
    Collect(Object(), _behaviours);
    _state.clear();
    for (const NetworkBehaviour* behaviour : _behaviours)
        _state.insert(_state.end(), behaviour->_start.begin(), behaviour->_start.end());
    _reported.assign(_state.size(), 0);
    _written = true;
    uint32_t* words = _state.data();
    for (NetworkBehaviour* behaviour : _behaviours) {
        behaviour->_words = words;
        behaviour->_netObject = this;
        words += behaviour->_start.size();
    }
}

void NetworkObject::TellSpawned() {
    if (std::exchange(_told, true)) return;
    const Ref<NetworkObject> still(this);
    const std::vector<NetworkBehaviour*> behaviours = _behaviours;
    bool isReady = true;
    for (NetworkBehaviour* behaviour : behaviours) {
        if (!still || !_told) return;  // Spawned() of a behaviour has despawned the object
        isReady &= Guarded(*behaviour, [&] { behaviour->Spawned(); });
    }
    // An object whose Spawned() has failed is incomplete, and would probably fail in every tick.
    if (!isReady && still && _told) _session->Objects().StopTicking(*this);
}

void NetworkObject::TellNewcomer() const {
    for (const NetworkBehaviour* behaviour : _behaviours)
        Guarded(*behaviour, [&] { behaviour->TellNewcomer(); });
}

void NetworkObject::TellDespawned() {
    if (!std::exchange(_told, false)) return;
    // A copy, since a behaviour may destroy the object.
    const std::vector<NetworkBehaviour*> behaviours = _behaviours;
    for (NetworkBehaviour* behaviour : behaviours) Guarded(*behaviour, [&] { behaviour->Despawned(); });
}

void NetworkObject::SetResting(bool rests) {
    if (!IsValid() || std::exchange(_rests, rests) == rests) return;
    rests ? _session->Objects().StopTicking(*this) : _session->Objects().StartTicking(*this);
}

void NetworkObject::Close() {
    for (NetworkBehaviour* behaviour : _behaviours) {
        behaviour->_words = nullptr;
        behaviour->_netObject = nullptr;
    }
    _behaviours.clear();
    _session = nullptr;
}

void NetworkObject::VisitProperties(const std::function<void(size_t, const PropertyInfo&)>& visit) const {
    size_t first = 0;
    for (const NetworkBehaviour* behaviour : _behaviours) {
        for (const PropertyInfo& property : behaviour->_properties) visit(first + property.Offset, property);
        first += behaviour->_start.size();
    }
}

void NetworkObject::StoreState() {
    for (NetworkBehaviour* behaviour : _behaviours) behaviour->StoreState();
}

void NetworkObject::RestoreState() {
    for (NetworkBehaviour* behaviour : _behaviours) behaviour->RestoreState();
}

bool NetworkObject::TakeChanges(std::vector<uint32_t>& into) {
    if (!std::exchange(_written, false) || _state == _reported) return false;
    into.insert(into.end(), _reported.begin(), _reported.end());
    into.insert(into.end(), _state.begin(), _state.end());
    _reported = _state;
    return true;
}

void NetworkObject::ReportChanges(const uint32_t* before, const uint32_t* now) {
    const Ref<NetworkObject> still(this);
    const NetworkId id = _id;
    for (NetworkBehaviour* behaviour : _behaviours) {
        const size_t words = behaviour->_start.size();
        for (const PropertyInfo& property : behaviour->_properties) {
            const uint32_t* old = before + property.Offset;
            const uint32_t* is = now + property.Offset;
            if (!property.Changed || std::equal(old, old + property.Words, is)) continue;
            Guarded(*behaviour, [&] { property.Changed(*behaviour, old, is); });
            if (!still || !_session || _id != id) return;  // the callback has despawned the object
        }
        before += words;
        now += words;
    }
}

void NetworkObject::OnDestroyed() {
    if (_session) _session->Lost(*this);
}

NetworkObject::~NetworkObject() {
    // OnDestroyed isn't called for an object that was never active.
    if (_session) _session->Objects().Remove(*this);
}

}  // namespace Orvanta
