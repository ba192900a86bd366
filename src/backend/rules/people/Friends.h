#pragma once

#include <string>
#include <vector>

#include "store/Account.h"

namespace Orvanta::Backend {

// Returns the id of the player with this tag, such as "Kim#0001". Throws a Refusal if there is no such
// player.
std::string FindPlayer(const Account& account, const std::string& runnerTag);

std::vector<std::string> FriendsOf(const Account& account);  // returns their ids
bool AreFriends(const Account& account, const std::string& otherId);
// Throws a Refusal if one of the two players has too many friends already.
void Befriend(Account& account, const std::string& otherId);
void EndFriendship(Account& account, const std::string& otherId);

// Updates the friends' tags in the account's state, since players can change their names.
void UpdateTagsOfFriends(Account& account);

}  // namespace Orvanta::Backend
