#include "calls/Rankings.h"

#include <algorithm>

#include "calls/Leaderboard.h"
#include "core/Text.h"
#include "rules/Standings.h"
#include "rules/maps/SoloCounts.h"
#include "rules/people/Friends.h"
#include "server/CallHandler.h"

namespace Orvanta::Backend {
namespace {

// Returns the player's rank in endless runs, by the highest number of maps cleared in one run.
void GetRankings(
    Account& account, const Frontend::GetRankingsRequest& request, Frontend::GetRankingsResponse& response) {
    const auto type = EnumFromName<MatchType>(request.matchtype());
    if (!type || !IsChallengeMatch(*type))
        throw Refusal(
            grpc::StatusCode::INVALID_ARGUMENT, Format("'{0}' has no ranking", request.matchtype()));
    const int score = CountOf(account.State, *type, SoloCounter::HighestScore);
    if (score == 0) throw Refusal(grpc::StatusCode::NOT_FOUND, "the player has no rank yet");
    response.set_rank(int(RankOf(account.Store, request.matchtype(), score)));
    response.mutable_entry()->set_matchtype(request.matchtype());
    response.mutable_entry()->set_season(request.season());
    response.mutable_entry()->set_userid(account.Id());
    response.mutable_entry()->set_score(float(score));
}
const CallHandler getRankings(Calls::Rankings::GetRankings, GetRankings);

// Returns the players with the highest ratings, and the rank of the calling player among all players. If the
// request asks for friends only, returns the player and their friends, and the player's rank among them.
void GetMmrLeaderboard(Account& account, const Frontend::GetMmrLeaderboardRequest& request,
    Frontend::GetMmrLeaderboardResponse& response) {
    const float rating = account.State.userdata().mmr();
    std::vector<Commons::MmrLeaderboardEntry> entries;
    int64_t rank = 0;  // counted from 1
    if (request.friendsonly()) {
        std::vector<std::string> playerIds = FriendsOf(account);
        playerIds.push_back(account.Id());
        entries = LeaderboardEntriesOf(account.Store, playerIds);
        // The entries include players who aren't ranked yet. Their ratings don't count.
        const auto isBetter = [rating](const auto& entry) { return entry.ranked() && entry.mmr() > rating; };
        rank = 1 + std::ranges::count_if(entries, isBetter);
    } else {
        constexpr size_t maxEntries = 200;
        entries = BestRated(account.Store, maxEntries);
        rank = RankOf(account.Store, Board::Rating, rating);
    }
    if (account.State.userdata().ranked()) response.set_myrank(rank);
    response.mutable_leaderboard()->Assign(entries.begin(), entries.end());
}
const CallHandler getMmrLeaderboard(Calls::Leaderboard::GetMmrLeaderboard, GetMmrLeaderboard);

}  // namespace
}  // namespace Orvanta::Backend
