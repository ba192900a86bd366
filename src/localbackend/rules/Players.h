#pragma once

#include <string>

#include "server/Account.h"

namespace Orvanta::Backend {

// Somebody who has an account here, as he was at his last call. Of who calls, as he is now.
Commons::UserState StateOf(const Account& account, const std::string& player);

// With everything that is theirs: records, maps, friends.
void DeletePlayer(Account& account);

}  // namespace Orvanta::Backend
