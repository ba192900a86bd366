#pragma once

#include <optional>
#include <unordered_set>

#include "network/session/Packets.h"
#include "network/session/RemoteClient.h"
#include "network/session/SentStates.h"
#include "network/session/Session.h"

namespace Orvanta {

// The session of the state authority: single player, host or server.
class AuthoritySession final : public Session {
public:
    AuthoritySession(NetworkRunner& runner, StartGameArgs setup);

    bool IsAuthority() const override { return true; }
    bool HasStarted() const override { return true; }
    NetworkObject* Spawn(std::string_view templateName, Vector3 position, Quaternion rotation,
        PlayerRef inputAuthority, const BeforeSpawned& beforeSpawned) override;
    void Despawn(NetworkObject& object) override;
    void OnObjectDestroyed(NetworkObject& object) override;
    bool SendCall(NetworkObject& object, CallAddress call, const CallInfo& info,
        std::span<const uint8_t> arguments) override;
    const NetworkInput* InputOf(PlayerRef player) const override;
    void RegisterSceneObjects(Scene& scene, std::span<NetworkObject* const> objects) override;
    void SceneLoadDone() override;

    void Disconnect(PlayerRef player) override;
    void SetPlayerObject(PlayerRef player, NetworkObject* object) override;
    double RoundTripSeconds(PlayerRef player) const override;
    using Session::SecondsSilent;
    double SecondsSilent(PlayerRef client) const override;

private:
    void Receive() override;
    void StoreStatesAndSend() override;

    // --- clients
    void AddLocalPlayer();
    void HandlePacket(ConnectionId connection, std::span<const uint8_t> packet);
    void HandleHello(ConnectionId connection, const Hello& hello);
    void HandleUpdate(RemoteClient& client, ByteReader& packet);
    void HandleCall(RemoteClient& client, ByteReader& packet);
    void RunCallOfClient(
        RemoteClient& client, const CallAddress& address, std::span<const uint8_t> arguments);
    void CountRefusedCall(RemoteClient& client, const CallInfo& info, const NetworkObject& object);
    std::optional<ConnectFailure> ReasonToRefuse(const Hello& hello) const;
    void Refuse(ConnectionId connection, ConnectFailure reason);
    void AddClient(ConnectionId connection, PlayerRef player);
    void RemoveClient(RemoteClient& client);
    void CloseConnectionsWithoutHello();  // after a timeout
    void DisconnectTimedOutClient();      // at most one in each frame
    void DisconnectSilentClientIfFull();
    bool IsSilent(const RemoteClient& client) const;
    RemoteClient* FindClient(ConnectionId connection) const;
    RemoteClient* FindClient(PlayerRef player) const;
    PlayerRef UnusedPlayerRef() const;

    // --- events and states for the clients
    // Returns the earliest tick that the next packet can have.
    int NextPacketTick() const { return _lastPacketTick + 1; }
    void QueueEvent(
        const Event& event, int sceneLoadNumber, const std::function<bool(PlayerRef)>& isRecipient = {});
    void QueueEventsForNewClient(RemoteClient& client);
    void QueueEventsOfScene(RemoteClient& client);
    void SendMissedCalls(const RemoteClient& client, int sceneLoadNumber);
    SpawnEvent MakeSpawnEvent(NetworkObject& object) const;
    void QueueCall(const NetworkObject& object, const CallInfo& info, const CallEvent& call,
        PlayerRef onlyRecipient = {});
    void SendStates();
    bool TrySendState(RemoteClient& client);
    void SendState(RemoteClient& client);
    StateHeader MakeStateHeader(const RemoteClient& client) const;
    void RemoveConfirmedStates();  // removes the sent states that no client needs any more

    void RunBeforeSpawned(const BeforeSpawned& beforeSpawned, NetworkObject& object);
    void AddObject(NetworkObject& object, int sceneLoadNumber);
    void BeginDespawn(NetworkObject& object);

    bool _hasLocalPlayerJoined = false;
    uint32_t _lastObjectId = 0;
    int _lastPacketTick = 0;
    SceneLoads _sceneLoads;
    SentStates _sentStates;
    // Connections that haven't sent a packet yet, and the tick at which each began.
    std::map<ConnectionId, int> _newConnections;
    std::vector<std::unique_ptr<RemoteClient>> _clients;
    int _newestSceneLoadNumber = 0;
    PlayerRef _playerWithMissedCalls;  // while SendMissedCalls runs, the only player who gets calls
    std::unordered_map<NetworkId, std::string> _templateNames;  // the template of each spawned object
    std::unordered_set<NetworkId> _despawning;                  // objects that are being despawned
    ByteWriter _packet;
};

}  // namespace Orvanta
