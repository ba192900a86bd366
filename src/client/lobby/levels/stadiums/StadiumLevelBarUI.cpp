#include "lobby/levels/stadiums/StadiumLevelBarUI.h"

#include "core/Text.h"

namespace Orvanta {

REGISTER_COMPONENT(StadiumLevelBarUI)

// A sector is the part of the bar between two levels. There is also one before the first level, and one after
// the last.
static float SectorCount(size_t levelCount) {
    return float(levelCount + 1);
}

// Shows the levels of `track`, which are those of one stadium, and fills the bar up to the player's
// experience. The levels are at equal distances, although some need more experience than others. So the
// filled fraction of the bar isn't proportional to the experience.
void StadiumLevelBarUI::SetBar(const RewardTrack& track, float barStartExp) const {
    const std::vector<LevelRewardSlotData>& slots = track.RewardSlotDataList;
    const size_t reachedCount = track.ReachedCount();
    const bool hasReachedBar = track.UserExp >= barStartExp;  // the bars of later stadiums stay empty
    const float progressToNextLevel = track.ProgressToNextLevel.Fraction();
    const float filledFraction =
        hasReachedBar ? CalculateVisualProgress(slots.size(), reachedCount, progressToNextLevel) : 0;
    _progressBar.SetValue(filledFraction);
    const float barWidth = SectorCount(slots.size()) * _sectorWidth;
    _transformCurrentExp.SetPosition({filledFraction * barWidth, 0});
    _textCurrentExp.Set(Format("{0:N0}", int(track.UserExp)));
    ShowLevels(slots, reachedCount);
}

void StadiumLevelBarUI::ShowLevels(const std::vector<LevelRewardSlotData>& slots, size_t reachedCount) const {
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
    const float sectorCount = SectorCount(levelCount);
    const float sectorsToFirstLevel = (_sectorMargin + _elementWidth / 2) / _sectorWidth;  // usually 1
    if (reachedCount == 0) return progress * sectorsToFirstLevel / sectorCount;
    // If the first level is more than one sector from the start, the bar has an extra margin at both ends.
    // The sectors share the space between the two margins.
    const float extraMargin = (sectorsToFirstLevel - 1) / sectorCount;  // as a fraction of the bar
    const float positionBetweenMargins = (float(reachedCount) + progress) / sectorCount;
    return extraMargin + positionBetweenMargins * (1 - 2 * extraMargin);
}

}  // namespace Orvanta
