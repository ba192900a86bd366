/*
 * Turns the configured reward ids into slots, going from the id to the reward and from there to
 * its content, and opens the common reward popup with them.
 */
#include "data/rewards/RewardData.h"
#include "data/tables/RowKey.h"
#include "lobby/rewards/CommonRewardPopupUI.h"
#include "tutorial/TutorialCommand.h"

namespace Orvanta {

// Shows rewards without granting them.
class ShowRewardPopupCommand final : public TutorialAction {
    void Do() override {
        std::vector<RewardSlotData> rewards;
        for (const std::string& id : _rewardIdsToShow) {
            const RewardData* reward = DataManager::RewardData.Find(id);
            const ContentDetailData* content =
                reward ? DataManager::ContentData.Find(reward->ContentId) : nullptr;
            // An id without a reward or content row is skipped: three ids, one of them unknown,
            // give two slots.
            if (content) rewards.emplace_back(*content, reward->Amount);
        }
        CommonRewardPopupUI::Open(rewards);
    }

    std::vector<RowKey<DataManager::RewardData, std::string>> _rewardIdsToShow;
    TEMPLATE_FIELDS(_rewardIdsToShow)
};
REGISTER_COMPONENT(ShowRewardPopupCommand)

}  // namespace Orvanta
