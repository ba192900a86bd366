#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

REGISTER_COMPONENT(OVHeroController)

void OVHeroController::Tick() {}

void OVHeroController::Render() {}

void OVHeroController::OnPlayerInfoChanged() {}

}  // namespace Orvanta
