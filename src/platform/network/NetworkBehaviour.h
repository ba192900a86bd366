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

// The base of everything whose state all peers share. Declares its properties and calls as members; their
// order is the order of the state.
class NetworkBehaviour : public Component {
public:
    NetworkObject* NetObject() const { return _netObject; }
    // From the spawn's hook to the end of the despawned callback.
    bool IsSpawned() const { return _netObject; }
    // And its object is active with all its parents.
    bool IsValid() const;
    bool HasStateAuthority() const;
    bool HasInputAuthority() const;
    NetworkRunner& Runner() const;
    // The input of the player who controls this object, if there is one for this tick.
    template <class T>
    bool GetInput(T& input) const {
        const NetworkInput* given = Input();
        if (given) input = given->Get<T>();
        return given;
    }

protected:
    // On every peer, when the whole state of that tick is there. The object may have lived before: what the
    // state doesn't hold, such as a child that was hidden, is as it was left.
    virtual void Spawned() {}
    // The state can still be read.
    virtual void Despawned() {}
    // A client gets the state of what was there before it, but none of the calls that were made. What it must know
    // beyond the state, the authority tells it here, by calls that run on it alone.
    virtual void TellNewcomer() const {}
    // Every simulated tick. Runners tick only where they are decided or controlled, all else everywhere.
    virtual void Tick() {}
    virtual void AfterTick() {}
    // Every frame, after the frame's updates.
    virtual void Render() {}
    // What lives outside the state, such as a pose, goes into it at the end of each tick, and comes out of it
    // whenever the state was replaced.
    virtual void StoreState() {}
    virtual void RestoreState() {}
    // Behaviours tick in the order of this number, then of their object's id.
    virtual int TickOrder() const { return 0; }

private:
    const Component* Whole() const final;
    const NetworkInput* Input() const;

    friend class AnyRemoteCall;
    friend class ReplicatedWords;
    friend class NetworkObject;
    friend class ObjectTable;
    friend class Session;
    friend struct LooseState;  // of tests: a state without a session

    std::vector<PropertyInfo> _properties;
    std::vector<CallInfo> _calls;
    std::vector<uint32_t> _start;  // what the state begins with
    uint32_t* _words = nullptr;    // in the object's state, from the spawn's hook to the despawned callback
    NetworkObject* _netObject = nullptr;
};

inline const uint32_t* ReplicatedWords::Read() const {
    if (!_owner._words) [[unlikely]]
        FailUnspawned();
    return _owner._words + _offset;
}

}  // namespace Orvanta
