#pragma once

#include "network/prediction/PredictedRunners.h"
#include "network/session/InputLead.h"
#include "network/session/InterpolationClock.h"
#include "network/session/Packets.h"
#include "network/session/ReceivedStates.h"
#include "network/session/RemoteClient.h"
#include "network/session/Session.h"
#include "network/session/UnconfirmedCalls.h"

namespace Orvanta {

// The session of a client. It shows the states that the authority sends, and predicts the runner of its own
// player.
class ClientSession final : public Session {
public:
    ClientSession(NetworkRunner& runner, StartGameArgs setup);
    ~ClientSession() override;

    bool IsAuthority() const override { return false; }
    bool IsForward() const override { return !_ownRunners.AreRerunning(); }
    bool Started() const override { return _welcome; }
    bool NeverStarted() const override { return _failed && !_welcome; }
    void Lost(NetworkObject& object) override;
    bool SendCall(NetworkObject& object, CallAddress call, const CallInfo& info,
        std::span<const uint8_t> arguments) override;
    const NetworkInput* InputOf(PlayerRef player) const override;
    void LeaveScene() override { _scene = nullptr; }
    void RegisterScene(Scene& scene, std::span<NetworkObject* const> objects) override;
    void SceneDone() override;

    using Session::SecondsSilent;
    double SecondsSilent() const override;
    ShownTicks RemoteTicks() const override;
    void Render() override;

private:
    void Receive() override;
    bool ReadyToTick() const override;
    void TakeInput(const NetworkInput& input) override;
    void FinishTick() override;

    void Fail(ConnectFailure failure);
    void EndIfSilent();
    void LoseConnection(ShutdownReason why = ShutdownReason::ConnectionLost);
    void Handle(std::span<const uint8_t> packet);
    void HearState(ByteReader& from);
    void Confirmed(const StateHeader& header);
    void EnterScene(int handOver);
    void CatchUp();
    void SendUpdate();

    // The events of a packet are handled in two passes. Prepare creates objects, so that the packet's states
    // can be read. Run does everything else, in order, once the states are applied.
    void Prepare(const SpawnEvent& event);
    void Prepare(const AttachEvent& event);
    void Run(const SpawnEvent& event);
    void Run(const AttachEvent& event);
    void Run(const DespawnEvent& event);
    void Run(const CallEvent& event);
    void Run(const PlayerEvent& event);

    void Open(NetworkObject& object, NetworkId id, PlayerRef inputAuthority, size_t words);
    void RestoreStates();
    void Restore(const ReceivedStates::Received& known);
    void RunEvents(std::span<const Event> events);
    void ReportChanges();
    void LetGo(NetworkObject& object) override;
    void DropNewcomers();
    bool IsHere(int handOver) const;

    Connection _authority = 0;
    bool _connected = false;
    bool _failed = false;
    bool _welcome = false;
    float _silence = 0;  // seconds since the last state arrived, as EndIfSilent counts them
    double _heardAt = 0;
    ReceivedStates _received;
    InterpolationClock _others;

    InputTrack _inputs;
    int _knownInput = 0;
    int _ahead = 0;  // by how many ticks the last tick was ahead of the newest state
    InputLead _lead;

    UnconfirmedCalls _calls;

    std::vector<std::string> _handOvers;
    int _knownHandOvers = 0;
    int _enteredScene = 0;  // the number of the hand-over to whose scene the authority's objects belong
    Ref<Scene> _arriving, _scene;  // _scene is the last scene that was handed over, until it is left
    std::vector<Ref<NetworkObject>> _placed;
    PredictedRunners _ownRunners;
    ByteWriter _packet;
};

}  // namespace Orvanta
