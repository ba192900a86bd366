#include "data/rewards/RewardData.h"

#include "data/rewards/ContentDetailData.h"

namespace Orvanta {

std::string RewardsIcon(const std::string& chosenIcon, const std::vector<std::string>& rewardIds) {
    if (!chosenIcon.empty()) return chosenIcon;
    if (rewardIds.size() != 1) return {};
    const RewardData* reward = DataManager::RewardData.Find(rewardIds[0]);
    const ContentDetailData* content = reward ? DataManager::ContentData.Find(reward->ContentId) : nullptr;
    return content ? content->IconPath : std::string();
}

}  // namespace Orvanta
