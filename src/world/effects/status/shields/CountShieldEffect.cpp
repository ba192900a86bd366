/*
 * Uses up one hit per run of the block timer: SetData fills the count, and OnBlockStatusOrDamage
 * lowers it until Expired returns true.
 */
#include "effects/status/shields/CountShieldEffect.h"

namespace Orvanta {

void CountShieldEffect::SetData(int remainingCount, std::function<void()> actBlocked) {
    _remainedCount = remainingCount;
    _actBlocked = std::move(actBlocked);
}

void CountShieldEffect::OnBlockStatusOrDamage(int, PlayerRef) {
    // Blocks during the timer don't restart it, so continuous damage uses up a hit about every
    // 0.25 seconds.
    if (!_blockTimer.ExpiredOrNotRunning()) return;
    constexpr float durationOfHit = 0.25f;  // seconds
    _blockTimer = TickTimer::FromSeconds(durationOfHit);
    --_remainedCount;
    OnBlockNpc();
    const auto callback = _actBlocked;  // a copy, because the call may end this effect
    if (callback) callback();
}

REGISTER_STATUS_EFFECT(CountShieldEffect, BuffType::CountShield)

}  // namespace Orvanta
