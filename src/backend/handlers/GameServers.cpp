#include <algorithm>
#include <cmath>
#include <optional>

#include "calls/Orchestrator.h"
#include "core/Text.h"
#include "data/modes/MatchType.h"
#include "matches/GameServers.h"
#include "matches/MatchPayout.h"
#include "matches/Matches.h"
#include "rules/Missions.h"
#include "rules/Progress.h"
#include "rules/maps/SoloRuns.h"
#include "server/MatchHandler.h"
#include "store/Database.h"

// Handles the calls of game servers. A game server reports the result of its race several times, while
// players finish, but each player gets the rewards only once.

namespace Orvanta::Backend {
namespace {

MatchAssignment AssignmentOf(const MatchContext& match) {
    MatchAssignment assignment;
    assignment.ParseFromString(
        match.Store.Run("SELECT orders FROM match WHERE number = ?", match.Number).Text(0));
    return assignment;
}

// Moves a match on to a later state: PENDING, READY, RESERVED, ACTIVE, and finally TERMINATED or FAILED.
// Ignores earlier states. They are normal: READY can arrive after the server has got its match, and a server
// returns to PENDING when the session of its match has ended.
void AdvanceLifecycle(const MatchContext& match, Orchestrator::DedicatedServerLifecycle lifecycle) {
    match.Store.Run("UPDATE match SET lifecycle = ?1 WHERE number = ?2 AND lifecycle < ?1 AND lifecycle < ?3",
        int(lifecycle), match.Number, int(Orchestrator::TERMINATED));
}

void Standby(
    MatchContext& match, const Orchestrator::StandbyRequest&, Orchestrator::StandbyResponse& assignment) {
    assignment = AssignmentOf(match);
    AdvanceLifecycle(match, Orchestrator::RESERVED);
}
const MatchHandler standby(Calls::Orchestrator::Standby, Standby);

void ReportLifecycle(MatchContext& match, const Orchestrator::ReportDedicatedServerLifecycleRequest& report,
    Orchestrator::Response&) {
    AdvanceLifecycle(match, report.lifecycle());
    if (report.lifecycle() != Orchestrator::FAILED) return;
    const std::string otherMachine = AssignmentOf(match).hostid();  // an IP address; empty for local servers
    if (!otherMachine.empty()) GameServers::OfBackend->Avoid(otherMachine, match.Now);
}
const MatchHandler reportLifecycle(Calls::Orchestrator::ReportDedicatedServerLifecycle, ReportLifecycle);

// Whether a player has got the final result of a match, and where: in the rating, or, for a time attack, on
// the map's leaderboard.
enum class FinalResultState { NotApplied, AppliedToRating, AppliedToLeaderboard };

// A player's participation in a match, and what the player has got for it so far. Each is a row of the table
// `place`, which has no rows for bots.
struct Participation {
    std::string PlayerId;
    bool HasReceivedRewards = false;  // for the place in the race
    FinalResultState FinalResult = FinalResultState::NotApplied;
    Commons::MatchResultEntry ResultForClient;
};

// Returns nullopt for bots and for players who aren't in this match. `uid` consists of the ids of the player
// and the device.
std::optional<Participation> FindParticipation(const MatchContext& match, const std::string& uid) {
    const std::string playerId = OwnerOf(uid);
    const auto row =
        match.Store.Run("SELECT paid, rated, result FROM place WHERE match = ? AND owner = ? AND uid = ?",
            match.Number, playerId, uid);
    if (!row) return std::nullopt;
    enum { HasReceivedRewards, FinalResult, ResultForClient };
    Participation participation{.PlayerId = playerId,
        .HasReceivedRewards = row.Int(HasReceivedRewards) != 0,
        .FinalResult = FinalResultState(row.Int(FinalResult)),
        .ResultForClient = {}};
    participation.ResultForClient.ParseFromString(row.Text(ResultForClient));
    participation.ResultForClient.set_uid(uid);
    return participation;
}

void SaveParticipation(const MatchContext& match, const Participation& participation) {
    match.Store.Run("UPDATE place SET paid = ?, rated = ?, result = ? WHERE match = ? AND owner = ?",
        int(participation.HasReceivedRewards), int(participation.FinalResult),
        Blob{participation.ResultForClient.SerializeAsString()}, match.Number, participation.PlayerId);
}

int CountRatedMatches(const MatchContext& match, const std::string& playerId) {
    const auto ratedMatches = match.Store.Run("SELECT count(*) FROM place WHERE owner = ? AND rated = ?",
        playerId, int(FinalResultState::AppliedToRating));
    return int(ratedMatches.Int(0));
}

// A game server's report of a race. It lists the participants by their place, the winner first. In the
// functions below, `index` is the position of a participant in this list.
using Report = Orchestrator::ReportMatchResultRequest;

// Returns false for reports during the race. Such a report brings rewards for players who are already out of
// the race, but changes no ratings.
bool IsRaceOver(const Report& report) {
    return !report.mmrdryrun();
}

bool IsTimeAttack(const Report& report) {
    return report.gamemode() == "TimeAttack";
}

// Records the player's time on the map's leaderboard. Like a solo run, this needs two calls of RecordRun. The
// first one counts the attempt, and the second one stores the time, which is the score.
void RecordTime(Account& account, const Report& report, int index) {
    const Commons::MatchParticipant& player = report.orderedparticipants(index);
    Frontend::PostSingleModeRecordRequest run;
    run.set_matchtype("TimeAttack");
    run.set_docid(Format("{0}-{1}", report.mapcreatorid(), report.mapname()));
    run.set_heroid(player.heroid());
    run.set_skinid(player.skinid());
    constexpr float scoreAtStart = -1, scoreIfNotFinished = 0;
    run.set_score(scoreAtStart);
    RecordRun(account, run);
    run.set_score(player.dnf() ? scoreIfNotFinished : player.score());
    if (index < report.orderedgameplaydata_size())
        *run.mutable_gameplaydata() = report.orderedgameplaydata(index);
    RecordRun(account, run);
}

float RatingChangeOf(const Report& report, int index, int previousRatedMatches) {
    std::vector<float> ratings;
    for (const Commons::MatchParticipant& player : report.orderedparticipants())
        ratings.push_back(EffectiveRating(player.uid(), player.mmr()));
    return RatingChange(ratings, size_t(index), previousRatedMatches);
}

// Changes the player's rating after a race, and counts the race for missions and statistics.
void ApplyRaceResult(
    Account& account, const Report& report, int index, float ratingChange, int previousRatedMatches) {
    ApplyRatingChange(account.State, ratingChange, previousRatedMatches + 1);
    constexpr bool countsWins = true;
    if (index < report.orderedgameplaydata_size())
        CountRun(account.State, report.orderedgameplaydata(index), MatchType::Matchmake, countsWins);
}

// Applies the final result to the player's rating, or to the map's leaderboard after a time attack.
FinalResultState ApplyFinalResult(
    Account& account, const Report& report, int index, float ratingChange, int previousRatedMatches) {
    if (IsTimeAttack(report)) {
        RecordTime(account, report, index);
        return FinalResultState::AppliedToLeaderboard;
    }
    ApplyRaceResult(account, report, index, ratingChange, previousRatedMatches);
    return FinalResultState::AppliedToRating;
}

// Grants the rewards for the player's place in the race.
void GrantRewards(Account& account, const Report& report, int index, Participation& participation) {
    const Commons::MatchParticipant& player = report.orderedparticipants(index);
    const int place = index + 1;
    participation.ResultForClient = GrantPlaceRewards(account.State, place, player.heroid());
    participation.ResultForClient.set_uid(player.uid());
    participation.HasReceivedRewards = true;
}

// Applies the report to one player. Each player gets the rewards once, as soon as the report lists the player
// in `uidstoreward`, and the final result once, when the race is over. Time attacks have no rewards.
void ApplyReport(MatchContext& match, const Report& report, int index, Participation& participation) {
    const Commons::MatchParticipant& player = report.orderedparticipants(index);
    const bool isTimeAttack = IsTimeAttack(report);
    const bool isListed = std::ranges::count(report.uidstoreward(), player.uid()) > 0;
    const bool getsRewards = isListed && !isTimeAttack && !participation.HasReceivedRewards;
    const bool getsFinalResult =
        IsRaceOver(report) && participation.FinalResult == FinalResultState::NotApplied;
    if (!getsRewards && !getsFinalResult) return;
    match.WithAccount(player.uid(), [&](Account& account) {
        if (getsRewards) GrantRewards(account, report, index, participation);
        const int previousRatedMatches = CountRatedMatches(match, participation.PlayerId);
        const float ratingChange = isTimeAttack ? 0 : RatingChangeOf(report, index, previousRatedMatches);
        participation.ResultForClient.set_mmr(ratingChange);  // during the race, this is only a preview
        if (getsFinalResult)
            participation.FinalResult =
                ApplyFinalResult(account, report, index, ratingChange, previousRatedMatches);
        UnlockRewards(account.State);
    });
    SaveParticipation(match, participation);
}

void ReportMatchResult(
    MatchContext& match, const Report& report, Orchestrator::ReportMatchResultResponse& response) {
    for (int index = 0; index < report.orderedparticipants_size(); ++index) {
        std::optional<Participation> participation =
            FindParticipation(match, report.orderedparticipants(index).uid());
        if (!participation) continue;
        ApplyReport(match, report, index, *participation);
        *response.add_resultentries() = participation->ResultForClient;
    }
    if (IsRaceOver(report))
        match.Store.Run(
            "UPDATE match SET lifecycle = ? WHERE number = ?", int(Orchestrator::TERMINATED), match.Number);
}
const MatchHandler reportMatchResult(Calls::Orchestrator::ReportMatchResult, ReportMatchResult);

}  // namespace
}  // namespace Orvanta::Backend
