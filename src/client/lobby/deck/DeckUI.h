#pragma once

#include "account/UserData.h"
#include "lobby/deck/DeckEquippedListUI.h"
#include "lobby/deck/DeckListUI.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// The items that are as good in a race as the player has made them, and those that could take their place.
class DeckUI final : public IBaseUI, Listeners<DeckUIEvent, UserDataSyncEvent> {
public:
    const DeckItemSlotUI* SlotOf(int itemId) const;  // none if it can't be seen
    Vector2 PlaceOf(int itemId) const;               // on the screen; its middle for what can't be seen

private:
    void OnCreated() override;
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const DeckUIEvent& event) override;
    void OnEvent(const UserDataSyncEvent& /*account*/) override { UpdateData(); }
    Task<> OnOpen() override;
    void Refresh() override { UpdateData(); }
    void UpdateData() const;

    Button _btnClose;
    Widget _imageBlurBg;
    Ref<DeckEquippedListUI> _equippedList;
    Ref<DeckListUI> _deckList;
    BIND(_btnClose, _imageBlurBg, _equippedList, _deckList)
};

}  // namespace Orvanta
