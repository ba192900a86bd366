/*
 * Updates the values of a health bar and can show the bar, but doesn't hide it.
 */
#include "match/hud/HpBarUI.h"

#include "objects/GameObject.h"

namespace Orvanta {

REGISTER_COMPONENT(HpBarUI)

void HpBarUI::RefreshUI(float currentHp, float maxHp, bool isActive) {
    Hp = currentHp;
    // A maximum of 0 gives an empty bar instead of a division by zero.
    HpFraction = maxHp > 0 ? currentHp / maxHp : 0;
    if (isActive) Object().SetActive(true);
}

}  // namespace Orvanta
