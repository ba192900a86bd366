#pragma once

#include "lobby/levels/RewardTrack.h"
#include "screens/Screen.h"

namespace Orvanta {

// Shows the levels of a stadium at equal distances, and the player's progress between them. The bar starts
// one step before the first level and ends one step after the last.
class StadiumLevelBarUI final : public View {
public:
    // Shows the levels of `track`. `barStartExp` is the experience at which the bar begins to fill.
    void SetBar(const RewardTrack& track, float barStartExp) const;

    // Returns how much of the bar is filled, from 0 to 1. `progress` is the progress from the last reached
    // level to the next.
    float CalculateVisualProgress(size_t levelCount, size_t reachedCount, float progress) const;

private:
    void ShowLevels(const std::vector<LevelRewardSlotData>& slots, size_t reachedCount) const;

    // `_sectorWidth` is the distance between two levels. The middle of the first level is at
    // `_sectorMargin + _elementWidth / 2` from the start of the bar.
    float _sectorWidth = 180, _sectorMargin = 140, _elementWidth = 80;
    TEMPLATE_FIELDS(_sectorWidth, _sectorMargin, _elementWidth)

    Widget _transformCurrentExp;
    Text _textCurrentExp;
    std::vector<Text> _levels;
    Slider _progressBar;
    BIND(_transformCurrentExp, _textCurrentExp, _levels, _progressBar)
};

}  // namespace Orvanta
