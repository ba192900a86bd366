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
    if (!_setup.Pool) _setup.Pool = &_plainPool;
}
Session::~Session() = default;

void Session::RunFrame() {
    Receive();
    const bool isHeld = Time().IsHeld && _setup.Mode == SessionMode::Single;
    if (isHeld || !ReadyToTick()) return;
    for (int owed = _clock.OwedThisFrame(); owed > 0 && _runner.GetSession() == this; --owed) RunTick();
}

void Session::RunTick() {
    _clock.Advance();
    _localInput = {};
    if (_localPlayer)
        _runner.Callbacks().Tell([&](RunnerCallbacks& one) { one.OnInput(_runner, _localInput); });
    TakeInput(_localInput);
    _objects.Tick();
    RunContactPass();
    _objects.AfterTick();
    FinishTick();
    Solids().Remember(_clock.Tick());
}

void Session::Render() {
    Solids().Draw(LocalTicks().Tick());
    _objects.Render();
}

const CallInfo* Session::FindCall(NetworkObject& object, CallAddress call) {
    if (call.Behaviour >= object.Behaviours().size()) return nullptr;
    const std::vector<CallInfo>& calls = object.Behaviours()[call.Behaviour]->_calls;
    return call.Call < calls.size() ? &calls[call.Call] : nullptr;
}

void Session::RunCall(
    NetworkObject& object, CallAddress call, PlayerRef sender, std::span<const uint8_t> arguments) {
    const PlayerRef outer = std::exchange(_caller, sender);
    try {
        ByteReader reader(arguments);
        FindCall(object, call)->Run(*object.Behaviours()[call.Behaviour], reader);
    } catch (const MalformedPacket&) {
        _caller = outer;
        throw;
    } catch (...) {
        LogUncaught("a remote call", object.Object().Name());
    }
    _caller = outer;
}

NetworkObject& Session::MakeNetworked(GameObject& root) {
    NetworkObject* object = root.Get<NetworkObject>();
    return object ? *object : root.Add<NetworkObject>();
}

std::vector<Ref<NetworkObject>> Session::HangingOn(NetworkObject& object) {
    std::vector<Ref<NetworkObject>> hanging;
    for (NetworkObject* inside : object.Object().GetAll<NetworkObject>(Inactive::Include))
        if (inside != &object) hanging.push_back(inside);
    return hanging;
}

void Session::Release(NetworkObject& object) {
    GameObject& root = object.Object();
    for (const Ref<NetworkObject>& hanging : HangingOn(object))
        if (hanging->IsValid()) hanging->Object().SetParent(nullptr);  // it is despawned separately
    root.SetActive(false);  // OnTriggerExit runs here, while the object's state can still be read
    _objects.Remove(object);
    object.Close();
    // Objects that were placed in a scene don't come from the pool.
    if (!object.PlacedInScene)
        _setup.Pool->Release(root);
    else
        root.Destroy();
}

void Session::SetPlayerObject(PlayerRef player, NetworkObject* object) {
    if (object)
        _playerObjects[player] = object->Id();
    else
        _playerObjects.erase(player);
}

NetworkObject* Session::PlayerObject(PlayerRef player) const {
    const auto found = _playerObjects.find(player);
    return found == _playerObjects.end() ? nullptr : _objects.Find(found->second);
}

ShownTicks Session::LocalTicks() const {
    return {_clock.Tick() - 1, _clock.Tick(), _clock.Alpha()};
}

void Session::ReleaseObjects() {
    while (!_objects.InOrder().empty()) LetGo(*_objects.InOrder().back());
}

void Session::LetGo(NetworkObject& object) {
    object.TellDespawned();
    if (object.IsValid()) Release(object);
}

}  // namespace Orvanta
