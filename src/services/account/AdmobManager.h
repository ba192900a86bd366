#pragma once

#include <string>

#include "data/modes/MatchType.h"
#include "tasks/Task.h"

// Shows advertisements to the player.

namespace Orvanta::AdmobManager {

// Shows an advertisement before a run if one is due. An error is only logged, so that the run can begin in
// any case.
Task<> ShowGameStartAd(MatchType match);

// Shows an advertisement for which the player gets the reward of the task `taskId`. Returns whether the
// reward can be claimed now. If no advertisement can be shown, tells the player and returns false.
Task<bool> ShowAd(std::string taskId);

}  // namespace Orvanta::AdmobManager
