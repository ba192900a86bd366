#pragma once

#include <functional>
#include <span>
#include <vector>

#include "network/PlayerRef.h"
#include "objects/Component.h"

namespace Orvanta {

class NetworkBehaviour;
class NetworkRunner;
struct PropertyInfo;
class Session;

// Shares its object with all peers of a session, together with the networked behaviours on the object and its
// children. Spawned objects get this component automatically. Objects in a scene file are only shared if they
// have it.
class NetworkObject final : public Component {
public:
    // True while the object is in a session. This includes the calls of Spawned() and Despawned(), and the
    // function `beforeSpawned` that is passed to NetworkRunner::Spawn.
    bool IsValid() const { return _session && Alive(); }
    NetworkId Id() const { return _id; }
    PlayerRef InputAuthority() const { return _inputAuthority; }
    bool HasStateAuthority() const;
    bool HasInputAuthority() const;
    NetworkRunner& Runner() const;

    // Selects the peers on which the behaviours tick. WhereControlled means only the authority and the client
    // that controls the object. It is for the heroes of players, which the controlling client predicts.
    enum class Ticks { Everywhere, WhereControlled };
    Ticks TicksOn = Ticks::Everywhere;
    bool TicksHere() const;
    // True if this client predicts the object, because its player controls it.
    bool IsPredicted() const;

    // The behaviours of a resting object neither tick nor render on this peer. The object's state is still
    // replicated, and its remote calls still run.
    void SetResting(bool isResting);

    // --- for the session

    void JoinSession(Session& session, NetworkId id, PlayerRef inputAuthority);
    void RunSpawnedOnce();  // does nothing if Spawned() has been called already
    bool HasRunSpawned() const { return _hasRunSpawned; }
    void SendMissedCalls() const;
    void RunDespawned();
    void LeaveSession();

    // The number of the SceneLoad that the object belongs to, or NoScene. Only used on the authority.
    int SceneLoadNumber = 0;
    bool PlacedInScene = false;

    Session& GetSession() const { return *_session; }
    const std::vector<NetworkBehaviour*>& Behaviours() const { return _behaviours; }
    std::span<const uint32_t> State() const { return _state; }
    // Must be called when the state may have changed: change callbacks are only called for marked objects.
    void MarkStateChanged() { _mayHaveChanged = true; }
    // Marks the state as changed, and returns it for writing.
    std::span<uint32_t> MutableState() {
        MarkStateChanged();
        return _state;
    }
    // Calls `visit` for each property, with the index of the property's first word in the state.
    void VisitProperties(const std::function<void(size_t offset, const PropertyInfo&)>& visit) const;
    void StoreState();    // calls StoreState() of all behaviours
    void RestoreState();  // calls RestoreState() of all behaviours

    // If the state has changed since the last call, appends both the previous and the current state to
    // `states`, and returns true.
    bool AppendChangedStates(std::vector<uint32_t>& states);
    void RunChangeCallbacks(const uint32_t* previousState, const uint32_t* currentState);

private:
    ~NetworkObject() override;
    void OnDestroyed() override;

    Session* _session = nullptr;
    NetworkId _id;
    PlayerRef _inputAuthority;
    bool _hasRunSpawned = false;  // Spawned() has been called, and Despawned() hasn't
    bool _isResting = false;
    std::vector<NetworkBehaviour*> _behaviours;
    std::vector<uint32_t> _state;
    bool _mayHaveChanged = false;                 // whether the state may differ from _stateSeenByCallbacks
    std::vector<uint32_t> _stateSeenByCallbacks;  // the state that was last passed to the change callbacks

    TEMPLATE_FIELDS(TicksOn)
};

// Returns whether an object is still in the session with the same id. A callback may have despawned it, and a
// pool may even have reused it since, with a new id.
inline bool IsStillSpawned(const Ref<NetworkObject>& object, NetworkId id) {
    return object && object->IsValid() && object->Id() == id;
}

}  // namespace Orvanta
