#pragma once

#include <map>
#include <memory>
#include <string_view>

#include "network/NetworkInput.h"
#include "network/NetworkRunner.h"
#include "network/RemoteCall.h"
#include "network/StartGame.h"
#include "network/TemplateObjects.h"
#include "network/session/ChangeReporter.h"
#include "network/session/ObjectTable.h"
#include "network/session/SessionClock.h"

namespace Orvanta {

class Scene;

// Sets up a new object before its Spawned() is called.
using BeforeSpawned = std::function<void(NetworkObject&)>;

// Identifies a remote call of a behaviour. The address is the same on every peer.
struct CallAddress {
    NetworkId Object;
    uint8_t Behaviour;  // the index of the behaviour in its object
    uint8_t Call;       // the index of the call in its behaviour
};

// The base class of running sessions: AuthoritySession runs on the state authority, ClientSession on the
// clients.
class Session {
public:
    Session(NetworkRunner& runner, StartGameArgs setup);
    virtual ~Session();
    Session(const Session&) = delete;
    Session& operator=(const Session&) = delete;

    NetworkRunner& Runner() const { return _runner; }
    PlayerRef LocalPlayer() const { return _localPlayer; }
    const std::vector<PlayerRef>& Players() const { return _players; }
    SessionClock& Clock() { return _clock; }
    ObjectTable& Objects() { return _objects; }

    void RunFrame();
    virtual void Render();

    virtual bool IsAuthority() const = 0;
    virtual bool HasStarted() const = 0;                     // false while a client isn't accepted yet
    virtual bool HasFailedToStart() const { return false; }  // true if a client couldn't join
    // True while a client repeats earlier ticks to correct its prediction.
    virtual bool IsRerunningTicks() const { return false; }
    virtual NetworkObject* Spawn(std::string_view, Vector3, Quaternion, PlayerRef, const BeforeSpawned&) {
        return {};
    }
    virtual void Despawn(NetworkObject&) {}
    // Called when an object is destroyed without being despawned first.
    virtual void OnObjectDestroyed(NetworkObject& object) = 0;
    // Sends a remote call to its target peers. Returns true if the call must also run on this peer. The
    // caller must then run the method at once.
    virtual bool SendCall(NetworkObject& object, CallAddress call, const CallInfo& info,
        std::span<const uint8_t> arguments) = 0;
    virtual const NetworkInput* InputOf(PlayerRef player) const = 0;
    virtual void LeaveScene() {}
    virtual void RegisterSceneObjects(Scene& scene, std::span<NetworkObject* const> objects) = 0;
    virtual void SceneLoadDone() = 0;

    virtual void Disconnect(PlayerRef) {}
    virtual double RoundTripSeconds(PlayerRef) const { return 0; }
    virtual void SetPlayerObject(PlayerRef player, NetworkObject* object);
    NetworkObject* PlayerObject(PlayerRef player) const;

    virtual double SecondsSilent() const { return 0; }
    virtual double SecondsSilent(PlayerRef) const { return 0; }
    virtual ShownMoment RemoteMoment() const { return LocalMoment(); }
    ShownMoment LocalMoment() const;

    // Returns the player who has sent the remote call that is running now. Returns the local player if no
    // call of another player is running.
    PlayerRef Caller() const { return _caller ? _caller : _localPlayer; }

    // Despawns all objects on this peer.
    void ReleaseObjects();

protected:
    // The steps of a frame that differ between the authority and clients.
    virtual void Receive() = 0;
    virtual bool CanTick() const { return true; }
    virtual void StoreInput(const NetworkInput&) {}
    virtual void StoreStatesAndSend() = 0;

    void RunTick();
    virtual void DespawnLocally(NetworkObject& object);
    // Runs a call that another peer has sent. Throws MalformedPacket if the arguments are invalid. Other
    // exceptions of the called method are only logged.
    void RunCall(
        NetworkObject& object, CallAddress call, PlayerRef sender, std::span<const uint8_t> arguments);
    static const CallInfo* FindCall(NetworkObject& object, CallAddress call);
    static bool IsInSession(const Ref<NetworkObject>& object) { return object && object->IsValid(); }
    NetworkObject& GetOrAddNetworkObject(GameObject& root);
    // Removes an object from the session. Returns it to the pool, or destroys it if it was placed in a scene.
    void Release(NetworkObject& object);
    static std::vector<Ref<NetworkObject>> NetworkedDescendants(NetworkObject& object);

    NetworkRunner& _runner;
    StartGameArgs _setup;
    TemplateObjects _defaultPool;
    SessionClock _clock;
    ObjectTable _objects;
    ChangeReporter _changeReporter;
    PlayerRef _localPlayer;
    std::vector<PlayerRef> _players;
    std::map<PlayerRef, NetworkId> _playerObjects;
    NetworkInput _localInput;

private:
    PlayerRef _caller;  // the sender of the remote call that is running; none otherwise
};

}  // namespace Orvanta
