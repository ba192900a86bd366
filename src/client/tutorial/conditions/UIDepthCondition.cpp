/*
 * Compares the class name of the screen from the latest depth change with `_targetUIClass`.
 */
#include "tutorial/conditions/TutorialCondition.h"
#include "tutorial/conditions/observers/UIDepthChangeObserver.h"

namespace Orvanta {

// Met while a certain screen is on top.
class UIDepthCondition final : public TutorialConditionOf<UIDepthChangeObserver> {
    bool CheckCondition(const UIDepthChangeObserver& observer) override {
        const IBaseUI* topScreen = observer.CurrentOpenedUI();
        // With no screen open the result is false, and a screen whose object is inactive doesn't
        // count either.
        return topScreen && topScreen->ClassName() == _targetUIClass && topScreen->Object().Active();
    }

    std::string _targetUIClass;
    TEMPLATE_FIELDS(_targetUIClass)
};
REGISTER_COMPONENT(UIDepthCondition)

}  // namespace Orvanta
