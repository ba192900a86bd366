/*
 * Asks the account data at syncs whether the task `_targetTaskId` has something to claim. The
 * condition can become unmet again once that is no longer so.
 */
#include "account/UserDataManager.h"
#include "tutorial/conditions/TutorialCondition.h"
#include "tutorial/conditions/observers/UserDataSyncObserver.h"

namespace Orvanta {

class TaskClaimableCondition final : public TutorialConditionOf<UserDataSyncObserver> {
    bool CheckCondition(const UserDataSyncObserver&) override {
        return UserDataManager::Instance().UserData.HasClaimable(_targetTaskId);
    }

    std::string _targetTaskId;
    TEMPLATE_FIELDS(_targetTaskId)
};
REGISTER_COMPONENT(TaskClaimableCondition)

}  // namespace Orvanta
