#include "data/rewards/RewardData.h"

#include "data/rewards/ContentDetailData.h"

namespace Orvanta {

std::string RewardsIcon(const std::string& chosen, const std::vector<std::string>& rewardIds) {
    if (!chosen.empty() || rewardIds.size() != 1) return chosen;
    const RewardData* reward = DataManager::RewardData.Find(rewardIds[0]);
    const ContentDetailData* content = reward ? DataManager::ContentData.Find(reward->ContentId) : nullptr;
    return content ? content->IconPath : chosen;
}

}  // namespace Orvanta
