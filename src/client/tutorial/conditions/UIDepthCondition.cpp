#include "tutorial/conditions/TutorialCondition.h"
#include "tutorial/conditions/observers/UIDepthChangeObserver.h"

namespace Orvanta {

// Met while a certain screen is on top.
class UIDepthCondition final : public TutorialConditionOf<UIDepthChangeObserver> {
    bool CheckCondition(const UIDepthChangeObserver& screens) override {
        const IBaseUI* top = screens.CurrentOpenedUI();
        return top && top->ClassName() == _targetUIClass && top->Object().Active();
    }

    std::string _targetUIClass;
    TEMPLATE_FIELDS(_targetUIClass)
};
REGISTER_COMPONENT(UIDepthCondition)

}  // namespace Orvanta
