#pragma once

#include "screens/Screen.h"

namespace Orvanta {

struct DeckItem;

std::string WhyLocked(const DeckItem& item);  // empty if the player can use it

// The face of an item's card: what it is, how rare, its level, and how many cards of it there are for the next one.
class DeckItemInfoUI final : public View {
public:
    void ShowItemInfo(const DeckItem& item) const;
    void HideCards() const { _progressBar.SetActive(false); }  // somebody else's are nobody's business

private:
    void SetItemAmountProgressBar(const DeckItem& item) const;

    Image _imgIcon, _imgBg, _imgTypeIcon;
    Widget _imgTopBarFrame, _imgGradeFrame;
    Slider _progressBar;
    Text _txtLevel, _txtAmount;
    BIND(_imgIcon, _imgBg, _imgTypeIcon, _imgTopBarFrame, _imgGradeFrame, _progressBar, _txtLevel, _txtAmount)
};

}  // namespace Orvanta
