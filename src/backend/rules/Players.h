#pragma once

#include <string>
#include <string_view>

#include "store/Account.h"

namespace Orvanta::Backend {

// Somebody who has an account here, as of their last call. Of who calls, as of now.
Commons::UserState StateOf(const Account& account, const std::string& player);

// Unless nothing is new. A player who has been deleted stays away. The answer is what is kept now.
std::string SavePlayer(Database& store, const Commons::UserState& player, const std::string& before = {});

// With everything that is theirs: records, maps, friends.
void DeletePlayer(Account& account);

}  // namespace Orvanta::Backend
