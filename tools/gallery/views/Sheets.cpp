#include "screens/Screen.h"

// Sample screens for those who draw widgets.

namespace Orvanta {

namespace {

// All widgets at once.
class WidgetSheet final : public Screen {};
REGISTER_COMPONENT(WidgetSheet)

// A popup above a screen, and one of the screen's items lifted above both.
class PopupSheet final : public Screen {
    Button _lifted;
    BIND(_lifted)

    void OnStarted() override { _lifted.Lift(); }
};
REGISTER_COMPONENT(PopupSheet)

}  // namespace

}  // namespace Orvanta
