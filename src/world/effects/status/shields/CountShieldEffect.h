#pragma once

#include <functional>

#include "effects/status/BaseStatusEffect.h"

namespace Orvanta {

// Blocks a number of times. All that comes within a quarter of a second counts as one.
class CountShieldEffect final : public BaseStatusEffect {
public:
    // The skill that gives it says how often, right after that. Until then it is worth nothing.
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
