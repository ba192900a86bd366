#include "simulation/skills/SkillManager.h"

namespace Orvanta::SkillManager {

void RecoveryGauge(PlayerRef, int, float) {}

void Remove(std::string_view) {}

}  // namespace Orvanta::SkillManager
