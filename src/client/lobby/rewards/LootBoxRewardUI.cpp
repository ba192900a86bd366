#include "lobby/rewards/LootBoxRewardUI.h"

#include "data/rewards/RewardData.h"
#include "lobby/rewards/CommonRewardPopupUI.h"
#include "ports/Sounds.h"
#include "presentation/AtlasManager.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(LootBoxRewardUI)

static const ContentDetailData* FindBox(LootBoxTier tier) {
    for (const auto& [id, row] : DataManager::LootBoxTierData)
        if (row.Tier == tier) return DataManager::ContentData.Find(id);
    return nullptr;
}

void LootBoxRewardUI::OnCreated() {
    _btnBox.Clicked().Add(*this, &LootBoxRewardUI::OnClickBox);
    Self().When("Opened", [this] { OnOpened(); });
}

void LootBoxRewardUI::Open(std::vector<LootBoxReward> boxes, std::function<void()> onClose) {
    LootBoxRewardUI* screen = UIManager::Instance().GetUI<LootBoxRewardUI>();
    if (!screen || boxes.empty()) return onClose();
    screen->_boxes = std::move(boxes);
    screen->_onClose = std::move(onClose);
    screen->ShowBox();
}

void LootBoxRewardUI::ShowBox() {
    UIManager::Instance().OpenUI<LootBoxRewardUI>();
    const LootBoxTier tier = _boxes.front().Tier;
    Self().SetSetting("rarity", int(GetRarity(tier)));
    if (const ContentDetailData* box = FindBox(tier)) {
        _imgBox.Set(AtlasManager::GetSprite(box->IconPath));
        _txtBoxName.Set(box->ContentName());
    }
    _btnBox.SetInteractable(true);
    Self().Play("Appear");
}

void LootBoxRewardUI::OnClickBox() {
    _btnBox.SetInteractable(false);
    Sounds->Play(SoundName::LootBox, SameClipPlayType::StopAndPlay);
    Self().Play("Open");
}

// The back key opens it too, so nobody misses what was in it.
void LootBoxRewardUI::OnOpened() {
    UIManager::Instance().CloseUI<LootBoxRewardUI>();
}

void LootBoxRewardUI::OnClose() {
    if (_boxes.empty()) return;
    const std::vector<RewardSlotData> inside = std::move(_boxes.front().SlotDataList);
    _boxes.erase(_boxes.begin());
    CommonRewardPopupUI::Open(inside, [this] {
        if (!_boxes.empty()) return ShowBox();
        const std::function<void()> then = std::exchange(_onClose, {});
        if (then) then();
    });
}

}  // namespace Orvanta
