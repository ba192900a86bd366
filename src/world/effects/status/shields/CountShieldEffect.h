#pragma once

#include <functional>

#include "effects/status/BaseStatusEffect.h"

namespace Orvanta {

// A shield that blocks a limited number of hits. Everything that the shield blocks within a quarter of a
// second counts as one hit.
class CountShieldEffect final : public BaseStatusEffect {
public:
    // Sets the number of hits to block, and a function that is called after each of them. The skill must call
    // this right after applying the buff, because a shield without hits left counts as expired.
    void SetData(int remainingCount, std::function<void()> actBlocked);

private:
    bool Expired() const override { return _remainedCount < 1 || BaseStatusEffect::Expired(); }
    bool ShouldMove() const override { return true; }
    void OnBlockStatusOrDamage(int targetLayer, PlayerRef attacker) override;
    void End() override { _actBlocked = {}; }

    TickTimer _blockTimer;
    int _remainedCount = 0;
    std::function<void()> _actBlocked;
};

}  // namespace Orvanta
