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

using SpawnHook = std::function<void(NetworkObject&)>;

// Names a call on every peer.
struct CallAddress {
    NetworkId Object;
    uint8_t Behaviour, Call;
};

// A session while it runs: what every peer does, whichever side it is on. The authority decides
// (AuthoritySession), the others follow (ClientSession).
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

    virtual bool IsAuthority() const = 0;                // is the state authority
    virtual bool Started() const = 0;                    // takes part, or has none to wait for
    virtual bool NeverStarted() const { return false; }  // and never will
    // False while a past tick is run again.
    virtual bool IsForward() const { return true; }
    virtual NetworkObject* Spawn(std::string_view, Vector3, Quaternion, PlayerRef, const SpawnHook&) {
        return {};
    }
    virtual void Despawn(NetworkObject&) {}
    // Somebody destroyed the object without asking.
    virtual void Lost(NetworkObject& object) = 0;
    // Answers whether the body is to run here and now.
    virtual bool SendCall(NetworkObject& object, CallAddress call, const CallInfo& info,
        std::span<const uint8_t> arguments) = 0;
    virtual const NetworkInput* InputOf(PlayerRef player) const = 0;
    virtual void LeaveScene() {}
    virtual void RegisterScene(Scene& scene, std::span<NetworkObject* const> objects) = 0;
    virtual void SceneDone() = 0;

    virtual void Disconnect(PlayerRef) {}
    virtual double RoundTripSeconds(PlayerRef) const { return 0; }
    virtual void SetPlayerObject(PlayerRef player, NetworkObject* object);
    NetworkObject* PlayerObject(PlayerRef player) const;

    virtual double SecondsSilent() const { return 0; }
    virtual double SecondsSilent(PlayerRef) const { return 0; }
    virtual ShownTicks RemoteTicks() const { return LocalTicks(); }
    ShownTicks LocalTicks() const;

    // Who sent the call whose body runs now.
    PlayerRef Caller() const { return _caller ? _caller : _localPlayer; }

    // Lets every object go, to the pool if it came from there.
    void ReleaseObjects();

protected:
    virtual void Receive() = 0;
    virtual bool ReadyToTick() const { return true; }
    virtual void TakeInput(const NetworkInput&) {}
    virtual void FinishTick() = 0;

    void RunTick();
    virtual void LetGo(NetworkObject& object);
    // The body of a call that another peer sent. Throws only if its arguments make no sense.
    void RunCall(
        NetworkObject& object, CallAddress call, PlayerRef sender, std::span<const uint8_t> arguments);
    static const CallInfo* FindCall(NetworkObject& object, CallAddress call);
    NetworkObject& MakeNetworked(GameObject& root);
    void Release(NetworkObject& object);
    static std::vector<Ref<NetworkObject>> HangingOn(NetworkObject& object);

    NetworkRunner& _runner;
    StartGameArgs _setup;
    TemplateObjects _plainPool;
    SessionClock _clock;
    ObjectTable _objects;
    ChangeReporter _changes;
    PlayerRef _localPlayer;
    std::vector<PlayerRef> _players;
    std::map<PlayerRef, NetworkId> _playerObjects;
    NetworkInput _localInput;

private:
    PlayerRef _caller;
};

}  // namespace Orvanta
