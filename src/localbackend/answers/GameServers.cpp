/*
 * Gives a game server its orders and takes back how the match goes and ends. The match and place
 * tables hold what must outlast a single call: the lifecycle, and for each player whether he is
 * paid and rated and with what result. ReportMatchResult may come several times for one match, and
 * those two flags decide what is still to be done. Only a report that isn't a dry run ends the
 * match, after which ReportLifecycle changes nothing more.
 */
#include <algorithm>
#include <cmath>

#include "calls/Map.h"
#include "calls/Orchestrator.h"
#include "core/Text.h"
#include "match/MatchType.h"
#include "matches/MatchPayout.h"
#include "rules/Missions.h"
#include "rules/Progress.h"
#include "server/Answer.h"
#include "server/Database.h"
#include "server/MatchAnswer.h"

// What game servers ask and tell. Only their word pays for a race, and only once.

namespace Orvanta::Backend {
namespace {

void Standby(HeldMatch& match, const Orchestrator::StandbyRequest&, Orchestrator::StandbyResponse& orders) {
    const auto row = match.Store.Run("SELECT orders FROM match WHERE number = ?", match.Number);
    orders.ParseFromString(row.Text(0));
}
const MatchAnswer standby(Calls::Orchestrator::Standby, Standby);

// What has ended doesn't begin again, however late an older report comes.
void ReportLifecycle(HeldMatch& match, const Orchestrator::ReportDedicatedServerLifecycleRequest& report,
    Orchestrator::Response&) {
    // The condition looks at the stored state, not at the reported one: until the match is
    // TERMINATED any report is taken, afterwards none.
    match.Store.Run("UPDATE match SET lifecycle = ? WHERE number = ? AND lifecycle < ?",
        int(report.lifecycle()), match.Number, int(Orchestrator::TERMINATED));
}
const MatchAnswer reportLifecycle(Calls::Orchestrator::ReportDedicatedServerLifecycle, ReportLifecycle);

struct Seat {
    std::string Owner;  // nobody's: it is a bot, or one who had no place in this match
    bool IsPaid = false, IsRated = false;
    Commons::MatchResultEntry Result;
};

// The owner is the part of the uid before the colon: "kim:2" belongs to "kim". A uid without a
// colon is taken whole.
Seat SeatOf(const HeldMatch& match, const std::string& uid) {
    const auto row = match.Store.Run(
        "SELECT owner, paid, rated, result FROM place WHERE match = ? AND owner = ? AND uid = ?",
        match.Number, uid.substr(0, uid.find(':')), uid);
    Seat seat{row.Text(0), row.Int(1) != 0, row.Int(2) != 0, {}};
    seat.Result.ParseFromString(row.Text(3));
    return seat;
}

void Keep(const HeldMatch& match, const Seat& seat) {
    match.Store.Run("UPDATE place SET paid = ?, rated = ?, result = ? WHERE match = ? AND owner = ?",
        int(seat.IsPaid), int(seat.IsRated), Blob{seat.Result.SerializeAsString()}, match.Number, seat.Owner);
}

// His time stands on the map's board like that of a run alone.
void KeepTime(Account& account, const Orchestrator::ReportMatchResultRequest& report, int place) {
    const Commons::MatchParticipant& player = report.orderedparticipants(place);
    Frontend::PostSingleModeRecordRequest run;
    run.set_matchtype("TimeAttack");
    run.set_docid(Format("{0}-{1}", report.mapcreatorid(), report.mapname()));
    run.set_heroid(player.heroid());
    run.set_skinid(player.skinid());
    run.set_supercoin(player.supercoin());
    // Both go through the same answer that a client's own call would reach, so records are kept by
    // one set of rules. Not finishing counts as 0.
    for (const float score : {-1.f, player.dnf() ? 0.f : player.score()}) {  // how it began, and how it ended
        run.set_score(score);
        (*Answer::To(Calls::Map::PostSingleModeRecord.Path))(account, run.SerializeAsString());
    }
}

// Who is out before the end is paid at once. Ratings, and what he did, count when the race is over.
void ReportMatchResult(HeldMatch& match, const Orchestrator::ReportMatchResultRequest& report,
    Orchestrator::ReportMatchResultResponse& response) {
    const bool isTimeAttack = report.gamemode() == "TimeAttack";
    const auto& players = report.orderedparticipants();
    std::vector<Seat> seats;
    std::vector<float> ratings;
    // All seats and ratings are collected before anybody is settled, since each rating change is
    // reckoned from the whole field, bots included. A rating that isn't a finite number counts as
    // 0, or it would spoil everybody's sum.
    for (const Commons::MatchParticipant& player : players) {
        seats.push_back(SeatOf(match, player.uid()));
        ratings.push_back(std::isfinite(player.mmr()) ? player.mmr() : 0);
    }
    for (int i = 0; i < players.size(); ++i) {
        const Commons::MatchParticipant& player = players[i];
        Seat& seat = seats[size_t(i)];
        if (seat.Owner.empty()) continue;
        const bool isWanted = std::ranges::count(report.uidstoreward(), player.uid()) > 0;
        // A dry run that names "kim:2" for reward pays him and sets only IsPaid. The final report
        // then finds pays false and rates true, so he is rated without being paid twice.
        const bool pays = isWanted && !seat.IsPaid, rates = !report.mmrdryrun() && !seat.IsRated;
        const auto settle = [&](Account& account) {
            if (isTimeAttack) {
                if (rates) KeepTime(account, report, i);
                return;
            }
            const bool ranked = account.State.userdata().ranked();
            const float change = RatingChange(ratings, size_t(i), ranked);
            if (pays) seat.Result = PayForPlace(account.State, i + 1, player.heroid());
            // This must follow PayForPlace, which replaces the whole result. In a dry run the
            // change is only shown; the final report writes it anew and applies it.
            if (pays || rates) seat.Result.set_mmr(change);
            if (!rates) return;
            // Keep marks this match as rated only later, so the count leaves it out and 1 is
            // added: after four rated matches this is the fifth.
            const auto rated =
                match.Store.Run("SELECT count(*) FROM place WHERE owner = ? AND rated = 1", seat.Owner);
            Rate(account.State, change, int(rated.Int(0)) + 1);
            // Gameplay data is matched to players by index, and the list may be shorter than that
            // of the players.
            if (i < report.orderedgameplaydata_size())
                CountRun(account.State, report.orderedgameplaydata(i), MatchType::Matchmake, true);
        };
        if (pays || rates)
            match.With(seat.Owner, [&](Account& account) {
                settle(account);
                OpenRewards(account.State);
            });
        seat.IsPaid |= pays;
        seat.IsRated |= rates;
        // Set again each time, because a new payment replaces the result. A repeated report that
        // changes nothing still answers with the stored one.
        seat.Result.set_uid(player.uid());
        if (pays || rates) Keep(match, seat);
        *response.add_resultentries() = seat.Result;
    }
    if (!report.mmrdryrun())
        match.Store.Run(
            "UPDATE match SET lifecycle = ? WHERE number = ?", int(Orchestrator::TERMINATED), match.Number);
}
const MatchAnswer reportMatchResult(Calls::Orchestrator::ReportMatchResult, ReportMatchResult);

}  // namespace
}  // namespace Orvanta::Backend
