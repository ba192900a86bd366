/*
 * Takes what the client tells of runs that are played alone and passes it to the rules: a record
 * to KeepRun, a new start or a skipped map to the challenges. Only coming back into a run is
 * decided here, by the lives counted as "LifeCount" for the kind of match.
 */
#include "rules/maps/SoloRuns.h"

#include "calls/Challenge.h"
#include "calls/Map.h"
#include "calls/Puzzle.h"
#include "rules/maps/Challenges.h"
#include "rules/maps/SoloCounts.h"
#include "server/Answer.h"

namespace Orvanta::Backend {
namespace {

void PostSingleModeRecord(Account& account, const Frontend::PostSingleModeRecordRequest& run,
    Frontend::PostSingleModeRecordResponse& response) {
    *response.mutable_map() = KeepRun(account, run);
}
const Answer postSingleModeRecord(Calls::Map::PostSingleModeRecord, PostSingleModeRecord);

// Everybody comes into a run for nothing. Coming back costs a life in the puzzle and in challenges.
void PuzzleRespawn(
    Account& account, const Frontend::PuzzleRespawnRequest& request, Frontend::PuzzleRespawnResponse&) {
    const MatchType type = MatchTypeOf(request.matchtype());
    // This stands before the lives are looked at, so a player with none left can still begin a
    // run.
    if (request.firstspawn() || !IsLifeUsingMatch(type)) return;
    const int lives = CountOf(account.State, type, "LifeCount");
    if (lives <= 0) throw Refusal(grpc::StatusCode::FAILED_PRECONDITION, "no life is left");
    // With one life left the count goes to 0 and this return is still granted; the next one is
    // refused.
    SetCount(account.State, type, "LifeCount", lives - 1);
}
const Answer puzzleRespawn(Calls::Puzzle::PuzzleRespawn, PuzzleRespawn);

void ResetChallenge(
    Account& account, const Frontend::ResetChallengeRequest& request, Frontend::ResetChallengeResponse&) {
    BeginChallenge(account, MatchTypeOf(request.matchtype()));
}
const Answer resetChallenge(Calls::Challenge::ResetChallenge, ResetChallenge);

void SkipChallenge(
    Account& account, const Frontend::SkipChallengeRequest& request, Frontend::SkipChallengeResponse&) {
    SkipChallengeMap(account, MatchTypeOf(request.matchtype()));
}
const Answer skipChallenge(Calls::Challenge::SkipChallenge, SkipChallenge);

}  // namespace
}  // namespace Orvanta::Backend
