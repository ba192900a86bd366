#include "calls/Rankings.h"

#include <algorithm>

#include "calls/Leaderboard.h"
#include "core/Text.h"
#include "rules/Players.h"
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
    const auto scoreOf = [type](const Commons::UserState& player) {
        return CountOf(player, *type, "HighestScore");
    };
    const int score = scoreOf(account.State);
    if (score == 0) throw Refusal(grpc::StatusCode::NOT_FOUND, "the player has no rank yet");
    const auto isBetter = [&](const Commons::UserState& player) { return scoreOf(player) > score; };
    response.set_rank(1 + int(std::ranges::count_if(AllPlayers(account), isBetter)));
    response.mutable_entry()->set_matchtype(request.matchtype());
    response.mutable_entry()->set_season(request.season());
    response.mutable_entry()->set_userid(account.Id());
    response.mutable_entry()->set_score(float(score));
}
const Answer getRankings(Calls::Rankings::GetRankings, GetRankings);

// Those without a rank come last.
void GetMmrLeaderboard(Account& account, const Frontend::GetMmrLeaderboardRequest& request,
    Frontend::GetMmrLeaderboardResponse& response) {
    std::vector<Commons::UserState> players = AllPlayers(account);
    const std::vector<std::string> friends = FriendsOf(account);
    const auto isHidden = [&](const Commons::UserState& player) {
        const std::string& id = player.userdata().userid();
        return request.friendsonly() && id != account.Id() && !std::ranges::count(friends, id);
    };
    std::erase_if(players, isHidden);
    const auto standing = [](const Commons::UserState& player) {
        return std::pair(player.userdata().ranked(), player.userdata().mmr());
    };
    std::ranges::stable_sort(players, std::ranges::greater(), standing);
    const auto isBetter = [&](const Commons::UserState& player) {
        return player.userdata().ranked() && player.userdata().mmr() > account.State.userdata().mmr();
    };
    if (account.State.userdata().ranked()) response.set_myrank(1 + std::ranges::count_if(players, isBetter));
    for (const Commons::UserState& player : players) {
        Commons::MmrLeaderboardEntry& row = *response.add_leaderboard();
        row.set_userid(player.userdata().userid());
        row.set_runnertag(player.userdata().runnertag());
        row.set_mmr(player.userdata().mmr());
        row.set_ranked(player.userdata().ranked());
        row.set_selectedheroid(player.selectedheroid());
        row.set_selectedskinid(player.selectedskinid());
    }
}
const Answer getMmrLeaderboard(Calls::Leaderboard::GetMmrLeaderboard, GetMmrLeaderboard);

}  // namespace
}  // namespace Orvanta::Backend
