#pragma once

#include "definition/map.pb.h"
#include "store/Account.h"

// Solo runs of untrusted clients count only if they are plausible. On a player's own machine there are no
// checks, because the player could also change the database.

namespace Orvanta::Backend {

void BeginRun(const Account& account, const Commons::MapEntry& map);
// Throws a Refusal if BeginRun wasn't called, if less time has passed since then than the run lasted, or if
// no runner is that fast.
void RequirePlausibleRun(const Account& account, const Commons::MapEntry& map, float seconds);

}  // namespace Orvanta::Backend
