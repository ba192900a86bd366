#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "definition/common.pb.h"

namespace Orvanta::Backend {

class Database;

// The names of the two leaderboards by rating. Players who aren't ranked yet are on `Unrated`. Each type of
// endless run has a leaderboard too, which is named like its MatchType.
namespace Board {
constexpr std::string_view Rating = "Rating", Unrated = "Unrated";
}

// Updates the player's entries on the leaderboards.
void UpdateStanding(Database& store, const commons::UserState& player);
void DeleteStanding(Database& store, std::string_view playerId);

int64_t RankOf(Database& store, std::string_view board, double score);  // counted from 1

// Returns the leaderboard entries of the players with the highest ratings, the best first. Unranked players
// come last.
std::vector<commons::MmrLeaderboardEntry> BestRated(Database& store, size_t maxRows);
// Returns the leaderboard entries of these players, sorted by rating, the best first. Unranked players come
// last.
std::vector<commons::MmrLeaderboardEntry> LeaderboardEntriesOf(
    Database& store, const std::vector<std::string>& playerIds);

}  // namespace Orvanta::Backend
