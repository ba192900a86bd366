/*
 * Finds icons by following a reward id to its RewardData row, and the ContentId of that row to the
 * ContentData row with the icon path.
 */
#include "data/rewards/RewardData.h"

#include "data/rewards/ContentDetailData.h"

namespace Orvanta {

std::string IconOfReward(const std::string& rewardId) {
    const RewardData* reward = DataManager::RewardData.Find(rewardId);
    // If either lookup fails, the icon is an empty text.
    const ContentDetailData* content = reward ? DataManager::ContentData.Find(reward->ContentId) : nullptr;
    return content ? content->IconPath : std::string();
}

std::string RewardsIcon(const std::string& chosenIcon, const std::vector<std::string>& rewardIds) {
    if (!chosenIcon.empty()) return chosenIcon;
    return rewardIds.size() == 1 ? IconOfReward(rewardIds[0]) : std::string();
}

}  // namespace Orvanta
