#pragma once

#include <map>
#include <vector>

#include "match/MatchType.h"
#include "server/Account.h"

namespace Orvanta::Backend {

// What boards need to know of a player.
struct Standing {
    Commons::MmrLeaderboardEntry Row;
    std::map<MatchType, int> MostMaps;  // that he has cleared in one endless run
};

// Of all who have an account, as they were at their last call. Whole accounts take long to read, so those that haven't changed are
// remembered.
std::vector<const Standing*> Standings(const Account& account);

}  // namespace Orvanta::Backend
