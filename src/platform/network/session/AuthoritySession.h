#pragma once

#include <optional>
#include <unordered_set>

#include "network/session/Packets.h"
#include "network/session/RemoteClient.h"
#include "network/session/ServedStates.h"
#include "network/session/Session.h"

namespace Orvanta {

// The session of the state authority: single player, host or server.
class AuthoritySession final : public Session {
public:
    AuthoritySession(NetworkRunner& runner, StartGameArgs setup);

    bool IsAuthority() const override { return true; }
    bool Started() const override { return true; }
    NetworkObject* Spawn(std::string_view templateName, Vector3 position, Quaternion rotation,
        PlayerRef inputAuthority, const SpawnHook& hook) override;
    void Despawn(NetworkObject& object) override;
    void Lost(NetworkObject& object) override;
    bool SendCall(NetworkObject& object, CallAddress call, const CallInfo& info,
        std::span<const uint8_t> arguments) override;
    const NetworkInput* InputOf(PlayerRef player) const override;
    void RegisterScene(Scene& scene, std::span<NetworkObject* const> objects) override;
    void SceneDone() override;

    void Disconnect(PlayerRef player) override;
    void SetPlayerObject(PlayerRef player, NetworkObject* object) override;
    double RoundTripSeconds(PlayerRef player) const override;
    using Session::SecondsSilent;
    double SecondsSilent(PlayerRef client) const override;

private:
    void Receive() override;
    void FinishTick() override;

    // --- clients
    void Handle(Connection from, std::span<const uint8_t> packet);
    void EndTheSilent();
    void MakeRoom();
    void Join(Connection from, const Hello& hello);
    std::optional<ConnectFailure> Refuse(const Hello& hello) const;
    void Leave(RemoteClient& client);
    void Hear(RemoteClient& client, ByteReader& update);
    void HearCall(RemoteClient& client, ByteReader& from);
    RemoteClient* ClientOf(Connection link) const;
    RemoteClient* ClientOf(PlayerRef player) const;
    PlayerRef FreePlayer() const;

    // --- events and states for the clients
    int NextPacket() const { return _lastPacket + 1; }
    void Announce(const Event& event, int load);
    void OpenGate(RemoteClient& client);
    void TellNewcomer(const RemoteClient& client, int load);
    SpawnEvent Describe(NetworkObject& object) const;
    // Sends a call to its target clients. Returns true if it must also run on this peer.
    bool Route(NetworkObject& object, const CallInfo& info, const CallEvent& call);
    void SendStates();
    void SendState(RemoteClient& client);

    void EndLife(NetworkObject& object);

    bool _localJoined = false;
    uint32_t _lastId = 0;
    int _lastPacket = 0;
    SceneLoads _loads;
    ServedStates _served;
    // Connections that haven't sent a packet yet, and the tick at which each began.
    std::map<Connection, int> _strangers;
    std::vector<std::unique_ptr<RemoteClient>> _clients;
    int _newestLoad = 0;
    PlayerRef _newcomer;                                    // if set, calls are sent to this player only
    std::unordered_map<NetworkId, std::string> _templates;  // the template of each spawned object
    std::unordered_set<NetworkId> _ending;                  // objects whose despawning has begun
    ByteWriter _packet;
};

}  // namespace Orvanta
