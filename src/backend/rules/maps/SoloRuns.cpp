#include "rules/maps/SoloRuns.h"

#include <cmath>
#include <optional>

#include "core/Text.h"
#include "data/progression/FreeTry.h"
#include "rules/BattlePass.h"
#include "rules/Missions.h"
#include "rules/SaturatingAdd.h"
#include "rules/maps/Challenges.h"
#include "rules/maps/Maps.h"
#include "rules/maps/SoloCounts.h"
#include "rules/maps/TimedRuns.h"

namespace Orvanta::Backend {

MatchType MatchTypeOf(const std::string& name) {
    const auto type = EnumFromName<MatchType>(name);
    if (!type) throw Refusal(grpc::StatusCode::INVALID_ARGUMENT, Format("'{0}' is no kind of match", name));
    return *type;
}

namespace {

// Returns the map of the run. Clients can also play maps from their content folders that the backend doesn't
// know. These get a leaderboard like any other.
Commons::MapEntry MapOf(const Frontend::PostSingleModeRecordRequest& run, const Account& account) {
    constexpr size_t longest = 128;  // bytes; must fit into NetworkRoomInfo::MapDocId
    const std::string& docId = run.docid();
    if (docId.empty() || docId.size() > longest)
        throw Refusal(grpc::StatusCode::INVALID_ARGUMENT, "no map has this id");
    if (std::optional<Commons::MapEntry> map = FindMap(account, docId)) return *map;
    if (account.IsOpenToOthers)  // clients could create any number of leaderboards
        throw Refusal(grpc::StatusCode::NOT_FOUND, Format("there is no map '{0}'", docId));
    if (DataManager::DailyPuzzles.Find(docId))
        throw Refusal(grpc::StatusCode::NOT_FOUND, Format("'{0}' isn't the puzzle of this day", docId));
    Commons::MapEntry map;
    map.set_docid(docId);
    return map;
}

// Returns the account at the time for which the run counts. If yesterday's puzzle is finished only today,
// that is the last second of yesterday.
Account WhenItCounts(const Frontend::PostSingleModeRecordRequest& run, const Account& account) {
    Account then = account;
    if (DataManager::DailyPuzzles.Find(run.docid()) && run.score() >= 0 && !FindMap(account, run.docid()))
        then.Now = std::chrono::floor<std::chrono::days>(account.Now) - std::chrono::seconds(1);
    return then;
}

// Returns false if the player has gone on to another map since the run began.
bool IsAt(Account& account, MatchType type, const std::string& docId) {
    if (type == MatchType::DailyPuzzle) return FindMap(account, docId).has_value();
    return ChallengeMapOf(account.State, type) == docId;
}

}  // namespace

Commons::MapEntry KeepRun(Account& account, const Frontend::PostSingleModeRecordRequest& run) {
    const MatchType type = MatchTypeOf(run.matchtype());
    const float score = run.score();
    const bool begins = score < 0;
    const bool isFinished = score > 0 && std::isfinite(score);
    Commons::UserState& state = account.State;
    // Bytes; long runs have a tenth of mostMeasured.
    constexpr size_t longestId = 12, mostMeasured = 16 * 1024;
    if (run.gameplaydata().ByteSizeLong() > mostMeasured)
        throw Refusal(grpc::StatusCode::INVALID_ARGUMENT, "no run measures that much");
    if (run.heroid().size() > longestId || run.skinid().size() > longestId)
        throw Refusal(grpc::StatusCode::INVALID_ARGUMENT, "no runner has this id");

    Account then = WhenItCounts(run, account);
    Commons::MapEntry map = MapOf(run, then);
    if (begins) BeginRun(account, map);
    if (isFinished) EndRun(account, map, score);
    if (begins || isFinished) CountAttempt(then, map, isFinished);
    if (begins && (type == MatchType::Stage || IsChallengeMatch(type)))
        SetCount(state, type, "AttemptCount", SaturatingAdd(CountOf(state, type, "AttemptCount"), 1));
    if (isFinished) {
        Commons::UserData& owner = *state.mutable_userdata();
        owner.set_supercoin(SaturatingAdd(owner.supercoin(), KeepRecord(then, map, run)));
        BringPassPoints(state);
        if (IsChallengeMatch(type)) ClearChallengeMap(account, type, run.docid());
    }
    if (!begins && IsLifeUsingMatch(type) && IsAt(account, type, run.docid()))
        (*state.mutable_claimabletasks())[GetFreeTryTaskId(type)] = -1;
    if (!begins) CountRun(state, run.gameplaydata(), type, isFinished);
    AddRecords(then, map);
    return map;
}

}  // namespace Orvanta::Backend
