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

constexpr int TicksAPacket = 2;
// After a second without a packet, a client is probably loading a level. It then gets fewer states until it
// sends something.
constexpr int SilentAfter = 60, TicksAPacketWhenSilent = 60;
// How many ticks a client has for its hello and then for its first update, and how long a player's client may
// send nothing. The latter is longer than any level takes to load.
constexpr int LongestHello = 5 * NetworkRunner::TicksPerSecond;
constexpr int LongestSilence = 30 * NetworkRunner::TicksPerSecond;
// A client may have sent a call just before it lost the right to make it, so some such calls are ignored.
// With more of them it is disconnected.
constexpr int MostRefusedCalls = 100;

}  // namespace

AuthoritySession::AuthoritySession(NetworkRunner& runner, StartGameArgs setup)
    : Session(runner, std::move(setup)) {
    if (_setup.Mode != SessionMode::Server) _localPlayer = PlayerRef::FromId(0);
}

// ---------------------------------------------------------------------------------------- clients

void AuthoritySession::Receive() {
    if (_localPlayer && !std::exchange(_localJoined, true)) {
        _players.push_back(_localPlayer);
        _runner.Callbacks().Tell([&](RunnerCallbacks& one) { one.OnPlayerJoined(_runner, _localPlayer); });
    }
    TransportEvent event;
    while (_setup.Link && _setup.Link->Receive(event)) {
        switch (event.Type) {
            case TransportEvent::E::Connected:
                _strangers[event.From] = _clock.Tick();
                break;
            case TransportEvent::E::Received:
                Handle(event.From, event.Bytes);
                break;
            case TransportEvent::E::Disconnected:
                _strangers.erase(event.From);
                if (RemoteClient* client = ClientOf(event.From)) Leave(*client);
                break;
        }
    }
    EndTheSilent();
}

void AuthoritySession::EndTheSilent() {
    const int now = _clock.Tick();
    while (!_strangers.empty() && now - _strangers.begin()->second > LongestHello) {
        _setup.Link->Close(_strangers.begin()->first);
        _strangers.erase(_strangers.begin());
    }
    const auto silent = std::find_if(_clients.begin(), _clients.end(), [&](const auto& client) {
        return now - client->LastHeard > (client->HasSpoken ? LongestSilence : LongestHello);
    });
    if (silent != _clients.end()) Disconnect((*silent)->Player);
}

// If the session is full, disconnects a client that has sent nothing but its hello. Otherwise such clients
// could keep all players out.
void AuthoritySession::MakeRoom() {
    if (int(_players.size()) < _setup.PlayerCount) return;
    const auto silent = std::find_if(_clients.begin(), _clients.end(), [this](const auto& client) {
        return !client->HasSpoken && _clock.Tick() - client->LastHeard > SilentAfter;
    });
    if (silent != _clients.end()) Disconnect((*silent)->Player);
}

void AuthoritySession::Handle(Connection from, std::span<const uint8_t> packet) {
    _strangers.erase(from);  // its first packet decides whether it is accepted or disconnected
    try {
        ByteReader reader(packet);
        const PacketKind kind = reader.Read<PacketKind>();
        RemoteClient* client = ClientOf(from);
        if (client && kind == PacketKind::Update)
            Hear(*client, reader);
        else if (!client && kind == PacketKind::Hello)
            Join(from, Hello::Read(reader));
        else
            throw MalformedPacket("packet out of place");
    } catch (const MalformedPacket& error) {
        _setup.Link->Close(from);
        RemoteClient* client = ClientOf(from);
        if (!client) return;  // clients that weren't accepted could fill the log
        ConsoleLog(LogLevel::Warning, ToText(client->Player) + " is disconnected: " + error.what());
        Leave(*client);
    }
}

std::optional<ConnectFailure> AuthoritySession::Refuse(const Hello& hello) const {
    if (hello.Version != Hello::CurrentVersion || hello.InputWords != _setup.Input.Words ||
        hello.SessionName != _setup.SessionName)
        return ConnectFailure::Incompatible;
    if (!_runner.IsOpen) return ConnectFailure::SessionClosed;
    if (int(_players.size()) >= _setup.PlayerCount) return ConnectFailure::ServerFull;
    return {};
}

PlayerRef AuthoritySession::FreePlayer() const {
    PlayerRef player = PlayerRef::FromId(0);
    const auto taken = [&] {
        return std::find(_players.begin(), _players.end(), player) != _players.end() ||
               _playerObjects.contains(player);
    };
    while (taken()) ++player.Raw;
    return player;
}

void AuthoritySession::Join(Connection from, const Hello& hello) {
    ByteWriter answer;
    MakeRoom();
    if (const auto refusal = Refuse(hello)) {
        answer.Write(PacketKind::Refusal);
        answer.Write(*refusal);
        _setup.Link->Send(from, answer.Bytes(), Delivery::Reliable);
        _setup.Link->Close(from);
        return;
    }
    const PlayerRef player = FreePlayer();
    answer.Write(PacketKind::Welcome);
    answer.WriteSigned(player.Raw);
    _setup.Link->Send(from, answer.Bytes(), Delivery::Reliable);

    _players.push_back(player);
    Announce(PlayerEvent{PlayerEvent::E::Joined, player, {}}, 0);
    RemoteClient& client = *_clients.emplace_back(std::make_unique<RemoteClient>(from, player, _loads));
    client.LastHeard = _clock.Tick();
    const auto tell = [&](const Event& event) { client.Log.Add(NextPacket(), false, WriteEvent(event)); };
    for (const PlayerRef present : _players) tell(PlayerEvent{PlayerEvent::E::Joined, present, {}});
    for (NetworkObject* object : _objects.InOrder())
        if (object->Load == 0) tell(Describe(*object));
    for (const auto& [owner, object] : _playerObjects)
        tell(PlayerEvent{PlayerEvent::E::ObjectSet, owner, object});
    TellNewcomer(client, 0);
    _runner.Callbacks().Tell([&](RunnerCallbacks& one) { one.OnPlayerJoined(_runner, player); });
}

void AuthoritySession::Leave(RemoteClient& client) {
    const PlayerRef player = client.Player;
    std::erase_if(_clients, [&](const auto& one) { return one.get() == &client; });
    std::erase(_players, player);
    Announce(PlayerEvent{PlayerEvent::E::Left, player, {}}, 0);
    _runner.Callbacks().Tell([&](RunnerCallbacks& one) { one.OnPlayerLeft(_runner, player); });
}

void AuthoritySession::Disconnect(PlayerRef player) {
    RemoteClient* client = ClientOf(player);
    if (!client) return;
    _setup.Link->Close(client->Link);
    Leave(*client);
}

RemoteClient* AuthoritySession::ClientOf(Connection link) const {
    for (const auto& client : _clients)
        if (client->Link == link) return client.get();
    return nullptr;
}

RemoteClient* AuthoritySession::ClientOf(PlayerRef player) const {
    for (const auto& client : _clients)
        if (client->Player == player) return client.get();
    return nullptr;
}

void AuthoritySession::Hear(RemoteClient& client, ByteReader& from) {
    ClientUpdate update = ClientUpdate::Read(from, _setup.Input.Words);
    if (update.State > _lastPacket) throw MalformedPacket("confirms a state that was never sent");
    client.Hear(update, _clock.Tick(), _setup.Input);

    // A call may disconnect this client.
    const PlayerRef player = client.Player;
    for (size_t calls = from.ReadCount(4); calls > 0 && ClientOf(player) == &client; --calls)
        HearCall(client, from);
}

void AuthoritySession::HearCall(RemoteClient& client, ByteReader& from) {
    const uint64_t number = from.ReadSmall();
    const CallAddress address = ReadAddress(from);
    const std::span<const uint8_t> arguments = from.ReadBytes(from.ReadCount());
    if (number <= uint64_t(client.NewestCall)) return;
    if (number != uint64_t(client.NewestCall) + 1) throw MalformedPacket("calls out of order");
    if (arguments.size() > LongestCall) throw MalformedPacket("call too long");
    client.NewestCall = int(number);
    if (++client.CallsLately > RemoteClient::MostCallsLately) throw MalformedPacket("too many calls");

    NetworkObject* object = _objects.Find(address.Object);
    if (!object) return;  // it was despawned while the call was on its way
    const CallInfo* info = FindCall(*object, address);
    if (!info) throw MalformedPacket("no such call");
    const bool mayCall = info->Sender == From::Anyone ||
                         (info->Sender == From::InputAuthority && object->InputAuthority() == client.Player);
    if (!mayCall) {
        if (++client.RefusedCalls > MostRefusedCalls)
            throw MalformedPacket("too many calls that it may not make");
        if (client.RefusedCalls == 1)
            ConsoleLog(LogLevel::Warning, ToText(client.Player) + " may not call " + std::string(info->Name) +
                                              " of " + object->Object().Name());
        return;
    }
    ByteReader reader(arguments);
    info->Check(reader);
    if (Route(*object, *info, {address, _clock.Tick(), client.Player, arguments}))
        RunCall(*object, address, client.Player, arguments);
}

const NetworkInput* AuthoritySession::InputOf(PlayerRef player) const {
    if (player && player == _localPlayer) return _localInput.Given ? &_localInput : nullptr;
    const RemoteClient* client = ClientOf(player);
    return client ? client->Inputs.At(_clock.Tick()) : nullptr;
}

double AuthoritySession::RoundTripSeconds(PlayerRef player) const {
    const RemoteClient* client = ClientOf(player);
    return client ? client->Trip.Seconds() : 0;
}

double AuthoritySession::SecondsSilent(PlayerRef player) const {
    const RemoteClient* client = ClientOf(player);
    return client ? double(_clock.Tick() - client->LastHeard) / NetworkRunner::TicksPerSecond : 0;
}

// ---------------------------------------------------------------------------------------- objects

NetworkObject* AuthoritySession::Spawn(std::string_view templateName, Vector3 position, Quaternion rotation,
    PlayerRef inputAuthority, const SpawnHook& hook) {
    GameObject* root = _setup.Pool->Acquire(templateName);
    if (!root) {
        ConsoleLog(LogLevel::Error, "can't spawn: no template is called " + std::string(templateName));
        return nullptr;
    }
    root->MoveToScene(LoadedScenes().Active());  // unless the hook moves it to another scene
    root->SetPose(position, rotation);
    NetworkObject& object = MakeNetworked(*root);
    const Ref<NetworkObject> spawned(&object);
    object.PlacedInScene = false;
    object.Open(*this, {++_lastId}, inputAuthority);
    _templates[object.Id()] = templateName;
    try {
        if (hook) hook(object);
    } catch (...) {
        _templates.erase(object.Id());
        if (spawned && object.IsValid()) Release(object);
        throw;
    }
    if (!spawned || !object.IsValid()) return nullptr;
    object.Load = _loads.NumberOf(root->GetScene());
    _objects.Add(object);
    _served.Add(object, NextPacket());
    Announce(Describe(object), object.Load);
    object.TellSpawned();
    return spawned && object.IsValid() ? &object : nullptr;
}

SpawnEvent AuthoritySession::Describe(NetworkObject& object) const {
    const GameObject& root = object.Object();
    return {object.Id(), object.Load != 0, object.State().size(), object.InputAuthority(),
        _templates.at(object.Id()), root.Position(), root.Rotation()};
}

void AuthoritySession::Despawn(NetworkObject& object) {
    if (_ending.contains(object.Id())) return;
    EndLife(object);
    if (object.IsValid()) Release(object);
}

void AuthoritySession::Lost(NetworkObject& object) {
    if (_ending.contains(object.Id())) return;
    EndLife(object);
    _objects.Remove(object);
    object.Close();
}

void AuthoritySession::EndLife(NetworkObject& object) {
    const NetworkId id = object.Id();
    _ending.insert(id);
    // Networked objects below this one would be hidden or destroyed with it, so they are despawned first.
    for (const Ref<NetworkObject>& hanging : HangingOn(object))
        if (hanging && hanging->IsValid()) Despawn(*hanging);
    object.StoreState();
    ByteWriter last;
    WriteDelta(last, std::vector<uint32_t>(object.State().size()), object.State());
    Announce(DespawnEvent{id, last.Bytes()}, object.Load);
    _served.Remove(object);
    _templates.erase(id);
    if (SceneLoad* load = _loads.Find(object.Load))
        std::replace(load->Placed.begin(), load->Placed.end(), id, NetworkId{});
    std::erase_if(_playerObjects, [&](const auto& entry) { return entry.second == id; });
    object.TellDespawned();
    _ending.erase(id);
}

void AuthoritySession::SetPlayerObject(PlayerRef player, NetworkObject* object) {
    Session::SetPlayerObject(player, object);
    Announce(PlayerEvent{PlayerEvent::E::ObjectSet, player, object ? object->Id() : NetworkId{}}, 0);
}

// ----------------------------------------------------------------------------------------- scenes

void AuthoritySession::RegisterScene(Scene& scene, std::span<NetworkObject* const> objects) {
    _newestLoad = _loads.HandOver(scene);
    SceneLoad* load = _loads.Find(_newestLoad);
    std::vector<Ref<NetworkObject>> placed;
    for (NetworkObject* object : objects) {
        if (object->IsValid()) continue;
        object->PlacedInScene = true;
        object->Open(*this, {++_lastId}, {});
        object->Load = _newestLoad;
        load->Placed.push_back(object->Id());
        _objects.Add(*object);
        _served.Add(*object, NextPacket());
        placed.push_back(object);
    }
    for (const Ref<NetworkObject>& object : placed)
        if (object && object->IsValid()) object->TellSpawned();
}

void AuthoritySession::SceneDone() {
    if (SceneLoad* load = _loads.Find(_newestLoad)) load->Done = true;
}

void AuthoritySession::OpenGate(RemoteClient& client) {
    client.GateSince = NextPacket();
    client.Log.LeaveScene();
    const SceneLoad& load = *_loads.Find(client.Gate.Open());
    const auto tell = [&](const Event& event) { client.Log.Add(NextPacket(), true, WriteEvent(event)); };
    for (size_t i = 0; i < load.Placed.size(); ++i) {
        NetworkObject* object = _objects.Find(load.Placed[i]);
        tell(AttachEvent{i, load.Placed[i], object ? object->State().size() : 0});
    }
    for (NetworkObject* object : _objects.InOrder())
        if (object->Load == load.Number && !object->PlacedInScene) tell(Describe(*object));
    TellNewcomer(client, load.Number);
}

void AuthoritySession::TellNewcomer(const RemoteClient& client, int load) {
    _newcomer = client.Player;
    for (const NetworkObject* object : _objects.InOrder())
        if (object->Load == load) object->TellNewcomer();
    _newcomer = {};
}

// ------------------------------------------------------------------------------------------ calls

bool AuthoritySession::SendCall(
    NetworkObject& object, CallAddress call, const CallInfo& info, std::span<const uint8_t> arguments) {
    const bool mayCall =
        info.Sender != From::InputAuthority || (_localPlayer && object.InputAuthority() == _localPlayer);
    if (!mayCall) {
        ConsoleLog(LogLevel::Warning, std::string(info.Name) + " is for the input authority to call");
        return false;
    }
    return Route(object, info, {call, _clock.Tick(), _localPlayer, arguments});
}

bool AuthoritySession::Route(NetworkObject& object, const CallInfo& info, const CallEvent& call) {
    if (info.Target == To::Authority) return true;
    const PlayerRef owner = object.InputAuthority();
    const bool runsHere = info.Target == To::All || (owner && owner == _localPlayer);
    if (!_clients.empty()) {
        const std::vector<uint8_t> bytes = WriteEvent(call);
        for (const auto& client : _clients) {
            const PlayerRef player = client->Player;
            const bool isFor = info.Target == To::All || player == owner;
            const bool hears = _newcomer ? player == _newcomer : player != call.Sender;
            if (isFor && hears && (!object.Load || object.Load == client->Gate.Open()))
                client->Log.Add(NextPacket(), object.Load != 0, bytes);
        }
    }
    return runsHere && !_newcomer;
}

void AuthoritySession::Announce(const Event& event, int load) {
    if (_clients.empty()) return;
    const std::vector<uint8_t> bytes = WriteEvent(event);
    for (const auto& client : _clients)
        if (!load || load == client->Gate.Open()) client->Log.Add(NextPacket(), load != 0, bytes);
}

// ----------------------------------------------------------------------------------------- states

void AuthoritySession::FinishTick() {
    for (NetworkObject* object : _objects.InOrder()) object->StoreState();
    _changes.Report(_objects.InOrder());
    if (_clock.Tick() % TicksAPacket == 0) SendStates();
}

void AuthoritySession::SendStates() {
    if (_clients.empty()) return;
    for (const auto& client : _clients)
        if (client->Gate.Match(_loads)) OpenGate(*client);
    // Change callbacks may have moved objects since FinishTick stored their state.
    for (NetworkObject* object : _objects.InOrder()) object->StoreState();
    _lastPacket = _clock.Tick();
    _served.Record(_lastPacket);
    int oldest = _lastPacket;
    std::vector<PlayerRef> unreachable;
    for (const auto& client : _clients) {
        const bool silent = _clock.Tick() - client->LastHeard > SilentAfter;
        try {
            if (!silent || _clock.Tick() % TicksAPacketWhenSilent == 0) SendState(*client);
        } catch (const std::length_error& error) {
            ConsoleLog(LogLevel::Error, ToText(client->Player) + " is disconnected: " + error.what());
            unreachable.push_back(client->Player);
        }
        oldest = std::min(oldest, client->Base);
    }
    _served.ForgetBefore(oldest);
    for (const PlayerRef player : unreachable) Disconnect(player);
}

void AuthoritySession::SendState(RemoteClient& client) {
    StateHeader header;
    header.Tick = _lastPacket;
    header.Base = client.Base;
    header.Input = client.NewestInput;
    header.InputLead = client.InputLead;
    client.InputLead = RemoteClient::NoInput;
    header.Call = client.NewestCall;
    header.HandOvers = client.Gate.HandOvers();
    header.HandOver = client.Gate.Open() ? client.Gate.OpenHandOver() : 0;
    _packet.Clear();
    header.Write(_packet);
    client.Log.Write(_packet, _lastPacket);
    _served.Write(_packet, {client.Base, client.Gate.Open(), client.GateSince});
    client.Trip.Sent(_lastPacket);
    const bool large = _packet.Size() > LargestUnreliable;
    _setup.Link->Send(client.Link, _packet.Bytes(), large ? Delivery::Reliable : Delivery::Unreliable);
    if (large) client.HasState(_lastPacket);  // reliable packets always arrive
}

}  // namespace Orvanta
