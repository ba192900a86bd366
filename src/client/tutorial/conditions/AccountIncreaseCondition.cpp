#include "account/UserDataManager.h"
#include "lobby/levels/RewardTrack.h"
#include "tutorial/conditions/TutorialCondition.h"
#include "tutorial/conditions/observers/UserDataSyncObserver.h"

namespace Orvanta {

// Met while the player can claim a reward for an account level.
class AccountIncreaseCondition final : public TutorialConditionOf<UserDataSyncObserver> {
    bool CheckCondition(const UserDataSyncObserver&) override {
        return RewardTrack::OfAccount(UserDataManager::Instance().UserData).IsClaimableRewardExist();
    }
};
REGISTER_COMPONENT(AccountIncreaseCondition)

}  // namespace Orvanta
