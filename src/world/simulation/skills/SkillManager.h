#pragma once

#include <string_view>

#include "network/PlayerRef.h"

// The skills of all runners, by the text of their players.

namespace Orvanta::SkillManager {

void RecoveryGauge(PlayerRef player, int heroId, float amount);
void Remove(std::string_view playerKey);

}  // namespace Orvanta::SkillManager
