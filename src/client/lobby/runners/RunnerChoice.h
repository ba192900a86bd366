#pragma once

#include "data/heroes/CharacterSkinData.h"
#include "tasks/Task.h"

namespace Orvanta::RunnerChoice {

// Whether the player has it to wear. A runner brings his first one along, and cards of him don't bring it yet.
bool HasSkin(const CharacterSkinData& skin);

// Who races next, and in which skin; or only what a runner wears from now on. The account has it when this has ended.
Task<> SelectHero(int heroId, int skinId, bool skinOnly);

}  // namespace Orvanta::RunnerChoice
