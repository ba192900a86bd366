#pragma once

#include "show/Drawn.h"

namespace Orvanta {

// The health over a runner or a creature, as it is to be drawn.
class HpBarUI final : public Drawn<HpBarUI> {
public:
    bool IsMyHero = false;
    float Hp = 0;
    float Share = 1;  // of full health

    void RefreshUI(float currentHp, float maxHp, bool isActive);  // an active one is shown again
};

}  // namespace Orvanta
