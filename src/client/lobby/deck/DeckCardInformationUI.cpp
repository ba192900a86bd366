#include "lobby/deck/DeckCardInformationUI.h"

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

// Returns the text for a value of an enum. Its key consists of the prefix and the value's name, such as
// "deck_type_offense".
static std::string EnumText(std::string_view keyPrefix, auto value) {
    return LocalizationManager::Get(Lower(Format("{0}{1}", keyPrefix, value)));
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
    _isUpgradableState = isOpenedByDeckUI;  // the player can only upgrade items on the deck screen
    _itemInfoUI->ShowItemInfo(item);
    if (!isOpenedByDeckUI) _itemInfoUI->HideCardCount();
    ShowDescription(*data);
    _toggleHideInfo.SetOn(false);
    PlayDemoVideo();
    RefreshEquipButton();
    RefreshUpgradeButton();
}

void DeckCardInformationUI::ShowDescription(const ItemData& data) const {
    _itemNameText.Set(data.Name());
    const std::string rarity = EnumText("skin_ui_tier_", data.RarityType);  // skins have the same rarities
    const std::string type = EnumText("deck_type_", data.ItemType);
    _itemKindText.Set(Format("{0} · {1}", rarity, type));
    const int level = _deckItem.Level;
    _itemStateText.Set(
        _deckItem.Owned() ? Format(LocalizationManager::Get("deck_level"), level) : WhyLocked(_deckItem));
    _itemDescText.Set(data.Description());
    // If the player can upgrade the item here, the stats also show how the upgrade changes them.
    const bool hasUpgrade = FindOfferedUpgrade();
    const int nextLevel = hasUpgrade ? level + 1 : level;
    _skillViewStatListUI->ShowStatList(data.SkillID, level, nextLevel);
}

// Updates the item's level and number of cards after the account has changed.
void DeckCardInformationUI::Refresh() {
    const DeckItem* item = FindOwnedDeckItem(_deckItem.ItemId);
    if (item) SetCardInfo(*item, _isUpgradableState);
}

// -------------------------------------------------------------------------------------------------- the clip

// Plays a clip that shows how the player's runner uses the item. The column VideoPath of the items' table
// says what ItemClip.qml shows, such as "thrown Bola".
void DeckCardInformationUI::PlayDemoVideo() const {
    const UserData& player = UserDataManager::Instance().UserData;
    const CharacterSkinData* skin = DataManager::GetSkin(player.SelectedSkinId, player.SelectedHeroId);
    _videoParent.SetSetting("runner", skin ? skin->LobbyAssetPath : "");
    _videoParent.SetSetting("shows", DataManager::Items[_deckItem.ItemId].VideoPath);
}

// Shows or hides the texts beside the clip. Without them, the clip fills the whole card.
void DeckCardInformationUI::ToggleHideInfo(bool show) const {
    Self().SetSetting("showsInfo", show);
}

// --------------------------------------------------------------------------------------------------- equipping

// Items can only be equipped where they can be upgraded: on the deck screen. On other screens, the button is
// hidden.
void DeckCardInformationUI::RefreshEquipButton() const {
    _btnEquip.SetActive(_isUpgradableState);
    const bool isUsable = _deckItem.Owned() && _deckItem.Unlocked();
    _btnEquip.SetInteractable(isUsable && !_deckItem.Equipped);

    const Text label(_btnEquip.Object());
    if (_deckItem.Equipped)
        label.Set(LocalizationManager::Get(LocalizationKey::EQUIP_BUTTON_EQUIPPED));
    else if (isUsable)
        label.Set(LocalizationManager::Get(LocalizationKey::EQUIP_BUTTON));
    else
        label.Set(LocalizationManager::Get(LocalizationKey::EQUIP_BUTTON_LOCKED));
}

void DeckCardInformationUI::OnClickEquip() const {
    UIManager::Instance().CloseUI<DeckCardInformationUI>();
    DeckUIEvent::Trigger(DeckUIEvent::E::WaitingEquipDeckItem, _deckItem.ItemId);
}

// --------------------------------------------------------------------------------------------------- upgrading

const ItemUpgradeData* DeckCardInformationUI::FindOfferedUpgrade() const {
    return _isUpgradableState && _deckItem.Owned() ? NextUpgrade(_deckItem) : nullptr;
}

void DeckCardInformationUI::RefreshUpgradeButton() const {
    const ItemUpgradeData* upgrade = FindOfferedUpgrade();
    _upgradeHintText.Set(UpgradeHint());
    _btnUpgrade.SetActive(upgrade);
    if (!upgrade) return;
    _btnUpgrade.SetInteractable(CanUpgrade(_deckItem));
    _upgradeGoldIcon.Set(AtlasManager::GetSprite(GetIconPath(CurrencyType::Gold)));
    _upgradeGoldText.Set(Format("{0:N0}", upgrade->GoldCost));
}

// Returns a text that says what the player lacks for the upgrade. If the player doesn't own the item, the
// text says where to get it. Empty if nothing is missing.
std::string DeckCardInformationUI::UpgradeHint() const {
    if (_isUpgradableState && !_deckItem.Owned()) return LocalizationManager::Get("deck_where_from");
    const ItemUpgradeData* upgrade = FindOfferedUpgrade();
    if (!upgrade) return "";
    const int missingCards = upgrade->CardCost - _deckItem.Count;
    if (missingCards > 0) return Format(LocalizationManager::Get("deck_cards_missing"), missingCards);
    const int missingGold = upgrade->GoldCost - UserDataManager::Instance().UserData.Gold;
    if (missingGold > 0) return Format(LocalizationManager::Get("deck_gold_missing"), missingGold);
    return "";
}

// Upgrades the item in the player's account, then shows its new values. Until the backend has responded, the
// player can't leave this screen.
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
