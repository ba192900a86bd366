/*
 * Compares the account's level with a configured minimum whenever the account data syncs.
 */
#include "account/UserDataManager.h"
#include "tutorial/conditions/TutorialCondition.h"
#include "tutorial/conditions/observers/UserDataSyncObserver.h"

namespace Orvanta {

// Met when the account has reached a level.
class AccountLevelCondition final : public TutorialConditionOf<UserDataSyncObserver> {
    bool CheckCondition(const UserDataSyncObserver&) override {
        // The bound is included: with `_accountLevel` at 5, level 4 fails and level 5 passes.
        return UserDataManager::Instance().UserData.AccountLevel >= _accountLevel;
    }

    int _accountLevel = 1;
    TEMPLATE_FIELDS(_accountLevel)
};
REGISTER_COMPONENT(AccountLevelCondition)

}  // namespace Orvanta
