#pragma once

#include "lobby/deck/DeckItemInfoUI.h"
#include "lobby/rewards/RewardSlotData.h"
#include "screens/Screen.h"

namespace Orvanta {

// Shows a reward, or another entry of the table ContentData, with its amount. If the slot has a
// `_deckInfoUI`, items are shown as the cards of the deck screen.
class ContentSlotUI final : public View {
public:
    void ShowContent(int contentId, int amount) const;
    void ShowNothing() const { ShowContent(0, 0); }  // no content has the id 0
    void ShowReward(const RewardSlotData& reward) const;
    // Shows the replacement that the player got because they already had the content.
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
