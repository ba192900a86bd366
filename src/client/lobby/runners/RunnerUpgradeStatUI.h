#pragma once

#include "lobby/deck/SkillViewStatListUI.h"

namespace Orvanta {

// What a runner has at his level, and what the next one brings: how healthy and how fast he is, and then his skill.
class RunnerUpgradeStatUI final : public SkillViewStatListUI {
public:
    void RefreshUI(int heroId, bool showRankUp) const;
};

}  // namespace Orvanta
