#include "tutorial/conditions/TutorialCondition.h"
#include "tutorial/conditions/observers/TutorialPlayObserver.h"

namespace Orvanta {

// It begins only when somebody calls TryStartTutorial.
class TryStartDirectCondition final : public TutorialConditionOf<TutorialPlayObserver> {
    bool CheckCondition(const TutorialPlayObserver& wish) override {
        return wish.CurrentTriggeredStep() == _targetStep;
    }

    TutorialStep _targetStep{};
    TEMPLATE_FIELDS(_targetStep)
};
REGISTER_COMPONENT(TryStartDirectCondition)

}  // namespace Orvanta
