#pragma once

#include <string>
#include <vector>

#include "store/Account.h"

namespace Orvanta::Backend {

// A player's id, by the tag: Kim#0001. Refused if there is nobody.
std::string FindPlayer(const Account& account, const std::string& runnerTag);

std::vector<std::string> FriendsOf(const Account& account);  // their ids
bool AreFriends(const Account& account, const std::string& other);
// Refused if one of them has too many.
void Befriend(Account& account, const std::string& other);
void EndFriendship(Account& account, const std::string& other);

// Under the names that they have now.
void ListFriends(Account& account);

}  // namespace Orvanta::Backend
