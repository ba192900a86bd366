#pragma once

#include <string>

#include "data/modes/MatchType.h"
#include "tasks/Task.h"

// Shows advertisements to the player.

namespace Orvanta::AdmobManager {

// Shows an advertisement before a run if one is due. Logs errors, so that the run begins in any case.
Task<> ShowGameStartAd(MatchType match);

// Shows a rewarded advertisement. Returns whether the reward of its task can be claimed now. If no
// advertisement can be shown, tells the player and returns false.
Task<bool> ShowAd(std::string taskId);

}  // namespace Orvanta::AdmobManager
