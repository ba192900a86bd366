/*
 * Makes one tutorial depend on another by asking TutorialInvoker about `_targetStep`.
 */
#include "tutorial/TutorialInvoker.h"
#include "tutorial/conditions/observers/UserDataSyncObserver.h"

namespace Orvanta {

// Met when the tutorial `_targetStep` is completed.
class CompletePreviousStepCondition final : public TutorialConditionOf<UserDataSyncObserver> {
    // Starts from the real state, so a step completed earlier counts without waiting for an
    // account sync.
    void Init() override { _isComplete = TutorialInvoker::IsCompleted(_targetStep); }
    bool CheckCondition(const UserDataSyncObserver&) override {
        return TutorialInvoker::IsCompleted(_targetStep);
    }

    TutorialStep _targetStep{};
    TEMPLATE_FIELDS(_targetStep)
};
REGISTER_COMPONENT(CompletePreviousStepCondition)

}  // namespace Orvanta
