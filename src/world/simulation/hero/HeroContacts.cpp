#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

void OVHeroController::OnTriggerEnter(Collider&) {}

void OVHeroController::OnTriggerStay(Collider&) {}

void OVHeroController::JumpByNpc() {}

}  // namespace Orvanta
