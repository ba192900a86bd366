#include "controls/TouchSticks.h"
#include "tutorial/TutorialCommand.h"
#include "tutorial/ui/UIPath.h"

namespace Orvanta {

// Shows or hides parts of screens. A hidden joystick stays active, but can't be seen or touched.
class UIStateCommand final : public TutorialAction {
    struct UIStateData {
        UILayerType TargetLayer{};
        std::string TargetUIPath;
        bool State = false;  // true shows the element
        TEMPLATE_FIELDS(TargetLayer, TargetUIPath, State)
    };

    void Do() override {
        for (const UIStateData& data : _uiStateData)
            if (const Widget element = FindUIElement(data.TargetLayer, data.TargetUIPath))
                SetVisible(element, data.State);
    }

    void SetVisible(const Widget& element, bool isVisible) const {
        auto* joystick = element.Object().Get<TouchAutoHideJoystick>();
        if (!joystick) return element.SetActive(isVisible);
        if (_joystickRelease) joystick->ResetJoystick();
        element.SetOpacity(isVisible ? 1 : 0);
        element.SetTakesTouches(isVisible);
    }

    std::vector<UIStateData> _uiStateData;
    bool _joystickRelease = false;
    TEMPLATE_FIELDS(_uiStateData, _joystickRelease)
};
REGISTER_COMPONENT(UIStateCommand)

}  // namespace Orvanta
