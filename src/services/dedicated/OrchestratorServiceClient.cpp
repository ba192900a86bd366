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
    const Commons::HeroEntry& selectedHero = entry.selectedhero();
    AccountProfile profile{.Uid = entry.userid()};
    profile.SpawnArgs = {.PlayerName = entry.nickname(),
        .Mmr = entry.mmr(),
        .Ranked = entry.ranked(),
        .HeroID = GetIntValue(selectedHero.heroid()),
        .HeroLevel = selectedHero.level(),
        .SkinID = GetIntValue(selectedHero.selectedskinid()),
        .MasteryLevel = selectedHero.masterylevel(),
        .MasteryExp = float(selectedHero.masteryexp()),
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

// Returns the participant's entry in the report of the match. In spite of its name, an InactivePlayer can
// also be a participant who is still in the match.
Commons::MatchParticipant ReportOf(const InactivePlayer& participant, ModeType mode) {
    Commons::MatchParticipant report;
    report.set_uid(participant.Uid);
    report.set_heroid(std::to_string(participant.HeroID));
    report.set_skinid(std::to_string(participant.SkinID));
    report.set_score(participant.Score);
    report.set_alivetimesec(float(participant.AliveTime));
    report.set_mmr(participant.Mmr);
    const bool hasReachedGoal = participant.WinCount != 0;  // reaching the goal of a time attack is a win
    const bool didNotFinish = mode == ModeType::TimeAttack && !hasReachedGoal;
    report.set_dnf(didNotFinish);
    return report;
}

// Returns the result of the match. It includes the bots, because a player's new rating depends on the ratings
// of all participants.
Orchestrator::ReportMatchResultRequest CreateMatchReport() {
    const NetworkRoomInfo room = GameManager::Room();
    const ModeType mode = GameModeManager::Instance().ModeType();
    Orchestrator::ReportMatchResultRequest report;
    report.set_roomid(room.RoomName);
    report.set_matchtype(Format("{0}", room.MatchType));
    report.set_gamemode(Format("{0}", mode));
    report.set_mapcreatorid(room.MapCreatorId);
    report.set_mapname(room.MapName);
    // If there is no match any more, the GameManager is null and the room is empty.
    if (const GameManager* match = GameManager::Instance->Get()) {
        *report.mutable_matchstarttimestamp() = TimestampOf(match->MatchStartTime);
        *report.mutable_matchendtimestamp() = TimestampOf(match->MatchEndTime);
    }
    for (const auto& participant : PlayerManager::RankOrderedPlayers(mode)) {
        // Bots have ids, but a player whose client has just connected has none yet.
        if (participant.Uid.empty()) continue;
        *report.add_orderedparticipants() = ReportOf(participant, mode);
        // The report has a list of participants and a list of their results, in the same order. So a
        // participant without results gets an empty entry.
        const auto* playData = GamePlayDataManager::Instance().Get(participant.PlayerRef);
        *report.add_orderedgameplaydata() = playData ? ToProto(*playData) : Commons::GamePlayData();
    }
    return report;
}

bool IsFinal(Orchestrator::DedicatedServerLifecycle lifecycle) {
    return lifecycle == Orchestrator::TERMINATED || lifecycle == Orchestrator::FAILED;
}

constexpr const char* matchKeyVariable = "ORVANTA_SERVER_KEY";

// While a server waits for a match, it authenticates itself at the backend with a pass. This pass is in the
// first line of the file with the backend's certificate. Returns the pass, or an empty text if the file has
// none.
std::string FindServerPass(const std::string& contentOfCertificateFile) {
    constexpr std::string_view name = "ORVANTA_SERVER_PASS=";
    if (!contentOfCertificateFile.starts_with(name)) return "";
    const size_t endOfLine = contentOfCertificateFile.find('\n');
    return contentOfCertificateFile.substr(name.size(), endOfLine - name.size());
}

}  // namespace

bool OrchestratorServiceClient::WasStartedByBackend() {
    return std::getenv(matchKeyVariable) != nullptr;
}

void OrchestratorServiceClient::Init(
    const DedicatedServerConfig& config, std::string serverId, std::string hostId) {
    _address =
        config.OrchestratorAddress.empty() ? OrchestratorServiceAddressDefault : config.OrchestratorAddress;
    // OrchestratorCert is either the path of the certificate on this machine, or the name of an asset of the
    // game.
    const std::string& pathOrAsset = config.OrchestratorCert;
    const bool isPath = pathOrAsset.starts_with('/') || FileExists(pathOrAsset);
    std::string pass;
    if (isPath) {
        const std::string file = ReadFile(pathOrAsset);
        pass = FindServerPass(file);
        _certificate = file.substr(std::min(file.find("-----BEGIN"), file.size()));
        _nameInCertificate = KnownServers::NameInCertificates;
    } else if (!pathOrAsset.empty()) {
        _certificate = Assets().Load<ServerCertificate>(pathOrAsset)->Text;
    }
    _serverId = std::move(serverId);
    _hostId = std::move(hostId);
    if (WasStartedByBackend()) {
        _headers = {{"token", std::getenv(matchKeyVariable)}};
    } else {
        const std::string randomToken = Format("{0}-{1}", Guid::New(), Guid::New());
        _headers = {{"token", randomToken}, {"pass", pass}};
    }
    DebugPrint::Log("OrchestratorServiceClient", "using orchestrator service address: {0}", _address);
    DebugPrint::Log("OrchestratorServiceClient", "using server id: {0} | host id: {1}", _serverId, _hostId);
    GameServer.Plug(*this);
    ReportLifecycles();
}

GrpcChannel OrchestratorServiceClient::Channel() const {
    return GrpcUtils::GetChannel(_address, _certificate, _nameInCertificate);
}

// -------------------------------------------------------------------------------------------- the assignment

// Uses the backend's content, and downloads what is missing on this machine.
Task<> OrchestratorServiceClient::DownloadContent() {
    if (WasStartedByBackend()) co_return;  // this server reads the same folders as the backend
    // After an error, WaitForAssignment gives up if the last contact was more than a minute ago. A download
    // can take longer than that, so each received part counts as a contact.
    const auto recordContact = [this](float /*fileIndex*/, float /*fileCount*/, float /*ratio*/) {
        _lastContact = Time().UnscaledNow();
    };
    const Task<> download =
        AssetManager::Instance().UseServerContent(_address, ContentOfBackend(Channel()), recordContact);
    try {
        co_await download;
    } catch (const RpcError& error) {
        const bool offersNoContent = error.Code == StatusCode::Unimplemented;
        if (!offersNoContent) throw;
    } catch (const TimedOut& error) {  // WaitForAssignment only tries again after an RpcError
        throw RpcError(StatusCode::DeadlineExceeded, error.what());
    }
}

// Waits for a match, and returns its room.
Task<NetworkRoomInfo> OrchestratorServiceClient::StandbyInTask() {
    Update(DedicatedServerLifecycle::Ready);  // ReportLifecycles sends this to the backend
    const Task<> assignment = WaitForAssignment();
    co_await assignment;
    // The pass from FindServerPass authenticates only servers that wait for a match. This server has a match
    // now, so it stops sending the pass.
    std::erase_if(_headers, [](const auto& header) { return header.first == "pass"; });
    const Task<> latestContent = DownloadContent();  // the content may have changed since the last check
    co_await latestContent;
    _players.clear();
    for (const Commons::PlayerEntry& player : _assignment.players()) _players.push_back(ProfileOf(player));
    DebugPrint::Log("OrchestratorServiceClient", "Standby response received. Players: {0}", _players.size());
    co_return AssignedRoom();
}

// Asks the backend for a match every second, and sets _assignment. Meanwhile, keeps the server's content up
// to date. Tries again after errors, but gives up if the backend hasn't responded for a minute.
Task<> OrchestratorServiceClient::WaitForAssignment() {
    constexpr double requestInterval = 1;   // seconds
    constexpr double contentInterval = 20;  // seconds; a restarted backend may have other content
    constexpr double timeout = 60;          // seconds without a response; enough for a restart of the backend
    Orchestrator::StandbyRequest request;
    request.set_serverid(_serverId);
    _lastContact = Time().UnscaledNow();
    double nextContentCheck = 0;  // a time, like _lastContact; the first check is due at once
    for (;;) {
        try {
            if (Time().UnscaledNow() >= nextContentCheck) {
                const Task<> download = DownloadContent();
                co_await download;
                nextContentCheck = Time().UnscaledNow() + contentInterval;
            }
            const auto call = Channel().Call(Calls::Orchestrator::Standby, request, _headers);
            _assignment = co_await call;
            _lastContact = Time().UnscaledNow();
        } catch (const RpcError& error) {
            if (error.Code == StatusCode::Unauthenticated) throw;  // another try wouldn't help
            if (Time().UnscaledNow() - _lastContact > timeout) throw;
            LogCurrentException("Standby encountered an error");
        }
        if (HasMatch()) co_return;
        co_await UnscaledDelay(requestInterval);
    }
}

NetworkRoomInfo OrchestratorServiceClient::AssignedRoom() const {
    const MatchType matchType = TypeOf(_assignment.matchmode());
    return {.MatchmakeId = _assignment.matchmakeid(),
        .Region = _assignment.region(),
        .RoomName = _assignment.serverid(),  // a server's id is its address, at which players join
        .MapDocId = MapKey(),                // such as "Orvanta-Harbour"
        .MapCreatorId = _assignment.mapcreatorid(),
        .MapCreatorTag = _assignment.mapcreatortag(),
        .MapName = _assignment.mapname(),
        .MatchType = matchType,
        .Mode = matchType == MatchType::Matchmake ? ModeType::Main : ModeType::TimeAttack,
        .PreferCdn = true};
}

// Returns when there have been no players and no response from the backend for 80 seconds. A restart of the
// backend takes much less time. So the backend was probably started by a player's game, and has ended with
// it.
Task<> OrchestratorServiceClient::UntilAbandoned() const {
    constexpr double interval = 10, timeout = 80;  // seconds
    double lastTimeNeeded = Time().UnscaledNow();
    while (Time().UnscaledNow() - lastTimeNeeded < timeout) {
        co_await UnscaledDelay(interval);
        const Task<bool> isNeeded = HasPlayersOrBackend();
        if (co_await isNeeded) lastTimeNeeded = Time().UnscaledNow();
    }
    ConsoleLog("The match is abandoned: there are neither players nor a backend");
}

Task<bool> OrchestratorServiceClient::HasPlayersOrBackend() const {
    const auto participants = PlayerManager::ActivePlayers();
    const bool hasPlayers = !std::ranges::all_of(participants, &Participant::IsBot);
    if (hasPlayers) co_return true;
    const Task<bool> isBackendReachable = IsBackendReachable();
    co_return co_await isBackendReachable;
}

// Makes a call that the backend rejects, because it has no headers that authenticate this server. So the call
// has no effect, and only shows whether the backend responds.
Task<bool> OrchestratorServiceClient::IsBackendReachable() const {
    constexpr double timeout = 5;  // seconds
    const CallHeaders noHeaders;
    const auto call = Within(
        timeout, Channel().Call(Calls::Orchestrator::Standby, Orchestrator::StandbyRequest(), noHeaders));
    try {
        co_await call;
        co_return true;
    } catch (const RpcError& error) {
        const bool hasResponded = error.Code != StatusCode::Unavailable;
        co_return hasResponded;
    } catch (const TimedOut&) {
        co_return false;
    }
}

// --------------------------------------------------------------------------------------------- the lifecycle

void OrchestratorServiceClient::Update(DedicatedServerLifecycle lifecycle) {
    if (IsFinalUpdateQueued()) return;  // further changes only come from the end of the match's session
    DebugPrint::Log("OrchestratorServiceClient", "Updating lifecycle: {0}", lifecycle);
    _updates.push_back(Orchestrator::DedicatedServerLifecycle(lifecycle));
}

bool OrchestratorServiceClient::IsFinalUpdateQueued() const {
    return !_updates.empty() && IsFinal(_updates.back());
}

// Sends each change of the lifecycle until the server ends. Tries again after errors. But if the final change
// is already queued, gives up: the backend notices by itself that the server has ended.
Task<> OrchestratorServiceClient::ReportLifecycles() {
    constexpr double retryDelay = 1;  // seconds
    for (;;) {
        const Task<> sending = SendUpdates();
        try {
            co_await sending;
            co_return;
        } catch (const RpcError&) {
            LogCurrentException("ReportDedicatedServerLifecycle encountered an error");
        }
        if (IsFinalUpdateQueued()) {
            _updates.clear();  // QuitAfterReporting waits until no updates are left
            co_return;
        }
        co_await UnscaledDelay(retryDelay);
    }
}

Orchestrator::ReportDedicatedServerLifecycleRequest OrchestratorServiceClient::CreateLifecycleReport(
    Orchestrator::DedicatedServerLifecycle lifecycle) const {
    Orchestrator::ReportDedicatedServerLifecycleRequest report;
    report.set_lifecycle(lifecycle);
    report.set_serverid(_serverId);
    report.set_hostid(_hostId);
    report.set_matchmakeid(_assignment.matchmakeid());
    report.set_mapcreatorid(_assignment.mapcreatorid());
    report.set_mapname(_assignment.mapname());
    *report.mutable_players() = _assignment.players();
    return report;
}

// Sends all changes of the lifecycle in one stream. Returns when the backend has confirmed the final change.
Task<> OrchestratorServiceClient::SendUpdates() {
    const auto hasUpdates = [this] { return !_updates.empty(); };
    co_await Until(hasUpdates);  // the stream isn't needed earlier
    auto stream = Channel().Open(Calls::Orchestrator::ReportDedicatedServerLifecycle, _headers);
    for (;;) {
        const auto report = CreateLifecycleReport(_updates.front());
        const Task<> written = stream.Write(report);
        co_await written;
        const bool isFinal = IsFinal(_updates.front());
        if (isFinal) break;  // it stays in _updates until it is confirmed, see IsReporting
        _updates.pop_front();
        // If another update is already queued, it is sent at once. Until would wait for the next frame.
        if (!hasUpdates()) co_await Until(hasUpdates);
    }
    stream.CompleteWriting();
    const auto confirmation = stream.Read();  // the backend responds once, after the final change
    co_await confirmation;
    _updates.clear();  // removes the final change
}

// ------------------------------------------------------------------------------------------------ the result

Task<GameServerInterface::Results> OrchestratorServiceClient::ReportResult(
    bool commit, std::vector<std::string> uidsToReward) {
    Orchestrator::ReportMatchResultRequest report = CreateMatchReport();
    report.set_mmrdryrun(!commit);
    report.mutable_uidstoreward()->Assign(uidsToReward.begin(), uidsToReward.end());
    if (commit) OVMetricsManager::Instance().WriteMatch(report, _assignment.players());
    ++_pendingResults;
    const auto call = SendResult(std::move(report));
    Results results;
    try {
        const Orchestrator::ReportMatchResultResponse response = co_await call;
        for (const Commons::MatchResultEntry& entry : response.resultentries())
            results.push_back({entry.uid(), {.Gold = entry.gold(),
                                                .Mmr = entry.mmr(),
                                                .Exp = float(entry.exp()),
                                                .Mastery = entry.mastery(),
                                                .PassPoint = entry.passpoint(),
                                                .HeroMaterial = entry.heromaterial()}});
    } catch (const RpcError&) {
        LogCurrentException("Can't report the result of the match");
    }
    --_pendingResults;
    co_return results;
}

// Reports the result of the match. Tries again every second while the backend can't be reached.
Task<Orchestrator::ReportMatchResultResponse> OrchestratorServiceClient::SendResult(
    Orchestrator::ReportMatchResultRequest report) {
    constexpr double retryDelay = 1;  // seconds
    for (;;) {
        const auto call = Channel().Call(Calls::Orchestrator::ReportMatchResult, report, _headers);
        try {
            co_return co_await call;
        } catch (const RpcError& error) {
            if (error.Code != StatusCode::Unavailable && error.Code != StatusCode::DeadlineExceeded) throw;
        }
        co_await UnscaledDelay(retryDelay);
    }
}

}  // namespace Orvanta
