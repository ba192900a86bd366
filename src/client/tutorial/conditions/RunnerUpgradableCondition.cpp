/*
 * Met while RunnerProgress finds an upgradable runner: the pointer it returns converts to true,
 * and null means there is none.
 */
#include "lobby/runners/RunnerProgress.h"
#include "tutorial/conditions/TutorialCondition.h"
#include "tutorial/conditions/observers/UserDataSyncObserver.h"

namespace Orvanta {

class RunnerUpgradableCondition final : public TutorialConditionOf<UserDataSyncObserver> {
    bool CheckCondition(const UserDataSyncObserver&) override { return RunnerProgress::FindUpgradable(); }
};
REGISTER_COMPONENT(RunnerUpgradableCondition)

}  // namespace Orvanta
