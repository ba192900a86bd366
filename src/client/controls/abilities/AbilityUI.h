#pragma once

#include <optional>

#include "screens/Screen.h"

namespace Orvanta {

class OVHeroController;

// Shows an ability of the local player's runner on a button or beside a key: how many uses are left, and a
// gauge that fills from below until the ability can be used.
class AbilityUI : public View {
protected:
    struct State {
        bool IsShown = true;
        bool IsReady = false;
        int Charge = 0;                 // percent
        bool CanContinueCombo = false;  // another press continues the combo, as long as Charge is below 100
        int Count = 0;                  // uses that are left; 0 isn't shown
        bool ShowsCharge = false;       // shows Charge as a number instead of the icon
        bool CanAim = false;            // the button's joystick, if it has one, can aim it
        std::string_view Icon;          // a sprite; if empty, the icon from the QML file stays
        std::string_view Frame, Glow;   // sprites; if empty, they are hidden
        std::optional<Orvanta::Color> Color;  // if empty, the colour from the QML file stays
        bool IsBlockedByBuff = false;         // the runner can't use abilities now; set by CurrentState

        friend bool operator==(const State&, const State&) = default;
    };
    virtual State StateOf(const OVHeroController& runner) const = 0;
    virtual void OnReady() const {}  // called when the ability becomes usable

private:
    void OnEnabled() override { _shownState.reset(); }
    void OnUpdate() override;
    State CurrentState() const;
    void Show(const State& state) const;
    void AnimateChange(const State& previous, const State& current) const;
    static double GaugeFill(const State& state);

    Widget _root, _gauge, _badge, _disabledIcon;
    Image _icon, _frame, _glow;
    Text _charge, _count;
    BIND(_root, _gauge, _badge, _disabledIcon, _icon, _frame, _glow, _charge, _count)
    Widget _aim;
    BIND_OPTIONAL(_aim)

    std::optional<State> _shownState;  // empty until the first update after OnEnabled
};

}  // namespace Orvanta
