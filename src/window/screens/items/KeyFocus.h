#pragma once

#include <vector>

#include "app/GameWindow.h"
#include "controls/InputAction.h"
#include "events/EventBus.h"
#include "screens/items/MenuArea.h"
#include "screens/items/TouchArea.h"

namespace Orvanta {

class InputArea;

// Lets the player use open menus with keyboard or gamepad. Directions move the focus between the items, and a
// press acts like a finger on the focused item. Items that another item covers can't get the focus. When a
// menu closes, the focus returns to where it was before that menu opened. A frame around the focused item
// shows the focus, unless the player is using mouse or touch.
class KeyFocus final : Listeners<FrameBeginsEvent, FrameEndedEvent> {
public:
    KeyFocus();

    void Open(MenuArea& menu);
    void Close(MenuArea& menu);
    void MoveTo(TouchArea& area);
    bool ClosePartOrStopEditing();  // CloseOpenPartOfMenu() describes this

    // Returns true while the topmost menu has only just appeared, if its QML file sets `keysPause`. Directions
    // are then ignored, too.
    bool ArePressesIgnored() const { return _pressPauseSeconds > 0; }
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

    enum class DirectionInput { Pressed, Repeated };

    void OpenOnTop(MenuArea& menu);
    void RememberFocus();
    void ResetFocus();  // makes the focus begin anew in the topmost menu
    void UpdateActions();
    void AdvanceTimers(double seconds);
    void UpdateFocus();
    void RestorePreviousFocus();
    void FocusEditedField();
    void OnDirectionChanged(QPointF direction);
    void ApplyDirection(QPointF direction, DirectionInput input);
    void OnPress();
    void OnRelease();
    void BeginPressPause();
    void ProlongPressPause();
    void PressTextField(InputArea& field);
    void PressCenterOfFocus();

    std::vector<const MenuArea*> MenusFromTop() const;
    TouchArea* ChooseFocus() const;
    TouchArea* InitialFocus() const;
    TouchArea* FindPreferredItem() const;
    TouchArea* PopPreviousFocus();
    TouchArea* ClosestToLastFocus() const;
    TouchArea* NextInDirection(QPointF direction) const;

    void UpdateFocusFrame();
    void PlaceFocusFrame();
    bool IsFocusFrameShown() const { return _focusFrame && _focusFrame->property("shown").toBool(); }

    std::vector<MenuArea*> _menus;  // the topmost one last
    MenuActions _actions;

    QPointer<TouchArea> _focused;
    QRectF _lastFocusedRect;                              // of the focused item, or of the last one
    std::vector<QPointer<TouchArea>> _previouslyFocused;  // when other menus opened, the newest last
    bool _mustRestoreFocus = false;       // because a menu has closed since the last UpdateFocus
    QPointer<TouchArea> _focusToRestore;  // gets the focus back once it can be pressed
    bool _hasMenuOpened = false;          // since the last frame
    double _settleTime = 0;               // seconds for which a preferred item can get the focus

    double _pressPauseSeconds = 0;     // for which presses are ignored
    double _maxPressPauseSeconds = 0;  // to which further presses can prolong that pause
    QPointF _heldDirection;
    double _secondsToRepeat = 0;  // until the held direction moves the focus again

    QPointer<QObject> _focusFrame;     // created from FocusFrame.qml when first needed; the canvas owns it
    bool _isFocusFrameBroken = false;  // FocusFrame.qml has an error, which should be logged only once
    QPointer<TouchArea> _framedArea;
};

KeyFocus& Focus();

}  // namespace Orvanta
