#pragma once

#include "screens/Screen.h"

namespace Orvanta {

// A small picture of an item, with a frame in the colour of its rarity.
class PowerUpSlotUI : public View {
public:
    void ShowPowerUp(int itemId) const;  // changes nothing if there is no such item
    void Reset() const;                  // shows an empty slot

private:
    Image _imageIcon, _imageBg;
    Widget _imgGradeFrame;
    BIND(_imageIcon, _imageBg, _imgGradeFrame)
};

}  // namespace Orvanta
