#include "controls/WindowInput.h"

namespace Orvanta {

namespace {

constexpr uint32_t ScanCodeOffset = 8;  // the scan codes of Qt are evdev codes plus 8

// Returns the control of a key. Usually, this is the control with the key's Qt::Key, which is what is printed
// on the key. So Ctrl+Z is undo with every keyboard layout. If two controls have the same Qt::Key, as left
// and right Shift do, the key's position decides between them. If no control has the key's Qt::Key, only the
// position counts: a key with a Greek letter acts like the key at the same position of a US keyboard.
Control ControlOfKey(int qtKey, uint32_t scanCode) {
    const uint32_t evdevCode = scanCode >= ScanCodeOffset ? scanCode - ScanCodeOffset : 0;  // 0 fits no key
    Control withSameKey;       // the first one, if there are two
    Control withSamePosition;  // there is at most one
    for (size_t i = 0; i < Control::Count; ++i) {
        const detail::ControlRow& row = detail::controlTable[i];
        const bool isKey = row.QtKey != 0;
        if (!isKey) continue;
        const bool isSameKey = row.QtKey == qtKey, isSamePosition = row.EvdevCode == evdevCode;
        if (isSameKey && isSamePosition) return Control::At(i);
        if (isSameKey && !withSameKey) withSameKey = Control::At(i);
        if (isSamePosition) withSamePosition = Control::At(i);
    }
    return withSameKey ? withSameKey : withSamePosition;
}

}  // namespace

void WindowInput::PressKey(int qtKey, uint32_t scanCode) {
    PlayerInput().DeviceInUse = InputDeviceKind::Keyboard;
    const Control control = ControlOfKey(qtKey, scanCode);
    if (!control) return;
    const auto [heldKey, isNew] = _heldKeys.emplace(IdOfKey(qtKey, scanCode), control);
    if (isNew) _buttons.Press(control);
}

void WindowInput::ReleaseKey(int qtKey, uint32_t scanCode) {
    if (const auto heldKey = _heldKeys.extract(IdOfKey(qtKey, scanCode))) _buttons.Release(heldKey.mapped());
}

void WindowInput::MoveMouse(Vector2 position) {
    _positions.Push("<Mouse>/position", position);
    if (!_pointingFinger) _positions.Push("<Pointer>/position", position);
}

void WindowInput::SetPressed(Button button, bool isPressed) {
    constexpr Control buttons[] = {"<Mouse>/leftButton", "<Mouse>/rightButton", "<Mouse>/middleButton"};
    _buttons.SetPressed(buttons[size_t(button)], isPressed);
    if (button == Button::Left && !_pointingFinger) _buttons.SetPressed("<Pointer>/press", isPressed);
}

void WindowInput::MoveFinger(int fingerId, Touch::Phase phase, Vector2 position) {
    PlayerInput().MoveFinger(fingerId, phase, position);
    if (phase == Touch::Phase::Began && !_pointingFinger) _pointingFinger = fingerId;
    if (fingerId != _pointingFinger) return;
    const bool hasLeft = phase == Touch::Phase::Ended || phase == Touch::Phase::Canceled;
    _positions.Push("<Pointer>/position", position);
    _buttons.SetPressed("<Pointer>/press", !hasLeft);
    if (hasLeft) _pointingFinger.reset();
}

void WindowInput::ReleaseAll() {
    _heldKeys.clear();
    _buttons.ReleaseAll();
}

}  // namespace Orvanta
