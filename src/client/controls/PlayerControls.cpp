#include "controls/PlayerControls.h"

#include <algorithm>

#include "controls/OVDirectionButton.h"
#include "controls/OVInputManager.h"
#include "controls/OVTouchSwipeInput.h"
#include "controls/TouchSticks.h"
#include "core/Clock.h"
#include "core/Log.h"
#include "core/Text.h"
#include "data/effects/HapticAndCameraShakeData.h"
#include "data/localization/LocalizationManager.h"
#include "interfaces/Screens.h"
#include "simulation/OV.h"
#include "simulation/input/InputController.h"
#include "view/CameraRig.h"

namespace Orvanta {

namespace {

// Calls `callback` with the local runner's InputController whenever the player triggers the action. While the
// race is paused, does nothing, because the player then controls the screen that covers the race.
template <class Callback>
void ConnectToLocalRunner(InputAction& action, const Callback& callback) {
    action.Started.Add([callback](const InputContext&) {
        InputController* runnerInput = InputController::Local->Get();
        if (runnerInput && !Time().IsPaused) callback(*runnerInput);
    });
}

}  // namespace

PlayerControls::PlayerControls() {
    using Action = GameplayInput::GameplayAction;
    const auto connect = [](InputAction& inputAction, Action action) {
        ConnectToLocalRunner(
            inputAction, [action](InputController& runnerInput) { runnerInput.OnActionStarted(action); });
    };
    connect(_actions.Jump, Action::Jump);
    connect(_actions.Slide, Action::Slide);
    connect(_actions.Skill1, Action::UseSkill);
    connect(_actions.Wire, Action::Wire);
    connect(_actions.Item, Action::UseItem);
    ConnectToLocalRunner(_actions.SwitchDirection, [](InputController& runnerInput) {
        if (OVInputManager::Instance().IsAutoRunning()) runnerInput.OnActionStarted(Action::SwitchDirection);
    });
    ConnectToLocalRunner(
        _actions.Restart, [](InputController& runnerInput) { runnerInput.OnRestartActionStarted(); });
    ConnectToLocalRunner(_actions.RestartAtSavePoint,
        [](InputController& runnerInput) { runnerInput.OnRestartAtSavePointActionStarted(); });
    _actions.PlayerReady.Started.Add([](const InputContext&) { Post(ReadyKeyEvent{}); });
    _actions.Enable();
    Controls.Plug(*this);  // from now on, `Controls->` calls this object
    StartListening();
}

PlayerControls::~PlayerControls() {
    Controls.Unplug();
}

void PlayerControls::Show() {
    OVInputManager::Instance().ShowInput();
}

void PlayerControls::Hide() {
    OVInputManager::Instance().HideInput();
}

// While a menu is open, keys control the menu instead of the runner.
void PlayerControls::OnEvent(const MenuEvent& menu) {
    if (menu.IsOpen)
        _actions.Disable();
    else
        _actions.Enable();
}

// Tells the player that the gamepad is disconnected. In a solo run, this also pauses the race, because the
// message is a popup.
void PlayerControls::OnEvent(const GamepadLostEvent&) {
    const GamePhase phase = OV::CurrentPhase();
    if (phase == GamePhase::Countdown || phase == GamePhase::Running)
        Screens->Announce(LocalizationManager::Get("gamepad_lost"));
}

// Shakes the camera and vibrates the gamepad. `feedback` is a key in the table HapticAndCameraShakeData,
// which describes both.
void PlayerControls::Haptic(std::string_view feedback) {
    const HapticAndCameraShakeData* data = DataManager::HapticAndCameraShakeData.Find(std::string(feedback));
    if (!data) return ConsoleLog(LogLevel::Error, Format("Invalid TriggerEvent : {0}", feedback));
    if (data->ShakeAmplitude > 0)
        Cameras().Shake({data->ShakeDuration, data->ShakeAmplitude, data->ShakeFrequency});
    if (data->HapticStrength > 0 && PlayerInput().DeviceInUse == InputDeviceKind::Gamepad)
        PlayerInput().Vibrate(
            {data->HapticStrength, data->HapticDuration, data->HapticFrequency, data->HapticLoop});
}

static bool IsAutorunMove(const InputAction& action) {
    return action.Name() == "Move" && IsAutoRunning(OVInputManager::Instance().CurrentInputType);
}

// Returns the name of the control on the screen that triggers the action, such as "Jump". The name of the
// control that steers the runner depends on the layout.
static std::string NameOfTouchControl(const InputAction& action) {
    const OVInputType layout = OVInputManager::Instance().CurrentInputType;
    const bool isSteering = action.Name() == "Move" && !IsAutorunMove(action);
    return LocalizationManager::Get("control_" + Lower(isSteering ? EnumName(layout) : action.Name()));
}

// Returns the name of the key, the button or the control on the screen that triggers an action.
static std::string NameOf(const InputAction& action) {
    if (PlayerInput().IsTouchScreenInUse()) return NameOfTouchControl(action);
    // No action is bound to a mouse button, so players who use the mouse get the name of the key.
    const bool isGamepad = PlayerInput().DeviceInUse == InputDeviceKind::Gamepad;
    const InputDeviceKind device = isGamepad ? InputDeviceKind::Gamepad : InputDeviceKind::Keyboard;
    const auto binding = std::ranges::find(action.Bindings(), device, &InputBinding::Device);
    const bool hasKeyPerDirection =
        binding != action.Bindings().end() && binding->BindingKind == InputBinding::Kind::Directions;
    // If there is a key for each direction, returns the one for right, because most races lead to the right.
    if (hasKeyPerDirection) return std::string(binding->Controls[InputBinding::Right].Label());
    return action.Label(device);
}

// Some texts have a variant for each device or layout. The key of such a variant ends with the device or
// layout, as in press_move_gamepad. Returns this ending for the device or layout that the player uses.
static std::string PromptKeySuffix(const InputAction& action) {
    if (PlayerInput().DeviceInUse == InputDeviceKind::Gamepad) return "gamepad";
    if (!PlayerInput().IsTouchScreenInUse()) return "keyboard";
    if (IsAutorunMove(action)) return "autorun";
    return Lower(EnumName(OVInputManager::Instance().CurrentInputType));
}

// Returns a text that asks for the action, such as "Press Space" or "Swipe up". The text table can contain a
// text for the action on this device or layout, such as press_jump_touch, or for the action on all devices,
// such as press_move. If there is neither, returns the general "Press ...".
static std::string PromptFor(const InputAction& action) {
    const std::string actionKey = "press_" + Lower(action.Name());
    for (const std::string& key : {actionKey + "_" + PromptKeySuffix(action), actionKey})
        if (LocalizationManager::Storage.Find(key))
            return Format(LocalizationManager::Get(key), NameOf(action));
    return Format(LocalizationManager::Get("press"), NameOf(action));
}

std::string PlayerControls::ReplaceActionPlaceholders(std::string text) {
    // Only look up the names that the text needs: some actions have no name on a touch screen, and looking it
    // up would log a warning.
    const auto replace = [&text](const std::string& placeholder, const InputAction& action, auto textFor) {
        if (text.find(placeholder) != text.npos) ReplaceAll(text, placeholder, textFor(action));
    };
    for (const InputAction* action : _actions.Actions()) {
        replace("{" + action->Name() + "}", *action, NameOf);
        replace("{Press " + action->Name() + "}", *action, PromptFor);
    }
    return text;
}

OVInputType PlayerControls::CurrentInputType() {
    return OVInputManager::Instance().CurrentInputType;
}

Vector2 PlayerControls::ScreenStick() {
    const OVInputManager& controls = OVInputManager::Instance();
    switch (controls.CurrentInputType) {
        case OVInputType::JOYSTICK: {
            const TouchAutoHideJoystick* stick = controls.GetJoystick();
            return stick ? stick->RawValue() : Vector2{};
        }
        case OVInputType::JOYSTICK_AUTORUN: {
            const TouchAutoHideFourWayStick* stick = controls.GetAutorunJoystick();
            return stick ? stick->RawValue() : Vector2{};
        }
        case OVInputType::TOUCH: {
            const OVTouchSwipeInput* swipes = controls.GetTouchSwipe();
            return swipes ? swipes->Direction : Vector2{};
        }
        case OVInputType::DIRECTION_BUTTONS: {
            const OVDirectionButton* arrows = controls.GetDirectionButton();
            return arrows ? arrows->Direction() : Vector2{};
        }
        case OVInputType::SIX_BUTTONS:  // there is no stick: the runner runs by itself, and a button turns it
            break;
    }
    return {};
}

}  // namespace Orvanta
