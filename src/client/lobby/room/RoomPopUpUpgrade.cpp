/*
 * Compares the room's current level with the next one and starts the upgrade. The display is
 * rebuilt when the popup is enabled and again on each UserDataSyncEvent until it is disabled, so
 * the click handler doesn't redraw anything itself. A click leads either to the upgrade or, if
 * gold is short, to the shop's charge popup.
 */
#include "lobby/room/RoomPopUpUpgrade.h"

#include "account/UserDataManager.h"
#include "core/Text.h"
#include "data/shop/CurrencyType.h"
#include "data/shop/ProductData.h"
#include "lobby/room/PlayersRoom.h"
#include "lobby/shop/ShopUI.h"
#include "presentation/AtlasManager.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(RoomPopUpUpgrade)

void RoomPopUpUpgrade::OnCreated() {
    _btnUpgrade.Clicked().Add(&RoomPopUpUpgrade::OnUpgradeRoom);
    _imageCost.Set(AtlasManager::GetSprite(GetIconPath(CurrencyType::Gold)));
    _btnClose.Clicked().Add([] { UIManager::Instance().CloseUI<RoomPopUpUpgrade>(); });
}

void RoomPopUpUpgrade::OnEnabled() {
    StartListening();
    UpdateRoomLevel();
}

void RoomPopUpUpgrade::UpdateRoomLevel() {
    const RoomUpgradeData& currentLevel = DataManager::GetRoom(PlayersRoom::Current().Level);
    _imageThumbnailBefore.Set(AtlasManager::GetSprite(currentLevel.ThumbnailPath));
    _textRunnerSlotBefore.Set(Format("{0}", currentLevel.RunnerSlotCount));

    // Levels are consecutive, so a missing row for the next number means that the room is at its
    // highest level. The texts then say "MAX" and the button is disabled.
    const RoomUpgradeData* nextLevel = DataManager::RoomUpgradeData.Find(currentLevel.Level + 1);
    _imageThumbnailAfter.SetActive(nextLevel);
    if (nextLevel) _imageThumbnailAfter.Set(AtlasManager::GetSprite(nextLevel->ThumbnailPath));
    _textRunnerSlotAfter.Set(nextLevel ? Format("{0}", nextLevel->RunnerSlotCount) : "MAX");
    _textUpgradeCost.Set(nextLevel ? Format("{0:N0}", nextLevel->UpgradeCost) : "MAX");
    _btnUpgrade.SetInteractable(nextLevel);
}

void RoomPopUpUpgrade::OnUpgradeRoom() {
    const RoomUpgradeData* nextLevel = DataManager::RoomUpgradeData.Find(PlayersRoom::Current().Level + 1);
    const bool needsMoreGold =
        nextLevel && nextLevel->UpgradeCost > UserDataManager::Instance().UserData.Gold;
    // Gold that equals the cost is enough: with a cost of 500, a player with 500 gold upgrades and
    // one with 499 is sent to the shop.
    if (needsMoreGold)
        ShopUI::OpenChargePopup({.CurrencyType = CurrencyType::Gold});
    else
        PlayersRoom::Upgrade();
}

}  // namespace Orvanta
