#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

void OVHeroController::ApplyDamage(PlayerRef attacker, float damage, bool showText) {
    OVNetworkObjectController::ApplyDamage(attacker, damage, showText);
}

void OVHeroController::ApplyStatusEffect(
    const ObjectActionData& data, std::unique_ptr<IStatusEffect> effect) {
    OVNetworkObjectController::ApplyStatusEffect(data, std::move(effect));
}

void OVHeroController::RecoveryHp(float) {}

void OVHeroController::OnAcquireAstraShard() {}

void OVHeroController::ShardBoostOn() {}

void OVHeroController::ShardBoostOff() {}

void OVHeroController::OnEvent(const FeverTimeEvent&) {}

Task<> OVHeroController::FeverTimeOn(CancelToken) {
    co_return;
}

}  // namespace Orvanta
