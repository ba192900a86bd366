#pragma once

#include <string>

#include "data/modes/MatchType.h"
#include "tasks/Task.h"

// When the player watches an advertisement, and what that brings.

namespace Orvanta::AdmobManager {

// Before a run, if one is due. Whatever goes wrong, the run begins.
Task<> ShowGameStartAd(MatchType match);

// For what an advertisement task promises. Whether it can be claimed now; no if there is no advertisement.
Task<bool> ShowAd(std::string taskId);

}  // namespace Orvanta::AdmobManager
