/*
 * Fills a fixed set of slots with the stats that StatViewContainer lists for a skill at two
 * levels.
 */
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
    constexpr int firstLevel = 1;
    // Here `nextLevel` is ignored: level 1 is compared with itself.
    if (skillLevel == 0)
        Show(StatViewContainer(skillId, firstLevel, firstLevel).UIDataList);
    else
        Show(StatViewContainer(skillId, skillLevel, nextLevel).UIDataList);
}

void SkillViewStatListUI::Show(const std::vector<SkillViewStatItem>& stats) const {
    for (size_t i = 0; i < _slotUIList.size(); ++i) {
        // The loop covers the slots, not the stats, so that slots left over from a longer list get
        // hidden. With 5 slots and 3 stats, slots 0 to 2 are filled and 3 and 4 are hidden.
        const bool isShown = i < stats.size();
        _slotUIList[i]->Object().SetActive(isShown);
        if (isShown) _slotUIList[i]->Show(stats[i]);
    }
}

void SkillViewStatListUI::PlayUpgradeAnimation() const {
    for (const Ref<SkillViewStatUI>& slot : _slotUIList) slot->Self().Play("RankUp");
}

}  // namespace Orvanta
