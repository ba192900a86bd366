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
// While the authority loads a level, it sends no states. Its clients then wait instead of running ahead
// without limit.
constexpr int MostTicksAhead = 60;
// In seconds. Longer than the authority takes to load any level.
constexpr float LongestHostSilence = 30;
}  // namespace

ClientSession::ClientSession(NetworkRunner& runner, StartGameArgs setup)
    : Session(runner, std::move(setup)) {}

ClientSession::~ClientSession() {
    if (_connected) _setup.Link->Close(_authority);
}

// -------------------------------------------------------------------------------------- connection

void ClientSession::Receive() {
    TransportEvent event;
    while (_setup.Link->Receive(event)) {
        switch (event.Type) {
            case TransportEvent::E::Connected: {
                _connected = true;
                _authority = event.From;
                ByteWriter hello;
                Hello{Hello::CurrentVersion, uint32_t(_setup.Input.Words), _setup.SessionName}.Write(hello);
                _setup.Link->Send(_authority, hello.Bytes(), Delivery::Reliable);
                break;
            }
            case TransportEvent::E::Disconnected:
                _connected = false;
                if (_welcome)
                    LoseConnection(event.HasLeft ? ShutdownReason::HostLeft : ShutdownReason::ConnectionLost);
                else
                    Fail(ConnectFailure::Unreachable);
                break;
            case TransportEvent::E::Received:
                Handle(event.Bytes);
                break;
        }
    }
    if (_welcome) EndIfSilent();
}

// The host's program can hang while the connection stays open. A long frame counts as one second only: if
// this client was suspended itself, it must first receive what has arrived meanwhile.
void ClientSession::EndIfSilent() {
    _silence += std::min(Time().UnscaledDelta(), 1.f);
    if (_silence > LongestHostSilence) LoseConnection();
}

void ClientSession::Fail(ConnectFailure failure) {
    if (_failed) return;
    _failed = true;
    _runner.Callbacks().Tell([&](RunnerCallbacks& one) { one.OnConnectFailed(_runner, failure); });
    _runner.StartEnded({false, ToText(failure)});
}

void ClientSession::LoseConnection(ShutdownReason why) {
    if (_failed) return;
    _failed = true;
    _runner.Callbacks().Tell([&](RunnerCallbacks& one) { one.OnDisconnected(_runner); });
    _runner.Shutdown(why);
}

void ClientSession::Handle(std::span<const uint8_t> packet) {
    if (_failed) return;
    try {
        ByteReader reader(packet);
        const PacketKind kind = reader.Read<PacketKind>();
        if (_welcome && kind != PacketKind::State) throw MalformedPacket("packet out of place");
        switch (kind) {
            case PacketKind::Welcome:
                _localPlayer = ReadPlayer(reader);
                _welcome = true;
                _runner.StartEnded({true, {}});
                _runner.Callbacks().Tell([&](RunnerCallbacks& one) { one.OnConnected(_runner); });
                break;
            case PacketKind::Refusal:
                Fail(detail::Argument<ConnectFailure>::Read(reader));
                break;
            case PacketKind::State:
                if (_welcome) HearState(reader);  // an unreliable state can arrive before the welcome
                break;
            default:
                throw MalformedPacket("packet out of place");
        }
    } catch (const std::exception& error) {
        ConsoleLog(LogLevel::Error, std::string("the session ended: ") + error.what());
        DropNewcomers();
        LoseConnection();
    }
}

// Removes the objects that the last packet has created but not spawned, because handling it has failed.
void ClientSession::DropNewcomers() {
    const std::vector<Ref<NetworkObject>> objects(_objects.InOrder().begin(), _objects.InOrder().end());
    for (const Ref<NetworkObject>& object : objects)
        if (object && object->IsValid() && !object->IsTold()) LetGo(*object);
}

// ------------------------------------------------------------------------------------------- ticks

// After a stall of this client, its clock is behind the newest state, but must be ahead of it.
void ClientSession::CatchUp() {
    const int newest = _received.NewestTick();
    if (_clock.Tick() < newest) _clock.JumpTo(newest + _ahead);
}

bool ClientSession::ReadyToTick() const {
    return _received.NewestTick() && _clock.Tick() < _received.NewestTick() + MostTicksAhead;
}

const NetworkInput* ClientSession::InputOf(PlayerRef player) const {
    return player && player == _localPlayer ? _inputs.At(_clock.Tick()) : nullptr;
}

void ClientSession::TakeInput(const NetworkInput& input) {
    _inputs.Keep(_clock.Tick(), input);
}

void ClientSession::FinishTick() {
    std::vector<NetworkObject*> own;
    for (NetworkObject* object : _objects.InOrder())
        if (object->IsPredicted()) own.push_back(object);
    for (NetworkObject* object : own) object->StoreState();
    _changes.Report(own);
    for (NetworkObject* object : _objects.InOrder())
        if (object->IsPredicted()) object->StoreState();
    _ownRunners.EndTick();
    _ahead = _clock.Tick() - _received.NewestTick();
    SendUpdate();
}

void ClientSession::SendUpdate() {
    ClientUpdate update;
    update.State = _received.NewestTick();
    update.Tick = _clock.Tick();
    for (int tick = std::max({_knownInput, update.Tick - int(ClientUpdate::MostInputs), 0}) + 1;
         tick <= update.Tick; ++tick) {
        const NetworkInput* input = _inputs.At(tick);
        update.Inputs.push_back(input ? *input : NetworkInput{});
    }
    update.KnownHandOvers = _knownHandOvers;
    update.HandOvers.assign(_handOvers.begin() + _knownHandOvers, _handOvers.end());
    update.InScene = bool(_scene);
    _packet.Clear();
    update.Write(_packet, _setup.Input.Words);
    _calls.Write(_packet);
    _setup.Link->Send(_authority, _packet.Bytes(), Delivery::Unreliable);
}

// ------------------------------------------------------------------------------------------- calls

bool ClientSession::SendCall(
    NetworkObject& object, CallAddress call, const CallInfo& info, std::span<const uint8_t> arguments) {
    const bool mayCall =
        info.Sender == From::Anyone || (info.Sender == From::InputAuthority && object.HasInputAuthority());
    if (!mayCall) {
        ConsoleLog(LogLevel::Warning, std::string(info.Name) + " is not for this peer to call");
        return false;
    }
    if (info.Target == To::InputAuthority && object.HasInputAuthority()) return true;
    ByteWriter bytes;
    WriteAddress(bytes, call);
    bytes.WriteSmall(arguments.size());
    bytes.WriteBytes(arguments);
    _calls.Add(bytes.Take());
    return info.Target == To::All;
}

// ------------------------------------------------------------------------------------------ states

double ClientSession::SecondsSilent() const {
    return _heardAt > 0 ? Time().UnscaledNow() - _heardAt : 0;
}

void ClientSession::HearState(ByteReader& from) {
    _heardAt = Time().UnscaledNow();
    _silence = 0;
    const StateHeader header = StateHeader::Read(from);
    const int newest = _received.NewestTick();
    if (header.Tick <= newest || (header.Base && !_received.HasTick(header.Base))) return;
    Confirmed(header);

    std::vector<Event> events;
    for (size_t left = from.ReadCount(2); left > 0; --left) {
        const int tick = header.Tick - from.ReadNumber();
        Event event = ReadEvent(from);
        if (tick > newest) events.push_back(std::move(event));
    }
    for (const Event& event : events) {
        if (const auto* spawn = std::get_if<SpawnEvent>(&event)) Prepare(*spawn);
        if (const auto* attach = std::get_if<AttachEvent>(&event)) Prepare(*attach);
    }
    _received.Read(from, header.Tick, header.Base);
    CatchUp();
    for (const Event& event : events)
        if (const auto* despawn = std::get_if<DespawnEvent>(&event))
            _received.ReadLast(despawn->Id, despawn->State, header.Tick);
    _others.Received(header.Tick);

    RestoreStates();
    _ownRunners.Correct(_received);
    RunEvents(events);
    ReportChanges();
}

// The received states contain the effects of these events already. So whatever the events' callbacks change
// on objects is undone.
void ClientSession::RunEvents(std::span<const Event> events) {
    if (events.empty()) return;
    {
        const PredictedRunners::Untouched runners(_ownRunners);
        for (const Event& event : events) std::visit([this](const auto& one) { Run(one); }, event);
        RestoreStates();
    }
    for (const Event& event : events)
        if (const auto* spawn = std::get_if<SpawnEvent>(&event))
            if (NetworkObject* object = _objects.Find(spawn->Id)) _ownRunners.Add(*object, _clock, _received);
}

void ClientSession::Confirmed(const StateHeader& header) {
    if (header.HandOvers > int(_handOvers.size()) || header.Input > _clock.Tick())
        throw MalformedPacket("confirms what was never sent");
    _calls.Confirm(header.Call);
    _knownHandOvers = header.HandOvers;
    _knownInput = std::max(_knownInput, header.Input);
    if (header.InputLead != RemoteClient::NoInput) _lead.Report(header.Input, header.InputLead, _clock);
    if (header.HandOver != _enteredScene) EnterScene(header.HandOver);
}

void ClientSession::EnterScene(int handOver) {
    _enteredScene = handOver;
    std::vector<NetworkId> left;
    for (const auto& [id, known] : _received.All())
        if (known.handOver && known.handOver != handOver) left.push_back(id);
    for (const NetworkId id : left) {
        const Ref<NetworkObject> object = _received.Find(id)->object;
        _received.Erase(id);
        if (object && object->IsValid()) LetGo(*object);
    }
}

void ClientSession::RestoreStates() {
    for (const auto& [id, known] : _received.All())
        if (known.object && known.object->IsValid() && !_ownRunners.Has(id)) Restore(known);
}

void ClientSession::Restore(const ReceivedStates::Received& known) {
    const SessionClock::ReadAs then(_clock, _received.NewestTick());
    if (const uint32_t* state = known.history.Newest())
        std::copy(state, state + known.words, known.object->WriteState().begin());
    known.object->RestoreState();
}

void ClientSession::ReportChanges() {
    std::vector<NetworkObject*> others;
    for (NetworkObject* object : _objects.InOrder())
        if (!object->IsPredicted()) others.push_back(object);
    _changes.Report(others);
}

// ------------------------------------------------------------------------------------------ events

void ClientSession::Open(NetworkObject& object, NetworkId id, PlayerRef inputAuthority, size_t words) {
    object.Open(*this, id, inputAuthority);
    _received.Find(id)->object = &object;
    _objects.Add(object);
    if (object.State().size() != words)
        throw MalformedPacket(object.Object().Name() + " has another state there than here");
}

void ClientSession::Prepare(const SpawnEvent& event) {
    const int handOver = event.InScene ? _enteredScene : 0;
    _received.Add(event.Id, event.Words, handOver);
    if (event.InScene && !IsHere(handOver)) return;
    GameObject* root = _setup.Pool->Acquire(event.Template);
    if (!root) throw MalformedPacket("there is no " + event.Template + " here");
    root->MoveToScene(event.InScene ? *_scene : LoadedScenes().Persistent());
    root->SetPose(event.Position, event.Rotation);
    NetworkObject& object = MakeNetworked(*root);
    object.PlacedInScene = false;
    Open(object, event.Id, event.InputAuthority, event.Words);
}

void ClientSession::Prepare(const AttachEvent& event) {
    if (event.Id) _received.Add(event.Id, event.Words, _enteredScene);
    if (!IsHere(_enteredScene)) return;
    if (event.Index >= _placed.size()) throw MalformedPacket("the scene has more objects there than here");
    if (!_placed[event.Index]) return;
    NetworkObject& object = *_placed[event.Index];
    if (object.IsValid()) throw MalformedPacket("an object of the scene comes twice");
    object.PlacedInScene = true;
    if (event.Id)
        Open(object, event.Id, {}, event.Words);
    else
        object.Object().Destroy();
}

void ClientSession::Run(const SpawnEvent& event) {
    const auto* known = _received.Find(event.Id);
    if (known && known->object) known->object->TellSpawned();
}

void ClientSession::Run(const AttachEvent& event) {
    const auto* known = _received.Find(event.Id);
    if (known && known->object) known->object->TellSpawned();
}

void ClientSession::Run(const DespawnEvent& event) {
    const auto* known = _received.Find(event.Id);
    if (!known) return;
    const Ref<NetworkObject> object = known->object;
    if (object && object->IsValid()) {
        // Despawned() must see the last state from the authority, without later changes by this client.
        Restore(*known);
        NetworkObject* one[] = {object.Get()};
        _changes.Report(one);
        if (object && object->IsValid()) LetGo(*object);
    }
    _received.Erase(event.Id);
}

void ClientSession::Run(const CallEvent& event) {
    NetworkObject* object = _objects.Find(event.To.Object);
    if (!object) return;
    const CallInfo* info = FindCall(*object, event.To);
    const bool isForThisPeer =
        info &&
        (info->Target == To::All || (info->Target == To::InputAuthority && object->HasInputAuthority()));
    if (!isForThisPeer) throw MalformedPacket("no such call");
    object->TellSpawned();  // a call from the hook of NetworkRunner::Spawn comes before the SpawnEvent
    const SessionClock::ReadAs then(_clock, event.Tick);
    RunCall(*object, event.To, event.Sender, event.Arguments);
}

void ClientSession::Run(const PlayerEvent& event) {
    switch (event.Type) {
        case PlayerEvent::E::Joined:
            if (std::count(_players.begin(), _players.end(), event.Player))
                throw MalformedPacket("a player joins twice");
            _players.push_back(event.Player);
            _runner.Callbacks().Tell(
                [&](RunnerCallbacks& one) { one.OnPlayerJoined(_runner, event.Player); });
            break;
        case PlayerEvent::E::Left:
            std::erase(_players, event.Player);
            _runner.Callbacks().Tell([&](RunnerCallbacks& one) { one.OnPlayerLeft(_runner, event.Player); });
            break;
        case PlayerEvent::E::ObjectSet:
            _playerObjects[event.Player] = event.Object;
            break;
    }
}

void ClientSession::LetGo(NetworkObject& object) {
    _ownRunners.Remove(object.Id());
    Session::LetGo(object);
}

void ClientSession::Lost(NetworkObject& object) {
    _ownRunners.Remove(object.Id());
    object.TellDespawned();
    _objects.Remove(object);
    object.Close();
}

// ------------------------------------------------------------------------------------------ scenes

bool ClientSession::IsHere(int handOver) const {
    return _scene && handOver == int(_handOvers.size());
}

void ClientSession::RegisterScene(Scene& scene, std::span<NetworkObject* const> objects) {
    _arriving = &scene;
    _placed.assign(objects.begin(), objects.end());
}

void ClientSession::SceneDone() {
    if (!_arriving) return;
    _scene = std::exchange(_arriving, nullptr);
    _handOvers.push_back(_scene->Name());
}

// --------------------------------------------------------------------------------------- rendering

void ClientSession::Render() {
    _others.Advance(Time().Driven() ? 1 : double(Time().UnscaledDelta()) * SessionClock::TicksPerSecond);
    Session::Render();
}

ShownTicks ClientSession::RemoteTicks() const {
    const int from = int(_others.Tick());
    return {from, from + 1, float(_others.Tick() - from)};
}

}  // namespace Orvanta
