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

// A dedicated server's line to its backend: which match to hold and for whom, how far it is, and how the match went. That backend
// has started it for one match, or it stands by there, on whatever machine.
//
//     OrchestratorServiceClient& backend = OrchestratorServiceClient::Instance();
//     backend.Init(config, serverId, hostId);
//     const NetworkRoomInfo room = co_await backend.StandbyInTask();
class OrchestratorServiceClient final : public Singleton<OrchestratorServiceClient>, GameServerInterface {
public:
    static constexpr const char* OrchestratorServiceAddressDefault = "https://127.0.0.1:8300";

    ~OrchestratorServiceClient() override { GameServer.Unplug(); }

    // Whether no backend has started this program. Each that does so tells it the key of its match.
    static bool IsStandingBy();

    // From now on matches on this peer are the backend's.
    void Init(const DedicatedServerConfig& config, std::string serverId, std::string hostId);

    // Asks each second until there is a match to hold.
    Task<NetworkRoomInfo> StandbyInTask();

    // Done when there have been neither players nor a backend for so long that nobody will ask for this match any more.
    Task<> UntilDeserted() const;

    const std::string& ServerId() const { return _serverId; }
    bool HasMatch() const { return _orders.lifecycle() == Orchestrator::RESERVED; }
    std::string MapKey() const { return Format("{0}-{1}", _orders.mapcreatorid(), _orders.mapname()); }

private:
    const std::vector<AccountProfile>* Players() override { return &_players; }
    void Update(DedicatedServerLifecycle lifecycle) override;
    bool IsReporting() override { return !_updates.empty() || _resultsUnderWay > 0; }
    Task<Results> ReportResult(bool commit, std::vector<std::string> uidsToReward) override;

    GrpcChannel Channel() const;
    Task<> TakeContent() const;
    Task<bool> HearsBackend() const;
    NetworkRoomInfo RoomOf(const Orchestrator::StandbyResponse& orders) const;
    Task<> ReportLifecycles();
    Task<> SendUpdates();
    Task<Orchestrator::ReportMatchResultResponse> Deliver(Orchestrator::ReportMatchResultRequest report);

    std::string _address, _certificate, _nameInCertificate, _serverId, _hostId;
    CallHeaders _key;  // only this server has it
    Orchestrator::StandbyResponse _orders;
    std::vector<AccountProfile> _players;
    std::deque<Orchestrator::DedicatedServerLifecycle>
        _updates;  // that wait to be sent, or for it to be done
    int _resultsUnderWay = 0;
};

}  // namespace Orvanta
