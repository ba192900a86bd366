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

// After a second without a packet, a client is probably loading a level. It then gets fewer states until it
// sends something.
constexpr int SilentAfterTicks = 60, TicksPerPacketWhenSilent = 60;
// A client is disconnected if it takes longer than HelloTimeoutTicks to send its hello, or then its first
// update. Later it may send nothing for up to ClientTimeoutTicks, which is longer than any level takes to
// load.
constexpr int HelloTimeoutTicks = 5 * NetworkRunner::TicksPerSecond;
constexpr int ClientTimeoutTicks = 30 * NetworkRunner::TicksPerSecond;
// A client may have sent a call just before it lost the right to make it, so some such calls are ignored. A
// client that sends more of them is disconnected.
constexpr int MaxRefusedCalls = 100;

}  // namespace

AuthoritySession::AuthoritySession(NetworkRunner& runner, StartGameArgs setup)
    : Session(runner, std::move(setup)) {
    if (_setup.Mode != SessionMode::Server) _localPlayer = PlayerRef::FromId(0);
}

// ---------------------------------------------------------------------------------------- clients

void AuthoritySession::Receive() {
    if (_localPlayer && !_hasLocalPlayerJoined) AddLocalPlayer();
    TransportEvent event;
    while (_setup.Transport && _setup.Transport->Receive(event)) {
        switch (event.Type) {
            case TransportEvent::E::Connected:
                _newConnections[event.From] = _clock.Tick();
                break;
            case TransportEvent::E::Received:
                HandlePacket(event.From, event.Bytes);
                break;
            case TransportEvent::E::Disconnected:
                _newConnections.erase(event.From);
                if (RemoteClient* client = FindClient(event.From)) RemoveClient(*client);
                break;
        }
    }
    DisconnectSilentClients();
}

void AuthoritySession::AddLocalPlayer() {
    _hasLocalPlayerJoined = true;
    _players.push_back(_localPlayer);
    _runner.Callbacks().NotifyAll(&RunnerCallbacks::OnPlayerJoined, _runner, _localPlayer);
}

void AuthoritySession::DisconnectSilentClients() {
    const int currentTick = _clock.Tick();
    while (!_newConnections.empty() && currentTick - _newConnections.begin()->second > HelloTimeoutTicks) {
        _setup.Transport->Close(_newConnections.begin()->first);
        _newConnections.erase(_newConnections.begin());
    }
    const auto silent = std::find_if(_clients.begin(), _clients.end(), [&](const auto& client) {
        const int timeout = client->HasSentUpdate ? ClientTimeoutTicks : HelloTimeoutTicks;
        return currentTick - client->LastPacketTick > timeout;
    });
    if (silent != _clients.end()) Disconnect((*silent)->Player);
}

// If the session is full, disconnects a client that has sent nothing but its hello. Otherwise such clients
// could keep all players out.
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
    QueueEvent(PlayerEvent{PlayerEvent::E::Joined, player, {}}, WholeSession);
    RemoteClient& client =
        *_clients.emplace_back(std::make_unique<RemoteClient>(connection, player, _sceneLoads));
    client.LastPacketTick = _clock.Tick();
    const auto queue = [&](const Event& event) {
        client.Events.Add(NextPacketTick(), WholeSession, WriteEvent(event));
    };
    for (const PlayerRef present : _players) queue(PlayerEvent{PlayerEvent::E::Joined, present, {}});
    for (NetworkObject* object : _objects.OrderedById())
        if (object->SceneLoadNumber == WholeSession) queue(MakeSpawnEvent(*object));
    for (const auto& [owner, object] : _playerObjects)
        queue(PlayerEvent{PlayerEvent::E::ObjectSet, owner, object});
    SendMissedCalls(client, WholeSession);
    _runner.Callbacks().NotifyAll(&RunnerCallbacks::OnPlayerJoined, _runner, player);
}

void AuthoritySession::RemoveClient(RemoteClient& client) {
    const PlayerRef player = client.Player;
    std::erase_if(_clients, [&](const auto& each) { return each.get() == &client; });
    std::erase(_players, player);
    QueueEvent(PlayerEvent{PlayerEvent::E::Left, player, {}}, WholeSession);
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
    if (update.State > _lastPacketTick) throw MalformedPacket("confirms a state that was never sent");
    client.ApplyUpdate(update, _clock.Tick(), _setup.Input);

    constexpr size_t minCallBytes = 4;
    const PlayerRef player = client.Player;
    const auto isConnected = [&] { return FindClient(player) == &client; };  // a call may disconnect it
    for (size_t calls = packet.ReadCount(minCallBytes); calls > 0 && isConnected(); --calls)
        HandleCall(client, packet);
}

void AuthoritySession::HandleCall(RemoteClient& client, ByteReader& packet) {
    const uint64_t number = packet.ReadVarint();
    const CallAddress address = ReadAddress(packet);
    const std::span<const uint8_t> arguments = packet.ReadBytes(packet.ReadCount());
    if (number <= uint64_t(client.NewestCall)) return;
    if (number != uint64_t(client.NewestCall) + 1) throw MalformedPacket("remote calls out of order");
    if (arguments.size() > MaxArgumentBytes)
        throw MalformedPacket("the arguments of a remote call are too long");
    client.NewestCall = int(number);
    if (++client.RecentCalls > RemoteClient::MaxRecentCalls) throw MalformedPacket("too many remote calls");

    NetworkObject* object = _objects.Find(address.Object);
    if (!object) return;  // it was despawned while the call was on its way
    const CallInfo* info = FindCall(*object, address);
    if (!info) throw MalformedPacket("unknown remote call");
    const bool mayCall = info->Sender == From::Anyone ||
                         (info->Sender == From::InputAuthority && object->InputAuthority() == client.Player);
    if (!mayCall) {
        if (++client.RefusedCalls > MaxRefusedCalls)
            throw MalformedPacket("too many remote calls that it may not make");
        if (client.RefusedCalls == 1)
            ConsoleLog(LogLevel::Warning, ToText(client.Player) + " may not call " + std::string(info->Name) +
                                              " of " + object->Object().Name());
        return;
    }
    ByteReader reader(arguments);
    info->Validate(reader);
    if (QueueCall(*object, *info, {address, _clock.Tick(), client.Player, arguments}))
        RunCall(*object, address, client.Player, arguments);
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
    PlayerRef inputAuthority, const SpawnHook& hook) {
    GameObject* root = _setup.Pool->Acquire(templateName);
    if (!root) {
        ConsoleLog(
            LogLevel::Error, "Can't spawn " + std::string(templateName) + ": no template has this name");
        return nullptr;
    }
    root->MoveToScene(LoadedScenes().Active());  // unless the hook moves it to another scene
    root->SetPose(position, rotation);
    NetworkObject& object = GetOrAddNetworkObject(*root);
    const Ref<NetworkObject> spawned(&object);
    object.PlacedInScene = false;
    object.JoinSession(*this, {++_lastId}, inputAuthority);
    _templateNames[object.Id()] = templateName;
    try {
        if (hook) hook(object);
    } catch (...) {
        _templateNames.erase(object.Id());
        if (spawned && object.IsValid()) Release(object);
        throw;
    }
    if (!spawned || !object.IsValid()) return nullptr;
    object.SceneLoadNumber = _sceneLoads.NumberOf(root->GetScene());
    _objects.Add(object);
    _sentStates.Add(object, NextPacketTick());
    QueueEvent(MakeSpawnEvent(object), object.SceneLoadNumber);
    object.RunSpawned();
    return spawned && object.IsValid() ? &object : nullptr;
}

SpawnEvent AuthoritySession::MakeSpawnEvent(NetworkObject& object) const {
    const GameObject& root = object.Object();
    return {.Id = object.Id(),
        .InScene = object.SceneLoadNumber != WholeSession,
        .Words = object.State().size(),
        .InputAuthority = object.InputAuthority(),
        .Template = _templateNames.at(object.Id()),
        .Position = root.Position(),
        .Rotation = root.Rotation()};
}

void AuthoritySession::Despawn(NetworkObject& object) {
    if (_despawning.contains(object.Id())) return;
    BeginDespawn(object);
    if (object.IsValid()) Release(object);
}

void AuthoritySession::OnObjectDestroyed(NetworkObject& object) {
    if (_despawning.contains(object.Id())) return;
    BeginDespawn(object);
    _objects.Remove(object);
    object.LeaveSession();
}

void AuthoritySession::BeginDespawn(NetworkObject& object) {
    const NetworkId id = object.Id();
    _despawning.insert(id);
    // Networked objects below this one would be hidden or destroyed with it, so they are despawned first.
    for (const Ref<NetworkObject>& descendant : NetworkedDescendants(object))
        if (descendant && descendant->IsValid()) Despawn(*descendant);
    object.StoreState();
    ByteWriter finalState;
    const std::vector<uint32_t> zeros(object.State().size());
    WriteDelta(finalState, zeros, object.State());
    QueueEvent(DespawnEvent{id, finalState.Bytes()}, object.SceneLoadNumber);
    _sentStates.Remove(object);
    _templateNames.erase(id);
    if (SceneLoad* load = _sceneLoads.Find(object.SceneLoadNumber))
        std::replace(load->PlacedObjects.begin(), load->PlacedObjects.end(), id, NetworkId{});
    std::erase_if(_playerObjects, [&](const auto& entry) { return entry.second == id; });
    object.RunDespawned();
    _despawning.erase(id);
}

void AuthoritySession::SetPlayerObject(PlayerRef player, NetworkObject* object) {
    Session::SetPlayerObject(player, object);
    QueueEvent(
        PlayerEvent{PlayerEvent::E::ObjectSet, player, object ? object->Id() : NetworkId{}}, WholeSession);
}

// ----------------------------------------------------------------------------------------- scenes

void AuthoritySession::RegisterSceneObjects(Scene& scene, std::span<NetworkObject* const> objects) {
    _newestSceneLoad = _sceneLoads.Register(scene);
    SceneLoad* load = _sceneLoads.Find(_newestSceneLoad);
    std::vector<Ref<NetworkObject>> added;
    for (NetworkObject* object : objects) {
        if (object->IsValid()) continue;
        object->PlacedInScene = true;
        object->JoinSession(*this, {++_lastId}, {});
        object->SceneLoadNumber = _newestSceneLoad;
        load->PlacedObjects.push_back(object->Id());
        _objects.Add(*object);
        _sentStates.Add(*object, NextPacketTick());
        added.push_back(object);
    }
    for (const Ref<NetworkObject>& object : added)
        if (object && object->IsValid()) object->RunSpawned();
}

void AuthoritySession::SceneLoadDone() {
    if (SceneLoad* load = _sceneLoads.Find(_newestSceneLoad)) load->IsDone = true;
}

void AuthoritySession::QueueScene(RemoteClient& client) {
    client.SceneSince = NextPacketTick();
    client.Events.LeaveScene();
    const SceneLoad& load = *_sceneLoads.Find(client.Scene.AuthorityLoad());
    const auto queue = [&](const Event& event) {
        client.Events.Add(NextPacketTick(), load.Number, WriteEvent(event));
    };
    for (size_t i = 0; i < load.PlacedObjects.size(); ++i) {
        const NetworkId id = load.PlacedObjects[i];
        const NetworkObject* object = _objects.Find(id);
        queue(AttachEvent{i, id, object ? object->State().size() : 0});
    }
    for (NetworkObject* object : _objects.OrderedById())
        if (object->SceneLoadNumber == load.Number && !object->PlacedInScene) queue(MakeSpawnEvent(*object));
    SendMissedCalls(client, load.Number);
}

void AuthoritySession::SendMissedCalls(const RemoteClient& client, int sceneLoad) {
    _onlyRecipient = client.Player;
    for (const NetworkObject* object : _objects.OrderedById())
        if (object->SceneLoadNumber == sceneLoad) object->SendMissedCalls();
    _onlyRecipient = {};
}

// ------------------------------------------------------------------------------------------ calls

bool AuthoritySession::SendCall(
    NetworkObject& object, CallAddress call, const CallInfo& info, std::span<const uint8_t> arguments) {
    const bool mayCall =
        info.Sender != From::InputAuthority || (_localPlayer && object.InputAuthority() == _localPlayer);
    if (!mayCall) {
        ConsoleLog(LogLevel::Warning,
            "Can't send the remote call " + std::string(info.Name) + ": it is for the input authority alone");
        return false;
    }
    return QueueCall(object, info, {call, _clock.Tick(), _localPlayer, arguments});
}

bool AuthoritySession::QueueCall(NetworkObject& object, const CallInfo& info, const CallEvent& call) {
    if (info.Target == To::Authority) return true;
    const PlayerRef owner = object.InputAuthority();
    const bool isForThisPeer = info.Target == To::All || (owner && owner == _localPlayer);
    if (!_clients.empty()) {
        const std::vector<uint8_t> bytes = WriteEvent(call);
        const int sceneLoad = object.SceneLoadNumber;
        for (const auto& client : _clients) {
            const PlayerRef player = client->Player;
            const bool isTarget = info.Target == To::All || player == owner;
            const bool isRecipient = _onlyRecipient ? player == _onlyRecipient : player != call.Sender;
            const bool hasObject = sceneLoad == WholeSession || sceneLoad == client->Scene.AuthorityLoad();
            if (isTarget && isRecipient && hasObject) client->Events.Add(NextPacketTick(), sceneLoad, bytes);
        }
    }
    return isForThisPeer && !_onlyRecipient;
}

void AuthoritySession::QueueEvent(const Event& event, int sceneLoad) {
    if (_clients.empty()) return;
    const std::vector<uint8_t> bytes = WriteEvent(event);
    for (const auto& client : _clients)
        if (sceneLoad == WholeSession || sceneLoad == client->Scene.AuthorityLoad())
            client->Events.Add(NextPacketTick(), sceneLoad, bytes);
}

// ----------------------------------------------------------------------------------------- states

void AuthoritySession::FinishTick() {
    for (NetworkObject* object : _objects.OrderedById()) object->StoreState();
    _changes.Report(_objects.OrderedById());
    if (_clock.Tick() % TicksPerPacket == 0) SendStates();
}

void AuthoritySession::SendStates() {
    if (_clients.empty()) return;
    for (const auto& client : _clients)
        if (client->Scene.Match(_sceneLoads)) QueueScene(*client);
    // Change callbacks may have moved objects since FinishTick stored their state.
    for (NetworkObject* object : _objects.OrderedById()) object->StoreState();
    _lastPacketTick = _clock.Tick();
    _sentStates.Record(_lastPacketTick);
    int oldestConfirmedTick = _lastPacketTick;
    std::vector<PlayerRef> unreachable;
    for (const auto& client : _clients) {
        try {
            if (!IsSilent(*client) || _clock.Tick() % TicksPerPacketWhenSilent == 0) SendState(*client);
        } catch (const std::length_error& error) {
            ConsoleLog(LogLevel::Error, ToText(client->Player) + " is disconnected: " + error.what());
            unreachable.push_back(client->Player);
        }
        oldestConfirmedTick = std::min(oldestConfirmedTick, client->ConfirmedTick);
    }
    _sentStates.RemoveBefore(oldestConfirmedTick);
    for (const PlayerRef player : unreachable) Disconnect(player);
}

void AuthoritySession::SendState(RemoteClient& client) {
    const int sharedSceneLoad = client.Scene.AuthorityLoad();
    StateHeader header;
    header.Tick = _lastPacketTick;
    header.Base = client.ConfirmedTick;
    header.Input = client.NewestInput;
    header.InputLead = client.InputLead;
    client.InputLead = RemoteClient::NoInput;
    header.Call = client.NewestCall;
    header.ClientLoads = client.Scene.ClientLoads();
    header.ClientLoad = sharedSceneLoad ? client.Scene.ClientLoad() : 0;
    _packet.Clear();
    header.Write(_packet);
    client.Events.Write(_packet, _lastPacketTick);
    _sentStates.Write(_packet, {client.ConfirmedTick, sharedSceneLoad, client.SceneSince});
    client.RoundTrip.PacketSent(_lastPacketTick);
    const bool isLarge = _packet.Size() > MaxUnreliableBytes;
    _setup.Transport->Send(
        client.Connection, _packet.Bytes(), isLarge ? Delivery::Reliable : Delivery::Unreliable);
    if (isLarge) client.ConfirmState(_lastPacketTick);  // reliable packets always arrive
}

}  // namespace Orvanta
