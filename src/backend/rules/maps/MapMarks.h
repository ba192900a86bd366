#pragma once

#include <string>

#include "store/Account.h"

namespace Orvanta::Backend {

// What players can say of a map. They either like or dislike it.
enum class MapMark { Favorite, Like, Dislike };

void SetMark(Account& account, MapMark mark, const std::string& docId, bool isSet);
void ForgetMarks(Account& account);                             // that the player has set
void AddMarks(const Account& account, Commons::MapEntry& map);  // how many of all players have

}  // namespace Orvanta::Backend
