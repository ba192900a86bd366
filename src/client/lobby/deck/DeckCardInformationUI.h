#pragma once

#include "lobby/deck/DeckItemInfoUI.h"
#include "lobby/deck/SkillViewStatListUI.h"
#include "presentation/IBaseUI.h"
#include "simulation/deck/DeckItem.h"
#include "tasks/Routine.h"

namespace Orvanta {

struct ItemData;
struct ItemUpgradeData;

// Shows an item's description and stats, and a clip of its use. If it was opened from the deck screen, the
// player can also equip and upgrade the item.
class DeckCardInformationUI final : public IBaseUI {
public:
    static void Open(const DeckItem& item, bool isOpenedByDeckUI);
    void SetCardInfo(const DeckItem& item, bool isOpenedByDeckUI);

private:
    bool IsOverlay() const override { return true; }
    void OnCreated() override;
    void Refresh() override;

    // Returns the item's next upgrade. Null if there is none, or if the player can't upgrade the item here.
    const ItemUpgradeData* FindOfferedUpgrade() const;
    void ShowDescription(const ItemData& data) const;
    void RefreshEquipButton() const;
    void RefreshUpgradeButton() const;
    std::string UpgradeHint() const;
    void PlayDemoVideo() const;
    void ToggleHideInfo(bool show) const;
    void OnClickEquip() const;
    Routine SyncItemUpgrade(int itemId);

    DeckItem _deckItem;
    // True if the deck screen has opened this card. Only then can the player equip and upgrade the item.
    bool _isUpgradableState = false;

    Button _btnClose, _btnEquip, _btnUpgrade;
    Toggle _toggleHideInfo;
    Widget _videoParent;
    Image _upgradeGoldIcon;
    Text _itemNameText, _itemKindText, _itemStateText, _itemDescText, _upgradeGoldText, _upgradeHintText;
    Ref<DeckItemInfoUI> _itemInfoUI;
    Ref<SkillViewStatListUI> _skillViewStatListUI;
    BIND(_btnClose, _btnEquip, _btnUpgrade, _toggleHideInfo, _videoParent, _upgradeGoldIcon, _itemNameText,
        _itemKindText, _itemStateText, _itemDescText, _upgradeGoldText, _upgradeHintText, _itemInfoUI,
        _skillViewStatListUI)
};

}  // namespace Orvanta
