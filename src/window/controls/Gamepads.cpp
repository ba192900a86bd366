#include "controls/Gamepads.h"

#include "controls/InputSystem.h"
#include "core/Clock.h"
#include "core/Log.h"
#include "core/Text.h"

namespace Orvanta {

namespace {

// The index is the SDL_GameControllerButton.
constexpr Control buttons[] = {"<Gamepad>/buttonSouth", "<Gamepad>/buttonEast", "<Gamepad>/buttonWest",
    "<Gamepad>/buttonNorth", "<Gamepad>/select", {}, "<Gamepad>/start", "<Gamepad>/leftStickPress",
    "<Gamepad>/rightStickPress", "<Gamepad>/leftShoulder", "<Gamepad>/rightShoulder"};

// Returns the position of an axis from -1 to 1.
float ReadAxis(SDL_GameController* gamepad, SDL_GameControllerAxis axis) {
    return std::clamp(float(SDL_GameControllerGetAxis(gamepad, axis)) / SDL_JOYSTICK_AXIS_MAX, -1.f, 1.f);
}

// Returns the position of a stick. It is 0 within a dead zone, since a released stick rests only near its
// centre, and runners would move by themselves. It is already 1 near the edge, which few sticks reach in all
// directions.
Vector2 ReadStick(SDL_GameController* gamepad, SDL_GameControllerAxis x, SDL_GameControllerAxis y) {
    constexpr float deadZone = 0.15f, edge = 0.95f;
    const Vector2 raw{ReadAxis(gamepad, x), -ReadAxis(gamepad, y)};
    return raw.Normalized() * std::clamp((raw.Length() - deadZone) / (edge - deadZone), 0.f, 1.f);
}

Vector2 ReadDirectionalPad(SDL_GameController* gamepad) {
    const auto isPressed = [gamepad](SDL_GameControllerButton button) {
        return float(SDL_GameControllerGetButton(gamepad, button));
    };
    const Vector2 direction{
        isPressed(SDL_CONTROLLER_BUTTON_DPAD_RIGHT) - isPressed(SDL_CONTROLLER_BUTTON_DPAD_LEFT),
        isPressed(SDL_CONTROLLER_BUTTON_DPAD_UP) - isPressed(SDL_CONTROLLER_BUTTON_DPAD_DOWN)};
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
    for (auto& [id, gamepad] : _gamepads)
        hasFocus ? PushSticksAndTriggers(id, gamepad) : gamepad.Device.ReleaseAll();
}

void Gamepads::HandleEvent(const SDL_Event& event, bool hasFocus) {
    switch (event.type) {
        case SDL_CONTROLLERDEVICEADDED:
            return Connect(event.cdevice.which);
        case SDL_CONTROLLERDEVICEREMOVED:
            return Disconnect(event.cdevice.which);
        case SDL_CONTROLLERBUTTONDOWN:
        case SDL_CONTROLLERBUTTONUP:
            if (hasFocus) PushButton(event.cbutton);
            return;
        default:
            return;
    }
}
void Gamepads::Connect(int deviceIndex) {
    SDL_GameController* controller = SDL_GameControllerOpen(deviceIndex);
    if (!controller) return;
    _gamepads.try_emplace(SDL_JoystickInstanceID(SDL_GameControllerGetJoystick(controller)), controller);
}

void Gamepads::Disconnect(SDL_JoystickID id) {
    _gamepads.erase(id);
    const bool isInUse = id == _lastUsed && PlayerInput().DeviceInUse == InputDeviceKind::Gamepad;
    if (!isInUse) return;
    PlayerInput().DeviceInUse = InputDeviceKind::Keyboard;
    Post(GamepadLostEvent{});
}

void Gamepads::PushButton(const SDL_ControllerButtonEvent& event) {
    const bool isPressed = event.state == SDL_PRESSED;
    if (isPressed) SetLastUsed(event.which);
    const auto gamepad = _gamepads.find(event.which);
    if (gamepad == _gamepads.end() || event.button >= std::size(buttons)) return;
    if (const Control control = buttons[event.button]) gamepad->second.Device.SetPressed(control, isPressed);
}

void Gamepads::PushSticksAndTriggers(SDL_JoystickID id, Gamepad& gamepad) {
    SDL_GameController* controller = gamepad.Controller.get();
    const Vector2 leftStick = ReadStick(controller, SDL_CONTROLLER_AXIS_LEFTX, SDL_CONTROLLER_AXIS_LEFTY);
    if (leftStick != Vector2()) SetLastUsed(id);
    InputDevice& device = gamepad.Device;
    device.Push("<Gamepad>/leftStick", leftStick);
    device.Push("<Gamepad>/rightStick",
        ReadStick(controller, SDL_CONTROLLER_AXIS_RIGHTX, SDL_CONTROLLER_AXIS_RIGHTY));
    device.Push("<Gamepad>/dpad", ReadDirectionalPad(controller));
    device.Push("<Gamepad>/leftTrigger", {ReadAxis(controller, SDL_CONTROLLER_AXIS_TRIGGERLEFT), 0});
    device.Push("<Gamepad>/rightTrigger", {ReadAxis(controller, SDL_CONTROLLER_AXIS_TRIGGERRIGHT), 0});
}

void Gamepads::SetLastUsed(SDL_JoystickID id) {
    _lastUsed = id;
    PlayerInput().DeviceInUse = InputDeviceKind::Gamepad;
}

void Gamepads::Vibrate(const Vibration& vibration) {
    constexpr double knockSeconds = 0.08, maxSeconds = 60;
    const auto gamepad = _gamepads.find(_lastUsed);
    if (gamepad == _gamepads.end()) return;
    const double now = Time().UnscaledNow();
    if (now < _vibrationEnd && vibration.Strength < _currentStrength) return;

    const double seconds = vibration.Loop          ? maxSeconds
                           : vibration.Seconds > 0 ? vibration.Seconds
                                                   : knockSeconds;
    _currentStrength = vibration.Strength;
    _vibrationEnd = vibration.Loop ? now : now + seconds;  // any vibration replaces one that loops

    // A gamepad has a heavy motor for low frequencies and a light one for high frequencies. At 0.5, halfway
    // between the two, both run at full strength.
    const auto motorSpeed = [&vibration](float share) {
        return uint16_t(std::clamp(vibration.Strength * std::min(2 * share, 1.f), 0.f, 1.f) * 0xFFFF);
    };
    const uint16_t heavyMotor = motorSpeed(1 - vibration.Frequency),
                   lightMotor = motorSpeed(vibration.Frequency);
    SDL_GameControllerRumble(
        gamepad->second.Controller.get(), heavyMotor, lightMotor, uint32_t(seconds * 1000));
}

}  // namespace Orvanta
