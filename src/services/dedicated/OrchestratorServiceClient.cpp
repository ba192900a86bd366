#include "dedicated/OrchestratorServiceClient.h"

#include <algorithm>
#include <cstdlib>

#include "account/ServerCertificate.h"
#include "account/UserState.h"
#include "assets/Assets.h"
#include "connection/KnownServers.h"
#include "connection/calls/GrpcUtils.h"
#include "connection/calls/RpcError.h"
#include "content/AssetManager.h"
#include "core/Files.h"
#include "core/Guid.h"
#include "core/Log.h"
#include "data/progression/BattlePassData.h"
#include "dedicated/OVMetricsManager.h"
#include "foundations/DebugPrint.h"
#include "foundations/Numbers.h"
#include "match/GameManager.h"
#include "match/GameModeManager.h"
#include "match/players/PlayerManager.h"
#include "match/records/GamePlayDataManager.h"
#include "tasks/Waits.h"

namespace Orvanta {

namespace {

AccountProfile ProfileOf(const Commons::PlayerEntry& entry) {
    const Commons::HeroEntry& runner = entry.selectedhero();
    AccountProfile profile{.Uid = entry.userid()};
    profile.Runner = {.PlayerName = entry.nickname(),
        .Mmr = entry.mmr(),
        .Ranked = entry.ranked(),
        .HeroID = GetIntValue(runner.heroid()),
        .HeroLevel = runner.level(),
        .SkinID = GetIntValue(runner.selectedskinid()),
        .MasteryLevel = runner.masterylevel(),
        .MasteryExp = float(runner.masteryexp()),
        .HasBattlePass = IsPaid(BattlePassType(entry.battlepasstype()))};
    for (const Commons::DeckItemEntry& item : entry.deckitems())
        profile.Deck.push_back({item.deckitemid(), item.level()});
    for (const Commons::HeroEntry& owned : entry.ownedheroes())
        profile.Heroes.push_back(
            {GetIntValue(owned.heroid()), owned.level(), GetIntValue(owned.selectedskinid())});
    return profile;
}

MatchType TypeOf(Commons::GameMode mode) {
    if (mode == Commons::TIMEATTACK) return MatchType::TimeAttack;
    return mode == Commons::DAILY_PUZZLE ? MatchType::DailyPuzzle : MatchType::Matchmake;
}

// Includes the bots, because the players' ratings are compared with theirs.
Orchestrator::ReportMatchResultRequest ReportOfMatch() {
    const NetworkRoomInfo room = GameManager::Room();
    const ModeType mode = GameModeManager::Instance().ModeType();
    Orchestrator::ReportMatchResultRequest report;
    report.set_roomid(room.RoomName);
    report.set_matchtype(Format("{0}", room.MatchType));
    report.set_gamemode(Format("{0}", mode));
    report.set_mapcreatorid(room.MapCreatorId);
    report.set_mapname(room.MapName);
    if (const GameManager* match = GameManager::Instance->Get()) {
        *report.mutable_matchstarttimestamp() = TimestampOf(match->MatchStartTime);
        *report.mutable_matchendtimestamp() = TimestampOf(match->MatchEndTime);
    }
    for (const InactivePlayer& one : PlayerManager::RankOrderedPlayers(mode)) {
        if (one.Uid.empty()) continue;  // the player's client hasn't sent its id
        Commons::MatchParticipant& player = *report.add_orderedparticipants();
        player.set_uid(one.Uid);
        player.set_heroid(std::to_string(one.HeroID));
        player.set_skinid(std::to_string(one.SkinID));
        player.set_score(one.Score);
        player.set_alivetimesec(float(one.AliveTime));
        player.set_mmr(one.Mmr);
        player.set_dnf(mode == ModeType::TimeAttack && one.WinCount == 0);
        const auto* measured = GamePlayDataManager::Instance().Get(one.PlayerRef);
        *report.add_orderedgameplaydata() =
            measured ? ToProto(*measured) : Commons::GamePlayData();  // empty records keep both lists aligned
    }
    return report;
}

bool IsLast(Orchestrator::DedicatedServerLifecycle lifecycle) {
    return lifecycle == Orchestrator::TERMINATED || lifecycle == Orchestrator::FAILED;
}

constexpr const char* keyOfMatch = "ORVANTA_SERVER_KEY";

// Returns the pass that authenticates a server without a match. It is in the same file as the backend's
// certificate.
std::string PassIn(const std::string& file) {
    constexpr std::string_view name = "ORVANTA_SERVER_PASS=";
    return file.starts_with(name) ? file.substr(name.size(), file.find('\n') - name.size()) : "";
}

}  // namespace

bool OrchestratorServiceClient::IsStandingBy() {
    return !std::getenv(keyOfMatch);
}

void OrchestratorServiceClient::Init(
    const DedicatedServerConfig& config, std::string serverId, std::string hostId) {
    _address =
        config.OrchestratorAddress.empty() ? OrchestratorServiceAddressDefault : config.OrchestratorAddress;
    // A path on this machine, or an asset of the game.
    const std::string& certificate = config.OrchestratorCert;
    std::string pass;
    if (FileExists(certificate)) {
        const std::string file = ReadFile(certificate);
        pass = PassIn(file);
        _certificate = file.substr(std::min(file.find("-----BEGIN"), file.size()));
        _nameInCertificate = KnownServers::NameInCertificates;
    } else if (!certificate.empty()) {
        _certificate = Assets().Load<ServerCertificate>(certificate)->Text;
    }
    _serverId = std::move(serverId);
    _hostId = std::move(hostId);
    if (IsStandingBy())
        _key = {{"token", Format("{0}-{1}", Guid::New(), Guid::New())}, {"pass", pass}};
    else
        _key = {{"token", std::getenv(keyOfMatch)}};
    DebugPrint::Log("OrchestratorServiceClient", "using orchestrator service address: {0}", _address);
    DebugPrint::Log("OrchestratorServiceClient", "using server id: {0} | host id: {1}", _serverId, _hostId);
    GameServer.Plug(*this);
    ReportLifecycles();
}

GrpcChannel OrchestratorServiceClient::Channel() const {
    return GrpcUtils::GetChannel(_address, _certificate, _nameInCertificate);
}

// -------------------------------------------------------------------------------------------- the assignment

// Downloads the content of the backend if this server stands by. A server that the backend has started reads
// the same folders as the backend.
Task<> OrchestratorServiceClient::TakeContent() const {
    if (!IsStandingBy()) co_return;
    const Task<> taken = AssetManager::Instance().PlayBy(_address, ContentOfBackend(Channel()));
    try {
        co_await taken;
    } catch (const RpcError& error) {
        if (error.Code != StatusCode::Unimplemented) throw;  // the backend offers no content
    } catch (const TimedOut& error) {
        throw RpcError(StatusCode::DeadlineExceeded, error.what());
    }
}

Task<NetworkRoomInfo> OrchestratorServiceClient::StandbyInTask() {
    // Seconds; by then, the players have stopped waiting for this match.
    constexpr double interval = 1, patience = 60;
    constexpr double intervalOfContent = 20;  // seconds; a restarted backend may have other content
    Orchestrator::StandbyRequest request;
    request.set_serverid(_serverId);
    double lastHeard = Time().UnscaledNow();
    double contentTaken = -intervalOfContent;
    Update(DedicatedServerLifecycle::Ready);
    for (;;) {
        try {
            if (Time().UnscaledNow() - contentTaken >= intervalOfContent) {
                const Task<> taken = TakeContent();
                co_await taken;
                contentTaken = Time().UnscaledNow();
            }
            const auto asked = Channel().Call(Calls::Orchestrator::Standby, request, _key);
            _orders = co_await asked;
            lastHeard = Time().UnscaledNow();
        } catch (const RpcError& error) {
            if (error.Code == StatusCode::Unauthenticated) throw;  // another try wouldn't help
            if (Time().UnscaledNow() - lastHeard > patience) throw;
            LogCurrentException("Standby encountered an error");
        }
        if (HasMatch()) break;
        co_await UnscaledDelay(interval);
    }
    _key.resize(1);  // removes the pass; with it, the backend would treat this server as a free one
    const Task<> latest = TakeContent();  // the content may have changed since the last check
    co_await latest;
    _players.clear();
    for (const Commons::PlayerEntry& player : _orders.players()) _players.push_back(ProfileOf(player));
    DebugPrint::Log("OrchestratorServiceClient", "Standby response received. Players: {0}", _players.size());
    co_return RoomOf(_orders);
}

NetworkRoomInfo OrchestratorServiceClient::RoomOf(const Orchestrator::StandbyResponse& orders) const {
    return {.MatchmakeId = orders.matchmakeid(),
        .Region = orders.region(),
        .RoomName = orders.serverid(),
        .MapDocId = MapKey(),
        .MapCreatorId = orders.mapcreatorid(),
        .MapCreatorTag = orders.mapcreatortag(),
        .MapName = orders.mapname(),
        .MatchType = TypeOf(orders.matchmode()),
        .Mode = TypeOf(orders.matchmode()) == MatchType::Matchmake ? ModeType::Main : ModeType::TimeAttack,
        .PreferCdn = true};
}

// A backend that a game has started ends with the game. One that is only restarted is back within seconds.
Task<> OrchestratorServiceClient::UntilDeserted() const {
    constexpr double interval = 10, patience = 80;  // seconds
    double lastSeen = Time().UnscaledNow();
    while (Time().UnscaledNow() - lastSeen < patience) {
        co_await UnscaledDelay(interval);
        const auto players = PlayerManager::ActivePlayers();
        bool isAnybody = !std::ranges::all_of(players, &Participant::IsBot);
        if (!isAnybody) {
            const Task<bool> heard = HearsBackend();
            isAnybody = co_await heard;
        }
        if (isAnybody) lastSeen = Time().UnscaledNow();
    }
    ConsoleLog("Neither players nor a backend are there any more");
}

Task<bool> OrchestratorServiceClient::HearsBackend() const {
    constexpr double patience = 5;  // seconds
    const auto asked = Channel().Call(Calls::Orchestrator::Standby, Orchestrator::StandbyRequest(), _key);
    const Task<> limit = UnscaledDelay(patience);
    const Task<size_t> first = FirstOf(asked, limit);
    try {
        co_return co_await first == 0;
    } catch (const RpcError& error) {
        co_return error.Code != StatusCode::Unavailable;
    }
}

// --------------------------------------------------------------------------------------------- the lifecycle

void OrchestratorServiceClient::Update(DedicatedServerLifecycle lifecycle) {
    // The server has ended; later changes come from its closing session.
    if (!_updates.empty() && IsLast(_updates.back())) return;
    DebugPrint::Log("OrchestratorServiceClient", "Updating lifecycle: {0}", lifecycle);
    _updates.push_back(Orchestrator::DedicatedServerLifecycle(lifecycle));
}

// Sends each change of the lifecycle, and repeats it after an error. Only the last one is given up then,
// because the backend notices by itself that the server has ended.
Task<> OrchestratorServiceClient::ReportLifecycles() {
    for (;;) {
        const Task<> sent = SendUpdates();
        try {
            co_await sent;
            co_return;
        } catch (const RpcError&) {
            LogCurrentException("ReportDedicatedServerLifecycle encountered an error");
        }
        if (!_updates.empty() && IsLast(_updates.back())) {
            _updates.clear();
            co_return;
        }
        co_await UnscaledDelay(1);
    }
}

Task<> OrchestratorServiceClient::SendUpdates() {
    const auto isAny = [this] { return !_updates.empty(); };
    co_await Until(isAny);
    auto line = Channel().Open(Calls::Orchestrator::ReportDedicatedServerLifecycle, _key);
    for (;;) {
        if (!isAny()) co_await Until(isAny);
        Orchestrator::ReportDedicatedServerLifecycleRequest report;
        report.set_lifecycle(_updates.front());
        report.set_serverid(_serverId);
        report.set_hostid(_hostId);
        report.set_matchmakeid(_orders.matchmakeid());
        report.set_mapcreatorid(_orders.mapcreatorid());
        report.set_mapname(_orders.mapname());
        *report.mutable_players() = _orders.players();
        const Task<> written = line.Write(report);
        co_await written;
        const bool isLast = IsLast(_updates.front());
        if (isLast) break;
        _updates.pop_front();
    }
    line.CompleteWriting();
    const auto read = line.Read();  // the response confirms all reports
    co_await read;
    _updates.clear();
}

// ------------------------------------------------------------------------------------------------ the result

Task<GameServerInterface::Results> OrchestratorServiceClient::ReportResult(
    bool commit, std::vector<std::string> uidsToReward) {
    Orchestrator::ReportMatchResultRequest report = ReportOfMatch();
    report.set_mmrdryrun(!commit);
    report.mutable_uidstoreward()->Assign(uidsToReward.begin(), uidsToReward.end());
    if (commit) OVMetricsManager::Instance().WriteMatch(report, _orders.players());
    ++_resultsUnderWay;
    const auto delivery = Deliver(std::move(report));
    Results results;
    try {
        const Orchestrator::ReportMatchResultResponse answer = co_await delivery;
        for (const Commons::MatchResultEntry& entry : answer.resultentries())
            results.push_back({entry.uid(), {.Gold = entry.gold(),
                                                .Mmr = entry.mmr(),
                                                .Exp = float(entry.exp()),
                                                .Mastery = entry.mastery(),
                                                .PassPoint = entry.passpoint(),
                                                .HeroMaterial = entry.heromaterial()}});
    } catch (const RpcError&) {
        LogCurrentException("The backend doesn't take the match's result");
    }
    --_resultsUnderWay;
    co_return results;
}

// Repeats the call until the backend can be reached.
Task<Orchestrator::ReportMatchResultResponse> OrchestratorServiceClient::Deliver(
    Orchestrator::ReportMatchResultRequest report) {
    for (;;) {
        const auto asked = Channel().Call(Calls::Orchestrator::ReportMatchResult, report, _key);
        try {
            co_return co_await asked;
        } catch (const RpcError& error) {
            if (error.Code != StatusCode::Unavailable && error.Code != StatusCode::DeadlineExceeded) throw;
        }
        co_await UnscaledDelay(1);
    }
}

}  // namespace Orvanta
