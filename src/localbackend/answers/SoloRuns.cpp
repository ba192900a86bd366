#include <cmath>
#include <optional>

#include "calls/Map.h"
#include "calls/Puzzle.h"
#include "core/Text.h"
#include "rules/Maps.h"
#include "rules/Missions.h"
#include "rules/Sum.h"
#include "server/Answer.h"

namespace Orvanta::Backend {
namespace {

MatchType TypeOf(const std::string& name) {
    const auto type = EnumFromName<MatchType>(name);
    if (!type) throw Refusal(grpc::StatusCode::INVALID_ARGUMENT, Format("'{0}' is no kind of match", name));
    return *type;
}

std::optional<Commons::MapEntry> FindMap(const std::string& docId, Moment now) {
    for (Commons::MapEntry& map : AllMaps(now))
        if (map.docid() == docId) return map;
    return std::nullopt;
}

// Sent when a run begins, with a score below 0, and when it ends. 0 is a run that didn't reach its goal.
void PostSingleModeRecord(Account& account, const Frontend::PostSingleModeRecordRequest& run,
    Frontend::PostSingleModeRecordResponse& response) {
    const MatchType type = TypeOf(run.matchtype());
    const float score = run.score();
    const bool begins = score < 0;
    const bool isFinished = score > 0 && std::isfinite(score);

    Account then = account;
    std::optional<Commons::MapEntry> map = FindMap(run.docid(), then.Now);
    if (!map && !begins) {  // yesterday's puzzle counts as if it had ended in the last second of its day
        then.Now = std::chrono::floor<std::chrono::days>(account.Now) - std::chrono::seconds(1);
        map = FindMap(run.docid(), then.Now);
    }
    if (!map)
        throw Refusal(
            grpc::StatusCode::NOT_FOUND, Format("there is no map '{0}', or not today", run.docid()));

    if (begins || isFinished) CountAttempt(then, *map, isFinished);
    if (isFinished) {
        Commons::UserData& owner = *account.State.mutable_userdata();
        owner.set_supercoin(Sum(owner.supercoin(), KeepRecord(then, *map, run)));
    }
    if (!begins) CountRun(account.State, run.gameplaydata(), type, isFinished);
    AddRecords(then, *map);
    *response.mutable_map() = *map;
}
const Answer postSingleModeRecord(Calls::Map::PostSingleModeRecord, PostSingleModeRecord);

// Everybody comes into a run for nothing. Coming back costs a life in the puzzle and in challenges.
void PuzzleRespawn(
    Account& account, const Frontend::PuzzleRespawnRequest& request, Frontend::PuzzleRespawnResponse&) {
    if (request.firstspawn()) return;
    Commons::UserState& state = account.State;
    const auto less = [](int lives) {
        if (lives <= 0) throw Refusal(grpc::StatusCode::FAILED_PRECONDITION, "no life is left");
        return lives - 1;
    };
    switch (TypeOf(request.matchtype())) {
        case MatchType::DailyPuzzle:
            return state.set_dailypuzzlelifecount(less(state.dailypuzzlelifecount()));
        case MatchType::ChallengeEasy:
            return state.set_challengeeasylifecount(less(state.challengeeasylifecount()));
        case MatchType::ChallengeNormal:
            return state.set_challengenormallifecount(less(state.challengenormallifecount()));
        case MatchType::ChallengeHard:
            return state.set_challengehardlifecount(less(state.challengehardlifecount()));
        default:
            return;
    }
}
const Answer puzzleRespawn(Calls::Puzzle::PuzzleRespawn, PuzzleRespawn);

}  // namespace
}  // namespace Orvanta::Backend
