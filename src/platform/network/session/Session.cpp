/*
 * Drives the session frame by frame: RunFrame receives packets and then runs the ticks that are
 * due, and Render shows the result. Each tick gathers local input, simulates the objects and their
 * contacts, and then stores and sends the states. Objects leave through DespawnLocally, which runs
 * their callbacks before Release detaches their networked descendants and gives them back to the
 * pool or destroys them.
 */
#include "network/session/Session.h"

#include "collision/ContactPass.h"
#include "core/Clock.h"
#include "events/UncaughtError.h"
#include "network/NetworkBehaviour.h"
#include "network/NetworkRunner.h"
#include "network/ObjectPool.h"
#include "network/prediction/MovingSolids.h"
#include "network/session/CallbackList.h"
#include "objects/GameObject.h"

namespace Orvanta {

Session::Session(NetworkRunner& runner, StartGameArgs setup) : _runner(runner), _setup(std::move(setup)) {
    // Release relies on a pool being set.
    if (!_setup.Pool) _setup.Pool = &_defaultPool;
}
Session::~Session() = default;

void Session::RunFrame() {
    Receive();
    const bool canBePaused = _setup.Mode == SessionMode::Single;
    const bool isPaused = canBePaused && Time().IsPaused;
    // Packets have been received by now, even if the session is paused.
    if (isPaused || !CanTick()) return;
    const int dueTicks = _clock.TicksDueThisFrame();
    const auto isEnded = [this] { return _runner.GetSession() != this; };
    // Checked before each tick, so that the remaining ticks are dropped once the runner no longer
    // holds this session.
    for (int i = 0; i < dueTicks && !isEnded(); ++i) RunTick();
}

void Session::RunTick() {
    _clock.Advance();
    _localInput = {};
    if (_localPlayer) _runner.Callbacks().NotifyAll(&RunnerCallbacks::OnInput, _runner, _localInput);
    StoreInput(_localInput);
    _objects.Tick();
    RunContactPass();  // calls the collision callbacks
    _objects.AfterTick();
    // Comes after the collision callbacks and AfterTick, so that the stored states include their
    // changes.
    StoreStatesAndSend();
    Solids().RecordPoses(_clock.Tick());
}

void Session::Render() {
    Solids().PlaceModels(LocalMoment().Tick());
    _objects.Render();
}

const CallInfo* Session::FindCall(NetworkObject& object, CallAddress call) {
    if (call.Behaviour >= object.Behaviours().size()) return nullptr;
    const std::vector<CallInfo>& calls = object.Behaviours()[call.Behaviour]->_calls;
    return call.Call < calls.size() ? &calls[call.Call] : nullptr;
}

// FindCall must find this address, since its result is used directly. The previous caller is
// restored on each way out, so that a nested call doesn't change the sender of the outer one.
void Session::RunCall(
    NetworkObject& object, CallAddress call, PlayerRef sender, std::span<const uint8_t> arguments) {
    const PlayerRef previousCaller = _caller;
    _caller = sender;
    try {
        ByteReader reader(arguments);
        FindCall(object, call)->Run(*object.Behaviours()[call.Behaviour], reader);
    } catch (const MalformedPacket&) {
        _caller = previousCaller;
        throw;
    } catch (...) {
        // Any other error ends only this call, while a malformed packet is passed on to the
        // caller.
        LogUncaught("a remote call", object.Object().Name());
    }
    _caller = previousCaller;
}

NetworkObject& Session::GetOrAddNetworkObject(GameObject& root) {
    NetworkObject* object = root.Get<NetworkObject>();
    return object ? *object : root.Add<NetworkObject>();
}

std::vector<Ref<NetworkObject>> Session::NetworkedDescendants(NetworkObject& object) {
    std::vector<Ref<NetworkObject>> descendants;
    for (NetworkObject* descendant : object.Object().GetAll<NetworkObject>(Inactive::Include))
        if (descendant != &object) descendants.push_back(descendant);
    return descendants;
}

void Session::Release(NetworkObject& object) {
    GameObject& gameObject = object.Object();
    // Detach the networked objects below this one, so that they aren't released together with it. Each of
    // them is despawned separately.
    for (const Ref<NetworkObject>& descendant : NetworkedDescendants(object))
        if (IsInSession(descendant)) descendant->Object().SetParent(nullptr);
    gameObject.SetActive(false);  // OnTriggerExit runs here, while the object's state can still be read
    _objects.Remove(object);
    object.LeaveSession();
    const bool isFromPool = !object.PlacedInScene;
    if (isFromPool)
        _setup.Pool->Release(gameObject);
    else
        gameObject.Destroy();
}

void Session::SetPlayerObject(PlayerRef player, NetworkObject* object) {
    // Stores the id instead of a pointer, so PlayerObject looks the object up each time.
    if (object)
        _playerObjects[player] = object->Id();
    else
        _playerObjects.erase(player);
}

NetworkObject* Session::PlayerObject(PlayerRef player) const {
    const auto found = _playerObjects.find(player);
    return found == _playerObjects.end() ? nullptr : _objects.Find(found->second);
}

// At tick 120 with fraction 0.25, this is {119, 120, 0.25}.
ShownMoment Session::LocalMoment() const {
    return {_clock.Tick() - 1, _clock.Tick(), _clock.Fraction()};
}

// Reads the list anew for each object, because despawning one changes it. The loop ends only
// because DespawnLocally takes the object out.
void Session::ReleaseObjects() {
    while (!_objects.OrderedById().empty()) DespawnLocally(*_objects.OrderedById().back());
}

void Session::DespawnLocally(NetworkObject& object) {
    object.RunDespawned();
    // The callbacks may already have released the object, and it must not go back to the pool
    // twice.
    if (IsInSession(&object)) Release(object);
}

}  // namespace Orvanta
