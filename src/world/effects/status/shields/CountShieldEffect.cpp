#include "effects/status/shields/CountShieldEffect.h"

namespace Orvanta {

void CountShieldEffect::SetData(int remainingCount, std::function<void()> actBlocked) {
    _remainedCount = remainingCount;
    _actBlocked = std::move(actBlocked);
}

void CountShieldEffect::OnBlockStatusOrDamage(int, PlayerRef) {
    if (!_blockTimer.ExpiredOrNotRunning()) return;
    _blockTimer = TickTimer::FromSeconds(0.25f);
    --_remainedCount;
    OnBlockNpc();
    if (const auto tell = _actBlocked) tell();
}

REGISTER_STATUS_EFFECT(CountShieldEffect, BuffType::CountShield)

}  // namespace Orvanta
