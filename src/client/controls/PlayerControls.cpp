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

// Presses while the race is paused are ignored, because they are meant for the screen above the race.
template <class Callback>
void OnPress(InputAction& action, const Callback& callback) {
    action.Started.Add([callback](const InputContext&) {
        InputController* runner = InputController::Local->Get();
        if (runner && !Time().IsPaused) callback(*runner);
    });
}

}  // namespace

PlayerControls::PlayerControls() {
    using Action = GameplayInput::GameplayAction;
    const std::pair<InputAction*, Action> presses[] = {{&_actions.Jump, Action::Jump},
        {&_actions.Slide, Action::Slide}, {&_actions.Skill1, Action::UseSkill},
        {&_actions.Wire, Action::Wire}, {&_actions.Item, Action::UseItem}};
    for (const auto& [button, action] : presses)
        OnPress(*button, [action](InputController& runner) { runner.OnActionStarted(action); });
    OnPress(_actions.SwitchDirection, [](InputController& runner) {
        if (OVInputManager::Instance().IsAutoRunning()) runner.OnActionStarted(Action::SwitchDirection);
    });
    OnPress(_actions.Restart, [](InputController& runner) { runner.OnRestartActionStarted(); });
    OnPress(_actions.RestartAtSavePoint,
        [](InputController& runner) { runner.OnRestartAtSavePointActionStarted(); });
    _actions.PlayerReady.Started.Add([](const InputContext&) { Post(ReadyKeyEvent{}); });
    _actions.Enable();
    Controls.Plug(*this);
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
    menu.IsOpen ? _actions.Disable() : _actions.Enable();
}

// Tells the player that the gamepad is disconnected. In a solo run, this also pauses the race, because the
// message is a popup.
void PlayerControls::OnEvent(const GamepadLostEvent&) {
    const GamePhase phase = OV::CurrentPhase();
    if (phase == GamePhase::Countdown || phase == GamePhase::Running)
        Screens->Announce(LocalizationManager::Get("gamepad_lost"));
}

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

// Returns the name of the key, button or gesture for an action. For players who touch the screen, it is a
// text that describes the control.
static std::string NameOf(const InputAction& action) {
    const InputDeviceKind deviceInUse = PlayerInput().DeviceInUse;
    if (deviceInUse == InputDeviceKind::Pointer) {
        const OVInputType layout = OVInputManager::Instance().CurrentInputType;
        const bool isSteering = action.Name() == "Move" && !IsAutorunMove(action);
        return LocalizationManager::Get("control_" + Lower(isSteering ? EnumName(layout) : action.Name()));
    }
    const InputDeviceKind device =
        deviceInUse == InputDeviceKind::Gamepad ? deviceInUse : InputDeviceKind::Keyboard;
    const auto first = std::ranges::find(action.Bindings(), device, &InputBinding::Device);
    if (first != action.Bindings().end() && first->BindingKind == InputBinding::Kind::Directions)
        return std::string(
            first->Controls[InputBinding::Right].Label());  // the key for right, the direction of most races
    return action.Label(device);
}

// Returns a text that asks for the action, such as "Press Space" or "Swipe up". A text such as
// press_jump_touch replaces the usual "Press ..." for one layout or device.
static std::string PromptFor(const InputAction& action) {
    const InputDeviceKind deviceInUse = PlayerInput().DeviceInUse;
    const std::string textSuffix = deviceInUse == InputDeviceKind::Gamepad   ? "gamepad"
                                   : deviceInUse != InputDeviceKind::Pointer ? "keyboard"
                                   : IsAutorunMove(action)
                                       ? "autorun"
                                       : Lower(EnumName(OVInputManager::Instance().CurrentInputType));
    const std::string byAction = "press_" + Lower(action.Name());
    for (const std::string& key : {byAction + "_" + textSuffix, byAction})
        if (LocalizationManager::Storage.Find(key))
            return Format(LocalizationManager::Get(key), NameOf(action));
    return Format(LocalizationManager::Get("press"), NameOf(action));
}

std::string PlayerControls::NameKeys(std::string text) {
    const auto fill = [&text](const std::string& placeholder, const InputAction& action, auto* describe) {
        if (const size_t at = text.find(placeholder); at != text.npos)
            text.replace(at, placeholder.size(), describe(action));
    };
    for (const InputAction* action : _actions.Actions()) {
        fill("{" + action->Name() + "}", *action, NameOf);
        fill("{Press " + action->Name() + "}", *action, PromptFor);
    }
    return text;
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
