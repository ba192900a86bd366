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
    const RoomUpgradeData& now = DataManager::GetRoom(PlayersRoom::Current().Level);
    const RoomUpgradeData* next = DataManager::RoomUpgradeData.Find(now.Level + 1);
    _imageThumbnailBefore.Set(AtlasManager::GetSprite(now.ThumbnailPath));
    _textRunnerSlotBefore.Set(Format("{0}", now.RunnerSlotCount));
    _imageThumbnailAfter.SetActive(next);
    if (next) _imageThumbnailAfter.Set(AtlasManager::GetSprite(next->ThumbnailPath));
    _textRunnerSlotAfter.Set(next ? Format("{0}", next->RunnerSlotCount) : "MAX");
    _textUpgradeCost.Set(next ? Format("{0:N0}", next->UpgradeCost) : "MAX");
    _btnUpgrade.SetInteractable(next);
}

void RoomPopUpUpgrade::OnUpgradeRoom() {
    const RoomUpgradeData* next = DataManager::RoomUpgradeData.Find(PlayersRoom::Current().Level + 1);
    if (!next || next->UpgradeCost <= UserDataManager::Instance().UserData.Gold)
        return PlayersRoom::Upgrade();
    ShopUI::OpenChargePopup({.CurrencyType = CurrencyType::Gold});
}

}  // namespace Orvanta
