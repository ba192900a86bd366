#pragma once

#include "screens/Screen.h"

namespace Orvanta {

// The small picture of an item, in the colour of its rarity.
class PowerUpSlotUI : public View {
public:
    void ShowPowerUp(int itemId) const;  // what isn't in the game leaves it as it is
    void Reset() const;

private:
    Image _imageIcon, _imageBg;
    Widget _imgGradeFrame;
    BIND(_imageIcon, _imageBg, _imgGradeFrame)
};

}  // namespace Orvanta
