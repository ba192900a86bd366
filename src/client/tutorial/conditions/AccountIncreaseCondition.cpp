#include "account/UserDataManager.h"
#include "lobby/levels/LevelReward.h"
#include "tutorial/conditions/TutorialCondition.h"
#include "tutorial/conditions/observers/UserDataSyncObserver.h"

namespace Orvanta {

// A level of the account has something for the player.
class AccountIncreaseCondition final : public TutorialConditionOf<UserDataSyncObserver> {
    bool CheckCondition(const UserDataSyncObserver&) override {
        return LevelReward::OfAccount(UserDataManager::Instance().UserData).IsClaimableRewardExist();
    }
};
REGISTER_COMPONENT(AccountIncreaseCondition)

}  // namespace Orvanta
