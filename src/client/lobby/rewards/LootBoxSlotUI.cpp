/*
 * Fills a list cell from a reward and keeps a copy, so that the reward can later fly out of this
 * cell; before ApplyData, FlyToLobby does nothing.
 */
#include "lobby/rewards/LootBoxSlotUI.h"

#include "lobby/rewards/RewardFlightUI.h"

namespace Orvanta {

REGISTER_COMPONENT(LootBoxSlotUI)
REGISTER_COMPONENT(LootBoxSummaryUI)

void LootBoxSlotUI::ApplyData(const RewardSlotData& reward) {
    _reward = reward;
    Self().SetSetting("rarity", int(reward.RarityType));
    _contentSlot->ShowReward(reward);
    _txtName.Set(DataManager::ContentData[reward.ContentId].ContentName());
}

void LootBoxSlotUI::FlyToLobby() const {
    if (_reward) RewardFlightUI::Fly(*_reward, _contentSlot->Self());
}

}  // namespace Orvanta
