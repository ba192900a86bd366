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

    consteval InputBinding(const char* control) : Is(Kind::Single), Parts{control} {}
    constexpr InputBinding(const Shortcut& s)
        : Is(Kind::Shortcut),
          Order(s.Order),
          Parts{s.Modifier, s.Button} {}
    constexpr InputBinding(const Directions& d)
        : Is(Kind::Directions),
          Parts{d.Up[0], d.Up[1], d.Down[0], d.Down[1], d.Left[0], d.Left[1], d.Right[0], d.Right[1]} {}

    Kind Is;
    PressOrder Order = PressOrder::ModifierFirst;  // only used by shortcuts
    std::array<Control, 8> Parts;

    InputDeviceKind Device() const { return Parts[0].Device(); }
    bool HasDirection() const { return Is == Kind::Directions || Parts[0].HasDirection(); }
    std::string Label() const;  // "Space", "Left Shift + R", "W A S D"
};

}  // namespace Orvanta
