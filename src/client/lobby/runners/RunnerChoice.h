#pragma once

#include "data/heroes/CharacterSkinData.h"
#include "tasks/Task.h"

namespace Orvanta::RunnerChoice {

// Returns whether the player has the skin. The player gets a runner's default skin together with the runner.
bool HasSkin(const CharacterSkinData& skin);

// Selects the runner and the skin for the next race. The task is done when the backend has confirmed this.
Task<> SelectHero(int heroId, int skinId);
// Puts the skin on the runner, without selecting this runner for the next race. The task is done when the
// backend has confirmed this.
Task<> WearSkin(int heroId, int skinId);

}  // namespace Orvanta::RunnerChoice
