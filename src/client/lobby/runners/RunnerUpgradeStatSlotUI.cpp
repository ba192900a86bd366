/*
 * Fills one line of the stat list from an item whose texts are ready to show; only the icon is
 * looked up, by its path.
 */
#include "lobby/runners/RunnerUpgradeStatSlotUI.h"

#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(RunnerUpgradeStatSlotUI)

void RunnerUpgradeStatSlotUI::RefreshUI(const SkillViewStatItem& item) const {
    _imgIcon.Set(AtlasManager::GetSprite(item.IconPath));
    _statNameText.Set(item.StatName);
    _currentStatText.Set(item.StatValue);
    _upgradeStatText.Set(item.DiffStatValue);
}

}  // namespace Orvanta
