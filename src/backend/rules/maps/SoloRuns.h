#pragma once

#include <string>

#include "data/modes/MatchType.h"
#include "definition/map.pb.h"
#include "store/Account.h"

namespace Orvanta::Backend {

MatchType MatchTypeOf(const std::string& name);

// Of a run against the clock, alone or on a game server: once when it begins, with a score below 0, and once when it ends. 0 is one
// that didn't reach its goal. Returns the map with its records.
Commons::MapEntry KeepRun(Account& account, const Frontend::PostSingleModeRecordRequest& run);

}  // namespace Orvanta::Backend
