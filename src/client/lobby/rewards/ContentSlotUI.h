#pragma once

#include "lobby/deck/DeckItemInfoUI.h"
#include "lobby/rewards/RewardSlotData.h"
#include "screens/Screen.h"

namespace Orvanta {

// So much of something that players can be given. Where there is room for it, a power-up is the card that the player now has.
class ContentSlotUI final : public View {
public:
    void ShowContent(int contentId, int amount) const;
    void ShowReward(const RewardSlotData& reward) const;
    // The player had it already, and gets this instead.
    void OnConverted(int contentId, int amount) const;

private:
    Image _imgIcon, _imgCurrency;
    Text _txtAmount, _txtConverted;
    Widget _layerConvert;
    BIND(_imgIcon, _imgCurrency, _txtAmount, _txtConverted, _layerConvert)
    Ref<DeckItemInfoUI> _deckInfoUI;
    BIND_OPTIONAL(_deckInfoUI)
};

}  // namespace Orvanta
