#include <algorithm>
#include <cmath>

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

// Handles the calls of game servers. Players get the rewards of a matched race through the report of its game
// server, and only once.

namespace Orvanta::Backend {
namespace {

Orchestrator::StandbyResponse AssignmentOf(const MatchContext& match) {
    Orchestrator::StandbyResponse assignment;
    assignment.ParseFromString(
        match.Store.Run("SELECT orders FROM match WHERE number = ?", match.Number).Text(0));
    return assignment;
}

// Stores how far the game server is, but never goes back to an earlier state: game servers report READY
// before they know their match, and PENDING when its session ends, before they report the result.
void AdvanceLifecycle(const MatchContext& match, Orchestrator::DedicatedServerLifecycle lifecycle) {
    match.Store.Run("UPDATE match SET lifecycle = ?1 WHERE number = ?2 AND lifecycle < min(?1, ?3)",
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
    const std::string machine = AssignmentOf(match).hostid();
    if (!machine.empty()) GameServers::OfBackend->Avoid(machine, match.Now);
}
const MatchHandler reportLifecycle(Calls::Orchestrator::ReportDedicatedServerLifecycle, ReportLifecycle);

struct Seat {
    enum { Open, Rated, Timed };

    std::string Owner;  // empty for bots, and for players who have no place in this match
    bool IsPaid = false;
    int Outcome = Open;  // whether the final result has changed the rating, or was recorded as a time
    Commons::MatchResultEntry Result;
};

Seat ReadSeat(const MatchContext& match, const std::string& uid) {
    const auto row = match.Store.Run(
        "SELECT owner, paid, rated, result FROM place WHERE match = ? AND owner = ? AND uid = ?",
        match.Number, OwnerOf(uid), uid);
    Seat seat{row.Text(0), row.Int(1) != 0, int(row.Int(2)), {}};
    seat.Result.ParseFromString(row.Text(3));
    seat.Result.set_uid(uid);
    return seat;
}

void SaveSeat(const MatchContext& match, const Seat& seat) {
    match.Store.Run("UPDATE place SET paid = ?, rated = ?, result = ? WHERE match = ? AND owner = ?",
        int(seat.IsPaid), seat.Outcome, Blob{seat.Result.SerializeAsString()}, match.Number, seat.Owner);
}

int CountRatedMatches(const MatchContext& match, const Seat& seat) {
    return int(
        match.Store
            .Run("SELECT count(*) FROM place WHERE owner = ? AND rated = ?", seat.Owner, int(Seat::Rated))
            .Int(0));
}

using Report = Orchestrator::ReportMatchResultRequest;

// Records the player's time on the map's leaderboard. RecordRun expects the start of a run first, and then
// its end.
void RecordTime(Account& account, const Report& report, int place) {
    const Commons::MatchParticipant& player = report.orderedparticipants(place);
    Frontend::PostSingleModeRecordRequest run;
    run.set_matchtype("TimeAttack");
    run.set_docid(Format("{0}-{1}", report.mapcreatorid(), report.mapname()));
    run.set_heroid(player.heroid());
    run.set_skinid(player.skinid());
    constexpr float begins = -1, notFinished = 0;
    for (const float score : {begins, player.dnf() ? notFinished : player.score()}) {
        run.set_score(score);
        if (score >= 0 && place < report.orderedgameplaydata_size())
            *run.mutable_gameplaydata() = report.orderedgameplaydata(place);
        RecordRun(account, run);
    }
}

float RatingChangeOf(const Report& report, int place, int matches) {
    std::vector<float> ratings;
    for (const Commons::MatchParticipant& player : report.orderedparticipants())
        ratings.push_back(EffectiveRating(player.uid(), player.mmr()));
    return RatingChange(ratings, size_t(place), matches);
}

// Applies the report to one player. Players get their rewards as soon as they are out of the race. Ratings,
// times and missions change when the race is over.
void ApplyReport(MatchContext& match, const Report& report, int place, Seat& seat) {
    constexpr bool hasReachedGoal = true;  // so that wins count
    const std::string& uid = report.orderedparticipants(place).uid();
    const bool isTimeAttack = report.gamemode() == "TimeAttack";
    const bool isPaidNow =
        !isTimeAttack && !seat.IsPaid && std::ranges::count(report.uidstoreward(), uid) > 0;
    const bool isFinal = !report.mmrdryrun() && seat.Outcome == Seat::Open;
    if (!isPaidNow && !isFinal) return;
    match.WithAccount(uid, [&](Account& account) {
        const int matches = CountRatedMatches(match, seat);
        const float change = isTimeAttack ? 0 : RatingChangeOf(report, place, matches);
        if (isPaidNow)
            seat.Result =
                GrantPlaceRewards(account.State, place + 1, report.orderedparticipants(place).heroid());
        seat.Result.set_uid(uid);
        seat.Result.set_mmr(change);
        if (isFinal && isTimeAttack) {
            RecordTime(account, report, place);
        } else if (isFinal) {
            ApplyRatingChange(account.State, change, matches + 1);
            if (place < report.orderedgameplaydata_size())
                CountRun(
                    account.State, report.orderedgameplaydata(place), MatchType::Matchmake, hasReachedGoal);
        }
        UnlockRewards(account.State);
    });
    seat.IsPaid |= isPaidNow;
    if (isFinal) seat.Outcome = isTimeAttack ? Seat::Timed : Seat::Rated;
    SaveSeat(match, seat);
}

void ReportMatchResult(
    MatchContext& match, const Report& report, Orchestrator::ReportMatchResultResponse& response) {
    for (int place = 0; place < report.orderedparticipants_size(); ++place) {
        Seat seat = ReadSeat(match, report.orderedparticipants(place).uid());
        if (seat.Owner.empty()) continue;
        ApplyReport(match, report, place, seat);
        *response.add_resultentries() = seat.Result;
    }
    if (!report.mmrdryrun())
        match.Store.Run(
            "UPDATE match SET lifecycle = ? WHERE number = ?", int(Orchestrator::TERMINATED), match.Number);
}
const MatchHandler reportMatchResult(Calls::Orchestrator::ReportMatchResult, ReportMatchResult);

}  // namespace
}  // namespace Orvanta::Backend
