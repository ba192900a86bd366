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

// The stats of a skill, as many as there are slots.
class SkillViewStatListUI : public View {
public:
    void ShowStatList(
        int skillId, int skillLevel, int nextLevel) const;  // for level 0, shows the stats of level 1
    void Show(const std::vector<SkillViewStatItem>& stats) const;
    void ShowRankUp() const;  // plays the animation of an upgrade on all stats

private:
    std::vector<Ref<SkillViewStatUI>> _slotUIList;
    BIND(_slotUIList)
};

}  // namespace Orvanta
