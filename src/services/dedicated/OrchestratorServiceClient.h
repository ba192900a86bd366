#pragma once

#include <deque>
#include <string>
#include <vector>

#include "calls/Orchestrator.h"
#include "connection/calls/GrpcChannel.h"
#include "dedicated/DedicatedServerConfig.h"
#include "foundations/Singleton.h"
#include "interfaces/GameServer.h"
#include "match/NetworkRoomInfo.h"

namespace Orvanta {

// The connection of a game server to its backend. The server gets the match and its players from the backend,
// and reports its lifecycle and the result. Either the backend has started the server for one match, or the
// server stands by: it was started without a match, perhaps on another machine, and waits for one.
//
//     OrchestratorServiceClient& backend = OrchestratorServiceClient::Instance();
//     backend.Init(config, serverId, hostId);
//     const NetworkRoomInfo room = co_await backend.StandbyInTask();
class OrchestratorServiceClient final : public Singleton<OrchestratorServiceClient>, GameServerInterface {
public:
    static constexpr const char* OrchestratorServiceAddressDefault = "https://127.0.0.1:8300";

    ~OrchestratorServiceClient() override { GameServer.Unplug(); }

    // Returns whether a backend has started this server for a match. The backend has then set an environment
    // variable with the match's key. Other servers are started without a match, and wait for one.
    static bool WasStartedByBackend();

    // Prepares the calls to the backend. Also plugs this object into `GameServer`, the interface from which
    // the match gets its players and to which it reports its result.
    void Init(const DedicatedServerConfig& config, std::string serverId, std::string hostId);

    // Waits until the backend has assigned a match to this server.
    Task<NetworkRoomInfo> StandbyInTask();

    // Waits until the match is abandoned: until it has had no players for 80 seconds, and the backend hasn't
    // responded during that time.
    Task<> UntilAbandoned() const;

    const std::string& ServerId() const { return _serverId; }
    bool HasMatch() const { return _assignment.lifecycle() == Orchestrator::RESERVED; }
    std::string MapKey() const {
        return Format("{0}-{1}", _assignment.mapcreatorid(), _assignment.mapname());
    }

private:
    const std::vector<AccountProfile>* Players() override { return &_players; }
    void Update(DedicatedServerLifecycle lifecycle) override;
    bool IsReporting() override { return !_updates.empty() || _pendingResults > 0; }
    Task<Results> ReportResult(bool commit, std::vector<std::string> uidsToReward) override;

    GrpcChannel Channel() const;
    Task<> WaitForAssignment();
    Task<> DownloadContent();
    Task<bool> HasPlayersOrBackend() const;
    Task<bool> IsBackendReachable() const;
    NetworkRoomInfo AssignedRoom() const;
    bool IsFinalUpdateQueued() const;
    Task<> ReportLifecycles();
    Task<> SendUpdates();
    Orchestrator::ReportDedicatedServerLifecycleRequest CreateLifecycleReport(
        Orchestrator::DedicatedServerLifecycle lifecycle) const;
    Task<Orchestrator::ReportMatchResultResponse> SendResult(Orchestrator::ReportMatchResultRequest report);

    std::string _address, _certificate, _nameInCertificate, _serverId, _hostId;
    CallHeaders _headers;     // the headers that authenticate this server
    double _lastContact = 0;  // when the backend last responded to WaitForAssignment or sent content
    Orchestrator::StandbyResponse _assignment;
    std::vector<AccountProfile> _players;
    // The changes of this server's lifecycle that must still be sent to the backend. The final change stays
    // here until the backend has confirmed it, so that IsReporting returns true until then.
    std::deque<Orchestrator::DedicatedServerLifecycle> _updates;
    int _pendingResults = 0;  // how many calls of ReportResult are in progress
};

}  // namespace Orvanta
