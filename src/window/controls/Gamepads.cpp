#include "controls/Gamepads.h"

#include "controls/InputSystem.h"
#include "core/Clock.h"
#include "core/Log.h"
#include "core/Text.h"

namespace Orvanta {

namespace {

constexpr Control GuideButton = {};  // has no control, because it belongs to the system

// The control of each gamepad button. The index is the SDL_GameControllerButton.
constexpr Control buttons[] = {"<Gamepad>/buttonSouth", "<Gamepad>/buttonEast", "<Gamepad>/buttonWest",
    "<Gamepad>/buttonNorth", "<Gamepad>/select", GuideButton, "<Gamepad>/start", "<Gamepad>/leftStickPress",
    "<Gamepad>/rightStickPress", "<Gamepad>/leftShoulder", "<Gamepad>/rightShoulder"};

// Returns the position of an axis from -1 to 1.
float ReadAxis(SDL_GameController* gamepad, SDL_GameControllerAxis axis) {
    return std::clamp(float(SDL_GameControllerGetAxis(gamepad, axis)) / SDL_JOYSTICK_AXIS_MAX, -1.f, 1.f);
}

// Returns the position of a stick, with a length from 0 to 1. The length is 0 near the centre, because a
// released stick doesn't return exactly to its centre, and runners would otherwise move by themselves. The
// length is already 1 near the edge, because few sticks reach the edge in all directions.
Vector2 ReadStick(SDL_GameController* gamepad, SDL_GameControllerAxis x, SDL_GameControllerAxis y) {
    constexpr float deadZone = 0.15f, edge = 0.95f;
    const Vector2 raw{ReadAxis(gamepad, x), -ReadAxis(gamepad, y)};
    return raw.Normalized() * std::clamp((raw.Length() - deadZone) / (edge - deadZone), 0.f, 1.f);
}

Vector2 ReadDirectionalPad(SDL_GameController* gamepad) {
    // Returns 1 if the button is pressed, otherwise 0.
    const auto valueOf = [gamepad](SDL_GameControllerButton button) {
        return float(SDL_GameControllerGetButton(gamepad, button));
    };
    const Vector2 direction{
        valueOf(SDL_CONTROLLER_BUTTON_DPAD_RIGHT) - valueOf(SDL_CONTROLLER_BUTTON_DPAD_LEFT),
        valueOf(SDL_CONTROLLER_BUTTON_DPAD_UP) - valueOf(SDL_CONTROLLER_BUTTON_DPAD_DOWN)};
    return direction.Normalized();
}

}  // namespace

Gamepads::Gamepads() {
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");                // the game handles Ctrl+C itself
    SDL_SetHint(SDL_HINT_GAMECONTROLLER_USE_BUTTON_LABELS, "0");  // names buttons by position
    if (SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER) != 0)
        ConsoleLog(LogLevel::Warning, Format("Can't initialise gamepads: {0}", SDL_GetError()));
}

Gamepads::~Gamepads() {
    _gamepads.clear();
    SDL_QuitSubSystem(SDL_INIT_GAMECONTROLLER);
}

void Gamepads::Update(bool hasFocus) {
    for (SDL_Event event; SDL_PollEvent(&event);) HandleEvent(event, hasFocus);
    for (auto& [id, gamepad] : _gamepads) {
        if (hasFocus)
            ReadSticksAndTriggers(id, gamepad);
        else
            gamepad.Device.ReleaseAll();
    }
}

void Gamepads::HandleEvent(const SDL_Event& event, bool hasFocus) {
    switch (event.type) {
        case SDL_CONTROLLERDEVICEADDED:
            return Connect(event.cdevice.which);
        case SDL_CONTROLLERDEVICEREMOVED:
            return Disconnect(event.cdevice.which);
        case SDL_CONTROLLERBUTTONDOWN:
        case SDL_CONTROLLERBUTTONUP:
            if (hasFocus) HandleButton(event.cbutton);
            return;
        default:
            return;
    }
}

void Gamepads::Connect(int deviceIndex) {
    SDL_GameController* controller = SDL_GameControllerOpen(deviceIndex);
    if (!controller) return;
    const SDL_JoystickID id = SDL_JoystickInstanceID(SDL_GameControllerGetJoystick(controller));
    _gamepads.try_emplace(id, controller);
}

void Gamepads::Disconnect(SDL_JoystickID id) {
    _gamepads.erase(id);
    const bool isInUse = id == _lastUsed && PlayerInput().DeviceInUse == InputDeviceKind::Gamepad;
    if (!isInUse) return;
    PlayerInput().DeviceInUse = InputDeviceKind::Keyboard;
    Post(GamepadLostEvent{});
}

void Gamepads::HandleButton(const SDL_ControllerButtonEvent& event) {
    const SDL_JoystickID id = event.which;
    const bool isPressed = event.state == SDL_PRESSED;
    if (isPressed) SetLastUsed(id);
    const auto gamepad = _gamepads.find(id);
    if (gamepad == _gamepads.end() || event.button >= std::size(buttons)) return;
    if (const Control control = buttons[event.button]) gamepad->second.Device.SetPressed(control, isPressed);
}

void Gamepads::ReadSticksAndTriggers(SDL_JoystickID id, Gamepad& gamepad) {
    SDL_GameController* controller = gamepad.Controller.get();
    const Vector2 leftStick = ReadStick(controller, SDL_CONTROLLER_AXIS_LEFTX, SDL_CONTROLLER_AXIS_LEFTY);
    const Vector2 rightStick = ReadStick(controller, SDL_CONTROLLER_AXIS_RIGHTX, SDL_CONTROLLER_AXIS_RIGHTY);
    const float leftTrigger = ReadAxis(controller, SDL_CONTROLLER_AXIS_TRIGGERLEFT);
    const float rightTrigger = ReadAxis(controller, SDL_CONTROLLER_AXIS_TRIGGERRIGHT);

    // ReadStick returns exactly (0, 0) for a released stick.
    const bool isStickMoved = leftStick != Vector2() || rightStick != Vector2();
    const bool isTriggerPressed = std::max(leftTrigger, rightTrigger) >= InputSystem::MinPressedValue;
    if (isStickMoved || isTriggerPressed) SetLastUsed(id);

    InputDevice& device = gamepad.Device;
    device.Push("<Gamepad>/leftStick", leftStick);
    device.Push("<Gamepad>/rightStick", rightStick);
    device.Push("<Gamepad>/dpad", ReadDirectionalPad(controller));
    device.Push("<Gamepad>/leftTrigger", {leftTrigger, 0});
    device.Push("<Gamepad>/rightTrigger", {rightTrigger, 0});
}

void Gamepads::SetLastUsed(SDL_JoystickID id) {
    _lastUsed = id;
    PlayerInput().DeviceInUse = InputDeviceKind::Gamepad;
}

static double SecondsOf(const Vibration& vibration) {
    constexpr double knockSeconds = 0.08, maxLoopSeconds = 60;
    if (vibration.Loop) return maxLoopSeconds;
    return vibration.Seconds > 0 ? vibration.Seconds : knockSeconds;
}

void Gamepads::Vibrate(const Vibration& vibration) {
    const auto gamepad = _gamepads.find(_lastUsed);
    if (gamepad == _gamepads.end()) return;
    const double now = Time().UnscaledNow();
    const bool isWeaker = vibration.Strength < _currentStrength;
    if (isWeaker && now < _weakerVibrationsIgnoredUntil) return;

    const double seconds = SecondsOf(vibration);
    _currentStrength = vibration.Strength;
    // A weaker vibration doesn't cut this one short. But a loop lasts until the next vibration, however weak.
    _weakerVibrationsIgnoredUntil = vibration.Loop ? now : now + seconds;

    // A gamepad has a heavy motor for low frequencies and a light one for high frequencies. With the lowest
    // vibration.Frequency, 0, only the heavy motor runs; with the highest, 1, only the light one. In the
    // middle, at 0.5, both run at full strength.
    const float heavyShare = std::min(2 * (1 - vibration.Frequency), 1.f);
    const float lightShare = std::min(2 * vibration.Frequency, 1.f);
    const auto motorSpeed = [&vibration](float share) {
        return uint16_t(std::clamp(vibration.Strength * share, 0.f, 1.f) * 0xFFFF);
    };
    const uint32_t milliseconds = uint32_t(seconds * 1000);
    SDL_GameControllerRumble(
        gamepad->second.Controller.get(), motorSpeed(heavyShare), motorSpeed(lightShare), milliseconds);
}

}  // namespace Orvanta
