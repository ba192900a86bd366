#include "rules/maps/SoloRuns.h"

#include <cmath>
#include <optional>

#include "core/Text.h"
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
    if (!type)
        throw Refusal(grpc::StatusCode::INVALID_ARGUMENT, Format("there is no match type '{0}'", name));
    return *type;
}

namespace {

bool IsPuzzleOfOtherDay(const std::string& docId, const Account& account) {
    const bool isPuzzle = DataManager::DailyPuzzles.Find(docId);
    return isPuzzle && !FindMap(account, docId);  // FindMap finds only today's puzzle
}

// Returns the map of the run. The backend may not know the map, because clients can have maps in content
// folders of their own. If the client is trusted, such a map gets a leaderboard too. If not, throws a
// Refusal.
Commons::MapEntry MapOf(const Frontend::PostSingleModeRecordRequest& run, const Account& account) {
    constexpr size_t maxLength = 128;  // bytes; must fit into NetworkRoomInfo::MapDocId
    const std::string& docId = run.docid();
    if (docId.empty() || docId.size() > maxLength)
        throw Refusal(grpc::StatusCode::INVALID_ARGUMENT, "no map has this id");
    if (std::optional<Commons::MapEntry> map = FindMap(account, docId)) return *map;
    if (!account.IsClientTrusted)  // the client could create any number of leaderboards
        throw Refusal(grpc::StatusCode::NOT_FOUND, Format("there is no map '{0}'", docId));
    if (IsPuzzleOfOtherDay(docId, account))
        throw Refusal(grpc::StatusCode::NOT_FOUND, Format("'{0}' isn't today's puzzle", docId));
    Commons::MapEntry map;
    map.set_docid(docId);
    return map;
}

// Returns a copy of `account` whose time, `Now`, is on the day to which the run belongs. If the player
// finishes yesterday's puzzle after midnight, that is yesterday. Each day has its own puzzle and leaderboard,
// which are found by `Now`.
Account AccountWithDateOfRun(const Frontend::PostSingleModeRecordRequest& run, const Account& account) {
    Account accountWithDateOfRun = account;
    const bool hasEnded = run.score() >= 0;
    if (hasEnded && IsPuzzleOfOtherDay(run.docid(), account)) {
        const Moment midnight = std::chrono::floor<std::chrono::days>(account.Now);
        accountWithDateOfRun.Now = midnight - std::chrono::seconds(1);
    }
    return accountWithDateOfRun;
}

// Returns whether the map is still the puzzle of the day, or the current map of the endless run.
bool IsCurrentMap(Account& account, MatchType type, const std::string& docId) {
    if (type == MatchType::DailyPuzzle) return FindMap(account, docId).has_value();  // finds no older puzzles
    return ChallengeMapOf(account.State, type) == docId;
}

void CheckSizes(const Frontend::PostSingleModeRecordRequest& run) {
    constexpr size_t maxIdLength = 12, maxPlayData = 16 * 1024;  // bytes; long runs have a tenth of that data
    if (run.gameplaydata().ByteSizeLong() > maxPlayData)
        throw Refusal(grpc::StatusCode::INVALID_ARGUMENT, "the gameplay data is larger than 16 KB");
    if (run.heroid().size() > maxIdLength || run.skinid().size() > maxIdLength)
        throw Refusal(grpc::StatusCode::INVALID_ARGUMENT, "no runner has this id");
}

void RecordStart(Account& account, const Commons::MapEntry& map, MatchType type) {
    BeginRun(account, map);
    CountBegunRun(account, map);
    if (type == MatchType::Stage || IsChallengeMatch(type))
        IncrementCount(account.State, type, SoloCounter::AttemptCount);
}

void RewardFinishedRun(Account& account, int newCoins, MatchType type, const std::string& docId) {
    Commons::UserData& userData = *account.State.mutable_userdata();
    userData.set_supercoin(SaturatingAdd(userData.supercoin(), newCoins));
    AddPassPointsForRun(account.State);
    if (IsChallengeMatch(type)) FinishChallengeMap(account, type, docId);
}

// Records the end of a run, whether or not the runner has reached the goal. The two accounts differ only in
// their time. `accountWithDateOfRun` is used for the map's leaderboard, because the puzzle has a new one each
// day.
void RecordEnd(Account& account, const Account& accountWithDateOfRun, const Commons::MapEntry& map,
    const Frontend::PostSingleModeRecordRequest& run, MatchType type) {
    const bool isFinished = run.score() > 0 && std::isfinite(run.score());
    if (isFinished) {
        RequirePlausibleRun(account, map, run.score());
        CountFinishedRun(accountWithDateOfRun, map);
        const int newCoins = StoreRecord(accountWithDateOfRun, map, run);
        RewardFinishedRun(account, newCoins, type, run.docid());
    }
    // Only the first try on each map is free, and this run has used it up. If RewardFinishedRun has moved the
    // player on to a new map, the free try on that one is left.
    if (IsLifeUsingMatch(type) && IsCurrentMap(account, type, run.docid())) UseUpFreeTry(account.State, type);
    CountRun(account.State, run.gameplaydata(), type, isFinished);
}

}  // namespace

Commons::MapEntry RecordRun(Account& account, const Frontend::PostSingleModeRecordRequest& run) {
    const MatchType type = MatchTypeOf(run.matchtype());
    CheckSizes(run);
    // If the player finishes yesterday's puzzle after midnight, the run counts for yesterday.
    const Account accountWithDateOfRun = AccountWithDateOfRun(run, account);
    Commons::MapEntry map = MapOf(run, accountWithDateOfRun);
    const bool hasJustBegun = run.score() < 0;
    if (hasJustBegun)
        RecordStart(account, map, type);
    else
        RecordEnd(account, accountWithDateOfRun, map, run, type);
    AddLeaderboard(accountWithDateOfRun, map);
    return map;
}

}  // namespace Orvanta::Backend
