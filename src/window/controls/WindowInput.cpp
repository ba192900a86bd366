#include "controls/WindowInput.h"

namespace Orvanta {

namespace {

constexpr uint32_t PlaceOffset = 8;  // the scan codes of Qt are evdev codes plus 8

// Finds the control of a key by what is printed on it, so that Ctrl+Z is undo with every keyboard layout.
// Keys with letters of other scripts, such as Greek, are found by their position. The position also
// distinguishes keys with the same Qt::Key, such as left and right Shift.
Control ControlOf(int key, uint32_t place) {
    const uint32_t number = place >= PlaceOffset ? place - PlaceOffset : 0;
    Control byKey, byPlace;
    for (size_t i = 0; i < Control::Count; ++i) {
        const detail::ControlRow& row = detail::controlTable[i];
        if (!row.Key) continue;
        const bool sameKey = row.Key == key, samePlace = row.Place == number;
        if (sameKey && (!byKey || samePlace)) byKey = Control::At(i);
        if (samePlace) byPlace = Control::At(i);
    }
    return byKey ? byKey : byPlace;
}

}  // namespace

void WindowInput::Key(int key, uint32_t place, bool down) {
    const uint32_t id = IdOf(key, place);
    if (!down) {
        if (const auto held = _down.extract(id)) _buttons.Release(held.mapped());
        return;
    }
    PlayerInput().InHand = InputDeviceKind::Keyboard;
    const Control control = ControlOf(key, place);
    if (control && _down.emplace(id, control).second) _buttons.Press(control);
}

void WindowInput::Mouse(Vector2 position) {
    _places.Push("<Mouse>/position", position);
    if (_pointingFinger < 0) _places.Push("<Pointer>/position", position);
}

void WindowInput::Mouse(Button button, bool down) {
    constexpr Control buttons[] = {"<Mouse>/leftButton", "<Mouse>/rightButton", "<Mouse>/middleButton"};
    _buttons.Push(buttons[size_t(button)], {float(down), 0});
    if (button == Button::Left && _pointingFinger < 0) _buttons.Push("<Pointer>/press", {float(down), 0});
}

void WindowInput::Finger(int finger, Touch::Phase phase, Vector2 position) {
    PlayerInput().MoveFinger(finger, phase, position);
    if (phase == Touch::Phase::Began && _pointingFinger < 0) _pointingFinger = finger;
    if (finger != _pointingFinger) return;
    const bool down = phase < Touch::Phase::Ended;
    _places.Push("<Pointer>/position", position);
    _buttons.Push("<Pointer>/press", {float(down), 0});
    if (!down) _pointingFinger = -1;
}

void WindowInput::Forget() {
    _down.clear();
    _buttons.ReleaseAll();
}

}  // namespace Orvanta
