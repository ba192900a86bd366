#include "lobby/levels/stadiums/StadiumLevelBarUI.h"

#include <algorithm>

#include "core/Text.h"

namespace Orvanta {

REGISTER_COMPONENT(StadiumLevelBarUI)

void StadiumLevelBarUI::SetBar(const LevelReward& levels, float minExp) const {
    const std::vector<LevelRewardSlotData>& slots = levels.RewardSlotDataList;
    const auto isReached = [&levels](const LevelRewardSlotData& slot) {
        return slot.TargetRequiredExp <= levels.UserExp;
    };
    const auto reachedCount = size_t(std::ranges::count_if(slots, isReached));

    float filledShare = 0;
    if (levels.UserExp >= minExp)
        filledShare = CalculateVisualProgress(slots.size(), reachedCount, levels.Section.Progress());
    _progressBar.SetValue(filledShare);
    const float barWidth = float(slots.size() + 1) * _sectorWidth;
    _transformCurrentExp.SetPosition({filledShare * barWidth, 0});
    _textCurrentExp.Set(Format("{0:N0}", int(levels.UserExp)));

    for (size_t i = 0; i < _levels.size(); ++i) {
        const bool isUsed = i < slots.size();
        _levels[i].SetActive(isUsed);
        if (!isUsed) continue;
        _levels[i].Set(Format("{0}", slots[i].TargetLevel));
        _levels[i].SetSetting("reached", i < reachedCount);
    }
}

float StadiumLevelBarUI::CalculateVisualProgress(
    size_t levelCount, size_t reachedCount, float progress) const {
    if (reachedCount >= levelCount) return 1;
    const float sectorCount = float(levelCount + 1);
    // The distance of the first level from the start of the bar, in sectors.
    const float firstLevelDistance = (_sectorMargin + _elementWidth / 2) / _sectorWidth;
    if (reachedCount == 0) return progress * firstLevelDistance / sectorCount;
    // Corrects the positions if the first level isn't exactly one sector from the start. The last level is as
    // far from the end.
    const float startOffset = (firstLevelDistance - 1) / sectorCount;
    return startOffset + (float(reachedCount) + progress) / sectorCount * (1 - 2 * startOffset);
}

}  // namespace Orvanta
