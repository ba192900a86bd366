#pragma once

#include "data/skills/stats/StatViewContainer.h"
#include "screens/Screen.h"

namespace Orvanta {

// A line about a skill: what it is now, and what the next level makes of it.
class RunnerUpgradeStatSlotUI final : public View {
public:
    void RefreshUI(const SkillViewStatItem& item) const;

private:
    Image _imgIcon;
    Text _statNameText, _currentStatText, _upgradeStatText;
    BIND(_imgIcon, _statNameText, _currentStatText, _upgradeStatText)
};

}  // namespace Orvanta
