#pragma once

#include "definition/map.pb.h"
#include "store/Account.h"

// Where strangers come in, a run alone counts only if it can have happened. On a player's own machine nobody looks: whoever
// wants to could change the file with the accounts as well.

namespace Orvanta::Backend {

void BeginRun(const Account& account, const Commons::MapEntry& map);
// Refuses a run that wasn't begun, that took longer than there was time for, or less than anybody needs.
void EndRun(const Account& account, const Commons::MapEntry& map, float seconds);

}  // namespace Orvanta::Backend
