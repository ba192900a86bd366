#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

void OVHeroController::ApplyMovementInput() {}

void OVHeroController::CharacterFlip() {}

}  // namespace Orvanta
