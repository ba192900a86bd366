#pragma once

#include <array>
#include <string>

#include "controls/Control.h"

namespace Orvanta {

enum class PressOrder { ModifierFirst, Any };

// Two buttons that must be held together. Once both are held, each of them only triggers shortcuts until it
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
    constexpr InputBinding(const Shortcut& shortcut)
        : BindingKind(Kind::Shortcut),
          Order(shortcut.Order),
          Controls{shortcut.Modifier, shortcut.Button} {}
    constexpr InputBinding(const Directions& directions)
        : BindingKind(Kind::Directions),
          Controls{directions.Up[0], directions.Up[1], directions.Down[0], directions.Down[1],
              directions.Left[0], directions.Left[1], directions.Right[0], directions.Right[1]} {}

    Kind BindingKind;
    PressOrder Order = PressOrder::ModifierFirst;  // only used by shortcuts
    // The controls of the binding. A shortcut has two: the modifier and the button. Directions have eight:
    // two buttons for each direction.
    std::array<Control, 8> Controls;
    // The index of each direction's first button in Controls. The second button follows it.
    static constexpr size_t Up = 0, Down = 2, Left = 4, Right = 6;

    InputDeviceKind Device() const { return Controls[0].Device(); }
    bool HasDirection() const { return BindingKind == Kind::Directions || Controls[0].HasDirection(); }
    std::string Label() const;  // "Space", "Left Shift + R", "W A S D"
};

}  // namespace Orvanta
