#include "lobby/deck/SkillViewStatListUI.h"

#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(SkillViewStatUI)
REGISTER_COMPONENT(SkillViewStatListUI)

void SkillViewStatUI::Show(const SkillViewStatItem& stat) const {
    _imgIcon.Set(AtlasManager::GetSprite(stat.IconPath));
    _textStatName.Set(stat.StatName);
    _textStatValue.Set(stat.StatValue);
    _textNextLevelStatValue.Set(stat.DiffStatValue);
}

void SkillViewStatListUI::ShowStatList(int skillId, int skillLevel, int nextLevel) const {
    const StatViewContainer stats = skillLevel == 0 ? StatViewContainer(skillId, 1, -1)
                                                    : StatViewContainer(skillId, skillLevel, nextLevel);
    for (size_t i = 0; i < _slotUIList.size(); ++i) {
        const bool isShown = i < stats.UIDataList.size();
        _slotUIList[i]->Object().SetActive(isShown);
        if (isShown) _slotUIList[i]->Show(stats.UIDataList[i]);
    }
}

}  // namespace Orvanta
