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

// The buttons that a player can move in the settings.
enum class InGameButtons { Jump, Slide, Wire, Skill1ButtonUI, Skill2ButtonUI, ItemButtonUI, ParryButtonUI };
enum class ButtonPositionAxis { X, Y };

// Manages the controls on the screen. Each layout has its own set of controls, and each set exists twice:
// races show one copy, and in the settings, the player moves the buttons of the other copy. A copy is missing
// while its screen doesn't exist.
class OVInputManager final : public Singleton<OVInputManager> {
public:
    OVInputType CurrentInputType = OVInputType::JOYSTICK;  // until the player's options are applied
    float ButtonSizeScale = 1;  // enlarges all buttons, in addition to the scale of each

    // The parents of the controls: `Hud` in races, `Config` in the settings. Both have a child for each
    // layout, which has the layout's name and contains its controls.
    Ref<GameObject> Hud, Config;

    bool IsAutoRunning() const { return Orvanta::IsAutoRunning(CurrentInputType); }
    bool IsJoystick() const;
    bool IsTouch() const { return CurrentInputType == OVInputType::TOUCH; }
    bool IsShown() const { return _isShown && _isInUse; }
    bool HasChosenInputType() const;  // also true if the player closed the question without an answer

    // These functions return null or an empty widget if the control doesn't exist. Those with "Config" in
    // their name look for it in the settings, the others in races.
    Widget GetInputUISet(OVInputType layout) const;
    Widget GetInputUIConfigSet(OVInputType layout) const;
    Widget GetButtonTransform(InGameButtons button) const;  // the button in the set that races show
    Widget GetConfigButtonTransform(InGameButtons button) const;
    std::vector<Widget> ShownButtons() const;
    TouchAutoHideJoystick* GetJoystick() const;
    TouchAutoHideFourWayStick* GetAutorunJoystick() const;
    OVTouchSwipeInput* GetTouchSwipe() const;
    OVDirectionButton* GetDirectionButton() const;

    void PlaceButtonsOfAllLayouts();        // call it when Hud or Config has changed
    void SetInputType(OVInputType layout);  // also saves the choice
    void SaveChosenInputType();
    bool AreControlsLearned() const;  // the player has finished the tutorial's race
    void StoreControlsAsLearned();
    void SetUsesTouchScreen(bool usesTouchScreen);  // false shows the names of keys instead of buttons
    void ShowInput();
    void HideInput();
    void RefreshInput();  // restores the saved layout
    void ResetInput();    // restores the default button positions of the current layout
    void Save();          // saves the button positions that the player has set in the settings

    void SetInUse(bool inUse);  // false hides the controls while the player moves the buttons
    void SetButtonSizeScale(float scale);
    void SetButtonPosition(InGameButtons button, Vector2 position);
    void SetButtonScale(InGameButtons button, float scale);
    Vector2 FetchButtonPosition(InGameButtons button) const;
    float FetchButtonScale(InGameButtons button) const;
    float FetchButtonSizeScale() const;

    static std::string GetButtonKey(OVInputType layout, InGameButtons button);
    static std::string GetButtonKey(OVInputType layout, InGameButtons button, ButtonPositionAxis axis);

private:
    void UpdateVisibleSets() const;
    void PlaceButtonsOfCurrentLayout();

    bool _isShown = false;          // set by ShowInput and HideInput
    bool _isInUse = true;           // set by SetInUse
    bool _usesTouchScreen = false;  // the player touches the screen instead of using keys or a gamepad
};

}  // namespace Orvanta
