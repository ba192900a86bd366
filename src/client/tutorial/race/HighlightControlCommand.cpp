#include "controls/OVInputManager.h"
#include "core/Clock.h"
#include "presentation/InputPlayerActions.h"
#include "simulation/input/InputController.h"
#include "tutorial/ui/HighlightData.h"
#include "tutorial/ui/HighlightMaskUI.h"

namespace Orvanta {

namespace {

// The controls that the tutorial teaches.
enum class TaughtControl { Jump, Wire, Parry, Skill, Item };
struct ControlInfo {
    InGameButtons Button;                        // on the screen
    InputAction InputPlayerActions::*Action;     // of keys and gamepad
    GameplayInput::GameplayAction RunnerAction;  // what the runner does
};
constexpr ControlInfo controls[] = {  // in the order of TaughtControl
    {InGameButtons::Jump, &InputPlayerActions::Jump, GameplayInput::GameplayAction::Jump},
    {InGameButtons::Wire, &InputPlayerActions::Wire, GameplayInput::GameplayAction::Wire},
    {InGameButtons::ParryButtonUI, &InputPlayerActions::Slide, GameplayInput::GameplayAction::Slide},
    {InGameButtons::Skill1ButtonUI, &InputPlayerActions::Skill1, GameplayInput::GameplayAction::UseSkill},
    {InGameButtons::ItemButtonUI, &InputPlayerActions::Item, GameplayInput::GameplayAction::UseItem}};

}  // namespace

// Highlights the button of a control on the screen, or the name of its key. Pauses the race until the player
// uses this control.
class HighlightControlCommand final : public UIControlCommand<HighlightMaskUI, IHighlightUIData> {
    using Base = UIControlCommand<HighlightMaskUI, IHighlightUIData>;

    struct ControlData final : HighlightData {
        TaughtControl control{};

        const ControlInfo& Info() const { return controls[size_t(control)]; }
        Widget GetUIElement() const override {
            return OVInputManager::Instance().GetButtonTransform(Info().Button);
        }
        TEMPLATE_FIELDS(control, useDim, effect)
    };

    void Preload() override { _actions.Enable(); }
    void Execute() override {
        // A player who has just used the control already knows it, so the highlight isn't needed.
        constexpr double maxPressAge = 0.2;  // seconds
        const bool wasJustPressed = Time().Now() < _lastPressTime + maxPressAge;
        const bool isWireHeld = _controlData.control == TaughtControl::Wire && Controls->IsWireHeld();
        if (isWireHeld || wasJustPressed) return SetIsCompleted(true);
        _isHighlighted = true;
        Base::Execute();
    }
    void OnUpdate() override {
        const InputAction& taughtAction = _actions.*_controlData.Info().Action;
        if (!taughtAction.WasPressed()) return;
        _lastPressTime = Time().Now();
        if (!_isHighlighted || UIManager::Instance().GetUI<HighlightMaskUI>()->IsCovered()) return;
        // PlayerControls ignores presses while the race is paused, so this command passes the press on to the
        // runner.
        if (InputController* runner = InputController::Local->Get())
            runner->OnActionStarted(_controlData.Info().RunnerAction);
        OnUIFinished();
    }
    void OnUIFinished() override {
        _isHighlighted = false;
        Base::OnUIFinished();
    }
    void Init() override {
        _isHighlighted = false;
        _actions.Disable();
        Base::Init();
    }
    const IHighlightUIData& Parameter() const override { return _controlData; }

    InputPlayerActions _actions;
    bool _isHighlighted = false;
    double _lastPressTime = -1;  // in game time; negative before the first press

    ControlData _controlData;
    TEMPLATE_FIELDS(_controlData)
};
REGISTER_COMPONENT(HighlightControlCommand)

}  // namespace Orvanta
