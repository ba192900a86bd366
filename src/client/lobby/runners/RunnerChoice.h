#pragma once

#include "data/heroes/CharacterSkinData.h"
#include "tasks/Task.h"

namespace Orvanta::RunnerChoice {

// Returns whether the player can wear the skin. The default skin belongs to the player as soon as the runner
// is unlocked; some of the runner's cards aren't enough.
bool HasSkin(const CharacterSkinData& skin);

// Selects the runner and the skin for the next race. With `skinOnly`, only changes the skin that the runner
// wears. Done when the backend has confirmed.
Task<> SelectHero(int heroId, int skinId, bool skinOnly);

}  // namespace Orvanta::RunnerChoice
