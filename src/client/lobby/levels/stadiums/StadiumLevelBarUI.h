#pragma once

#include "lobby/levels/LevelReward.h"
#include "screens/Screen.h"

namespace Orvanta {

// The levels of a stadium, as many steps from each other, and how far the player has come between them. The way begins a step
// before the first and ends one after the last.
class StadiumLevelBarUI final : public View {
public:
    void SetBar(const LevelReward& levels, float minExp) const;  // empty below that

    // How much of the bar is full, from 0 to 1, if `progress` of the way to the next level is done.
    float CalculateVisualProgress(size_t levels, size_t reached, float progress) const;

private:
    // The first level stands `sectorMargin` and half of its own width behind the beginning.
    float _sectorWidth = 180, _sectorMargin = 140, _elementWidth = 80;
    TEMPLATE_FIELDS(_sectorWidth, _sectorMargin, _elementWidth)

    Widget _transformCurrentExp;
    Text _textCurrentExp;
    std::vector<Text> _levels;
    Slider _progressBar;
    BIND(_transformCurrentExp, _textCurrentExp, _levels, _progressBar)
};

}  // namespace Orvanta
