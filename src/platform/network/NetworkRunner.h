#pragma once

#include <functional>
#include <memory>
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

// Two ticks and how far between them something is shown: 0 is the first, 1 the second.
struct ShownTicks {
    int From = 0, To = 0;
    float Fraction = 1;

    double Tick() const { return From + double(To - From) * Fraction; }
};

// A peer's part in a networked session. Lives on the launcher's object; a peer has one running at a time.
class NetworkRunner final : public Component {
public:
    static constexpr int TicksPerSecond = 60;
    static constexpr float TickSeconds = 1.f / TicksPerSecond;

    NetworkRunner();
    ~NetworkRunner() override;

    // The one whose session runs on this peer.
    static NetworkRunner* Current();

    // --- life

    // Waits for a session that is just ending. A host runs at once; a client when it has been let in.
    Task<StartGameResult> StartGame(StartGameArgs args);

    // Two frames later everybody is told; then the objects go, and last, if wanted, this one.
    Task<> Shutdown(ShutdownReason reason = ShutdownReason::Ok, bool destroyObject = true);
    bool IsRunning() const;
    bool IsShutdown() const { return !_session; }
    bool IsEnding() const { return _framesLeft >= 0; }

    void AddCallbacks(RunnerCallbacks& one);
    void RemoveCallbacks(RunnerCallbacks& one);

    // --- who this peer is

    SessionMode Mode() const { return _mode; }
    bool IsServer() const;  // the state authority: single, host or server
    bool IsPlayer() const { return bool(LocalPlayer()); }
    PlayerRef LocalPlayer() const;

    // --- time

    int Tick() const;
    // The step that moving code integrates with. Ticks stay a 60th of a second apart whatever it is.
    float DeltaTime() const { return _deltaTime; }
    void SetDeltaTime(float seconds) { _deltaTime = seconds; }
    // False while a past tick is run again: what can be seen or heard has happened already.
    bool IsForward() const;
    // What frames show: of everything that is decided or controlled here, and of all else.
    ShownTicks LocalTicks() const;
    ShownTicks RemoteTicks() const;

    // --- objects

    // Spawns a copy of a template; the hook may already write its state, and all peers see it with that. Only
    // the state authority can: elsewhere, and without such a template, the answer is none.
    NetworkObject* Spawn(std::string_view templateName, Vector3 position = {}, Quaternion rotation = {},
        PlayerRef inputAuthority = {}, const std::function<void(NetworkObject&)>& beforeSpawned = {});
    void Despawn(NetworkObject* object);  // at once; ignored off the state authority
    NetworkObject* Find(NetworkId id) const;
    std::vector<NetworkObject*> Objects() const;

    // --- players

    const std::vector<PlayerRef>& Players() const;
    void SetPlayerObject(PlayerRef player, NetworkObject* object);
    NetworkObject* PlayerObject(PlayerRef player) const;
    void Disconnect(PlayerRef player);
    double RoundTripSeconds(PlayerRef player) const;
    // How long this peer has heard nothing from the authority. It gives up by itself after half a minute.
    double SecondsSilent() const;
    double SecondsSilent(PlayerRef client) const;  // and this authority from a client that loads or has gone
    // Who sent the remote call whose body runs now.
    PlayerRef Caller() const;

    bool IsOpen = true;     // for others to join
    bool IsVisible = true;  // to those who look for a session

    // --- scenes

    // Around the hand-over of a newly loaded scene, on every peer. Its networked objects become valid when the
    // authority has theirs, so they are the same on all peers.
    void SceneLoadStart();
    void RegisterSceneObjects(Scene& scene, std::span<NetworkObject* const> objects);
    void SceneLoadDone();

    // --- the frame's and the session's side of it

    void RunFrame();
    void Render();
    CallbackList& Callbacks() { return *_callbacks; }
    void StartEnded(StartGameResult result) { _started.Set(std::move(result)); }
    Session* GetSession() const { return _session.get(); }

private:
    void OnDestroyed() override;
    void Start(StartGameArgs args);
    void FinishShutdown();
    void EndSession();
    void Enter(void (*part)(Session&));

    std::unique_ptr<CallbackList> _callbacks;
    std::unique_ptr<Session> _session, _over;
    bool _insideSession = false;
    SessionMode _mode = SessionMode::None;
    TaskSource<StartGameResult> _started;
    TaskSource<> _ended;
    float _deltaTime = 1.f / TicksPerSecond;
    int _framesLeft = -1;  // until a shutdown; none is asked for
    ShutdownReason _reason = ShutdownReason::Ok;
    bool _destroyObject = false;
};

// For those who wait: meanwhile it may also be gone altogether.
inline bool HasEnded(const Ref<NetworkRunner>& session) {
    return !session || session->IsShutdown() || session->IsEnding();
}

}  // namespace Orvanta
