#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "definition/common.pb.h"

namespace Orvanta::Backend {

class Database;

// The boards on which all players have a place. Endless runs have one each, with the name of their MatchType.
namespace Board {
constexpr std::string_view Rating = "Rating", Unrated = "Unrated";
}

// As the player is now.
void KeepStanding(Database& store, const commons::UserState& player);
void ForgetStanding(Database& store, std::string_view player);

int64_t RankOf(Database& store, std::string_view board, double score);  // from 1 on

// Those without a rating come last.
std::vector<commons::MmrLeaderboardEntry> BestRated(Database& store, size_t most);
std::vector<commons::MmrLeaderboardEntry> BestRated(Database& store, const std::vector<std::string>& players);

}  // namespace Orvanta::Backend
