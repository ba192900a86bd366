/*
 * Declares a screen that tests of the window can open to reach widgets of many kinds, along with
 * two enums for its keyed toggles and its template field.
 */
#pragma once

#include "screens/Screen.h"

namespace Orvanta {

enum class Circle { Friends, Global, Rivals };
enum class Mood { Gloomy, Cheerful };

// A screen with one item for each widget class.
class AllWidgets final : public Screen {
public:
    Button _button;
    Toggle _switch;
    Slider _slider;
    Input _input;
    ToggleGroup _tabs;
    // A toggle is found by its Circle, not by its position in a list.
    std::map<Circle, Toggle> _tab;
    ScrollView _scroll;
    Button _inScroll;
    Text _label;
    Dropdown _dropdown;
    Button _card, _cross, _star;
    BIND(_button, _switch, _slider, _input, _tabs, _tab, _scroll, _inScroll, _label, _dropdown, _card, _cross,
        _star)

    Image _mayBeMissing;
    BIND_OPTIONAL(_mayBeMissing)

    float _holdTime = 1;
    Mood _mood = Mood::Gloomy;
    TEMPLATE_FIELDS(_holdTime, _mood)
};

}  // namespace Orvanta
