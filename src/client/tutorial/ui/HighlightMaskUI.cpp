#include "tutorial/ui/HighlightMaskUI.h"

#include <algorithm>

#include "core/Clock.h"
#include "foundations/DebugPrint.h"
#include "objects/GameObject.h"
#include "presentation/popups/CommonLoadingUI.h"
#include "scenes/GameSceneManager.h"
#include "screens/touch/ScreenButton.h"
#include "tasks/Waits.h"

namespace Orvanta {

REGISTER_COMPONENT(HighlightMaskUI)

static int CountOpenScreens() {
    const UIManager& screens = UIManager::Instance();
    // The loading screen doesn't count, because it closes by itself.
    const bool isLoading = screens.IsOpenedUI<CommonLoadingUI>();
    return screens.CountUIList() - (isLoading ? 1 : 0);
}

void HighlightMaskUI::Initialize(UIControlCommand<IHighlightUIData>& command) {
    ITutorialUI::Initialize(command);
    // In the lobby, keys and gamepad can move the focus to the highlighted element, as in a menu. In a race,
    // they control the runner.
    const bool isInLobby = !GameSceneManager::IsGameScene();
    Self().SetSetting("inMenu", isInLobby);
    _visibleTime = 0;
    _hasUsedElement = _haveScreensChanged = false;
    _initialScreenCount = CountOpenScreens();

    // The player doesn't expect the first highlight of a tutorial in the lobby, and may be about to press
    // something else. So while `isUnexpected` and `hasJustAppeared` are both true, presses go
    // through to the screen below.
    const TutorialInvoker* invoker = TutorialInvoker::Instance();
    const TutorialScenario* tutorial = invoker ? invoker->CurrentScenario() : nullptr;
    const bool hasTutorialJustStarted = tutorial && tutorial->IsInFirstSet();
    Self().SetSetting("isUnexpected", isInLobby && hasTutorialJustStarted);
    Self().SetSetting("hasJustAppeared", HasJustAppeared());
}

void HighlightMaskUI::ExecuteUI() {
    DetachHighlight();
    const Widget element = Parameter().GetUIElement();
    if (!element.Active()) {  // the element doesn't exist, or it isn't visible now
        DebugPrint::LogWarning("HighlightMaskUI", "UIElement is null");
        return ContinueWithoutElement();
    }
    AttachHighlight(element);
    _dimImage.SetSetting("dimmed", Parameter().UseDim());
    if (Parameter().HighlightEndType() == HighlightEndType::Immediately)
        OnFinish();
    else
        SubscribeDetachEvent();  // the highlight then stays until the player has used the element
}

// Lifts the element above the dimmed area, and locks the lists that contain it, so that it can't scroll away.
void HighlightMaskUI::AttachHighlight(Widget element) {
    _highlightedUIElement = element;
    for (const GameObject* object = &element.Object(); object; object = object->Parent()) {
        const ScrollView list(*object);  // if the object isn't a list, SetMovement does nothing
        _scrollDirectionData.push_back({list, list.Movement()});
        list.SetMovement({.Horizontal = false, .Vertical = false});
    }
    // While another screen covers this one, a lifted element would be above that screen.
    if (!_isCovered) element.Lift();
}

void HighlightMaskUI::DetachHighlight() {
    if (_joystickGuide) _joystickGuide->Destroy();
    _joystickGuide = nullptr;
    _joystick = nullptr;
    if (_touchObserver) _touchObserver->Destroy();
    _touchObserver = nullptr;
    _highlightedUIElement.UndoLift();  // no longer draws it above the dimmed area
    for (const ScrollRectDirectionData& lockedList : _scrollDirectionData)
        lockedList.ScrollRect.SetMovement(lockedList.PreviousMovement);
    _scrollDirectionData.clear();
    _highlightedUIElement = {};
}

// Starts to observe whether the player uses the element. When the player has used it, OnUpdate completes the
// command. Joysticks are observed by WatchJoystick instead, and the buttons that control the runner by
// HighlightControlCommand.
void HighlightMaskUI::SubscribeDetachEvent() {
    const GameObject& element = _highlightedUIElement.Object();
    _joystick = element.GetInChildren<TouchAutoHideJoystick>();
    const bool isControl = element.Get<ScreenButton>();
    if (_joystick || isControl) return;
    _touchObserver = &_highlightedUIElement.Object().Add<HighlightTouch>();
    // In a race, the element counts as used when it is pressed. Elsewhere, it must also be released.
    Callbacks<>& used = GameSceneManager::IsGameScene() ? _touchObserver->Pressed : _touchObserver->Clicked;
    used.Add([this] { _hasUsedElement = true; });
}

// Ignores clicks on other elements, for example in the pause menu, which can cover the highlight during a
// race.
void HighlightMaskUI::OnEvent(const ClickEvent& click) {
    const bool isOnElement =
        click.On && _highlightedUIElement && click.On->IsInside(_highlightedUIElement.Object());
    if (isOnElement) _hasUsedElement = true;
}

// Called when another screen opens or closes. In the lobby, this interrupts the tutorial. In a race, the
// other screen covers the highlight until it closes.
void HighlightMaskUI::OnEvent(const UIDepthChangeEvent& change) {
    if (CountOpenScreens() != _initialScreenCount) _haveScreensChanged = true;
    _isCovered = GameSceneManager::IsGameScene() && change.CurrentUI != this;
    if (_isCovered)
        _highlightedUIElement.UndoLift();
    else
        _highlightedUIElement.Lift();
}

// Waits until the player pushes the joystick to the right, because races go there. While the joystick is
// released, its knob shows this movement.
void HighlightMaskUI::WatchJoystick() {
    constexpr float minPush = 0.8f;
    const Vector2 push = _joystick->RawValue();
    if (push.x >= minPush) _hasUsedElement = true;
    const bool isReleased = push == Vector2();
    if (isReleased && !_joystickGuide) _joystickGuide = &JoystickKnobGuide::SetTutorialGuide(*_joystick);
    if (!isReleased && _joystickGuide) {
        _joystickGuide->Destroy();
        _joystickGuide = nullptr;
    }
}

// Completes the command if the player has used the element. The callback of the click doesn't do that itself,
// because the element has to handle the click first.
void HighlightMaskUI::OnUpdate() {
    if (!IsShown() || IsFinished()) return;
    // The player can't see the highlight during a long frame, so only a part of this frame's time counts.
    constexpr float maxCountedFrameTime = 0.05f;
    _visibleTime += std::min(Time().UnscaledDelta(), maxCountedFrameTime);
    Self().SetSetting("hasJustAppeared", HasJustAppeared());
    if (_joystick) WatchJoystick();
    if (_hasUsedElement) return OnFinish();
    // In the lobby, the tutorial no longer fits after another screen has opened or closed.
    if (_haveScreensChanged && !GameSceneManager::IsGameScene()) return InterruptTutorial();
    if (_highlightedUIElement.Active()) return;
    // Another element may have replaced the highlighted one, for example after a switch to a gamepad.
    const bool hasReplacement = Parameter().GetUIElement().Active();
    if (hasReplacement)
        ExecuteUI();  // highlights the replacement
    else
        ContinueWithoutElement();
}

// Called when the element to highlight isn't visible. Players with a keyboard, for example, have no buttons
// on the screen. In a race, the tutorial continues with the next command. In the lobby, it ends.
void HighlightMaskUI::ContinueWithoutElement() {
    if (GameSceneManager::IsGameScene())
        OnFinish();
    else
        CancelTutorial();
}

// Called for clicks on the dimmed area.
void HighlightMaskUI::OnPointerClick(const Pointer& /*pointer*/) {
    if (!GameSceneManager::IsGameScene() && !HasJustAppeared()) CancelTutorial();
}

// In a race, the back key opens the pause menu. The highlight stays open below the menu, and continues when
// the menu closes.
bool HighlightMaskUI::HandleBackKey() {
    return GameSceneManager::IsGameScene() && UIManager::Instance().OpenUI<PauseUI>();
}

void HighlightMaskUI::OnLateUpdate() {
    if (IsShown()) PlaceEffect();
}

void HighlightMaskUI::PlaceEffect() const {
    const HighlightEffectData effect = Parameter().GetHighlightEffectData();
    const Widget& target = _joystick ? _joystick->Base() : _highlightedUIElement;
    _effectTransform.SetActive(bool(target));
    _effectTransform.SetSize(target.Size());
    _effectTransform.SetScreenPoint(target.Middle() + effect.EffectRelativePosition);
    _effectTransform.SetSetting("grown", effect.EffectScale / 100);
    _effectTransform.SetSetting("period", effect.FlickerInterval);
}

// If the highlight is closed during a race, the tutorial continues with the next command. In the lobby, the
// tutorial ends.
void HighlightMaskUI::OnDisabled() {
    Self().SetSetting("isUnexpected", false);
    StopListening();
    DetachHighlight();
    if (GameSceneManager::IsGameScene())
        FinishInNextFrame();
    else
        ITutorialUI::OnDisabled();
}

// Completes the command one frame after this view was closed. The next command may open the view again, which
// isn't possible while the view is closing.
Task<> HighlightMaskUI::FinishInNextFrame() {
    co_await NextFrame();
    if (Alive()) OnFinish();
}

}  // namespace Orvanta
