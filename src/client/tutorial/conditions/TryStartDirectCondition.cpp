#include "tutorial/conditions/TutorialCondition.h"
#include "tutorial/conditions/observers/TutorialPlayObserver.h"

namespace Orvanta {

// Met when TryStartTutorial is called for this tutorial, which never starts otherwise.
class TryStartDirectCondition final : public TutorialConditionOf<TutorialPlayObserver> {
    bool CheckCondition(const TutorialPlayObserver& observer) override {
        return observer.CurrentTriggeredStep() == _targetStep;
    }

    TutorialStep _targetStep{};
    TEMPLATE_FIELDS(_targetStep)
};
REGISTER_COMPONENT(TryStartDirectCondition)

}  // namespace Orvanta
