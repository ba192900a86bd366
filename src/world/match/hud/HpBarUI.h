#pragma once

#include "show/Drawn.h"

namespace Orvanta {

// The health bar over a runner or a creature, which the window draws.
class HpBarUI final : public Drawn<HpBarUI> {
public:
    bool IsMyHero = false;
    float Hp = 0;
    float HpFraction = 1;  // from 0 to 1 at full health

    void RefreshUI(float currentHp, float maxHp, bool isActive);  // `isActive` also shows a hidden bar
};

}  // namespace Orvanta
