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
    return screens.CountUIList() - int(screens.IsOpenedUI<CommonLoadingUI>());  // which closes by itself
}

// In the lobby, keys and gamepad can move the focus to the highlighted element, which "inMenu" allows. In a
// race, they control the runner.
void HighlightMaskUI::Initialize(UIControlCommand<IHighlightUIData>& command) {
    ITutorialUI::Initialize(command);
    Self().SetSetting("inMenu", !GameSceneManager::IsGameScene());
    _visibleTime = 0;
    _isUsed = _haveScreensChanged = false;
    _initialScreenCount = CountOpenScreens();
    const TutorialInvoker* invoker = TutorialInvoker::Instance();
    const TutorialScenario* lesson = invoker ? invoker->CurrentScenario() : nullptr;
    Self().SetSetting("isSurprise", !GameSceneManager::IsGameScene() && lesson && lesson->IsInFirstSet());
    UpdateIsNew();
}

void HighlightMaskUI::UpdateIsNew() const {
    Self().SetSetting("isNew", IsNew());
}

void HighlightMaskUI::ExecuteUI() {
    DetachHighlight();
    const Widget element = Parameter().GetUIElement();
    if (!element.Active()) {
        DebugPrint::LogWarning("HighlightMaskUI", "UIElement is null");
        return ContinueWithoutElement();
    }
    AttachHighlight(element);
    _dimImage.SetSetting("dimmed", Parameter().UseDim());
    if (Parameter().HighlightEndType() == HighlightEndType::Immediately)
        OnFinish();
    else
        SubscribeDetachEvent();
}

void HighlightMaskUI::AttachHighlight(Widget element) {
    _highlightedUIElement = element;
    for (const GameObject* around = &element.Object(); around; around = around->Parent()) {
        const ScrollView list(*around);
        const ScrollMovement movement = list.Movement();
        if (!movement.Horizontal && !movement.Vertical) continue;
        _scrollDirectionData.push_back({list, movement});
        list.SetMovement({.Horizontal = false, .Vertical = false});
    }
    if (!_isCovered) element.Lift();
}

void HighlightMaskUI::DetachHighlight() {
    if (_joystickGuide) _joystickGuide->Destroy();
    _joystickGuide = nullptr;
    _joystick = nullptr;
    if (_touch) _touch->Destroy();
    _touch = nullptr;
    _highlightedUIElement.Lower();
    for (const ScrollRectDirectionData& list : _scrollDirectionData)
        list.ScrollRect.SetMovement(list.Previous);
    _scrollDirectionData.clear();
    _highlightedUIElement = {};
}

void HighlightMaskUI::SubscribeDetachEvent() {
    _joystick = _highlightedUIElement.Object().GetInChildren<TouchAutoHideJoystick>();
    const bool isControl =
        _highlightedUIElement.Object().Get<ScreenButton>();  // its command listens to the control
    if (_joystick || isControl) return;
    _touch = &_highlightedUIElement.Object().Add<HighlightTouch>();
    const bool isHeldDown = GameSceneManager::IsGameScene();  // during a race, a press counts
    (isHeldDown ? _touch->Pressed : _touch->Touched).Add([this] { _isUsed = true; });
}

// Ignores clicks beside the highlighted element, which are possible during a race.
void HighlightMaskUI::OnEvent(const ClickEvent& click) {
    _isUsed |= click.On && _highlightedUIElement && click.On->IsInside(_highlightedUIElement.Object());
}

// Called when another screen opens or closes. In the lobby, this interrupts the tutorial. In a race, the
// highlight waits until it is on top again.
void HighlightMaskUI::OnEvent(const UIDepthChangeEvent& change) {
    _haveScreensChanged |= CountOpenScreens() != _initialScreenCount;
    _isCovered = GameSceneManager::IsGameScene() && change.CurrentUI != this;
    _isCovered ? _highlightedUIElement.Lower() : _highlightedUIElement.Lift();
}

// Only a push to the right counts, since races go there. Until then, the guide is shown whenever the player
// releases the joystick.
void HighlightMaskUI::WatchJoystick() {
    constexpr float minPush = 0.8f;
    const Vector2 pushed = _joystick->RawValue();
    _isUsed |= pushed.x >= minPush;
    if (pushed == Vector2() && !_joystickGuide)
        _joystickGuide = &JoystickKnobGuide::SetTutorialGuide(*_joystick);
    if (pushed != Vector2() && _joystickGuide) {
        _joystickGuide->Destroy();
        _joystickGuide = nullptr;
    }
}

// Completes the command in OnUpdate instead of in the callback of the click, so that the highlighted element
// handles the click first.
void HighlightMaskUI::OnUpdate() {
    if (!IsShown() || IsFinished()) return;
    // A long frame counts less, because the player couldn't see the highlight meanwhile.
    constexpr float maxCountedFrameTime = 0.05f;
    _visibleTime += std::min(Time().UnscaledDelta(), maxCountedFrameTime);
    UpdateIsNew();
    if (_joystick) WatchJoystick();
    if (_isUsed)
        OnFinish();
    else if (_haveScreensChanged && !GameSceneManager::IsGameScene())
        InterruptTutorial();
    else if (!_highlightedUIElement.Active())  // a switch to a gamepad, for example, can replace the element
        Parameter().GetUIElement().Active() ? ExecuteUI() : ContinueWithoutElement();
}

// Called when the element isn't visible. Players with a keyboard, for example, have no buttons on the screen.
// In a race, the tutorial continues with the next command. In the lobby, it ends.
void HighlightMaskUI::ContinueWithoutElement() {
    GameSceneManager::IsGameScene() ? OnFinish() : CancelTutorial();
}

void HighlightMaskUI::OnPointerClick(const Pointer& /*pointer*/) {
    if (!GameSceneManager::IsGameScene() && !IsNew()) CancelTutorial();
}

// In a race, the back key opens the pause menu. The highlight stays below that, and continues when the menu
// closes.
bool HighlightMaskUI::HandleBackKey() {
    return GameSceneManager::IsGameScene() && UIManager::Instance().OpenUI<PauseUI>();
}

void HighlightMaskUI::OnLateUpdate() {
    if (IsShown()) PlaceEffect();
}

void HighlightMaskUI::PlaceEffect() const {
    const HighlightEffectData effect = Parameter().GetHighlightEffectData();
    const Widget& around = _joystick ? _joystick->Base() : _highlightedUIElement;
    _effectTransform.SetActive(bool(around));
    _effectTransform.SetSize(around.Size());
    _effectTransform.SetScreenPoint(around.Middle() + effect.EffectRelativePosition);
    _effectTransform.SetSetting("grown", effect.EffectScale / 100);
    _effectTransform.SetSetting("period", effect.FlickerInterval);
}

// If the highlight is closed during a race, the tutorial continues with the next command.
void HighlightMaskUI::OnDisabled() {
    Self().SetSetting("isSurprise", false);
    StopListening();
    DetachHighlight();
    if (GameSceneManager::IsGameScene())
        FinishInNextFrame();
    else
        ITutorialUI::OnDisabled();
}

// Waits for the next frame, because the next command may open this view again.
Task<> HighlightMaskUI::FinishInNextFrame() {
    co_await NextFrame();
    if (Alive()) OnFinish();
}

}  // namespace Orvanta
