#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <string_view>

#include "core/Quaternion.h"
#include "core/Vector.h"
#include "network/PlayerRef.h"
#include "network/RunnerCallbacks.h"
#include "network/StartGame.h"
#include "objects/Component.h"
#include "tasks/TaskSource.h"

namespace Orvanta {

class CallbackList;
class NetworkObject;
class Scene;
class Session;

// The moment that a frame shows. It lies between two ticks: at From if Fraction is 0, and at To if Fraction
// is 1.
struct ShownMoment {
    int From = 0, To = 0;
    float Fraction = 1;

    double Tick() const { return From + double(To - From) * Fraction; }  // such as 100.5
};

// Starts and runs the networked session of a game instance. A game instance has at most one session at a
// time. Add this component to an object of its own, because Shutdown can destroy that object.
class NetworkRunner final : public Component {
public:
    static constexpr int TicksPerSecond = 60;
    static constexpr float TickSeconds = 1.f / TicksPerSecond;

    NetworkRunner();
    ~NetworkRunner() override;

    // Returns the runner of the last session that this game instance has started. The session may have ended:
    // see HasEnded. Returns null if there was no session, or if the runner is destroyed.
    static NetworkRunner* Current();

    // --- life

    // Starts a session. Waits if another session is just ending, and fails if one is running. On a client,
    // the task ends when the host has accepted or refused the client, or can't be reached. On other peers, it
    // ends as soon as the session exists.
    Task<StartGameResult> StartGame(StartGameArgs args);

    // Ends the session after two more frames. Then OnShutdown is called, the networked objects are removed,
    // and this runner's object is destroyed if `destroyObject` is true.
    Task<> Shutdown(ShutdownReason reason = ShutdownReason::Ok, bool destroyObject = true);
    bool IsRunning() const;
    bool IsShutdown() const { return !_session; }
    bool IsEnding() const { return _framesUntilShutdown.has_value(); }

    void AddCallbacks(RunnerCallbacks& callbacks);
    void RemoveCallbacks(RunnerCallbacks& callbacks);

    // --- role of this peer

    SessionMode Mode() const { return _mode; }
    bool IsServer() const;  // true for the state authority: single player, host or server
    bool IsPlayer() const { return bool(LocalPlayer()); }
    PlayerRef LocalPlayer() const;

    // --- time

    int Tick() const;
    // The time step with which code moves objects in each tick, in seconds. A smaller value slows down the
    // movement, but there are still 60 ticks a second.
    float DeltaTime() const { return _deltaTime; }
    void SetDeltaTime(float seconds) { _deltaTime = seconds; }
    // True while the client repeats past ticks to correct its prediction. Effects and sounds of these ticks
    // must not be played again.
    bool IsRerunningTicks() const;
    // Return the moment that the current frame shows. LocalMoment is for objects that this peer simulates,
    // RemoteMoment for objects whose state it only receives.
    ShownMoment LocalMoment() const;
    ShownMoment RemoteMoment() const;

    // --- objects

    // Spawns a copy of a template. `beforeSpawned` can write the initial state, which all peers receive
    // together with the object. Returns null if this peer isn't the state authority, if the template can't be
    // spawned, or if a callback has despawned the object at once.
    NetworkObject* Spawn(std::string_view templateName, Vector3 position = {}, Quaternion rotation = {},
        PlayerRef inputAuthority = {}, const std::function<void(NetworkObject&)>& beforeSpawned = {});
    void Despawn(NetworkObject* object);  // at once; ignored unless this peer is the state authority
    NetworkObject* Find(NetworkId id) const;
    std::vector<NetworkObject*> Objects() const;

    // --- players

    const std::vector<PlayerRef>& Players() const;
    void SetPlayerObject(PlayerRef player, NetworkObject* object);
    NetworkObject* PlayerObject(PlayerRef player) const;
    void Disconnect(PlayerRef player);
    double RoundTripSeconds(PlayerRef player) const;
    // On a client, the time since it last received a state from the authority. After half a minute without a
    // state, the client ends the session.
    double SecondsSilent() const;
    // On the authority, the time since it last received a packet from this client.
    double SecondsSilent(PlayerRef client) const;
    // Returns the player who has sent the remote call that is running now. Returns the local player if no
    // call of another player is running.
    PlayerRef Caller() const;

    bool IsOpen = true;     // whether clients can join
    bool IsVisible = true;  // whether a list of sessions should show this one

    // --- scenes

    // When a peer has loaded a scene, it calls these three functions in this order. Despite its name, even
    // SceneLoadStart is only called then. A client's networked objects of the scene become valid when the
    // authority has loaded the scene too and has sent their state.
    void SceneLoadStart();
    void RegisterSceneObjects(Scene& scene, std::span<NetworkObject* const> objects);
    void SceneLoadDone();

    // --- for the frame loop and the session

    void RunFrame();
    void Render();
    CallbackList& Callbacks() { return *_callbacks; }
    void CompleteStart(StartGameResult result) { _started.Complete(std::move(result)); }
    Session* GetSession() const { return _session.get(); }

private:
    void OnDestroyed() override;
    void Start(StartGameArgs args);
    void FinishShutdown();
    void EndSession();
    void CallSession(void (Session::*method)());

    std::unique_ptr<CallbackList> _callbacks;
    std::unique_ptr<Session> _session;
    std::unique_ptr<Session> _sessionToDestroy;  // a session that ended itself, until its code has returned
    bool _isInsideSession = false;
    SessionMode _mode = SessionMode::None;
    TaskSource<StartGameResult> _started;
    TaskSource<> _ended;
    float _deltaTime = TickSeconds;
    std::optional<int> _framesUntilShutdown;  // empty unless the session is ending
    ShutdownReason _shutdownReason = ShutdownReason::Ok;
    bool _destroysObjectAtShutdown = false;
};

// True if the session has ended or is ending, or if its runner is destroyed.
inline bool HasEnded(const Ref<NetworkRunner>& session) {
    return !session || session->IsShutdown() || session->IsEnding();
}

}  // namespace Orvanta
