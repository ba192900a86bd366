#pragma once

#include "screens/Screen.h"

namespace Orvanta {

struct DeckItem;

// Returns a text that says why the player can't use the item. Empty if the player can use it.
std::string WhyLocked(const DeckItem& item);

// The front of an item's card: icon, type, rarity and level, and how many of the cards for the next level the
// player has.
class DeckItemInfoUI final : public View {
public:
    void ShowItemInfo(const DeckItem& item) const;
    void HideCardCount() const { _progressBar.SetActive(false); }

private:
    void SetItemAmountProgressBar(const DeckItem& item) const;

    Image _imgIcon, _imgBg, _imgTypeIcon;
    Widget _imgTopBarFrame, _imgGradeFrame;
    Slider _progressBar;
    Text _txtLevel, _txtAmount;
    BIND(_imgIcon, _imgBg, _imgTypeIcon, _imgTopBarFrame, _imgGradeFrame, _progressBar, _txtLevel, _txtAmount)
};

}  // namespace Orvanta
