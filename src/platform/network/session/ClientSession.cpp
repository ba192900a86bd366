#include "network/session/ClientSession.h"

#include "core/Clock.h"
#include "core/Log.h"
#include "network/Argument.h"
#include "network/NetworkBehaviour.h"
#include "network/NetworkRunner.h"
#include "network/ObjectPool.h"
#include "network/session/CallbackList.h"
#include "objects/GameObject.h"
#include "objects/Scenes.h"

namespace Orvanta {

namespace {
// A client stops ticking when it is this many ticks ahead of the newest state. This happens while the
// authority loads a level, since it sends no states then.
constexpr int MaxTicksAhead = 60;
// If no state arrives for this many seconds, the client ends the session. This is longer than the authority
// takes to load any level.
constexpr float HostTimeoutSeconds = 30;
}  // namespace

ClientSession::ClientSession(NetworkRunner& runner, StartGameArgs setup)
    : Session(runner, std::move(setup)) {}

ClientSession::~ClientSession() {
    if (_isConnected) _setup.Transport->Close(_authority);
}

// -------------------------------------------------------------------------------------- connection

void ClientSession::Receive() {
    TransportEvent event;
    while (_setup.Transport->Receive(event)) {
        switch (event.Type) {
            case TransportEventType::Connected:
                _isConnected = true;
                _authority = event.From;
                SendHello();
                break;
            case TransportEventType::Disconnected:
                _isConnected = false;
                if (_isAccepted)
                    LoseConnection(
                        event.HasPeerLeft ? ShutdownReason::HostLeft : ShutdownReason::ConnectionLost);
                else
                    FailToConnect(ConnectFailure::Unreachable);
                break;
            case TransportEventType::Received:
                HandlePacket(event.Bytes);
                break;
        }
    }
    if (_isAccepted) DisconnectIfHostIsSilent();
}

void ClientSession::SendHello() {
    ByteWriter hello;
    Hello{.InputWords = uint32_t(_setup.Input.Words), .SessionName = _setup.SessionName}.Write(hello);
    _setup.Transport->Send(_authority, hello.Bytes(), Delivery::Reliable);
}

// Ends the session if no state has arrived for HostTimeoutSeconds, even if the connection is still open. A
// long frame counts as one second at most: if this client was suspended, it must first handle the states that
// have arrived meanwhile.
void ClientSession::DisconnectIfHostIsSilent() {
    constexpr float maxFrameSeconds = 1;
    _secondsTowardsTimeout += std::min(Time().UnscaledDelta(), maxFrameSeconds);
    if (_secondsTowardsTimeout > HostTimeoutSeconds) LoseConnection();
}

void ClientSession::FailToConnect(ConnectFailure failure) {
    if (_hasFailed) return;
    _hasFailed = true;
    _runner.Callbacks().NotifyAll(&RunnerCallbacks::OnConnectFailed, _runner, failure);
    _runner.CompleteStart({.Error = ToText(failure)});
}

void ClientSession::LoseConnection(ShutdownReason reason) {
    if (_hasFailed) return;
    _hasFailed = true;
    _runner.Callbacks().NotifyAll(&RunnerCallbacks::OnDisconnected, _runner);
    _runner.Shutdown(reason);
}

void ClientSession::HandlePacket(std::span<const uint8_t> packet) {
    if (_hasFailed) return;
    try {
        ByteReader reader(packet);
        const PacketKind kind = reader.Read<PacketKind>();
        if (kind == PacketKind::Welcome && !_isAccepted) {
            HandleWelcome(reader);
        } else if (kind == PacketKind::Refusal && !_isAccepted) {
            HandleRefusal(reader);
        } else if (kind == PacketKind::State) {
            if (_isAccepted) HandleState(reader);  // an unreliable state can arrive before the welcome
        } else {
            throw MalformedPacket("unexpected kind of packet");
        }
    } catch (const std::exception& error) {
        ConsoleLog(LogLevel::Error,
            std::string("Can't handle a packet of the host, so the session ends: ") + error.what());
        RemoveObjectsOfFailedPacket();
        LoseConnection();
    }
}

void ClientSession::HandleWelcome(ByteReader& packet) {
    _localPlayer = ReadPlayer(packet);
    _isAccepted = true;
    _runner.CompleteStart({.Ok = true});
    _runner.Callbacks().NotifyAll(&RunnerCallbacks::OnConnected, _runner);
}

void ClientSession::HandleRefusal(ByteReader& packet) {
    const auto reason = detail::Argument<ConnectFailure>::Read(packet);
    FailToConnect(reason);
}

// Called when handling a packet has failed. Removes the objects that the packet has created, if their
// Spawned() hasn't been called yet.
void ClientSession::RemoveObjectsOfFailedPacket() {
    const std::vector<NetworkObject*>& all = _objects.OrderedById();
    const std::vector<Ref<NetworkObject>> objects(all.begin(), all.end());
    for (const Ref<NetworkObject>& object : objects)
        if (IsInSession(object) && !object->HasRunSpawned()) DespawnLocally(*object);
}

// ------------------------------------------------------------------------------------------- ticks

// Moves the clock ahead of the newest state again if it has fallen behind, for example because this client
// has paused.
void ClientSession::KeepClockAheadOfStates() {
    const int newestTick = _receivedStates.NewestTick();
    if (_clock.Tick() < newestTick) _clock.JumpTo(newestTick + _ticksAhead);
}

bool ClientSession::CanTick() const {
    const int newestTick = _receivedStates.NewestTick();
    const bool hasState = newestTick != 0;
    return hasState && _clock.Tick() < newestTick + MaxTicksAhead;
}

const NetworkInput* ClientSession::InputOf(PlayerRef player) const {
    return player && player == _localPlayer ? _inputs.At(_clock.Tick()) : nullptr;
}

void ClientSession::StoreInput(const NetworkInput& input) {
    _inputs.Store(_clock.Tick(), input);
}

std::vector<NetworkObject*> ClientSession::PredictedObjects() const {
    std::vector<NetworkObject*> objects = _objects.OrderedById();
    std::erase_if(objects, [](const NetworkObject* object) { return !object->IsPredicted(); });
    return objects;
}

std::vector<NetworkObject*> ClientSession::RemoteObjects() const {
    std::vector<NetworkObject*> objects = _objects.OrderedById();
    std::erase_if(objects, [](const NetworkObject* object) { return object->IsPredicted(); });
    return objects;
}

void ClientSession::StoreStatesAndSend() {
    const std::vector<NetworkObject*> predicted = PredictedObjects();
    for (NetworkObject* object : predicted) object->StoreState();
    _changeReporter.Report(predicted);
    // Store the states again, because the change callbacks may have moved objects. They may also have removed
    // some, so get a new list.
    for (NetworkObject* object : PredictedObjects()) object->StoreState();
    _predictions.EndTick();
    _ticksAhead = _clock.Tick() - _receivedStates.NewestTick();
    SendUpdate();
}

// Returns the inputs that the authority hasn't confirmed yet, but at most the last MaxInputs. Each update
// repeats them, since packets can be lost.
std::vector<NetworkInput> ClientSession::UnconfirmedInputs() const {
    const int lastTick = _clock.Tick();
    const int lastOmittedTick = std::max({_confirmedInputTick, lastTick - int(ClientUpdate::MaxInputs), 0});
    std::vector<NetworkInput> inputs;
    for (int tick = lastOmittedTick + 1; tick <= lastTick; ++tick) {
        const NetworkInput* input = _inputs.At(tick);
        inputs.push_back(input ? *input : NetworkInput{});
    }
    return inputs;
}

void ClientSession::SendUpdate() {
    ClientUpdate update;
    update.NewestStateTick = _receivedStates.NewestTick();
    update.LastInputTick = _clock.Tick();
    update.Inputs = UnconfirmedInputs();
    update.ConfirmedSceneLoadCount = _confirmedSceneLoadCount;
    update.UnconfirmedSceneLoads.assign(_sceneLoads.begin() + _confirmedSceneLoadCount, _sceneLoads.end());
    update.IsInScene = bool(_scene);
    _packet.Clear();
    update.Write(_packet, _setup.Input.Words);
    _unconfirmedCalls.Write(_packet);
    _setup.Transport->Send(_authority, _packet.Bytes(), Delivery::Unreliable);
}

// ------------------------------------------------------------------------------------------- calls

bool ClientSession::SendCall(
    NetworkObject& object, CallAddress call, const CallInfo& info, std::span<const uint8_t> arguments) {
    const bool mayCall =
        info.Sender == From::Anyone || (info.Sender == From::InputAuthority && object.HasInputAuthority());
    if (!mayCall) {
        ConsoleLog(LogLevel::Warning,
            "Can't send the remote call " + std::string(info.Name) + ": this peer may not call it");
        return false;
    }
    const bool isForThisPeerAlone = info.Target == To::InputAuthority && object.HasInputAuthority();
    if (isForThisPeerAlone) return true;
    ByteWriter bytes;
    WriteAddress(bytes, call);
    bytes.WriteVarint(arguments.size());
    bytes.WriteBytes(arguments);
    _unconfirmedCalls.Add(bytes.Take());
    // The authority doesn't send a call back to the client that made it, so a call for all peers runs here.
    const bool mustRunHere = info.Target == To::All;
    return mustRunHere;
}

// ------------------------------------------------------------------------------------------ states

double ClientSession::SecondsSilent() const {
    return _lastStateTime > 0 ? Time().UnscaledNow() - _lastStateTime : 0;
}

void ClientSession::HandleState(ByteReader& packet) {
    _lastStateTime = Time().UnscaledNow();
    _secondsTowardsTimeout = 0;
    const StateHeader header = StateHeader::Read(packet);
    const int previousTick = _receivedStates.NewestTick();
    const bool isOutdated = header.Tick <= previousTick;
    const bool needsBaseState = header.BaseTick != 0;  // for differences from the states of that tick
    const bool isBaseStateMissing = needsBaseState && !_receivedStates.HasTick(header.BaseTick);
    if (isOutdated || isBaseStateMissing) return;
    ApplyHeader(header);
    const std::vector<Event> events = ReadNewEvents(packet, header.Tick, previousTick);
    ReadStates(packet, header, events);
    KeepClockAheadOfStates();
    _interpolationClock.OnStateReceived(header.Tick);

    // Apply all received states before the first callback runs, since a callback may use any object.
    ApplyReceivedStates();
    _predictions.Correct(_receivedStates);
    HandleEvents(events);
    StartPredictingNewRunners(events);
    _changeReporter.Report(RemoteObjects());
}

void ClientSession::ReadStates(ByteReader& packet, const StateHeader& header, std::span<const Event> events) {
    AddNewObjects(events);  // the packet contains their states too
    _receivedStates.Read(packet, header.Tick, header.BaseTick);
    for (const Event& event : events)
        if (const auto* despawn = std::get_if<DespawnEvent>(&event))
            _receivedStates.ReadFinalState(despawn->Id, despawn->FinalState, header.Tick);
}

void ClientSession::AddNewObjects(std::span<const Event> events) {
    for (const Event& event : events) {
        if (const auto* spawn = std::get_if<SpawnEvent>(&event)) CreateObject(*spawn);
        if (const auto* placed = std::get_if<PlacedObjectEvent>(&event)) AddOrRemovePlacedObject(*placed);
    }
}

// Reads the events of a packet. Skips those that an earlier packet contained too: the authority repeats each
// event until this client confirms it.
std::vector<Event> ClientSession::ReadNewEvents(ByteReader& packet, int packetTick, int previousTick) {
    constexpr size_t minEventBytes = 2;
    std::vector<Event> events;
    for (size_t count = packet.ReadCount(minEventBytes); count > 0; --count) {
        const int eventAge = packet.ReadInt();
        Event event = ReadEvent(packet);
        const bool isNew = packetTick - eventAge > previousTick;
        if (isNew) events.push_back(std::move(event));
    }
    return events;
}

// Runs the callbacks of events, such as Spawned() and remote calls. What the callbacks change on this client
// is undone afterwards, because the received states already contain the changes that the authority has made.
void ClientSession::HandleEvents(std::span<const Event> events) {
    if (events.empty()) return;
    // At the end of this function, restorePredictedRunners undoes what the callbacks have changed on the
    // runners whose movement this client predicts. ApplyReceivedStates undoes the changes to all other
    // objects.
    const PredictedRunners::ScopedRestore restorePredictedRunners(_predictions);
    for (const Event& event : events)
        std::visit([this](const auto& alternative) { HandleEvent(alternative); }, event);
    ApplyReceivedStates();
}

// Starts to predict the movement of the runners that were spawned by these events and that this client
// controls. Call this after HandleEvents: callbacks can change a runner, but its prediction must begin with
// the received state.
void ClientSession::StartPredictingNewRunners(std::span<const Event> events) {
    for (const Event& event : events) {
        const auto* spawn = std::get_if<SpawnEvent>(&event);
        NetworkObject* object = spawn ? _objects.Find(spawn->Id) : nullptr;
        if (object) _predictions.Add(*object, _clock, _receivedStates);
    }
}

void ClientSession::ApplyHeader(const StateHeader& header) {
    if (header.ConfirmedSceneLoadCount > int(_sceneLoads.size()) || header.NewestInputTick > _clock.Tick())
        throw MalformedPacket("confirms an input or a scene load that was never sent");
    _unconfirmedCalls.Confirm(header.NewestCall);
    _confirmedSceneLoadCount = header.ConfirmedSceneLoadCount;
    _confirmedInputTick = std::max(_confirmedInputTick, header.NewestInputTick);
    if (header.InputEarliness != StateHeader::NoNewInput)
        _inputTiming.AdjustClock(header.NewestInputTick, header.InputEarliness, _clock);
    if (header.SharedSceneLoadNumber != _sharedSceneLoadNumber)
        SwitchToSharedScene(header.SharedSceneLoadNumber);
}

// Called when this client and the authority have both loaded another scene, or when the authority knows that
// this client has left the scene (NoScene). Removes the objects of the previous scene.
void ClientSession::SwitchToSharedScene(int sceneLoadNumber) {
    _sharedSceneLoadNumber = sceneLoadNumber;
    std::vector<NetworkId> outdatedIds;
    for (const auto& [id, received] : _receivedStates.All()) {
        const bool isInOtherScene =
            received.sceneLoadNumber != NoScene && received.sceneLoadNumber != sceneLoadNumber;
        if (isInOtherScene) outdatedIds.push_back(id);
    }
    for (const NetworkId id : outdatedIds) {
        // DespawnLocally runs game code, which may destroy other objects. Their ids stay in _receivedStates.
        const Ref<NetworkObject> object = _receivedStates.Find(id)->object;
        _receivedStates.Erase(id);
        if (IsInSession(object)) DespawnLocally(*object);
    }
}

void ClientSession::ApplyReceivedStates() {
    for (const auto& [id, received] : _receivedStates.All()) {
        if (IsInSession(received.object) && !_predictions.Has(id)) ApplyReceived(received);
    }
}

void ClientSession::ApplyReceived(const ReceivedStates::Received& received) {
    const SessionClock::ScopedTick receivedTick(_clock, _receivedStates.NewestTick());
    if (const uint32_t* state = received.history.Newest())
        std::copy_n(state, received.wordCount, received.object->MutableState().begin());
    received.object->RestoreState();
}

// ------------------------------------------------------------------------------------------ events

void ClientSession::AddToSession(
    NetworkObject& object, NetworkId id, PlayerRef inputAuthority, size_t stateWords) {
    object.JoinSession(*this, id, inputAuthority);
    _receivedStates.Find(id)->object = &object;
    _objects.Add(object);
    if (object.State().size() != stateWords)
        throw MalformedPacket(
            object.Object().Name() + ": the size of its state differs between host and client");
}

void ClientSession::CreateObject(const SpawnEvent& event) {
    // Add the id even if this client has left the scene. Without it, the object's state in the packet
    // couldn't be read.
    _receivedStates.Add(event.Id, event.StateWords, event.BelongsToScene ? _sharedSceneLoadNumber : NoScene);
    const bool hasLeftItsScene = event.BelongsToScene && !IsInSharedScene();
    if (hasLeftItsScene) return;
    GameObject* root = _setup.Pool->Acquire(event.Template);
    if (!root) throw MalformedPacket("can't spawn the template " + event.Template);
    root->MoveToScene(event.BelongsToScene ? *_scene : LoadedScenes().Persistent());
    root->SetPose(event.Position, event.Rotation);
    NetworkObject& object = GetOrAddNetworkObject(*root);
    object.PlacedInScene = false;
    AddToSession(object, event.Id, event.InputAuthority, event.StateWords);
}

void ClientSession::AddOrRemovePlacedObject(const PlacedObjectEvent& event) {
    const bool isRemovedOnAuthority = !event.Id;
    if (isRemovedOnAuthority) {
        if (NetworkObject* object = FindPlacedObject(event.Index)) object->Object().Destroy();
        return;
    }
    // Add the id even if this client doesn't have the object. Without it, the object's state in the packet
    // couldn't be read.
    _receivedStates.Add(event.Id, event.StateWords, _sharedSceneLoadNumber);
    NetworkObject* object = FindPlacedObject(event.Index);
    if (!object) return;
    object->PlacedInScene = true;
    constexpr PlayerRef noInputAuthority;
    AddToSession(*object, event.Id, noInputAuthority, event.StateWords);
}

// Finds an object of the scene file that isn't in the session yet. Returns null if this client has left the
// scene or destroyed the object.
NetworkObject* ClientSession::FindPlacedObject(size_t index) const {
    if (!IsInSharedScene()) return nullptr;
    if (index >= _placedObjects.size())
        throw MalformedPacket("the host's scene has more placed objects than the client's");
    const Ref<NetworkObject>& object = _placedObjects[index];
    if (IsInSession(object)) throw MalformedPacket("a placed object is attached twice");
    return object.Get();
}

void ClientSession::HandleEvent(const SpawnEvent& event) {
    const auto* received = _receivedStates.Find(event.Id);
    if (received && received->object) received->object->RunSpawnedOnce();
}

void ClientSession::HandleEvent(const PlacedObjectEvent& event) {
    const auto* received = _receivedStates.Find(event.Id);
    if (received && received->object) received->object->RunSpawnedOnce();
}

void ClientSession::HandleEvent(const DespawnEvent& event) {
    const auto* received = _receivedStates.Find(event.Id);
    if (!received) return;
    const Ref<NetworkObject> object = received->object;
    if (IsInSession(object)) {
        // The change callbacks and Despawned() must see the final state from the authority, without later
        // changes by this client.
        ApplyReceived(*received);
        _changeReporter.Report(*object);
    }
    if (IsInSession(object)) DespawnLocally(*object);  // unless a change callback has destroyed it
    _receivedStates.Erase(event.Id);
}

void ClientSession::HandleEvent(const CallEvent& event) {
    NetworkObject* object = _objects.Find(event.Address.Object);
    if (!object) return;
    const CallInfo* info = FindCall(*object, event.Address);
    if (!info) throw MalformedPacket("unknown remote call");
    const bool isForThisPeer =
        info->Target == To::All || (info->Target == To::InputAuthority && object->HasInputAuthority());
    if (!isForThisPeer) throw MalformedPacket("remote call for another peer");
    // If the authority made this call in the `beforeSpawned` of the object, the call comes before the
    // SpawnEvent. AddNewObjects has already created the object, but Spawned() must run before the call.
    object->RunSpawnedOnce();
    const SessionClock::ScopedTick sendingTick(_clock, event.Tick);
    RunCall(*object, event.Address, event.Sender, event.Arguments);
}

void ClientSession::HandleEvent(const PlayerEvent& event) {
    switch (event.Type) {
        case PlayerEventType::Joined:
            if (std::find(_players.begin(), _players.end(), event.Player) != _players.end())
                throw MalformedPacket("a player joins twice");
            _players.push_back(event.Player);
            _runner.Callbacks().NotifyAll(&RunnerCallbacks::OnPlayerJoined, _runner, event.Player);
            break;
        case PlayerEventType::Left:
            std::erase(_players, event.Player);
            _runner.Callbacks().NotifyAll(&RunnerCallbacks::OnPlayerLeft, _runner, event.Player);
            break;
        case PlayerEventType::ObjectSet:
            _playerObjects[event.Player] = event.Object;
            break;
    }
}

void ClientSession::DespawnLocally(NetworkObject& object) {
    _predictions.Remove(object.Id());
    Session::DespawnLocally(object);
}

void ClientSession::OnObjectDestroyed(NetworkObject& object) {
    _predictions.Remove(object.Id());
    object.RunDespawned();
    _objects.Remove(object);
    object.LeaveSession();
}

// ------------------------------------------------------------------------------------------ scenes

// Returns whether this client is still in the scene that it shares with the authority. The authority may not
// know yet that the client has left it.
bool ClientSession::IsInSharedScene() const {
    const int currentSceneLoadNumber = int(_sceneLoads.size());
    return _scene && _sharedSceneLoadNumber == currentSceneLoadNumber;
}

void ClientSession::RegisterSceneObjects(Scene& scene, std::span<NetworkObject* const> objects) {
    _registeredScene = &scene;
    _placedObjects.assign(objects.begin(), objects.end());
}

void ClientSession::SceneLoadDone() {
    if (!_registeredScene) return;
    _scene = _registeredScene;
    _registeredScene = nullptr;
    _sceneLoads.push_back(_scene->Name());
}

// --------------------------------------------------------------------------------------- rendering

void ClientSession::Render() {
    const double elapsedTicks =
        Time().Driven() ? 1 : double(Time().UnscaledDelta()) * SessionClock::TicksPerSecond;
    _interpolationClock.Advance(elapsedTicks);
    Session::Render();
}

ShownMoment ClientSession::RemoteMoment() const {
    const int from = int(_interpolationClock.Tick());
    return {from, from + 1, float(_interpolationClock.Tick() - from)};
}

}  // namespace Orvanta
