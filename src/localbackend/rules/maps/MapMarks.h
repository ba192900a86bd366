#pragma once

#include <string>

#include "server/Account.h"

namespace Orvanta::Backend {

// What players can say of a map. They either like or dislike it.
enum class MapMark { Favorite, Like, Dislike };

uint32_t CountMarks(const Account& account, MapMark mark, const std::string& docId);  // of all players
void SetMark(Account& account, MapMark mark, const std::string& docId, bool isSet);

}  // namespace Orvanta::Backend
