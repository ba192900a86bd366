#pragma once

#include <string>

#include "data/modes/MatchType.h"
#include "definition/map.pb.h"
#include "store/Account.h"

namespace Orvanta::Backend {

MatchType MatchTypeOf(const std::string& name);

// Records the start or the end of a run against the clock. At the start, the score of `run` is below 0. At
// the end, the score is the time in seconds, or 0 if the runner didn't reach the goal. Returns the map with
// its leaderboard.
Commons::MapEntry RecordRun(Account& account, const Frontend::PostSingleModeRecordRequest& run);

}  // namespace Orvanta::Backend
