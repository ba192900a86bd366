#include "lobby/deck/DeckCardInformationUI.h"

#include <algorithm>

#include "account/FrontendServiceClient.h"
#include "account/UserDataManager.h"
#include "calls/Deck.h"
#include "data/heroes/CharacterSkinData.h"
#include "data/localization/LocalizationManager.h"
#include "data/shop/CurrencyType.h"
#include "interfaces/PopupOnError.h"
#include "interfaces/Screens.h"
#include "interfaces/Sounds.h"
#include "lobby/deck/DeckUIEvent.h"
#include "lobby/deck/ItemUpgrade.h"
#include "presentation/AtlasManager.h"
#include "presentation/UIManager.h"
#include "presentation/popups/CommonLoadingUI.h"

namespace Orvanta {

REGISTER_COMPONENT(DeckCardInformationUI)

static std::string LocalizedLower(std::string_view prefix, auto kind) {
    return LocalizationManager::Get(Lower(Format("{0}{1}", prefix, kind)));
}

void DeckCardInformationUI::Open(const DeckItem& item, bool isOpenedByDeckUI) {
    auto* card = UIManager::Instance().OpenUI<DeckCardInformationUI>();
    if (card) card->SetCardInfo(item, isOpenedByDeckUI);
}

void DeckCardInformationUI::OnCreated() {
    _btnClose.Clicked().Add([] { UIManager::Instance().CloseUI<DeckCardInformationUI>(); });
    _btnEquip.Clicked().Add([this] { OnClickEquip(); });
    _btnUpgrade.Clicked().Add([this] { SyncItemUpgrade(_deckItem.ItemId); });
    _toggleHideInfo.Changed().Add([this](bool hide) { ToggleHideInfo(!hide); });
}

void DeckCardInformationUI::SetCardInfo(const DeckItem& item, bool isOpenedByDeckUI) {
    const ItemData* data = DataManager::Items.Find(item.ItemId);
    if (!data) return;
    _deckItem = item;
    _isUpgradableState = isOpenedByDeckUI;
    _itemInfoUI->ShowItemInfo(item);
    if (!isOpenedByDeckUI) _itemInfoUI->HideCards();
    _itemNameText.Set(data->Name());
    _itemKindText.Set(Format("{0} · {1}", LocalizedLower("skin_ui_tier_", data->RarityType),
        LocalizedLower("deck_type_", data->ItemType)));
    _itemStateText.Set(
        item.Owned() ? Format(LocalizationManager::Get("deck_level"), item.Level) : WhyLocked(item));
    _itemDescText.Set(data->Description());
    _skillViewStatListUI->ShowStatList(data->SkillID, item.Level, item.Level + (OfferedUpgrade() ? 1 : 0));
    _toggleHideInfo.SetOn(false);
    PlayDemoVideo();
    RefreshEquipButton();
    RefreshUpgradeButton();
}

// Shows the item's current level and cards in the account.
void DeckCardInformationUI::Refresh() {
    const std::vector<DeckItem>& owned = UserDataManager::Instance().UserData.OwnedDeckItems;
    const auto item = std::ranges::find(owned, _deckItem.ItemId, &DeckItem::ItemId);
    if (item != owned.end()) SetCardInfo(*item, _isUpgradableState);
}

// -------------------------------------------------------------------------------------------------- the clip

// The column VideoPath of the items' table names a clip of ItemClip.qml, such as "thrown Bola".
void DeckCardInformationUI::PlayDemoVideo() const {
    const UserData& player = UserDataManager::Instance().UserData;
    const CharacterSkinData* skin = DataManager::GetSkin(player.SelectedSkinId, player.SelectedHeroId);
    _videoParent.SetSetting("runner", skin ? skin->LobbyAssetPath : "");
    _videoParent.SetSetting("shows", DataManager::Items[_deckItem.ItemId].VideoPath);
}

void DeckCardInformationUI::ToggleHideInfo(bool show) const {
    Self().SetSetting("showsInfo", show);
}

// --------------------------------------------------------------------------------------------------- equipping

// Items can only be equipped from the deck screen, so the button is hidden on other screens.
void DeckCardInformationUI::RefreshEquipButton() const {
    _btnEquip.SetActive(_isUpgradableState);
    const bool canEquip = !_deckItem.Equipped && _deckItem.Unlocked() && _deckItem.Owned();
    _btnEquip.SetInteractable(canEquip);
    Text(_btnEquip.Object())
        .Set(LocalizationManager::Get(canEquip             ? LocalizationKey::EQUIP_BUTTON
                                      : _deckItem.Equipped ? LocalizationKey::EQUIP_BUTTON_EQUIPPED
                                                           : LocalizationKey::EQUIP_BUTTON_LOCKED));
}

void DeckCardInformationUI::OnClickEquip() const {
    UIManager::Instance().CloseUI<DeckCardInformationUI>();
    DeckUIEvent::Trigger(DeckUIEvent::E::WaitingEquipDeckItem, _deckItem.ItemId);
}

// --------------------------------------------------------------------------------------------------- upgrading

const ItemUpgradeData* DeckCardInformationUI::OfferedUpgrade() const {
    return _isUpgradableState && _deckItem.Owned() ? NextUpgrade(_deckItem) : nullptr;
}

void DeckCardInformationUI::RefreshUpgradeButton() const {
    const ItemUpgradeData* next = OfferedUpgrade();
    _btnUpgrade.SetActive(next);
    const bool isMissing = _isUpgradableState && !_deckItem.Owned();
    _upgradeHintText.Set(isMissing ? LocalizationManager::Get("deck_where_from") : "");
    if (!next) return;
    _btnUpgrade.SetInteractable(CanUpgrade(_deckItem));
    _upgradeGoldIcon.Set(AtlasManager::GetSprite(GetIconPath(CurrencyType::Gold)));
    _upgradeGoldText.Set(Format("{0:N0}", next->GoldCost));
    const int missingCards = next->CardCost - _deckItem.Count;
    const int missingGold = next->GoldCost - UserDataManager::Instance().UserData.Gold;
    if (missingCards > 0)
        _upgradeHintText.Set(Format(LocalizationManager::Get("deck_cards_missing"), missingCards));
    else if (missingGold > 0)
        _upgradeHintText.Set(Format(LocalizationManager::Get("deck_gold_missing"), missingGold));
}

Routine DeckCardInformationUI::SyncItemUpgrade(int itemId) {
    UIManager::Instance().IsEscapeLocked = true;
    _btnUpgrade.SetInteractable(false);
    bool hasUpgraded = false;
    try {
        const CommonLoadingUI::Shown waiting;
        Frontend::UpgradeDeckItemRequest request;
        request.set_deckitemid(itemId);
        const auto call = FrontendServiceClient::Instance().Call(Calls::Deck::UpgradeDeckItem, request);
        co_await call;
        hasUpgraded = true;
    } catch (const std::exception& error) {
        DebugPrint::LogError("DeckUI", "SyncItemUpgrade error; {0}", error.what());
        Screens->Announce(Utils::FailureText(LocalizationManager::Get("deck_upgrade_failed")));
    }
    UIManager::Instance().IsEscapeLocked = false;
    Refresh();
    if (!hasUpgraded) co_return;
    Sounds->Play(SoundName::Upgrade, SameClipPlayType::StopAndPlay);
    Self().Play("Upgrade");
}

}  // namespace Orvanta
