#include "rules/maps/SoloRuns.h"

#include "calls/Challenge.h"
#include "calls/Map.h"
#include "calls/Puzzle.h"
#include "rules/maps/Challenges.h"
#include "rules/maps/SoloCounts.h"
#include "server/CallHandler.h"

namespace Orvanta::Backend {
namespace {

void PostSingleModeRecord(Account& account, const Frontend::PostSingleModeRecordRequest& run,
    Frontend::PostSingleModeRecordResponse& response) {
    *response.mutable_map() = RecordRun(account, run);
}
const CallHandler postSingleModeRecord(Calls::Map::PostSingleModeRecord, PostSingleModeRecord);

// Called when a runner spawns in a solo run. In puzzles and challenges, each try costs a life, except the
// first one on a map.
void PuzzleRespawn(
    Account& account, const Frontend::PuzzleRespawnRequest& request, Frontend::PuzzleRespawnResponse&) {
    const MatchType type = MatchTypeOf(request.matchtype());
    const bool isFree = request.firstspawn() && HasFreeTry(account.State, type);
    if (!IsLifeUsingMatch(type) || isFree) return;
    const int lives = CountOf(account.State, type, SoloCounter::LifeCount);
    if (lives <= 0) throw Refusal(grpc::StatusCode::FAILED_PRECONDITION, "the player has no life left");
    SetCount(account.State, type, SoloCounter::LifeCount, lives - 1);
    GiveFreeTry(account.State, type);  // this life also pays for the first spawn if a new run starts now
}
const CallHandler puzzleRespawn(Calls::Puzzle::PuzzleRespawn, PuzzleRespawn);

void ResetChallenge(
    Account& account, const Frontend::ResetChallengeRequest& request, Frontend::ResetChallengeResponse&) {
    BeginChallenge(account, MatchTypeOf(request.matchtype()));
}
const CallHandler resetChallenge(Calls::Challenge::ResetChallenge, ResetChallenge);

void SkipChallenge(
    Account& account, const Frontend::SkipChallengeRequest& request, Frontend::SkipChallengeResponse&) {
    SkipChallengeMap(account, MatchTypeOf(request.matchtype()));
}
const CallHandler skipChallenge(Calls::Challenge::SkipChallenge, SkipChallenge);

}  // namespace
}  // namespace Orvanta::Backend
