#pragma once

#include <string>

#include "store/Account.h"

namespace Orvanta::Backend {

// How players can mark a map. Like and Dislike exclude each other.
enum class MapMark { Favorite, Like, Dislike };

void SetMark(Account& account, MapMark mark, const std::string& docId);
void RemoveMark(Account& account, MapMark mark, const std::string& docId);
void RemoveAllMarks(Account& account);  // that the player has set
// Sets the numbers of likes, dislikes and favorites in the MapEntry.
void AddMarkCounts(const Account& account, Commons::MapEntry& map);

}  // namespace Orvanta::Backend
