#pragma once

#include <string>

#include "data/modes/MatchType.h"
#include "definition/map.pb.h"
#include "store/Account.h"

namespace Orvanta::Backend {

MatchType MatchTypeOf(const std::string& name);

// Records a run against the clock, a solo run or one on a game server. Called when the run begins, with a
// score below 0, and when it ends, with its seconds, or 0 if the runner didn't reach the goal. Returns the
// map with its records.
Commons::MapEntry RecordRun(Account& account, const Frontend::PostSingleModeRecordRequest& run);

}  // namespace Orvanta::Backend
