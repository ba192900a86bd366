#pragma once

#include <string>

#include "store/Account.h"

namespace Orvanta::Backend {

// How players can mark a map. Like and Dislike exclude each other.
enum class MapMark { Favorite, Like, Dislike };

void SetMark(Account& account, MapMark mark, const std::string& docId, bool isSet);
void ForgetMarks(Account& account);                             // removes all marks of the player
void AddMarks(const Account& account, Commons::MapEntry& map);  // sets the numbers of marks by all players

}  // namespace Orvanta::Backend
