#include "lobby/levels/stadiums/StadiumLevelBarUI.h"

#include <algorithm>

#include "core/Text.h"

namespace Orvanta {

REGISTER_COMPONENT(StadiumLevelBarUI)

void StadiumLevelBarUI::SetBar(const LevelReward& levels, float minExp) const {
    const std::vector<LevelRewardSlotData>& slots = levels.RewardSlotDataList;
    const auto reached = std::ranges::count_if(
        slots, [&](const LevelRewardSlotData& slot) { return slot.TargetRequiredExp <= levels.UserExp; });
    const float ratio = levels.UserExp < minExp ? 0
                                                : CalculateVisualProgress(slots.size(), size_t(reached),
                                                      levels.Section.Progress());
    _progressBar.SetValue(ratio);
    _transformCurrentExp.SetPosition({ratio * float(slots.size() + 1) * _sectorWidth, 0});
    _textCurrentExp.Set(Format("{0:N0}", int(levels.UserExp)));
    for (size_t i = 0; i < _levels.size(); ++i) {
        _levels[i].SetActive(i < slots.size());
        if (i >= slots.size()) continue;
        _levels[i].Set(Format("{0}", slots[i].TargetLevel));
        _levels[i].SetSetting("reached", i < size_t(reached));
    }
}

float StadiumLevelBarUI::CalculateVisualProgress(size_t levels, size_t reached, float progress) const {
    if (reached >= levels) return 1;
    const float sectors = float(levels + 1);
    // The distance of the first level from the start of the bar, in sectors.
    const float firstLevelSectors = (_sectorMargin + _elementWidth / 2) / _sectorWidth;
    if (reached == 0) return progress * firstLevelSectors / sectors;
    const float startOffset = (firstLevelSectors - 1) / sectors;
    return startOffset + (float(reached) + progress) / sectors * (1 - 2 * startOffset);
}

}  // namespace Orvanta
