/*
 * Holds at most one session and forwards calls to it, with a neutral result such as null, 0 or an
 * empty list from queries made without a session. StartGame waits out a session that is ending,
 * then Start creates a ClientSession or an AuthoritySession, depending on the mode. The frame loop
 * drives the session through RunFrame and Render, which enter it by CallSession. Shutdown only
 * starts a countdown in RunFrame, while FinishShutdown, OnDestroyed and a failed start all lead to
 * EndSession. Session code can end its own session, so _session may be null after a call into it.
 */
#include "network/NetworkRunner.h"

#include "core/GameInstance.h"
#include "core/Log.h"
#include "network/NetworkObject.h"
#include "network/session/AuthoritySession.h"
#include "network/session/CallbackList.h"
#include "network/session/ClientSession.h"
#include "objects/GameObject.h"
#include "objects/Scene.h"
#include "tasks/Waits.h"

namespace Orvanta {

namespace {
// Isn't cleared when a session ends, so Current() keeps returning its runner until that is
// destroyed or another runner starts.
PerGameInstance<Ref<NetworkRunner>> currentRunner;
// Players() returns a reference, so its empty result needs an object that outlives the call.
const std::vector<PlayerRef> noPlayers;
}  // namespace

NetworkRunner::NetworkRunner() : _callbacks(std::make_unique<CallbackList>()) {}
NetworkRunner::~NetworkRunner() = default;

NetworkRunner* NetworkRunner::Current() {
    return currentRunner->Get();
}

// -------------------------------------------------------------------------------------------- life

Task<StartGameResult> NetworkRunner::StartGame(StartGameArgs args) {
    const auto canStart = [] { return !Current() || Current()->IsShutdown(); };
    const bool isPreviousSessionEnding = Current() && Current()->IsEnding();
    if (isPreviousSessionEnding) co_await Until(canStart);
    // Checked again after the wait: if two callers waited for the same session to end, one of them
    // may have started its own by now, and the other fails here.
    if (!canStart()) co_return StartGameResult{.Error = "another session is still running"};
    if (args.Mode == SessionMode::None) co_return StartGameResult{.Error = "no session mode is set"};

    // Both sources must be replaced before Start, because an authority completes _started inside
    // Start, before the co_await below. A source takes only one result, so each session needs new
    // ones.
    _started = TaskSource<StartGameResult>();
    _ended = TaskSource<>();
    Start(std::move(args));
    co_return co_await _started;
}

void NetworkRunner::Start(StartGameArgs args) {
    *currentRunner = this;
    _mode = args.Mode;
    const bool canClientsJoin = args.Mode != SessionMode::Single;
    // Overwrites values set before StartGame. Game code that wants a closed or hidden multiplayer
    // session must set them after the start.
    IsOpen = canClientsJoin;
    IsVisible = canClientsJoin;
    if (args.Mode == SessionMode::Client) {
        // A client session calls CompleteStart itself, when the host accepts or refuses the client, or can't
        // be reached.
        _session = std::make_unique<ClientSession>(*this, std::move(args));
    } else {
        _session = std::make_unique<AuthoritySession>(*this, std::move(args));
        CompleteStart({.Ok = true});
    }
}

Task<> NetworkRunner::Shutdown(ShutdownReason reason, bool destroyObject) {
    if (!_session) return {};
    // A repeated call keeps the first reason, the first `destroyObject` and the running countdown,
    // and returns the same task.
    if (!IsEnding()) {
        _shutdownReason = reason;
        _destroysObjectAtShutdown = destroyObject;
        // RunFrame counts from 2 to 1 and from 1 to 0 while it still runs the session, and calls
        // FinishShutdown in the frame after that.
        _framesUntilShutdown = 2;
    }
    return _ended;
}

void NetworkRunner::FinishShutdown() {
    // A callback may destroy this runner. OnDestroyed then ends the session, and the members must
    // not be used any more.
    const Ref<NetworkRunner> self(this);
    _callbacks->NotifyAll(&RunnerCallbacks::OnShutdown, *this, _shutdownReason);
    if (!self) return;
    EndSession();
    if (_destroysObjectAtShutdown) Object().Destroy();
}

// Ends the session at once. Without a session it does nothing, so OnDestroyed can follow
// FinishShutdown. It leaves OnShutdown to FinishShutdown, so destroying the runner doesn't trigger
// that callback here.
void NetworkRunner::EndSession() {
    if (!_session) return;
    // Runs while _session is still set, so that code called during the release can reach the
    // session through this runner.
    _session->ReleaseObjects();
    // The session is destroyed at the end of this function, unless one of its own callbacks has called this
    // function. Then the session's code is still running, and CallSession destroys the session later.
    std::unique_ptr<Session> endedSession = std::move(_session);
    if (_isInsideSession) _sessionToDestroy = std::move(endedSession);
    _mode = SessionMode::None;
    // Cleared before the tasks complete, so that code waiting for them finds a runner that is shut
    // down and no longer ending.
    _framesUntilShutdown.reset();
    CompleteStart({.Error = "the session was shut down"});  // has no effect if the session has started
    _ended.Complete();
}

void NetworkRunner::OnDestroyed() {
    EndSession();
}

void NetworkRunner::RunFrame() {
    // An empty countdown doesn't equal 0, so a session that isn't ending continues below.
    if (_framesUntilShutdown == 0) return FinishShutdown();
    if (IsEnding()) --*_framesUntilShutdown;
    CallSession(&Session::RunFrame);
    // A callback may have ended the session during its frame, hence the null check. A failed start
    // ends the session without the countdown.
    if (_session && _session->HasFailedToStart()) EndSession();
}

void NetworkRunner::Render() {
    if (_session) CallSession(&Session::Render);
}

// Keeps the session alive while its own code runs: EndSession sees the flag and moves the session
// to _sessionToDestroy, which is emptied once `method` has returned.
void NetworkRunner::CallSession(void (Session::*method)()) {
    _isInsideSession = true;
    (*_session.*method)();
    _isInsideSession = false;
    _sessionToDestroy.reset();
}

void NetworkRunner::AddCallbacks(RunnerCallbacks& callbacks) {
    _callbacks->Add(callbacks);
}
void NetworkRunner::RemoveCallbacks(RunnerCallbacks& callbacks) {
    _callbacks->Remove(callbacks);
}

// ------------------------------------------------------------------------------------ role and time

bool NetworkRunner::IsRunning() const {
    // A session can exist before it has started, so IsRunning and IsShutdown can both be false.
    return _session && _session->HasStarted();
}
bool NetworkRunner::IsServer() const {
    return _session && _session->IsAuthority();
}
PlayerRef NetworkRunner::LocalPlayer() const {
    return _session ? _session->LocalPlayer() : PlayerRef{};
}
int NetworkRunner::Tick() const {
    return _session ? _session->Clock().Tick() : 0;
}
bool NetworkRunner::IsRerunningTicks() const {
    return _session && _session->IsRerunningTicks();
}
ShownMoment NetworkRunner::LocalMoment() const {
    // The default moment has From = 0, To = 0 and Fraction = 1, so its Tick() is 0.
    return _session ? _session->LocalMoment() : ShownMoment{};
}
ShownMoment NetworkRunner::RemoteMoment() const {
    return _session ? _session->RemoteMoment() : ShownMoment{};
}

// ----------------------------------------------------------------------------- objects and players

NetworkObject* NetworkRunner::Spawn(std::string_view templateName, Vector3 position, Quaternion rotation,
    PlayerRef inputAuthority, const std::function<void(NetworkObject&)>& beforeSpawned) {
    return _session ? _session->Spawn(templateName, position, rotation, inputAuthority, beforeSpawned)
                    : nullptr;
}

void NetworkRunner::Despawn(NetworkObject* object) {
    if (_session && object && object->IsValid()) _session->Despawn(*object);
}

NetworkObject* NetworkRunner::Find(NetworkId id) const {
    return _session ? _session->Objects().Find(id) : nullptr;
}

std::vector<NetworkObject*> NetworkRunner::Objects() const {
    // The vector belongs to the caller, so spawning or despawning doesn't disturb a loop over it.
    // Its pointers don't keep the objects alive.
    return _session ? _session->Objects().OrderedById() : std::vector<NetworkObject*>{};
}

const std::vector<PlayerRef>& NetworkRunner::Players() const {
    return _session ? _session->Players() : noPlayers;
}

void NetworkRunner::SetPlayerObject(PlayerRef player, NetworkObject* object) {
    if (_session) _session->SetPlayerObject(player, object);
}

NetworkObject* NetworkRunner::PlayerObject(PlayerRef player) const {
    return _session ? _session->PlayerObject(player) : nullptr;
}

void NetworkRunner::Disconnect(PlayerRef player) {
    if (_session) _session->Disconnect(player);
}

double NetworkRunner::RoundTripSeconds(PlayerRef player) const {
    return _session ? _session->RoundTripSeconds(player) : 0;
}

double NetworkRunner::SecondsSilent() const {
    return _session ? _session->SecondsSilent() : 0;
}

double NetworkRunner::SecondsSilent(PlayerRef client) const {
    return _session ? _session->SecondsSilent(client) : 0;
}

PlayerRef NetworkRunner::Caller() const {
    return _session ? _session->Caller() : PlayerRef{};
}

// ------------------------------------------------------------------------------------------ scenes

void NetworkRunner::SceneLoadStart() {
    // Must come before RegisterSceneObjects: the session leaves its old scene here, and then takes
    // in the objects of the new one.
    if (_session) _session->LeaveScene();
}

void NetworkRunner::RegisterSceneObjects(Scene& scene, std::span<NetworkObject* const> objects) {
    if (_session) _session->RegisterSceneObjects(scene, objects);
}

void NetworkRunner::SceneLoadDone() {
    if (_session) _session->SceneLoadDone();
}

// ------------------------------------------------------------------------------------------- texts

const char* ToText(ShutdownReason reason) {
    // Without a default label, compilers can warn when a new reason has no case here.
    switch (reason) {
        case ShutdownReason::Ok:
            return "Ok";
        case ShutdownReason::Error:
            return "Error";
        case ShutdownReason::IncompatibleConfiguration:
            return "IncompatibleConfiguration";
        case ShutdownReason::ServerInRoom:
            return "ServerInRoom";
        case ShutdownReason::DisconnectedByService:
            return "DisconnectedByService";
        case ShutdownReason::ServiceTimeout:
            return "ServiceTimeout";
        case ShutdownReason::ConnectionLost:
            return "ConnectionLost";
        case ShutdownReason::HostLeft:
            return "HostLeft";
    }
    return "";
}

const char* ToText(ConnectFailure failure) {
    switch (failure) {
        case ConnectFailure::Unreachable:
            return "Unreachable";
        case ConnectFailure::ServerFull:
            return "ServerFull";
        case ConnectFailure::SessionClosed:
            return "SessionClosed";
        case ConnectFailure::Incompatible:
            return "Incompatible";
    }
    // Reached only for a value without a case. The overload for ShutdownReason returns an empty
    // text then.
    return "Unknown";
}

}  // namespace Orvanta
