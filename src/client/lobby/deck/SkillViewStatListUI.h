#pragma once

#include "data/skills/stats/StatViewContainer.h"
#include "screens/Screen.h"

namespace Orvanta {

// A line about a skill, with what changes at the next level.
class SkillViewStatUI final : public View {
public:
    void Show(const SkillViewStatItem& stat) const;

private:
    Image _imgIcon;
    Text _textStatName, _textStatValue, _textNextLevelStatValue;
    BIND(_imgIcon, _textStatName, _textStatValue, _textNextLevelStatValue)
};

// The numbers of a skill, as many as there is room for.
class SkillViewStatListUI : public View {
public:
    void ShowStatList(
        int skillId, int skillLevel, int nextLevel) const;  // level 0 shows what the first one has
    void Show(const std::vector<SkillViewStatItem>& stats) const;
    void ShowRankUp() const;  // they are better than before

private:
    std::vector<Ref<SkillViewStatUI>> _slotUIList;
    BIND(_slotUIList)
};

}  // namespace Orvanta
