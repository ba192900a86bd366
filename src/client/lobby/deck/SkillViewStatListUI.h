#pragma once

#include "data/skills/stats/StatViewContainer.h"
#include "screens/Screen.h"

namespace Orvanta {

// A stat of a skill, with its change at the next level.
class SkillViewStatUI final : public View {
public:
    void Show(const SkillViewStatItem& stat) const;

private:
    Image _imgIcon;
    Text _textStatName, _textStatValue, _textNextLevelStatValue;
    BIND(_imgIcon, _textStatName, _textStatValue, _textNextLevelStatValue)
};

// Shows the stats of a skill. Stats beyond the number of slots are left out.
class SkillViewStatListUI : public View {
public:
    // Shows the stats at `skillLevel` and their changes at `nextLevel`. Level 0 stands for a skill that the
    // player doesn't have yet: this shows the stats of level 1 without changes.
    void ShowStatList(int skillId, int skillLevel, int nextLevel) const;
    void Show(const std::vector<SkillViewStatItem>& stats) const;
    void PlayUpgradeAnimation() const;  // on all stats

private:
    std::vector<Ref<SkillViewStatUI>> _slotUIList;
    BIND(_slotUIList)
};

}  // namespace Orvanta
