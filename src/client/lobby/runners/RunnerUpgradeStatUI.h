#pragma once

#include "lobby/deck/SkillViewStatListUI.h"

namespace Orvanta {

// A runner's values at the current and at the next level: health, speed and those of the skill.
class RunnerUpgradeStatUI final : public SkillViewStatListUI {
public:
    // If `showRankUp` is true, also plays the animation for an upgrade.
    void RefreshUI(int heroId, bool showRankUp) const;
};

}  // namespace Orvanta
