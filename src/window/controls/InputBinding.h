#pragma once

#include <array>
#include <string>

#include "controls/Control.h"

namespace Orvanta {

enum class PressOrder { ModifierFirst, Any };

// Two buttons together. They do nothing else until they come up.
struct Shortcut {
    Control Modifier, Button;
    PressOrder Order = PressOrder::ModifierFirst;
};

// Four buttons that work like a stick. Each direction may have two.
struct Directions {
    std::array<Control, 2> Up, Down, Left, Right;
};

// What hands do to an action: "<Keyboard>/space", a Shortcut or Directions.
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
    PressOrder Order = PressOrder::ModifierFirst;  // of a shortcut
    std::array<Control, 8> Parts;

    InputDeviceKind Device() const { return Parts[0].Device(); }
    bool HasDirection() const { return Is == Kind::Directions || Parts[0].HasDirection(); }
    std::string Label() const;  // "Space", "Left Shift + R", "W A S D"
};

}  // namespace Orvanta
