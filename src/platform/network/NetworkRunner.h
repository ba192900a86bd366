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
struct ShownTicks {
    int From = 0, To = 0;
    float Fraction = 1;

    double Tick() const { return From + double(To - From) * Fraction; }  // such as 100.5
};

// Starts and runs the networked session of a game instance, which has at most one at a time. Add this
// component to an object of its own, because Shutdown can destroy that object.
class NetworkRunner final : public Component {
public:
    static constexpr int TicksPerSecond = 60;
    static constexpr float TickSeconds = 1.f / TicksPerSecond;

    NetworkRunner();
    ~NetworkRunner() override;

    // Returns the runner of the last session that this game instance has started; null if the runner is
    // destroyed. The session may have ended: see HasEnded.
    static NetworkRunner* Current();

    // --- life

    // Waits if another session is just ending, and fails if one is running. On a host, the task is done at
    // once; on a client, when the host has accepted or refused the client, or can't be reached.
    Task<StartGameResult> StartGame(StartGameArgs args);

    // Ends the session after two more frames: first OnShutdown is called, then the networked objects are
    // removed, and last this runner's object is destroyed, if `destroyObject` is set.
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
    // The time in seconds by which code that moves objects advances them in each tick. A smaller value slows
    // down the movement; the ticks stay a 60th of a second apart.
    float DeltaTime() const { return _deltaTime; }
    void SetDeltaTime(float seconds) { _deltaTime = seconds; }
    // True while the prediction runs past ticks again. Their effects and sounds must not be played again.
    bool IsRerunningTicks() const;
    // Return the moment that the current frame shows. LocalTicks is for objects that this peer simulates,
    // RemoteTicks for objects whose state it only receives.
    ShownTicks LocalTicks() const;
    ShownTicks RemoteTicks() const;

    // --- objects

    // Spawns a copy of a template. `beforeSpawned` can write the initial state, with which all peers get the
    // object. Returns null if this peer isn't the state authority, or if the template doesn't exist.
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
    // On a client, the time since the last state from the authority. After half a minute the client ends the
    // session.
    double SecondsSilent() const;
    // On the authority, the time since the last packet of a client.
    double SecondsSilent(PlayerRef client) const;
    // Returns the player whose peer sent the remote call that is running now; the local player if no call of
    // another peer is running.
    PlayerRef Caller() const;

    bool IsOpen = true;     // whether clients can join
    bool IsVisible = true;  // whether a list of sessions should show this one

    // --- scenes

    // Every peer calls these three functions in this order when it has loaded a scene. A client's networked
    // objects of the scene become valid when the authority has loaded the scene too and has sent their state.
    void SceneLoadStart();
    void RegisterSceneObjects(Scene& scene, std::span<NetworkObject* const> objects);
    void SceneLoadDone();

    // --- for the frame loop and the session

    void RunFrame();
    void Render();
    CallbackList& Callbacks() { return *_callbacks; }
    void CompleteStart(StartGameResult result) { _started.Set(std::move(result)); }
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

// True if the session has ended or is ending, also if its runner is destroyed.
inline bool HasEnded(const Ref<NetworkRunner>& session) {
    return !session || session->IsShutdown() || session->IsEnding();
}

}  // namespace Orvanta
