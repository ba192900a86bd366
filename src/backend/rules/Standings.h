#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "definition/common.pb.h"

namespace Orvanta::Backend {

class Database;

// The leaderboards of all players. There is also one for each kind of endless run, named after its MatchType.
namespace Board {
constexpr std::string_view Rating = "Rating", Unrated = "Unrated";
}

// Updates the player's entries on the leaderboards.
void UpdateStanding(Database& store, const commons::UserState& player);
void DeleteStanding(Database& store, std::string_view playerId);

int64_t RankOf(Database& store, std::string_view board, double score);  // counted from 1

// These two functions return leaderboard entries by rating, the best first. Unranked players come last. The
// second function returns only the entries of these players.
std::vector<commons::MmrLeaderboardEntry> BestRated(Database& store, size_t maxRows);
std::vector<commons::MmrLeaderboardEntry> BestRated(
    Database& store, const std::vector<std::string>& playerIds);

}  // namespace Orvanta::Backend
