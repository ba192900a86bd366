/*
 * Works out where a player stands, in endless runs and by rating, from the list that Standings
 * gives for the account. Both answers count the players who are strictly better and add one, so
 * equals share a rank and the next one after them is skipped. The ranking answers with the
 * player's own entry alone, while the leaderboard also filters, sorts and cuts the list before it
 * is sent.
 */
#include "calls/Rankings.h"

#include <algorithm>

#include "calls/Leaderboard.h"
#include "core/Text.h"
#include "rules/Standings.h"
#include "rules/maps/SoloCounts.h"
#include "rules/people/Friends.h"
#include "server/Answer.h"

namespace Orvanta::Backend {
namespace {

// Of endless runs, by the most maps that somebody has cleared in one.
void GetRankings(
    Account& account, const Frontend::GetRankingsRequest& request, Frontend::GetRankingsResponse& response) {
    const auto type = EnumFromName<MatchType>(request.matchtype());
    if (!type || !IsChallengeMatch(*type))
        throw Refusal(
            grpc::StatusCode::INVALID_ARGUMENT, Format("'{0}' has no ranking", request.matchtype()));
    const int score = CountOf(account.State, *type, "HighestScore");
    if (score == 0) throw Refusal(grpc::StatusCode::NOT_FOUND, "the player has no rank yet");
    const auto isBetter = [&](const Standing* player) { return player->MostMaps.at(*type) > score; };
    // With scores of 9, 7, 7 and 4, a player with 7 has one better and gets rank 2, as does the
    // other with 7. The one with 4 gets rank 4.
    response.set_rank(1 + int(std::ranges::count_if(Standings(account), isBetter)));
    response.mutable_entry()->set_matchtype(request.matchtype());
    response.mutable_entry()->set_season(request.season());
    response.mutable_entry()->set_userid(account.Id());
    response.mutable_entry()->set_score(float(score));
}
const Answer getRankings(Calls::Rankings::GetRankings, GetRankings);

// The best, and all of his friends. Those without a rank come last.
void GetMmrLeaderboard(Account& account, const Frontend::GetMmrLeaderboardRequest& request,
    Frontend::GetMmrLeaderboardResponse& response) {
    constexpr size_t longest = 200;
    std::vector<const Standing*> players = Standings(account);
    const std::vector<std::string> friends = FriendsOf(account);
    const auto isHidden = [&](const Standing* player) {
        const std::string& id = player->Row.userid();
        return request.friendsonly() && id != account.Id() && !std::ranges::count(friends, id);
    };
    std::erase_if(players, isHidden);
    // Pairs compare their first part first, so a ranked player with 900 stands before an unranked
    // one with 1500.
    const auto standing = [](const Standing* player) {
        return std::pair(player->Row.ranked(), player->Row.mmr());
    };
    std::ranges::stable_sort(players, std::ranges::greater(), standing);
    const auto isBetter = [&](const Standing* player) {
        return player->Row.ranked() && player->Row.mmr() > account.State.userdata().mmr();
    };
    // Counted before the list is cut, so a player can learn of rank 350 although 200 rows are
    // sent. It comes after the filter, so with friendsonly it is the rank among friends. Without a
    // rank of his own the field stays unset.
    if (account.State.userdata().ranked()) response.set_myrank(1 + std::ranges::count_if(players, isBetter));
    players.resize(std::min(players.size(), longest));
    for (const Standing* player : players) *response.add_leaderboard() = player->Row;
}
const Answer getMmrLeaderboard(Calls::Leaderboard::GetMmrLeaderboard, GetMmrLeaderboard);

}  // namespace
}  // namespace Orvanta::Backend
