#pragma once

#include <array>
#include <string>

#include "controls/Control.h"

namespace Orvanta {

enum class PressOrder { ModifierFirst, Any };

// Two buttons that are held together. Once both are held, neither triggers bindings of other kinds until it
// is released.
struct Shortcut {
    Control Modifier, Button;
    PressOrder Order = PressOrder::ModifierFirst;
};

// Buttons that act like a stick. Each direction can have two of them.
struct Directions {
    std::array<Control, 2> Up, Down, Left, Right;
};

// What triggers an action: a single control such as "<Keyboard>/space", a Shortcut or Directions.
struct InputBinding {
    enum class Kind { Single, Shortcut, Directions };

    consteval InputBinding(const char* control) : BindingKind(Kind::Single), Controls{control} {}
    constexpr InputBinding(const Shortcut& s)
        : BindingKind(Kind::Shortcut),
          Order(s.Order),
          Controls{s.Modifier, s.Button} {}
    constexpr InputBinding(const Directions& d)
        : BindingKind(Kind::Directions),
          Controls{d.Up[0], d.Up[1], d.Down[0], d.Down[1], d.Left[0], d.Left[1], d.Right[0], d.Right[1]} {}

    Kind BindingKind;
    PressOrder Order = PressOrder::ModifierFirst;  // only used by shortcuts
    // The single control, the modifier and the button of a shortcut, or the buttons of directions: each
    // direction has two, of which the first is at one of these indices.
    static constexpr size_t Up = 0, Down = 2, Left = 4, Right = 6;
    std::array<Control, 8> Controls;

    InputDeviceKind Device() const { return Controls[0].Device(); }
    bool HasDirection() const { return BindingKind == Kind::Directions || Controls[0].HasDirection(); }
    std::string Label() const;  // "Space", "Left Shift + R", "W A S D"
};

}  // namespace Orvanta
