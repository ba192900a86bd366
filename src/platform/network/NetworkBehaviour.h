#pragma once

#include <vector>

#include "network/NetworkInput.h"
#include "network/PlayerRef.h"
#include "network/RemoteCall.h"
#include "network/Replicated.h"
#include "objects/Component.h"

namespace Orvanta {

class NetworkObject;
class NetworkRunner;

// The base class of components whose state is replicated to all peers. A subclass declares its replicated
// properties and remote calls as members. Their order of declaration defines the layout of the state.
class NetworkBehaviour : public Component {
public:
    NetworkObject* NetObject() const { return _netObject; }
    // True while the object is in a session. This includes the calls of Spawned() and Despawned(), and the
    // function `beforeSpawned` that is passed to NetworkRunner::Spawn.
    bool IsSpawned() const { return _netObject; }
    // True if this behaviour is spawned, and its object and all parents of the object are active.
    bool IsValid() const;
    bool HasStateAuthority() const;
    bool HasInputAuthority() const;
    NetworkRunner& Runner() const;
    // Copies the current tick's input of the player who controls this object. Returns false if this peer
    // doesn't have that input.
    template <class T>
    bool GetInput(T& input) const {
        const NetworkInput* current = CurrentInput();
        if (current) input = current->Get<T>();
        return current;
    }

protected:
    // Called on every peer that has the object, when its state is available. On clients, the states of all
    // other objects are then available too. A pooled object may have been used before, so reset whatever
    // isn't part of the state, such as hidden children.
    virtual void Spawned() {}
    // Called when the object leaves the session. Its state can still be read.
    virtual void Despawned() {}
    // Called on the authority when a client gets an object that was spawned earlier: when the client joins,
    // or has loaded the object's scene. The client gets the state, but none of the earlier remote calls. If
    // it needs some of them, make these calls again here: they are sent to this client alone.
    virtual void SendMissedCalls() const {}
    // Called in every tick, on the peers that NetworkObject::TicksOn selects: first Tick() of all behaviours,
    // then the collision callbacks, then AfterTick().
    virtual void Tick() {}
    virtual void AfterTick() {}
    // Called in every frame, between the OnUpdate and the OnLateUpdate of components.
    virtual void Render() {}
    // A behaviour can keep some values outside of the replicated state, such as the object's pose. StoreState
    // copies them into the state at the end of a tick. RestoreState copies them back when a received state
    // has replaced the local one.
    virtual void StoreState() {}
    virtual void RestoreState() {}
    // Behaviours with a lower number tick first; those with the same number tick in the order of their
    // objects' ids.
    virtual int TickOrder() const { return 0; }

private:
    size_t StateSize() const { return _initialState.size(); }  // in words
    const Component* ContactGroup() const final;
    const NetworkInput* CurrentInput() const;

    friend class AnyRemoteCall;
    friend class ReplicatedWords;
    friend class NetworkObject;
    friend class ObjectTable;
    friend class Session;
    friend struct SessionlessState;  // a test helper that provides a state without a session

    std::vector<PropertyInfo> _properties;
    std::vector<CallInfo> _calls;
    std::vector<uint32_t> _initialState;
    uint32_t* _stateWords = nullptr;  // this behaviour's part of the object's state; null unless IsSpawned()
    NetworkObject* _netObject = nullptr;
};

inline const uint32_t* ReplicatedWords::Read() const {
    if (!_owner._stateWords) [[unlikely]]
        FailUnspawned();
    return _owner._stateWords + _offset;
}

}  // namespace Orvanta
