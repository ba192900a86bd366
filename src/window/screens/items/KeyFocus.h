#pragma once

#include <vector>

#include "app/GameWindow.h"
#include "controls/InputAction.h"
#include "events/EventBus.h"
#include "screens/items/MenuArea.h"
#include "screens/items/TouchArea.h"

namespace Orvanta {

// Leads keys and gamepad through the open menus, as far as none covers another. Directions move the focus, and a button does
// there what a finger would do. A frame shows what has the focus, unless the player has turned to mouse or touch.
class KeyFocus final : Listeners<FrameBeginsNotice, FrameEndedNotice> {
public:
    KeyFocus();

    void Open(MenuArea& menu);
    void Close(MenuArea& menu);
    void Lead(TouchArea& area);  // there

private:
    struct MenuActions final : InputActionMap {
        MenuActions() : InputActionMap("Menu") {}

        InputAction Move{this, "Move",
            {Directions{.Up = {"<Keyboard>/upArrow", "<Keyboard>/w"},
                 .Down = {"<Keyboard>/downArrow", "<Keyboard>/s"},
                 .Left = {"<Keyboard>/leftArrow", "<Keyboard>/a"},
                 .Right = {"<Keyboard>/rightArrow", "<Keyboard>/d"}},
                "<Gamepad>/leftStick", "<Gamepad>/dpad"}};
        InputAction Press{this, "Press",
            {"<Keyboard>/enter", "<Keyboard>/numpadEnter", "<Keyboard>/space", "<Gamepad>/buttonSouth"}};
        InputAction Back{this, "Back", {"<Gamepad>/buttonEast"}};
    };

    void OnEvent(const FrameBeginsNotice& frame) override;
    void OnEvent(const FrameEndedNotice& frame) override;

    void Restart();  // where the menu begins that is on top now
    void Turn();     // on or off
    void KeepFocus();
    void Step(QPointF direction);
    void Press(const InputContext& press);
    std::vector<TouchArea*> Reachable() const;
    TouchArea* First() const;
    TouchArea* Next(QPointF direction) const;
    void ShowFrame();
    bool IsFrameShown() const { return _frame && _frame->property("shown").toBool(); }

    std::vector<MenuArea*> _menus;  // the one on top last
    MenuActions _actions;
    QPointer<TouchArea> _focused;
    QPointer<QObject> _frame;  // around it; the window has it
    double _settles = 0;       // seconds in which what the menu prefers may still appear
    double _pause = 0;         // seconds in which no press counts
    QPointF _direction;        // that is held
    double _repeatIn = 0;      // seconds
};

KeyFocus& Focus();

}  // namespace Orvanta
