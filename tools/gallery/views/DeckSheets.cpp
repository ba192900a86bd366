#include "account/UserDataManager.h"
#include "data/items/ItemData.h"
#include "lobby/deck/DeckCardInformationUI.h"
#include "lobby/deck/DeckUI.h"

// The screens for items, with the data of a player who has played for a while.

namespace Orvanta {

namespace {

// Gives the player half of all items, at different levels.
void OwnItems() {
    UserData& player = UserDataManager::Instance().UserData;
    player.Gold = 640;
    player.SelectedHeroId = 1;
    player.SelectedSkinId = 101;
    player.OwnedDeckItems.clear();
    player.EquippedDeckItemIds.clear();
    for (const auto& [id, item] : DataManager::Items) {
        if (id % 2) continue;
        const bool isEquipped = player.EquippedDeckItemIds.size() < 6;
        if (isEquipped) player.EquippedDeckItemIds.push_back(id);
        player.OwnedDeckItems.push_back({.ItemId = id,
            .RarityType = item.RarityType,
            .ItemType = item.ItemType,
            .Equipped = isEquipped,
            .Count = id % 7,
            .Level = id / 2 % 5 + 1});
    }
}

class DeckSheet final : public Screen {
    void OnStarted() override {
        OwnItems();
        IBaseUI& screen = View::Create<DeckUI>(&Object());
        screen.OnOpen();
    }
};
REGISTER_COMPONENT(DeckSheet)

class ItemCardSheet final : public Screen {
    void OnStarted() override {
        OwnItems();
        const UserData& player = UserDataManager::Instance().UserData;
        View::Create<DeckCardInformationUI>(&Object()).SetCardInfo(player.OwnedDeckItems.back(), true);
    }
};
REGISTER_COMPONENT(ItemCardSheet)

class ItemClipSlot final : public View {
public:
    Widget _clip;
    Text _name;
    BIND(_clip, _name)
};
REGISTER_COMPONENT(ItemClipSlot)

// Shows the clips of all items, at a moment in their middle.
class ItemClipSheet final : public Screen {
    Widget _slots;
    BIND(_slots)

    void OnCreated() override {
        for (const auto& [id, item] : DataManager::Items) {
            const ItemClipSlot& slot = View::Create<ItemClipSlot>(&_slots.Object());
            slot._clip.SetSetting("runner", "Zivor");
            slot._clip.SetSetting("shows", item.VideoPath);
            slot._name.Set(item.Name());
        }
    }
};
REGISTER_COMPONENT(ItemClipSheet)

}  // namespace

}  // namespace Orvanta
