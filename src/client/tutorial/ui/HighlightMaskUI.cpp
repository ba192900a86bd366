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

static int OpenScreens() {
    const UIManager& screens = UIManager::Instance();
    return screens.CountUIList() -
           int(screens.IsOpenedUI<CommonLoadingUI>());  // which is only a moment's wait
}

// Keys and gamepad are led to it, but those who run need them for that.
void HighlightMaskUI::Initialize(UIControlCommand<IHighlightUIData>& command) {
    ITutorialUI::Initialize(command);
    Self().SetSetting("inMenu", !GameSceneManager::IsGameScene());
    _seenFor = 0;
    _isUsed = _isDisturbed = false;
    _screensAround = OpenScreens();
    const TutorialInvoker* invoker = TutorialInvoker::Instance();
    const TutorialScenario* lesson = invoker ? invoker->CurrentScenario() : nullptr;
    Self().SetSetting("isSurprise", !GameSceneManager::IsGameScene() && lesson && lesson->IsInFirstSet());
    TellWhetherNew();
}

void HighlightMaskUI::TellWhetherNew() const {
    Self().SetSetting("isNew", IsNew());
}

void HighlightMaskUI::ExecuteUI() {
    DetachHighlight();
    const Widget element = Parameter().GetUIElement();
    if (!element.Active()) {
        DebugPrint::LogWarning("HighlightMaskUI", "UIElement is null");
        return GoOnWithout();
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
        _highlightedUIElement.Object().Get<ScreenButton>();  // which its command listens to
    if (_joystick || isControl) return;
    _touch = &_highlightedUIElement.Object().Add<HighlightTouch>();
    const bool isHeldDown = GameSceneManager::IsGameScene();  // during a run
    (isHeldDown ? _touch->Pressed : _touch->Touched).Add([this] { _isUsed = true; });
}

// Whatever else is pressed in a race, this one hasn't been used.
void HighlightMaskUI::OnEvent(const ClickEvent& click) {
    _isUsed |= click.On && _highlightedUIElement && click.On->IsInside(_highlightedUIElement.Object());
}

// In the lobby that ends the tutorial, in a race it waits.
void HighlightMaskUI::OnEvent(const UIDepthChangeEvent& change) {
    _isDisturbed |= OpenScreens() != _screensAround;
    _isCovered = GameSceneManager::IsGameScene() && change.CurrentUI != this;
    _isCovered ? _highlightedUIElement.Lower() : _highlightedUIElement.Lift();
}

// Only a push to the right counts: races go there. Until then it is shown whenever the stick is let go.
void HighlightMaskUI::WatchJoystick() {
    constexpr float farEnough = 0.8f;
    const Vector2 pushed = _joystick->RawValue();
    _isUsed |= pushed.x >= farEnough;
    if (pushed == Vector2() && !_joystickGuide)
        _joystickGuide = &JoystickKnobGuide::SetTutorialGuide(*_joystick);
    if (pushed != Vector2() && _joystickGuide) {
        _joystickGuide->Destroy();
        _joystickGuide = nullptr;
    }
}

// It goes on after the thing itself has answered.
void HighlightMaskUI::OnUpdate() {
    if (!IsShown() || IsFinished()) return;
    constexpr float longestLook = 0.05f;  // while a frame takes long, nobody sees what has opened
    _seenFor += std::min(Time().UnscaledDelta(), longestLook);
    TellWhetherNew();
    if (_joystick) WatchJoystick();
    if (_isUsed)
        OnFinish();
    else if (_isDisturbed && !GameSceneManager::IsGameScene())
        Interrupt();
    else if (!_highlightedUIElement.Active())  // the player may have taken up a gamepad: it is elsewhere now
        Parameter().GetUIElement().Active() ? ExecuteUI() : GoOnWithout();
}

// A race teaches more than this one thing, and who plays with keys has no buttons on the screen.
void HighlightMaskUI::GoOnWithout() {
    GameSceneManager::IsGameScene() ? OnFinish() : Leave();
}

void HighlightMaskUI::OnPointerClick(const Pointer& /*pointer*/) {
    if (!GameSceneManager::IsGameScene() && !IsNew()) Leave();
}

// Who wants the menu of a race isn't through with the lesson, which goes on when that closes.
bool HighlightMaskUI::LeadsBack() {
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

// Who closes it in a race has seen it: the lessons go on.
void HighlightMaskUI::OnDisabled() {
    Self().SetSetting("isSurprise", false);
    StopListening();
    DetachHighlight();
    if (GameSceneManager::IsGameScene())
        FinishSoon();
    else
        ITutorialUI::OnDisabled();
}

// What follows may need this view again.
Task<> HighlightMaskUI::FinishSoon() {
    co_await NextFrame();
    if (Alive()) OnFinish();
}

}  // namespace Orvanta
