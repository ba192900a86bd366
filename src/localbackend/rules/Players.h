#pragma once

#include <vector>

#include "server/Account.h"

namespace Orvanta::Backend {

// All who have an account on this machine, as they were at their last call.
std::vector<Commons::UserState> AllPlayers(const Account& account);

// With everything that is theirs: records, maps, friends.
void DeletePlayer(Account& account);

}  // namespace Orvanta::Backend
