#pragma once

#include "definition/map.pb.h"
#include "store/Account.h"

// Solo runs count only if they are plausible. There are no checks if the backend accepts only clients on its
// own machine, because the player could also change the database there.

namespace Orvanta::Backend {

void BeginRun(const Account& account, const Commons::MapEntry& map);
// Throws a Refusal if BeginRun wasn't called, if the run lasted longer than the time since that call, or if
// it took less than half the time of the map's recorded run. Does nothing if the client is trusted.
void RequirePlausibleRun(const Account& account, const Commons::MapEntry& map, float seconds);

}  // namespace Orvanta::Backend
