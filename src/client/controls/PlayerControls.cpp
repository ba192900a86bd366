#include "controls/PlayerControls.h"

#include <nlohmann/json.hpp>

#include "controls/OVDirectionButton.h"
#include "controls/OVInputManager.h"
#include "controls/OVTouchSwipeInput.h"
#include "controls/TouchSticks.h"
#include "ports/Screens.h"
#include "simulation/input/InputController.h"

namespace Orvanta {

namespace {

template <class Tell>
void When(InputAction& action, const Tell& tell) {
    action.Started.Add([tell](const InputContext&) {
        if (InputController* runner = InputController::Local->Get()) tell(*runner);
    });
}

}  // namespace

PlayerControls::PlayerControls() {
    using Action = GameplayInput::GameplayAction;
    const std::pair<InputAction*, Action> presses[] = {{&_actions.SwitchDirection, Action::SwitchDirection},
        {&_actions.Jump, Action::Jump}, {&_actions.Slide, Action::Slide},
        {&_actions.Skill1, Action::UseSkill}, {&_actions.Wire, Action::Wire},
        {&_actions.Item, Action::UseItem}};
    for (const auto& [button, action] : presses)
        When(*button, [action](InputController& runner) { runner.OnActionStarted(action); });
    When(_actions.Restart, [](InputController& runner) { runner.OnRestartActionStarted(); });
    When(_actions.RestartAtSavePoint,
        [](InputController& runner) { runner.OnRestartAtSavePointActionStarted(); });
    _actions.Enable();
    Controls.Plug(*this);
}

PlayerControls::~PlayerControls() {
    Controls.Unplug();
}

void PlayerControls::Show() {
    Screens->Open("ControlButtons", {});
    OVInputManager::Instance().ShowInput();
}

void PlayerControls::Hide() {
    OVInputManager::Instance().HideInput();
}

OVInputType PlayerControls::CurrentInputType() {
    return OVInputManager::Instance().CurrentInputType;
}

Vector2 PlayerControls::ScreenStick() {
    const OVInputManager& screen = OVInputManager::Instance();
    switch (screen.CurrentInputType) {
        case OVInputType::JOYSTICK: {
            const TouchAutoHideJoystick* stick = screen.GetJoystick();
            return stick ? stick->RawValue() : Vector2{};
        }
        case OVInputType::JOYSTICK_AUTORUN: {
            const TouchAutoHideFourWayStick* stick = screen.GetAutorunJoystick();
            return stick ? stick->RawValue() : Vector2{};
        }
        case OVInputType::TOUCH: {
            const OVTouchSwipeInput* swipes = screen.GetTouchSwipe();
            return swipes ? swipes->Direction : Vector2{};
        }
        case OVInputType::DIRECTION_BUTTONS: {
            const OVDirectionButton* arrows = screen.GetDirectionButton();
            return arrows ? arrows->Direction() : Vector2{};
        }
        default:
            return {};
    }
}

}  // namespace Orvanta
