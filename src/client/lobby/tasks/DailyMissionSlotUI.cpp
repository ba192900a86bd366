/*
 * Adds the gold and experience rewards to the common mission card. Both are found by searching the
 * mission's reward ids for a content type, and the same search decides which reward is passed on
 * with a claim.
 */
#include "lobby/tasks/DailyMissionSlotUI.h"

#include "core/Text.h"
#include "data/rewards/ContentDetailData.h"
#include "data/rewards/RewardData.h"
#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(DailyMissionSlotUI)

// Returns the mission's reward of this type. Null if there is none.
static const RewardData* FindReward(const MissionSlotData& mission, ContentType type) {
    // The first match wins, so if a mission has two gold rewards, only the earlier one is shown.
    // Ids without a reward or content row are skipped.
    for (const std::string& rewardId : mission.RewardIds) {
        const RewardData* reward = DataManager::RewardData.Find(rewardId);
        if (!reward) continue;
        const ContentDetailData* content = DataManager::ContentData.Find(reward->ContentId);
        if (content && content->ContentType == type) return reward;
    }
    return nullptr;
}

void DailyMissionSlotUI::ApplyData(const MissionSlotData& mission) {
    // The base class has to run first, because it stores the mission in _mission, which ShowReward
    // reads.
    MissionSlotUIBase::ApplyData(mission);
    ShowReward(ContentType::Gold, _imgGoldReward, _txtGoldReward);
    ShowReward(ContentType::AccountExp, _imgAccountExpReward, _txtAccountExpReward);
}

void DailyMissionSlotUI::ShowReward(ContentType type, const Image& icon, const Text& amount) const {
    const RewardData* reward = FindReward(_mission, type);
    // FindReward returns only rewards whose content row exists, so the lookup by key finds one
    // here.
    icon.Set(reward ? AtlasManager::GetSprite(DataManager::ContentData[reward->ContentId].IconPath) : "");
    amount.Set(reward ? Format("{0}", reward->Amount) : "");
}

// OnClickClaim of the base class sends this list with the task id. Experience is left out, and a
// mission without gold gives an empty list.
std::vector<std::string> DailyMissionSlotUI::PresentedRewards() const {
    const RewardData* gold = FindReward(_mission, ContentType::Gold);
    if (!gold) return {};
    return {gold->ID};
}

}  // namespace Orvanta
