#pragma once

#include "screens/ClickEvent.h"
#include "screens/Pointer.h"
#include "tutorial/ui/HighlightTouch.h"
#include "tutorial/ui/ITutorialUI.h"
#include "tutorial/ui/JoystickKnobGuide.h"

namespace Orvanta {

// Highlights an element on the screen. All other elements are dimmed and can't be touched until the player
// has used the highlighted one. In the lobby, the tutorial ends if the player touches the dimmed area or
// another screen opens.
class HighlightMaskUI final : public ITutorialUI<IHighlightUIData>,
                              public HandlesClick,
                              Listeners<ClickEvent, UIDepthChangeEvent> {
public:
    void Initialize(UIControlCommand<IHighlightUIData>& command) override;
    void ExecuteUI() override;
    // Returns whether another screen is above this one and gets the player's presses.
    bool IsCovered() const { return _isCovered; }

private:
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override;
    void OnUpdate() override;
    void OnLateUpdate() override;
    void OnEvent(const ClickEvent& click) override;
    void OnEvent(const UIDepthChangeEvent& change) override;
    bool HandleBackKey() override;
    void OnPointerClick(const Pointer& pointer) override;

    bool HasJustAppeared() const { return _visibleTime < _hurry; }
    void AttachHighlight(Widget element);
    void DetachHighlight();
    void SubscribeDetachEvent();
    void WatchJoystick();
    void ContinueWithoutElement();
    Task<> FinishInNextFrame();
    void PlaceEffect() const;

    // A list that contains the element, and its scroll directions before the highlight locked them.
    struct ScrollRectDirectionData {
        ScrollView ScrollRect;
        ScrollMovement PreviousMovement;
    };

    Widget _highlightedUIElement;
    std::vector<ScrollRectDirectionData> _scrollDirectionData;
    Ref<HighlightTouch> _touchObserver;
    Ref<TouchAutoHideJoystick> _joystick;
    Ref<JoystickKnobGuide> _joystickGuide;
    bool _hasUsedElement = false;  // true if the player has used the highlighted element
    bool _haveScreensChanged = false, _isCovered = false;
    int _initialScreenCount = 0;
    double _visibleTime = 0;  // seconds

    Widget _dimImage, _effectTransform;
    BIND(_dimImage, _effectTransform)
    // Touches of the dimmed area are ignored for this many seconds after the highlight has appeared, because
    // the player may have meant what was there before.
    double _hurry = 0.4;
    TEMPLATE_FIELDS(_hurry)
};

}  // namespace Orvanta
