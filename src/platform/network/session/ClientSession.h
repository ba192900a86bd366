#pragma once

#include "network/prediction/PredictedRunners.h"
#include "network/session/InputTiming.h"
#include "network/session/InterpolationClock.h"
#include "network/session/Packets.h"
#include "network/session/ReceivedStates.h"
#include "network/session/RemoteClient.h"
#include "network/session/Session.h"
#include "network/session/UnconfirmedCalls.h"

namespace Orvanta {

// The session of a client. It shows the states that the authority sends, and predicts the movement of its own
// player's runner.
class ClientSession final : public Session {
public:
    ClientSession(NetworkRunner& runner, StartGameArgs setup);
    ~ClientSession() override;

    bool IsAuthority() const override { return false; }
    bool IsRerunningTicks() const override { return _predictions.AreRerunning(); }
    bool HasStarted() const override { return _isAccepted; }
    bool HasFailedToStart() const override { return _hasFailed && !_isAccepted; }
    void OnObjectDestroyed(NetworkObject& object) override;
    bool SendCall(NetworkObject& object, CallAddress call, const CallInfo& info,
        std::span<const uint8_t> arguments) override;
    const NetworkInput* InputOf(PlayerRef player) const override;
    void LeaveScene() override { _scene = nullptr; }
    void RegisterSceneObjects(Scene& scene, std::span<NetworkObject* const> objects) override;
    void SceneLoadDone() override;

    using Session::SecondsSilent;
    double SecondsSilent() const override;
    ShownMoment RemoteMoment() const override;
    void Render() override;

private:
    void Receive() override;
    bool CanTick() const override;
    void StoreInput(const NetworkInput& input) override;
    void StoreStatesAndSend() override;

    void SendHello();
    void FailToConnect(ConnectFailure failure);
    void DisconnectIfHostIsSilent();
    void LoseConnection(ShutdownReason reason = ShutdownReason::ConnectionLost);
    void HandlePacket(std::span<const uint8_t> packet);
    void HandleWelcome(ByteReader& packet);
    void HandleRefusal(ByteReader& packet);
    void HandleState(ByteReader& packet);
    void ApplyHeader(const StateHeader& header);
    void SwitchToSharedScene(int sceneLoadNumber);
    void KeepClockAheadOfStates();
    std::vector<NetworkInput> UnconfirmedInputs() const;
    void SendUpdate();

    // The events of a packet are handled in two passes. First, AddNewObjects creates or finds the new
    // objects, so that their states can be read. When all states are applied, HandleEvents does everything
    // else, in order.
    static std::vector<Event> ReadNewEvents(ByteReader& packet, int packetTick, int previousTick);
    void ReadStates(ByteReader& packet, const StateHeader& header, std::span<const Event> events);
    void AddNewObjects(std::span<const Event> events);
    void CreateObject(const SpawnEvent& event);
    void AddOrRemovePlacedObject(const PlacedObjectEvent& event);
    NetworkObject* FindPlacedObject(size_t index) const;
    void HandleEvents(std::span<const Event> events);
    void StartPredictingNewRunners(std::span<const Event> events);
    void HandleEvent(const SpawnEvent& event);
    void HandleEvent(const PlacedObjectEvent& event);
    void HandleEvent(const DespawnEvent& event);
    void HandleEvent(const CallEvent& event);
    void HandleEvent(const PlayerEvent& event);

    void AddToSession(NetworkObject& object, NetworkId id, PlayerRef inputAuthority, size_t stateWords);
    // Replace the states of objects by the newest ones from the authority.
    void ApplyReceivedStates();
    void ApplyReceived(const ReceivedStates::Received& received);
    std::vector<NetworkObject*> PredictedObjects() const;  // the objects that this client predicts
    std::vector<NetworkObject*> RemoteObjects() const;     // all other objects
    void DespawnLocally(NetworkObject& object) override;
    void RemoveObjectsOfFailedPacket();
    bool IsInSharedScene() const;

    ConnectionId _authority = 0;
    bool _isConnected = false;
    bool _hasFailed = false;
    bool _isAccepted = false;
    double _lastStateTime = 0;
    float _secondsTowardsTimeout = 0;  // since the last state arrived; a long frame counts as one second
    ReceivedStates _receivedStates;
    InterpolationClock _interpolationClock;

    InputHistory _inputs;
    int _confirmedInputTick = 0;  // of the newest input that the authority has received
    int _ticksAhead = 0;          // by how many ticks the last tick was ahead of the newest state
    InputTiming _inputTiming;

    UnconfirmedCalls _unconfirmedCalls;

    std::vector<std::string> _sceneLoads;  // the names of all scenes that this client has loaded, in order
    int _confirmedSceneLoadCount = 0;      // how many of these scene loads the authority knows
    int _sharedSceneLoadNumber = 0;        // the number of the scene load whose objects the authority sends
    Ref<Scene> _registeredScene;           // until SceneLoadDone
    Ref<Scene> _scene;                     // the last scene that was loaded, until it is left
    std::vector<Ref<NetworkObject>> _placedObjects;
    PredictedRunners _predictions;
    ByteWriter _packet;
};

}  // namespace Orvanta
