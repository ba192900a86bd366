#include "simulation/actor/OVNetworkObjectController.h"

namespace Orvanta {

void OVNetworkObjectController::ApplyEffects(const BuffList&, PlayerRef, float, int) {}

void OVNetworkObjectController::ApplyStatusEffect(const ObjectActionData&, std::unique_ptr<IStatusEffect>) {}

void OVNetworkObjectController::RemoveStatusEffect(int) {}

void OVNetworkObjectController::RemoveStatusEffect(BuffType) {}

void OVNetworkObjectController::RemoveAllStatusEffects() {}

bool OVNetworkObjectController::HasStatusEffect(int) const {
    return false;
}

IStatusEffect* OVNetworkObjectController::GetStatusEffect(int) const {
    return nullptr;
}

IStatusEffect* OVNetworkObjectController::GetStatusEffect(std::span<const BuffType>) const {
    return nullptr;
}

int OVNetworkObjectController::TryBlockStatusEffect(const BuffData&) const {
    return 0;
}

int OVNetworkObjectController::TryBlockDamage() const {
    return 0;
}

bool OVNetworkObjectController::HasNetworkBuff(BuffType) const {
    return false;
}

bool OVNetworkObjectController::IsStatusInputBlocked() const {
    return false;
}

bool OVNetworkObjectController::TickStatusEffects() {
    return true;
}

bool OVNetworkObjectController::IsHeldByStatusEffect() const {
    return false;
}

void OVNetworkObjectController::OnStatusEffectsChanged() {}

}  // namespace Orvanta
