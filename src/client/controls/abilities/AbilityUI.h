#pragma once

#include "screens/Screen.h"

namespace Orvanta {

class OVHeroController;

// The button of something that this player's runner can do, or its picture beside a key: filled from below until it can be
// used, with how much of it there is.
class AbilityUI : public View {
protected:
    struct State {
        bool IsThere = true;
        bool IsReady = false;
        int Charge = 0;                    // percent
        bool GoesOn = false;               // another press continues it, until it is charged
        int Count = 0;                     // uses that are left; 0 isn't shown
        bool ShowsCharge = false;          // as a number, instead of its picture
        bool CanAim = false;               // by hand, where its button has a stick for that
        std::string_view Icon;             // of a table; else it keeps its own,
        std::string_view Frame, Glow;      // none if they are empty
        Orvanta::Color Color{0, 0, 0, 0};  // and so with its colour

        friend bool operator==(const State&, const State&) = default;
    };
    virtual State StateOf(const OVHeroController& runner) const = 0;
    virtual void OnReady() const {}  // it was being filled until now

private:
    void OnEnabled() override { _isFresh = true; }
    void OnUpdate() override;
    void Show(const State& state) const;

    Widget _root, _gauge, _badge, _disabledIcon;
    Image _icon, _frame, _glow;
    Text _charge, _count;
    BIND(_root, _gauge, _badge, _disabledIcon, _icon, _frame, _glow, _charge, _count)
    Widget _aim;
    BIND_OPTIONAL(_aim)

    State _shown;
    bool _isFresh = true, _isSilenced = false;
};

}  // namespace Orvanta
