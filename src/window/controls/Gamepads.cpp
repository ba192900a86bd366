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

float Share(SDL_GameController* gamepad, SDL_GameControllerAxis axis) {
    return std::clamp(float(SDL_GameControllerGetAxis(gamepad, axis)) / SDL_JOYSTICK_AXIS_MAX, -1.f, 1.f);
}

// Returns the position of a stick. It is 0 within a dead zone, since a released stick rests only near its
// centre, and runners would move by themselves. It is already 1 near the edge, which few sticks reach in all
// directions.
Vector2 Stick(SDL_GameController* gamepad, SDL_GameControllerAxis x, SDL_GameControllerAxis y) {
    constexpr float rest = 0.15f, edge = 0.95f;
    const Vector2 raw{Share(gamepad, x), -Share(gamepad, y)};
    return raw.Normalized() * std::clamp((raw.Length() - rest) / (edge - rest), 0.f, 1.f);
}

Vector2 Cross(SDL_GameController* gamepad) {
    const auto is = [gamepad](SDL_GameControllerButton button) {
        return float(SDL_GameControllerGetButton(gamepad, button));
    };
    const Vector2 sum{is(SDL_CONTROLLER_BUTTON_DPAD_RIGHT) - is(SDL_CONTROLLER_BUTTON_DPAD_LEFT),
        is(SDL_CONTROLLER_BUTTON_DPAD_UP) - is(SDL_CONTROLLER_BUTTON_DPAD_DOWN)};
    return sum.Normalized();
}

}  // namespace

void Gamepads::Gamepad::Close(SDL_GameController* gamepad) {
    SDL_GameControllerClose(gamepad);
}

Gamepads::Gamepads() {
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");                // the game handles Ctrl+C itself
    SDL_SetHint(SDL_HINT_GAMECONTROLLER_USE_BUTTON_LABELS, "0");  // names buttons by position
    if (SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER) != 0)
        ConsoleLog(LogLevel::Warning, Format("Gamepads can't be read: {0}", SDL_GetError()));
}

Gamepads::~Gamepads() {
    _gamepads.clear();
    SDL_QuitSubSystem(SDL_INIT_GAMECONTROLLER);
}

void Gamepads::Update(bool forUs) {
    for (SDL_Event event; SDL_PollEvent(&event);) {
        if (event.type == SDL_CONTROLLERBUTTONDOWN && forUs) Take(event.cbutton.which);
        switch (event.type) {
            case SDL_CONTROLLERDEVICEADDED:
                if (SDL_GameController* opened = SDL_GameControllerOpen(event.cdevice.which)) {
                    const int id = SDL_JoystickInstanceID(SDL_GameControllerGetJoystick(opened));
                    _gamepads.try_emplace(id, opened);
                }
                break;
            case SDL_CONTROLLERDEVICEREMOVED:
                Lose(event.cdevice.which);
                break;
            case SDL_CONTROLLERBUTTONDOWN:
            case SDL_CONTROLLERBUTTONUP: {
                const auto gamepad = _gamepads.find(event.cbutton.which);
                if (gamepad == _gamepads.end() || event.cbutton.button >= std::size(buttons)) break;
                if (const Control control = buttons[event.cbutton.button]; control && forUs)
                    gamepad->second.Device.Push(control, {float(event.cbutton.state == SDL_PRESSED), 0});
                break;
            }
            default:
                break;
        }
    }
    for (auto& [id, gamepad] : _gamepads) {
        SDL_GameController* from = gamepad.Opened.get();
        InputDevice& to = gamepad.Device;
        if (!forUs) {
            to.ReleaseAll();
            continue;
        }
        const Vector2 stick = Stick(from, SDL_CONTROLLER_AXIS_LEFTX, SDL_CONTROLLER_AXIS_LEFTY);
        if (stick != Vector2()) Take(id);
        to.Push("<Gamepad>/leftStick", stick);
        to.Push("<Gamepad>/rightStick", Stick(from, SDL_CONTROLLER_AXIS_RIGHTX, SDL_CONTROLLER_AXIS_RIGHTY));
        to.Push("<Gamepad>/dpad", Cross(from));
        to.Push("<Gamepad>/leftTrigger", {Share(from, SDL_CONTROLLER_AXIS_TRIGGERLEFT), 0});
        to.Push("<Gamepad>/rightTrigger", {Share(from, SDL_CONTROLLER_AXIS_TRIGGERRIGHT), 0});
    }
}

void Gamepads::Take(int gamepad) {
    _held = gamepad;
    PlayerInput().InHand = InputDeviceKind::Gamepad;
}

void Gamepads::Lose(int gamepad) {
    _gamepads.erase(gamepad);
    if (_held != gamepad || PlayerInput().InHand != InputDeviceKind::Gamepad) return;
    PlayerInput().InHand = InputDeviceKind::Keyboard;
    Post(GamepadLostEvent{});
}

void Gamepads::Shake(const Vibration& vibration) {
    constexpr double knock = 0.08, longest = 60;  // seconds
    const auto gamepad = _gamepads.find(_held);
    const double now = Time().UnscaledNow();
    if (gamepad == _gamepads.end() || (now < _shakesUntil && vibration.Strength < _strength)) return;
    const double seconds = vibration.Loop ? longest : vibration.Seconds > 0 ? vibration.Seconds : knock;
    _strength = vibration.Strength;
    _shakesUntil = vibration.Loop ? now : now + seconds;
    // A gamepad has a heavy motor for low frequencies and a light one for high frequencies. At 0.5, halfway
    // between the two, both run at full strength.
    const auto force = [&vibration](float share) {
        return uint16_t(std::clamp(vibration.Strength * std::min(2 * share, 1.f), 0.f, 1.f) * 0xFFFF);
    };
    SDL_GameControllerRumble(gamepad->second.Opened.get(), force(1 - vibration.Frequency),
        force(vibration.Frequency), uint32_t(seconds * 1000));
}

}  // namespace Orvanta
