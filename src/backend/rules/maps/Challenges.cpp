#include "rules/maps/Challenges.h"

#include "core/Random.h"
#include "core/Text.h"
#include "data/constants/SupplyConsts.h"
#include "data/maps/SoloMapData.h"
#include "rules/maps/Maps.h"
#include "rules/maps/SoloCounts.h"

namespace Orvanta::Backend {

namespace {

Commons::ChallengeData& ChallengeOf(Commons::UserState& state, MatchType type) {
    if (type == MatchType::ChallengeEasy) return *state.mutable_challengeeasydata();
    if (type == MatchType::ChallengeNormal) return *state.mutable_challengenormaldata();
    if (type == MatchType::ChallengeHard) return *state.mutable_challengeharddata();
    throw Refusal(grpc::StatusCode::INVALID_ARGUMENT, Format("{0} is no endless run", type));
}

// Returns the document id of the map that the player has to finish next. Empty before the first run.
std::string CurrentMapOf(const Commons::ChallengeData& run) {
    return run.records().empty() ? "" : run.records().rbegin()->map().docid();
}

// Returns the record of the map that the player has to finish next. The run must have begun.
Commons::ChallengeRecord& CurrentRecordOf(Commons::ChallengeData& run) {
    return *run.mutable_records()->rbegin();
}

// Returns a random map of this difficulty, but not the current one. Chooses among the maps that have come
// least often in this run, so that no map is repeated before all others have come.
const SoloMapData& DrawMap(const Commons::ChallengeData& run, StageDifficulty difficulty) {
    const auto timesPlayed = [&run](const std::string& docId) {
        return std::ranges::count(
            run.records(), docId, [](const auto& record) { return record.map().docid(); });
    };
    std::vector<const SoloMapData*> leastPlayedMaps;
    int64_t fewestTimes = std::numeric_limits<int64_t>::max();
    for (const auto& [docId, map] : DataManager::ChallengeMaps) {
        if (map.Difficulty != difficulty || docId == CurrentMapOf(run)) continue;
        const int64_t times = timesPlayed(docId);
        if (times > fewestTimes) continue;
        if (times < fewestTimes) leastPlayedMaps.clear();  // the earlier ones were played more often
        fewestTimes = times;
        leastPlayedMaps.push_back(&map);
    }
    if (leastPlayedMaps.empty())
        throw std::runtime_error(Format("ChallengeMaps has too few that are {0}", difficulty));
    return *Random().Pick(leastPlayedMaps);
}

StageDifficulty DifficultyOf(MatchType type) {
    if (type == MatchType::ChallengeEasy) return StageDifficulty::Easy;
    return type == MatchType::ChallengeNormal ? StageDifficulty::Normal : StageDifficulty::Hard;
}

void AddNextMap(Account& account, MatchType type, Commons::ChallengeData& run) {
    Commons::MapEntry map = MapEntryOf(DrawMap(run, DifficultyOf(type)));
    AddLeaderboard(account, map);
    // Removes the leaderboard of the previous map, which clients no longer show. It would make every response
    // longer.
    if (run.records_size() > 0) CurrentRecordOf(run).mutable_map()->clear_leaderboard();
    *run.add_records()->mutable_map() = map;
    GiveFreeTry(account.State, type);
}

}  // namespace

std::string ChallengeMapOf(Commons::UserState& state, MatchType type) {
    return CurrentMapOf(ChallengeOf(state, type));
}

void BeginChallenge(Account& account, MatchType type) {
    Commons::ChallengeData& run = ChallengeOf(account.State, type);
    run.Clear();
    run.set_userid(account.Id());
    run.set_matchtype(std::string(EnumName(type)));
    *run.mutable_startdate() = TimestampOf(account.Now);
    SetCount(account.State, type, SoloCounter::SkipCount, DataManager::SupplyConsts->ChallengeSkips);
    AddNextMap(account, type, run);
}

void SkipChallengeMap(Account& account, MatchType type) {
    Commons::ChallengeData& run = ChallengeOf(account.State, type);
    const int skips = CountOf(account.State, type, SoloCounter::SkipCount);
    if (skips <= 0 || run.records().empty())
        throw Refusal(grpc::StatusCode::FAILED_PRECONDITION, "there is no map that could be skipped");
    SetCount(account.State, type, SoloCounter::SkipCount, skips - 1);
    CurrentRecordOf(run).set_skipped(true);
    run.set_skippedmapcount(run.skippedmapcount() + 1);
    AddNextMap(account, type, run);
}

void FinishChallengeMap(Account& account, MatchType type, const std::string& docId) {
    Commons::UserState& state = account.State;
    Commons::ChallengeData& run = ChallengeOf(state, type);
    if (run.records().empty() || CurrentMapOf(run) != docId) return;
    *CurrentRecordOf(run).mutable_cleardate() = TimestampOf(account.Now);
    run.set_clearedmapcount(run.clearedmapcount() + 1);
    run.set_score(run.clearedmapcount());
    const int previousHighestScore = CountOf(state, type, SoloCounter::HighestScore);
    SetCount(state, type, SoloCounter::HighestScore, std::max(run.score(), previousHighestScore));
    IncrementCount(state, type, SoloCounter::LifeCount);  // each finished map earns a life
    AddNextMap(account, type, run);
}

}  // namespace Orvanta::Backend
