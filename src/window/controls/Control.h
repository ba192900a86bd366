#pragma once

#include <stdexcept>
#include <string_view>

#include "controls/ControlTable.h"

namespace Orvanta {

class TemplateValue;

enum class InputDeviceKind { Keyboard, Mouse, Pointer, Gamepad };

// A button, stick or position of an input device, identified by its path: "<Keyboard>/space",
// "<Gamepad>/leftStick", "<Mouse>/position". In code, an unknown path doesn't compile.
//
// Gamepad buttons are named after where they are on the gamepad, not after what is printed on them.
// "<Pointer>" is the first finger that touches the screen or, while none does, the mouse.
class Control {
public:
    constexpr Control() = default;  // no control; converts to false
    consteval Control(const char* path) : _index(IndexOf(path)) {
        if (!*this) throw std::invalid_argument("there is no such control");
    }
    // Returns no control if the path is unknown.
    static constexpr Control Find(std::string_view path) { return Control(IndexOf(path)); }

    explicit constexpr operator bool() const { return _index < Count; }
    constexpr std::string_view Path() const { return Row().Path; }
    constexpr std::string_view Label() const { return Row().Label; }    // "Space"
    constexpr bool HasDirection() const { return Row().HasDirection; }  // true for sticks and positions
    constexpr InputDeviceKind Device() const {
        switch (Path()[1]) {
            case 'K':
                return InputDeviceKind::Keyboard;
            case 'M':
                return InputDeviceKind::Mouse;
            case 'P':
                return InputDeviceKind::Pointer;
            default:
                return InputDeviceKind::Gamepad;
        }
    }

    static constexpr size_t Count = std::size(detail::controlTable);
    static constexpr Control At(size_t index) { return Control(index); }
    constexpr size_t Index() const { return _index; }
    friend constexpr bool operator==(Control, Control) = default;

private:
    explicit constexpr Control(size_t index) : _index(uint8_t(index)) {}
    constexpr const detail::ControlRow& Row() const { return detail::controlTable[_index]; }

    static constexpr size_t IndexOf(std::string_view path) {
        size_t index = 0;
        while (index < std::size(detail::controlTable) && detail::controlTable[index].Path != path) ++index;
        return index;
    }

    uint8_t _index = uint8_t(Count);
};

void ReadValue(const TemplateValue& from, Control& into);

}  // namespace Orvanta
