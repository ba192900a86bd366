#pragma once

#include <vector>

#include "app/GameWindow.h"
#include "controls/InputAction.h"
#include "events/EventBus.h"
#include "screens/items/MenuArea.h"
#include "screens/items/TouchArea.h"

namespace Orvanta {

class InputArea;

// Leads keys and gamepad through the open menus, as far as none covers another. Directions move the focus, and a button does
// there what a finger would do. What a menu covers gets the focus back when that closes. A frame shows what has it, unless the
// player has turned to mouse or touch.
class KeyFocus final : Listeners<FrameBeginsEvent, FrameEndedEvent> {
public:
    KeyFocus();

    void Open(MenuArea& menu);
    void Close(MenuArea& menu);
    void Lead(TouchArea& area);  // there
    bool ClosePart();            // see CloseMenuPart

    TouchArea* Focused() const { return _focused; }
    std::vector<TouchArea*> Reachable() const;  // in all menus that nothing covers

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

    void OnEvent(const FrameBeginsEvent& frame) override;
    void OnEvent(const FrameEndedEvent& frame) override;

    void Restart();  // where the menu begins that is on top now
    void Turn();     // on or off
    void KeepFocus();
    void Push(QPointF direction);
    void Step(QPointF direction, bool isRepeated);
    void Press(const InputContext& press);
    bool Write(InputArea& field);
    std::vector<const MenuArea*> FromTop() const;
    TouchArea* First() const;
    TouchArea* CameFrom();
    TouchArea* Closest() const;
    TouchArea* Next(QPointF direction) const;
    void ShowFrame();
    bool IsFrameShown() const { return _frame && _frame->property("shown").toBool(); }

    std::vector<MenuArea*> _menus;  // the one on top last
    MenuActions _actions;
    QPointer<TouchArea> _focused;
    QRectF _place;                           // its own; the last one, if it is gone
    std::vector<QPointer<TouchArea>> _left;  // what had it when other menus opened, the newest last
    bool _comesBack = false;                 // a menu has closed
    QPointer<TouchArea> _awaited;            // it comes back there, but the list gets its slots first
    QPointer<QObject> _frame;                // around it; the window has it
    QPointer<TouchArea> _framed;             // what that shows
    double _settles = 0;                     // seconds in which what the menu prefers may still appear
    double _pause = 0;                       // seconds in which no press counts
    double _surprise = 0;                    // seconds in which whoever goes on pressing prolongs that
    QPointF _direction;                      // that is held
    double _repeatIn = 0;                    // seconds
    bool _hasOpened = false;                 // a menu, since the last frame
};

KeyFocus& Focus();

}  // namespace Orvanta
