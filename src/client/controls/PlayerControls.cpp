#include "controls/PlayerControls.h"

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

}  // namespace Orvanta
