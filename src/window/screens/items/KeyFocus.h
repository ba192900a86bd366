#pragma once

#include <vector>

#include "app/GameWindow.h"
#include "controls/InputAction.h"
#include "events/EventBus.h"
#include "screens/items/MenuArea.h"
#include "screens/items/TouchArea.h"

namespace Orvanta {

class InputArea;

// Controls the open menus by keyboard and gamepad. Directions move the focus between the items that no other
// item covers, and a press works like that of a finger on the focused item. When a menu closes, the focus
// returns to where it was before that menu opened. A frame around the item shows the focus, unless the player
// is using mouse or touch.
class KeyFocus final : Listeners<FrameBeginsEvent, FrameEndedEvent> {
public:
    KeyFocus();

    void Open(MenuArea& menu);
    void Close(MenuArea& menu);
    void Lead(TouchArea& area);  // moves the focus there
    bool ClosePart();            // see CloseMenuPart

    TouchArea* Focused() const { return _focused; }
    std::vector<TouchArea*> Reachable() const;  // all items that can get the focus now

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

    void Restart();  // makes the focus begin anew in the topmost menu
    void Turn();     // switches the menu's controls on or off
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

    std::vector<MenuArea*> _menus;  // the topmost one last
    MenuActions _actions;
    QPointer<TouchArea> _focused;
    QRectF _place;                           // the rectangle of the focused item, or of the last one
    std::vector<QPointer<TouchArea>> _left;  // the focused items when other menus opened, the newest last
    bool _comesBack = false;                 // a menu has closed since the last KeepFocus
    QPointer<TouchArea> _awaited;            // gets the focus back once it can be pressed
    QPointer<QObject> _frame;                // the FocusFrame; the canvas owns it
    QPointer<TouchArea> _framed;             // the item that the frame surrounds
    double _settles = 0;                     // seconds for which a preferred item can still get the focus
    double _pause = 0;                       // seconds for which presses are ignored
    double _surprise = 0;                    // seconds for which further presses can prolong that pause
    QPointF _direction;                      // the direction that is held
    double _repeatIn = 0;                    // seconds until the held direction counts again
    bool _hasOpened = false;                 // a menu has opened since the last frame
};

KeyFocus& Focus();

}  // namespace Orvanta
