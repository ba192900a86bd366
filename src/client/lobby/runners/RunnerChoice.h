#pragma once

#include "tasks/Task.h"

namespace Orvanta::RunnerChoice {

// Who races next, and in which skin; or only what a runner wears from now on. The account has it when this has ended.
Task<> SelectHero(int heroId, int skinId, bool skinOnly);

}  // namespace Orvanta::RunnerChoice
