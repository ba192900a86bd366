#pragma once

#include "data/heroes/CharacterSkinData.h"
#include "tasks/Task.h"

namespace Orvanta::RunnerChoice {

// Returns whether the player can wear the skin. The default skin belongs to the player as soon as the runner
// is unlocked; some of the runner's cards aren't enough.
bool HasSkin(const CharacterSkinData& skin);

// Selects the runner and the skin for the next race. Done when the backend has confirmed.
Task<> SelectHero(int heroId, int skinId);
// Changes the skin that the runner wears, but not which runner is selected. Done when the backend has
// confirmed.
Task<> WearSkin(int heroId, int skinId);

}  // namespace Orvanta::RunnerChoice
