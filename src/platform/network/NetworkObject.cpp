#include "network/NetworkObject.h"

#include "events/UncaughtError.h"
#include "network/NetworkBehaviour.h"
#include "network/NetworkRunner.h"
#include "network/session/Session.h"
#include "objects/GameObject.h"

namespace Orvanta {

REGISTER_COMPONENT(NetworkObject)

namespace {

// Calls a function of one behaviour. If the function throws an exception, logs it and returns false, so that
// the other behaviours still run. The function may destroy the behaviour, because destroyed components stay
// in memory until the end of the frame.
template <class Function>
bool RunAndLogErrors(const NetworkBehaviour& behaviour, const Function& function) {
    try {
        function();
        return true;
    } catch (...) {
        LogUncaught(behaviour.ClassName(), behaviour.Object().Name());
        return false;
    }
}

// Collects the behaviours on an object and its children. Leaves out children that have a NetworkObject of
// their own, with everything below them.
void CollectBehaviours(const GameObject& object, std::vector<NetworkBehaviour*>& behaviours) {
    for (Component* component : object.Components())
        if (auto* behaviour = dynamic_cast<NetworkBehaviour*>(component)) behaviours.push_back(behaviour);
    for (const GameObject* child : object.Children())
        if (!child->Get<NetworkObject>()) CollectBehaviours(*child, behaviours);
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

void NetworkObject::JoinSession(Session& session, NetworkId id, PlayerRef inputAuthority) {
    _session = &session;
    _id = id;
    _inputAuthority = inputAuthority;
    _isResting = false;  // SetResting may have been called in the last session of a pooled object
    _behaviours.clear();
    CollectBehaviours(Object(), _behaviours);
    // _state contains the states of all behaviours, one after the other.
    _state.clear();
    for (const NetworkBehaviour* behaviour : _behaviours)
        _state.insert(_state.end(), behaviour->_initialState.begin(), behaviour->_initialState.end());
    // Begin with zeros, so that the change callbacks are called for each initial value that isn't zero.
    _stateSeenByCallbacks.assign(_state.size(), 0);
    MarkStateChanged();
    uint32_t* behaviourWords = _state.data();
    for (NetworkBehaviour* behaviour : _behaviours) {
        behaviour->_stateWords = behaviourWords;
        behaviour->_netObject = this;
        behaviourWords += behaviour->StateSize();
    }
}

void NetworkObject::RunSpawnedOnce() {
    if (_hasRunSpawned) return;
    _hasRunSpawned = true;
    const Ref<NetworkObject> self(this);
    const NetworkId id = _id;
    bool hasFailed = false;
    for (NetworkBehaviour* behaviour : _behaviours) {
        const bool hasSucceeded = RunAndLogErrors(*behaviour, [&] { behaviour->Spawned(); });
        if (!IsStillSpawned(self, id)) return;
        if (!hasSucceeded) hasFailed = true;
    }
    // An object whose Spawned() has failed is incomplete, and would probably fail in every tick.
    if (hasFailed) _session->Objects().StopTicking(*this);
}

void NetworkObject::SendMissedCalls() const {
    for (const NetworkBehaviour* behaviour : _behaviours)
        RunAndLogErrors(*behaviour, [&] { behaviour->SendMissedCalls(); });
}

void NetworkObject::RunDespawned() {
    if (!_hasRunSpawned) return;
    _hasRunSpawned = false;
    // Iterate over a copy, since a behaviour may destroy the object.
    const std::vector<NetworkBehaviour*> behaviours = _behaviours;
    for (NetworkBehaviour* behaviour : behaviours)
        RunAndLogErrors(*behaviour, [&] { behaviour->Despawned(); });
}

void NetworkObject::SetResting(bool isResting) {
    if (!IsValid() || _isResting == isResting) return;
    _isResting = isResting;
    if (isResting)
        _session->Objects().StopTicking(*this);
    else
        _session->Objects().StartTicking(*this);
}

void NetworkObject::LeaveSession() {
    for (NetworkBehaviour* behaviour : _behaviours) {
        behaviour->_stateWords = nullptr;
        behaviour->_netObject = nullptr;
    }
    _behaviours.clear();
    _session = nullptr;
}

void NetworkObject::VisitProperties(const std::function<void(size_t, const PropertyInfo&)>& visit) const {
    size_t behaviourOffset = 0;
    for (const NetworkBehaviour* behaviour : _behaviours) {
        for (const PropertyInfo& property : behaviour->_properties)
            visit(behaviourOffset + property.Offset, property);
        behaviourOffset += behaviour->StateSize();
    }
}

void NetworkObject::StoreState() {
    for (NetworkBehaviour* behaviour : _behaviours) behaviour->StoreState();
}

void NetworkObject::RestoreState() {
    for (NetworkBehaviour* behaviour : _behaviours) behaviour->RestoreState();
}

bool NetworkObject::AppendChangedStates(std::vector<uint32_t>& states) {
    if (!_mayHaveChanged) return false;
    _mayHaveChanged = false;
    if (_state == _stateSeenByCallbacks) return false;
    states.insert(states.end(), _stateSeenByCallbacks.begin(), _stateSeenByCallbacks.end());
    states.insert(states.end(), _state.begin(), _state.end());
    _stateSeenByCallbacks = _state;
    return true;
}

void NetworkObject::RunChangeCallbacks(const uint32_t* previousState, const uint32_t* currentState) {
    const Ref<NetworkObject> self(this);
    const NetworkId id = _id;
    size_t behaviourOffset = 0;  // of the behaviour's part of the state, in words
    for (NetworkBehaviour* behaviour : _behaviours) {
        for (const PropertyInfo& property : behaviour->_properties) {
            if (!property.OnChanged) continue;
            const size_t propertyOffset = behaviourOffset + property.Offset;
            const uint32_t* previous = previousState + propertyOffset;
            const uint32_t* current = currentState + propertyOffset;
            const bool isUnchanged = std::equal(previous, previous + property.Words, current);
            if (isUnchanged) continue;
            RunAndLogErrors(*behaviour, [&] { property.OnChanged(*behaviour, previous, current); });
            if (!IsStillSpawned(self, id)) return;
        }
        behaviourOffset += behaviour->StateSize();
    }
}

void NetworkObject::OnDestroyed() {
    if (_session) _session->OnObjectDestroyed(*this);
}

NetworkObject::~NetworkObject() {
    // Usually, OnDestroyed has already removed the object from the session. But OnDestroyed isn't called for
    // an object that was never active.
    if (_session) _session->Objects().Remove(*this);
}

}  // namespace Orvanta
