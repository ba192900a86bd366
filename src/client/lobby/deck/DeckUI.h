#pragma once

#include "account/UserData.h"
#include "lobby/deck/DeckEquippedListUI.h"
#include "lobby/deck/DeckListUI.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// The deck screen, on which the player equips and upgrades items.
class DeckUI final : public IBaseUI, Listeners<DeckUIEvent, UserDataSyncEvent> {
public:
    const DeckItemSlotUI* SlotOf(int itemId) const;  // null if no slot shows the item
    // Returns the middle of the item's slot in screen points, or the middle of this screen if no slot shows
    // the item.
    Vector2 ScreenPositionOf(int itemId) const;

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
