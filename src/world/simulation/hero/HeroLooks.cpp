#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

void OVHeroController::ResetLooks() {}

void OVHeroController::HitEffect() {}

void OVHeroController::BlinkEffect() {}

void OVHeroController::CancelBlinkEffect() {}

void OVHeroController::LifeOrbAcquisitionEffect() {}

void OVHeroController::ManaOrbAcquisitionEffect() {}

void OVHeroController::Hide(bool) {}

void OVHeroController::SetBuffMaterial(BuffType, bool) {}

void OVHeroController::UpdateHpUI() {}

void OVHeroController::OnEvent(const HitActionEvent&) {}

}  // namespace Orvanta
