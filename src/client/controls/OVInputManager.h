#pragma once

#include <string>
#include <vector>

#include "foundations/Singleton.h"
#include "interfaces/Controls.h"
#include "screens/Widget.h"

namespace Orvanta {

class OVDirectionButton;
class OVTouchSwipeInput;
class TouchAutoHideFourWayStick;
class TouchAutoHideJoystick;

// The buttons that a player can move.
enum class InGameButtons { Jump, Slide, Wire, Skill1ButtonUI, Skill2ButtonUI, ItemButtonUI, ParryButtonUI };
enum class ButtonPositionAxis { X, Y };

// Which controls are on the screen, and where. There are two copies of each set: one to play with, and one in the
// settings, where the player moves the buttons. Both are optional.
class OVInputManager final : public Singleton<OVInputManager> {
public:
    OVInputType CurrentInputType = OVInputType::JOYSTICK;  // until the options are applied
    float ButtonSizeScale = 1;

    // What holds the sets, each named like its layout.
    Ref<GameObject> Hud, Config;

    bool IsAutoRunning() const { return Orvanta::IsAutoRunning(CurrentInputType); }
    bool IsJoystick() const;
    bool IsTouch() const { return CurrentInputType == OVInputType::TOUCH; }
    bool IsShown() const { return _isShown && _isInUse; }
    bool IsChosen() const;  // the player has been asked how to touch the screen

    // None if they aren't there.
    Widget GetInputUISet(OVInputType layout) const;
    Widget GetInputUIConfigSet(OVInputType layout) const;
    Widget GetButtonTransform(InGameButtons button) const;  // the one that the player sees
    Widget GetConfigButtonTransform(InGameButtons button) const;
    std::vector<Widget> ShownButtons() const;
    TouchAutoHideJoystick* GetJoystick() const;
    TouchAutoHideFourWayStick* GetAutorunJoystick() const;
    OVTouchSwipeInput* GetTouchSwipe() const;
    OVDirectionButton* GetDirectionButton() const;

    void LayOut();                          // a copy is new
    void SetInputType(OVInputType layout);  // and remembers it
    void SetChosen();
    bool IsLearned() const;  // the player has raced with them
    void SetLearned();
    void SetTouched(bool touched);  // else the names of keys are there instead of buttons
    void ShowInput();
    void HideInput();
    void RefreshInput();  // as it was saved
    void ResetInput();    // as it was in the beginning, in this layout
    void Save();          // what the player has done in the settings

    void SetInUse(bool inUse);  // not while the player moves the buttons
    void SetButtonSizeScale(float scale);
    void SetButtonPosition(InGameButtons button, Vector2 position);
    void SetButtonScale(InGameButtons button, float scale);
    Vector2 FetchButtonPosition(InGameButtons button) const;
    float FetchButtonScale(InGameButtons button) const;
    float FetchButtonSizeScale() const;

    static std::string GetButtonKey(OVInputType layout, InGameButtons button);
    static std::string GetButtonKey(OVInputType layout, InGameButtons button, ButtonPositionAxis axis);

private:
    void ShowSets() const;
    void PlaceButtons();

    bool _isShown = false, _isTouched = false, _isInUse = true;
};

}  // namespace Orvanta
