#include "lobby/tasks/DailyMissionSlotUI.h"

#include "core/Text.h"
#include "data/rewards/ContentDetailData.h"
#include "data/rewards/RewardData.h"
#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(DailyMissionSlotUI)

static const RewardData* RewardOf(const MissionSlotData& mission, ContentType type) {
    const RewardData* found = nullptr;
    for (const std::string& id : mission.RewardIds) {
        const RewardData* reward = DataManager::RewardData.Find(id);
        const ContentDetailData* content =
            reward ? DataManager::ContentData.Find(reward->ContentId) : nullptr;
        if (content && content->ContentType == type) found = reward;
    }
    return found;
}

void DailyMissionSlotUI::ApplyData(const MissionSlotData& mission) {
    MissionSlotUIBase::ApplyData(mission);
    ShowReward(ContentType::Gold, _imgGoldReward, _txtGoldReward);
    ShowReward(ContentType::AccountExp, _imgAccountExpReward, _txtAccountExpReward);
}

void DailyMissionSlotUI::ShowReward(ContentType type, const Image& icon, const Text& amount) const {
    const RewardData* reward = RewardOf(_mission, type);
    icon.Set(reward ? AtlasManager::GetSprite(DataManager::ContentData[reward->ContentId].IconPath) : "");
    amount.Set(reward ? Format("{0}", reward->Amount) : "");
}

std::vector<std::string> DailyMissionSlotUI::PresentedRewards() const {
    const RewardData* gold = RewardOf(_mission, ContentType::Gold);
    return gold ? std::vector{gold->ID} : std::vector<std::string>();
}

}  // namespace Orvanta
