#include "network/session/AuthoritySession.h"

#include "core/Log.h"
#include "network/NetworkBehaviour.h"
#include "network/NetworkRunner.h"
#include "network/ObjectPool.h"
#include "network/session/CallbackList.h"
#include "network/state/Delta.h"
#include "objects/GameObject.h"
#include "objects/Scenes.h"

namespace Orvanta {

namespace {

// A client that has sent nothing for a second is probably loading a level. Until it sends a packet again, it
// gets only one state a second.
constexpr int SilentAfterTicks = 60, TicksPerPacketToSilentClient = 60;
// A new client must send its hello within HelloTimeoutTicks, and then its first update within the same time.
// Otherwise, it is disconnected. Later it may send no update for up to ClientTimeoutTicks, which is longer
// than any level takes to load.
constexpr int HelloTimeoutTicks = 5 * NetworkRunner::TicksPerSecond;
constexpr int ClientTimeoutTicks = 30 * NetworkRunner::TicksPerSecond;
// A client that sends more calls than this without the right to make them is disconnected. A few such calls
// are normal, because a client may have sent a call just before it lost the right.
constexpr int MaxRefusedCalls = 100;

// Returns the object's current state as a delta from a state in which all words are 0.
std::vector<uint8_t> WriteFinalState(NetworkObject& object) {
    object.StoreState();
    ByteWriter finalState;
    WriteDeltaFromZeros(finalState, object.State());
    return finalState.Take();
}

// Returns true if the authority is one of the peers on which the call runs.
bool RunsOnAuthority(const CallInfo& info, const NetworkObject& object) {
    return info.Target != To::InputAuthority || object.HasInputAuthority();
}

}  // namespace

AuthoritySession::AuthoritySession(NetworkRunner& runner, StartGameArgs setup)
    : Session(runner, std::move(setup)) {
    if (_setup.Mode != SessionMode::Server) _localPlayer = PlayerRef::FromId(0);
}

// ---------------------------------------------------------------------------------------- clients

void AuthoritySession::Receive() {
    // The constructor can't add the local player, because OnPlayerJoined may use the session, which the
    // runner doesn't have yet at that time.
    if (_localPlayer && !_hasLocalPlayerJoined) AddLocalPlayer();
    TransportEvent event;
    while (_setup.Transport && _setup.Transport->Receive(event)) {
        switch (event.Type) {
            case TransportEventType::Connected:
                _newConnections[event.From] = _clock.Tick();
                break;
            case TransportEventType::Received:
                HandlePacket(event.From, event.Bytes);
                break;
            case TransportEventType::Disconnected:
                _newConnections.erase(event.From);
                if (RemoteClient* client = FindClient(event.From)) RemoveClient(*client);
                break;
        }
    }
    CloseConnectionsWithoutHello();
    DisconnectTimedOutClient();
}

void AuthoritySession::AddLocalPlayer() {
    _hasLocalPlayerJoined = true;
    _players.push_back(_localPlayer);
    _runner.Callbacks().NotifyAll(&RunnerCallbacks::OnPlayerJoined, _runner, _localPlayer);
}

void AuthoritySession::CloseConnectionsWithoutHello() {
    while (!_newConnections.empty()) {
        // Later connections have higher ids, so the first entry is the oldest connection.
        const auto [connection, beginTick] = *_newConnections.begin();
        if (_clock.Tick() - beginTick <= HelloTimeoutTicks) return;
        _setup.Transport->Close(connection);
        _newConnections.erase(connection);
    }
}

void AuthoritySession::DisconnectTimedOutClient() {
    const int currentTick = _clock.Tick();
    const auto silent = std::find_if(_clients.begin(), _clients.end(), [&](const auto& client) {
        const int timeout = client->HasSentUpdate ? ClientTimeoutTicks : HelloTimeoutTicks;
        return currentTick - client->LastPacketTick > timeout;
    });
    if (silent != _clients.end()) Disconnect((*silent)->Player);
}

// If the session is full, disconnects a client that has sent nothing for a second since its hello. Otherwise,
// such clients could keep all players out.
void AuthoritySession::DisconnectSilentClientIfFull() {
    if (int(_players.size()) < _setup.PlayerCount) return;
    const auto silent = std::find_if(_clients.begin(), _clients.end(),
        [this](const auto& client) { return !client->HasSentUpdate && IsSilent(*client); });
    if (silent != _clients.end()) Disconnect((*silent)->Player);
}

bool AuthoritySession::IsSilent(const RemoteClient& client) const {
    return _clock.Tick() - client.LastPacketTick > SilentAfterTicks;
}

void AuthoritySession::HandlePacket(ConnectionId connection, std::span<const uint8_t> packet) {
    _newConnections.erase(connection);  // its first packet decides whether it is accepted or disconnected
    try {
        ByteReader reader(packet);
        const PacketKind kind = reader.Read<PacketKind>();
        RemoteClient* client = FindClient(connection);
        if (client && kind == PacketKind::Update)
            HandleUpdate(*client, reader);
        else if (!client && kind == PacketKind::Hello)
            HandleHello(connection, Hello::Read(reader));
        else
            throw MalformedPacket("unexpected kind of packet");
    } catch (const MalformedPacket& error) {
        _setup.Transport->Close(connection);
        RemoteClient* client = FindClient(connection);
        if (!client) return;  // clients that weren't accepted could fill the log
        ConsoleLog(LogLevel::Warning, ToText(client->Player) + " is disconnected: " + error.what());
        RemoveClient(*client);
    }
}

std::optional<ConnectFailure> AuthoritySession::ReasonToRefuse(const Hello& hello) const {
    if (hello.Version != Hello::CurrentVersion || hello.InputWords != _setup.Input.Words ||
        hello.SessionName != _setup.SessionName)
        return ConnectFailure::Incompatible;
    if (!_runner.IsOpen) return ConnectFailure::SessionClosed;
    if (int(_players.size()) >= _setup.PlayerCount) return ConnectFailure::ServerFull;
    return {};
}

PlayerRef AuthoritySession::UnusedPlayerRef() const {
    PlayerRef player = PlayerRef::FromId(0);
    const auto isUsed = [&] {
        return std::find(_players.begin(), _players.end(), player) != _players.end() ||
               _playerObjects.contains(player);
    };
    while (isUsed()) ++player.Raw;
    return player;
}

void AuthoritySession::HandleHello(ConnectionId connection, const Hello& hello) {
    DisconnectSilentClientIfFull();
    if (const auto reason = ReasonToRefuse(hello)) return Refuse(connection, *reason);
    const PlayerRef player = UnusedPlayerRef();
    ByteWriter welcome;
    welcome.Write(PacketKind::Welcome);
    welcome.WriteSigned(player.Raw);
    _setup.Transport->Send(connection, welcome.Bytes(), Delivery::Reliable);
    AddClient(connection, player);
}

void AuthoritySession::Refuse(ConnectionId connection, ConnectFailure reason) {
    ByteWriter refusal;
    refusal.Write(PacketKind::Refusal);
    refusal.Write(reason);
    _setup.Transport->Send(connection, refusal.Bytes(), Delivery::Reliable);
    _setup.Transport->Close(connection);
}

void AuthoritySession::AddClient(ConnectionId connection, PlayerRef player) {
    _players.push_back(player);
    QueueEvent(PlayerEvent{PlayerEventType::Joined, player, {}}, NoScene);  // for the other clients
    RemoteClient& client =
        *_clients.emplace_back(std::make_unique<RemoteClient>(connection, player, _sceneLoads));
    client.LastPacketTick = _clock.Tick();
    QueueEventsForNewClient(client);
    _runner.Callbacks().NotifyAll(&RunnerCallbacks::OnPlayerJoined, _runner, player);
}

// Queues what a new client must know: the players and their objects, the objects outside of scenes, and the
// remote calls that these objects repeat because the client has missed them.
void AuthoritySession::QueueEventsForNewClient(RemoteClient& client) {
    const auto queue = [&](const Event& event) {
        client.Events.Add(NextPacketTick(), NoScene, WriteEvent(event));
    };
    for (const PlayerRef player : _players) queue(PlayerEvent{PlayerEventType::Joined, player, {}});
    for (NetworkObject* object : _objects.OrderedById())
        if (object->SceneLoadNumber == NoScene) queue(MakeSpawnEvent(*object));
    for (const auto& [owner, objectId] : _playerObjects)
        queue(PlayerEvent{PlayerEventType::ObjectSet, owner, objectId});
    SendMissedCalls(client, NoScene);
}

void AuthoritySession::RemoveClient(RemoteClient& client) {
    const PlayerRef player = client.Player;
    std::erase_if(_clients, [&](const auto& entry) { return entry.get() == &client; });
    std::erase(_players, player);
    QueueEvent(PlayerEvent{PlayerEventType::Left, player, {}}, NoScene);
    _runner.Callbacks().NotifyAll(&RunnerCallbacks::OnPlayerLeft, _runner, player);
}

void AuthoritySession::Disconnect(PlayerRef player) {
    RemoteClient* client = FindClient(player);
    if (!client) return;
    _setup.Transport->Close(client->Connection);
    RemoveClient(*client);
}

RemoteClient* AuthoritySession::FindClient(ConnectionId connection) const {
    for (const auto& client : _clients)
        if (client->Connection == connection) return client.get();
    return nullptr;
}

RemoteClient* AuthoritySession::FindClient(PlayerRef player) const {
    for (const auto& client : _clients)
        if (client->Player == player) return client.get();
    return nullptr;
}

void AuthoritySession::HandleUpdate(RemoteClient& client, ByteReader& packet) {
    ClientUpdate update = ClientUpdate::Read(packet, _setup.Input.Words);
    if (update.NewestStateTick > _lastPacketTick)
        throw MalformedPacket("confirms a state that was never sent");
    client.ApplyUpdate(update, _clock.Tick(), _setup.Input);

    constexpr size_t minCallBytes = 4;  // so that ReadCount rejects more calls than the packet can hold
    const PlayerRef player = client.Player;
    // A call may disconnect the client, which destroys `client`.
    const auto isConnected = [&] { return FindClient(player) != nullptr; };
    const size_t callCount = packet.ReadCount(minCallBytes);
    for (size_t i = 0; i < callCount && isConnected(); ++i) HandleCall(client, packet);
}

void AuthoritySession::HandleCall(RemoteClient& client, ByteReader& packet) {
    const uint64_t number = packet.ReadVarint();
    const CallAddress address = ReadAddress(packet);
    const std::span<const uint8_t> arguments = packet.ReadBytes(packet.ReadCount());
    // A client sends each call again until the authority has confirmed it, because packets can be lost.
    const bool isKnown = number <= uint64_t(client.NewestCall);
    if (isKnown) return;
    if (number != uint64_t(client.NewestCall) + 1) throw MalformedPacket("remote calls out of order");
    if (arguments.size() > MaxArgumentBytes)
        throw MalformedPacket("the arguments of a remote call are too long");
    client.NewestCall = int(number);
    ++client.RecentCalls;
    if (client.RecentCalls > RemoteClient::MaxRecentCalls) throw MalformedPacket("too many remote calls");
    RunCallOfClient(client, address, arguments);
}

// Checks whether the client may make the call, and runs the call on its target peers.
void AuthoritySession::RunCallOfClient(
    RemoteClient& client, const CallAddress& address, std::span<const uint8_t> arguments) {
    NetworkObject* object = _objects.Find(address.Object);
    if (!object) return;  // it was despawned while the call was on its way
    const CallInfo* info = FindCall(*object, address);
    if (!info) throw MalformedPacket("unknown remote call");
    const bool mayCall = info->Sender == From::Anyone ||
                         (info->Sender == From::InputAuthority && object->InputAuthority() == client.Player);
    if (!mayCall) return CountRefusedCall(client, *info, *object);
    ByteReader reader(arguments);
    info->Validate(reader);
    const CallEvent call{
        .Address = address, .Tick = _clock.Tick(), .Sender = client.Player, .Arguments = arguments};
    QueueCall(*object, *info, call);
    if (RunsOnAuthority(*info, *object)) RunCall(*object, address, client.Player, arguments);
}

// Logs only the first refused call, so that a client can't fill the log.
void AuthoritySession::CountRefusedCall(
    RemoteClient& client, const CallInfo& info, const NetworkObject& object) {
    ++client.RefusedCalls;
    if (client.RefusedCalls > MaxRefusedCalls)
        throw MalformedPacket("too many remote calls that it may not make");
    if (client.RefusedCalls == 1)
        ConsoleLog(LogLevel::Warning, ToText(client.Player) + " may not call " + std::string(info.Name) +
                                          " of " + object.Object().Name());
}

const NetworkInput* AuthoritySession::InputOf(PlayerRef player) const {
    if (player && player == _localPlayer) return _localInput.IsSet ? &_localInput : nullptr;
    const RemoteClient* client = FindClient(player);
    return client ? client->Inputs.At(_clock.Tick()) : nullptr;
}

double AuthoritySession::RoundTripSeconds(PlayerRef player) const {
    const RemoteClient* client = FindClient(player);
    return client ? client->RoundTrip.Seconds() : 0;
}

double AuthoritySession::SecondsSilent(PlayerRef player) const {
    const RemoteClient* client = FindClient(player);
    return client ? double(_clock.Tick() - client->LastPacketTick) / NetworkRunner::TicksPerSecond : 0;
}

// ---------------------------------------------------------------------------------------- objects

NetworkObject* AuthoritySession::Spawn(std::string_view templateName, Vector3 position, Quaternion rotation,
    PlayerRef inputAuthority, const BeforeSpawned& beforeSpawned) {
    GameObject* root = _setup.Pool->Acquire(templateName);
    if (!root) {
        ConsoleLog(
            LogLevel::Error, "Can't spawn " + std::string(templateName) + ": no template has this name");
        return nullptr;
    }
    root->MoveToScene(LoadedScenes().Active());  // unless beforeSpawned moves it to another scene
    root->SetPose(position, rotation);
    NetworkObject& object = GetOrAddNetworkObject(*root);
    object.PlacedInScene = false;
    // AddObject sets the final SceneLoadNumber below, because `beforeSpawned` may still move the object to
    // another scene. Until then the object belongs to no scene, so remote calls that `beforeSpawned` makes
    // are sent to all clients.
    object.SceneLoadNumber = NoScene;
    object.JoinSession(*this, {++_lastObjectId}, inputAuthority);
    _templateNames[object.Id()] = templateName;

    const Ref<NetworkObject> ref(&object);  // game code may despawn or destroy the object
    if (beforeSpawned) RunBeforeSpawned(beforeSpawned, object);
    if (!IsInSession(ref)) return nullptr;
    AddObject(object, _sceneLoads.NumberOf(root->GetScene()));
    QueueEvent(MakeSpawnEvent(object), object.SceneLoadNumber);
    object.RunSpawnedOnce();
    return IsInSession(ref) ? &object : nullptr;
}

// Lets an object tick from now on, and sends its state to the clients that have its scene.
void AuthoritySession::AddObject(NetworkObject& object, int sceneLoadNumber) {
    object.SceneLoadNumber = sceneLoadNumber;
    _objects.Add(object);
    _sentStates.Add(object, NextPacketTick());
}

// Calls `beforeSpawned` with a new object. If it throws an exception, removes the object and rethrows the
// exception.
void AuthoritySession::RunBeforeSpawned(const BeforeSpawned& beforeSpawned, NetworkObject& object) {
    const Ref<NetworkObject> ref(&object);
    const NetworkId id = object.Id();
    try {
        beforeSpawned(object);
    } catch (...) {
        _templateNames.erase(id);
        if (IsInSession(ref)) Release(object);
        throw;
    }
}

SpawnEvent AuthoritySession::MakeSpawnEvent(NetworkObject& object) const {
    const GameObject& root = object.Object();
    return {.Id = object.Id(),
        .BelongsToScene = object.SceneLoadNumber != NoScene,
        .StateWords = object.State().size(),
        .InputAuthority = object.InputAuthority(),
        .Template = _templateNames.at(object.Id()),
        .Position = root.Position(),
        .Rotation = root.Rotation()};
}

void AuthoritySession::Despawn(NetworkObject& object) {
    const NetworkId id = object.Id();
    if (_despawning.contains(id)) return;
    BeginDespawn(object);
    if (IsInSession(&object)) Release(object);
    _despawning.erase(id);
}

void AuthoritySession::OnObjectDestroyed(NetworkObject& object) {
    const NetworkId id = object.Id();
    if (_despawning.contains(id)) return;
    BeginDespawn(object);
    _objects.Remove(object);
    object.LeaveSession();
    _despawning.erase(id);
}

// Despawns the object on the clients, and calls Despawned() on this peer. The caller must then remove the
// object from the session.
void AuthoritySession::BeginDespawn(NetworkObject& object) {
    const NetworkId id = object.Id();
    _despawning.insert(id);  // until the object has left the session, further calls of Despawn are ignored
    // Networked children would be hidden or destroyed together with this object, so despawn them first.
    for (const Ref<NetworkObject>& descendant : NetworkedDescendants(object))
        if (IsInSession(descendant)) Despawn(*descendant);
    const std::vector<uint8_t> finalState = WriteFinalState(object);
    QueueEvent(DespawnEvent{id, finalState}, object.SceneLoadNumber);
    _sentStates.Remove(object);
    _templateNames.erase(id);
    // Clients that load the scene later create this object from the scene file. An empty id tells them to
    // remove it.
    constexpr NetworkId removed;
    if (SceneLoad* load = _sceneLoads.Find(object.SceneLoadNumber))
        std::replace(load->PlacedObjects.begin(), load->PlacedObjects.end(), id, removed);
    std::erase_if(_playerObjects, [&](const auto& entry) { return entry.second == id; });
    object.RunDespawned();
}

void AuthoritySession::SetPlayerObject(PlayerRef player, NetworkObject* object) {
    Session::SetPlayerObject(player, object);
    const NetworkId objectId = object ? object->Id() : NetworkId{};
    QueueEvent(PlayerEvent{PlayerEventType::ObjectSet, player, objectId}, NoScene);
}

// ----------------------------------------------------------------------------------------- scenes

void AuthoritySession::RegisterSceneObjects(Scene& scene, std::span<NetworkObject* const> objects) {
    _newestSceneLoadNumber = _sceneLoads.Register(scene);
    SceneLoad* load = _sceneLoads.Find(_newestSceneLoadNumber);
    constexpr PlayerRef noInputAuthority;
    std::vector<Ref<NetworkObject>> added;
    for (NetworkObject* object : objects) {
        if (IsInSession(object)) continue;  // spawned while the scene was loading
        object->PlacedInScene = true;
        object->JoinSession(*this, {++_lastObjectId}, noInputAuthority);
        load->PlacedObjects.push_back(object->Id());
        AddObject(*object, _newestSceneLoadNumber);
        added.push_back(object);
    }
    // Spawned() may use other objects of the scene, so call it when all of them have joined the session.
    for (const Ref<NetworkObject>& object : added)
        if (IsInSession(object)) object->RunSpawnedOnce();
}

void AuthoritySession::SceneLoadDone() {
    if (SceneLoad* load = _sceneLoads.Find(_newestSceneLoadNumber)) load->IsDone = true;
}

// Called when the client and the authority have both loaded a scene. Queues the events that tell the client
// about all objects of this scene.
void AuthoritySession::QueueEventsOfScene(RemoteClient& client) {
    client.FirstTickWithSceneObjects = NextPacketTick();
    client.Events.RemoveSceneEvents();  // removes the events of the previous scene
    const SceneLoad& load = *_sceneLoads.Find(client.SharedScene.NumberOnAuthority());
    const auto queue = [&](const Event& event) {
        client.Events.Add(NextPacketTick(), load.Number, WriteEvent(event));
    };
    // The client has created the objects of the scene file itself, so it only gets their ids.
    for (size_t i = 0; i < load.PlacedObjects.size(); ++i) {
        const NetworkId id = load.PlacedObjects[i];
        const NetworkObject* object = _objects.Find(id);  // null if the object was removed
        queue(PlacedObjectEvent{.Index = i, .Id = id, .StateWords = object ? object->State().size() : 0});
    }
    for (NetworkObject* object : _objects.OrderedById())
        if (object->SceneLoadNumber == load.Number && !object->PlacedInScene) queue(MakeSpawnEvent(*object));
    SendMissedCalls(client, load.Number);
}

// Calls SendMissedCalls of all objects of a scene load, or of those outside of scenes (NoScene). There, they
// repeat remote calls that the client has missed. SendCall sends these calls only to _playerWithMissedCalls.
void AuthoritySession::SendMissedCalls(const RemoteClient& client, int sceneLoadNumber) {
    _playerWithMissedCalls = client.Player;
    for (const NetworkObject* object : _objects.OrderedById())
        if (object->SceneLoadNumber == sceneLoadNumber) object->SendMissedCalls();
    _playerWithMissedCalls = {};
}

// ------------------------------------------------------------------------------------------ calls

bool AuthoritySession::SendCall(
    NetworkObject& object, CallAddress call, const CallInfo& info, std::span<const uint8_t> arguments) {
    const bool mayCall = info.Sender != From::InputAuthority || object.HasInputAuthority();
    if (!mayCall) {
        ConsoleLog(LogLevel::Warning,
            "Can't send the remote call " + std::string(info.Name) + ": it is for the input authority alone");
        return false;
    }
    if (info.Target == To::Authority) return true;
    const CallEvent event{
        .Address = call, .Tick = _clock.Tick(), .Sender = _localPlayer, .Arguments = arguments};
    QueueCall(object, info, event, _playerWithMissedCalls);
    const bool isMissedCall = bool(_playerWithMissedCalls);  // missed by that player, not by this peer
    return RunsOnAuthority(info, object) && !isMissedCall;
}

// Queues a call for its target clients, except for the sender, which has already run the method itself. If
// `onlyRecipient` is set, the other clients don't get the call.
void AuthoritySession::QueueCall(
    const NetworkObject& object, const CallInfo& info, const CallEvent& call, PlayerRef onlyRecipient) {
    if (info.Target == To::Authority) return;
    QueueEvent(call, object.SceneLoadNumber, [&](PlayerRef player) {
        const bool isTarget = info.Target == To::All || player == object.InputAuthority();
        const bool isExcluded = player == call.Sender || (onlyRecipient && player != onlyRecipient);
        return isTarget && !isExcluded;
    });
}

// Queues an event for the clients that are in the scene with this load number, or for all clients if the
// number is NoScene. If `isRecipient` is set, only players for whom it returns true get the event.
void AuthoritySession::QueueEvent(
    const Event& event, int sceneLoadNumber, const std::function<bool(PlayerRef)>& isRecipient) {
    if (_clients.empty()) return;
    const std::vector<uint8_t> bytes = WriteEvent(event);
    for (const auto& client : _clients) {
        const bool hasScene =
            sceneLoadNumber == NoScene || sceneLoadNumber == client->SharedScene.NumberOnAuthority();
        if (!hasScene) continue;
        if (isRecipient && !isRecipient(client->Player)) continue;
        client->Events.Add(NextPacketTick(), sceneLoadNumber, bytes);
    }
}

// ----------------------------------------------------------------------------------------- states

void AuthoritySession::StoreStatesAndSend() {
    for (NetworkObject* object : _objects.OrderedById()) object->StoreState();
    _changeReporter.Report(_objects.OrderedById());
    if (_clock.Tick() % TicksPerPacket == 0) SendStates();
}

void AuthoritySession::SendStates() {
    if (_clients.empty()) return;
    // A client shares a scene with the authority when both have loaded it.
    for (const auto& client : _clients) {
        const bool hasNewScene = client->SharedScene.Update(_sceneLoads);
        if (hasNewScene) QueueEventsOfScene(*client);
    }
    // Store the states again, because change callbacks may have moved objects since they were stored.
    for (NetworkObject* object : _objects.OrderedById()) object->StoreState();
    _lastPacketTick = _clock.Tick();
    _sentStates.Record(_lastPacketTick);
    std::vector<PlayerRef> failedPlayers;
    for (const auto& client : _clients) {
        const bool isDue = !IsSilent(*client) || _clock.Tick() % TicksPerPacketToSilentClient == 0;
        const bool hasFailed = isDue && !TrySendState(*client);
        if (hasFailed) failedPlayers.push_back(client->Player);
    }
    RemoveConfirmedStates();
    for (const PlayerRef player : failedPlayers) Disconnect(player);
}

void AuthoritySession::RemoveConfirmedStates() {
    int oldestConfirmedTick = _lastPacketTick;
    for (const auto& client : _clients)
        oldestConfirmedTick = std::min(oldestConfirmedTick, client->ConfirmedTick);
    _sentStates.RemoveBefore(oldestConfirmedTick);
}

StateHeader AuthoritySession::MakeStateHeader(const RemoteClient& client) const {
    StateHeader header;
    header.Tick = _lastPacketTick;
    header.BaseTick = client.ConfirmedTick;
    header.NewestInputTick = client.NewestInputTick;
    header.InputEarliness = client.SmallestInputEarliness;
    header.NewestCall = client.NewestCall;
    header.ConfirmedSceneLoadCount = client.SharedScene.LoadsReportedByClient();
    header.SharedSceneLoadNumber = client.SharedScene.NumberOnClient();
    return header;
}

// Returns false if the packet is too large. The caller must then disconnect the client.
bool AuthoritySession::TrySendState(RemoteClient& client) {
    try {
        SendState(client);
        return true;
    } catch (const std::length_error& error) {
        ConsoleLog(LogLevel::Error, ToText(client.Player) + " is disconnected: " + error.what());
        return false;
    }
}

void AuthoritySession::SendState(RemoteClient& client) {
    _packet.Clear();
    MakeStateHeader(client).Write(_packet);
    client.SmallestInputEarliness = StateHeader::NoNewInput;  // the header has reported the inputs so far
    client.Events.Write(_packet, _lastPacketTick);
    _sentStates.Write(_packet, {.ConfirmedTick = client.ConfirmedTick,
                                   .SceneLoadNumber = client.SharedScene.NumberOnAuthority(),
                                   .FirstTickWithSceneObjects = client.FirstTickWithSceneObjects});
    client.RoundTrip.PacketSent(_lastPacketTick);
    const bool isLarge = _packet.Size() > MaxUnreliableBytes;
    const Delivery delivery = isLarge ? Delivery::Reliable : Delivery::Unreliable;
    _setup.Transport->Send(client.Connection, _packet.Bytes(), delivery);
    // A reliable packet is certain to arrive, so its state counts as confirmed at once.
    if (delivery == Delivery::Reliable) client.ConfirmState(_lastPacketTick);
}

}  // namespace Orvanta
