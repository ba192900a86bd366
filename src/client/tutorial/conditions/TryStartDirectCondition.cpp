#include "tutorial/conditions/TutorialCondition.h"
#include "tutorial/conditions/observers/TutorialPlayObserver.h"

namespace Orvanta {

// Met as soon as TryStartTutorial has been called for this tutorial. The tutorial can't start before that.
class TryStartDirectCondition final : public TutorialConditionOf<TutorialPlayObserver> {
    bool CheckCondition(const TutorialPlayObserver& observer) override {
        return observer.CurrentTriggeredStep() == _targetStep;
    }

    TutorialStep _targetStep{};
    TEMPLATE_FIELDS(_targetStep)
};
REGISTER_COMPONENT(TryStartDirectCondition)

}  // namespace Orvanta
