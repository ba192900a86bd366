#include "controls/OVInputManager.h"

#include "account/AuthManager.h"
#include "account/UserDataManager.h"
#include "controls/OVDirectionButton.h"
#include "controls/OVTouchSwipeInput.h"
#include "controls/TouchSticks.h"
#include "core/EnumNames.h"
#include "core/Text.h"
#include "hosted/Analytics.h"
#include "storage/Preferences.h"

namespace Orvanta {

namespace {

using enum OVInputType;

constexpr const char* KeySet = "KEYS";  // the set with the names of keys, which replaces all layouts
constexpr OVInputType Layouts[] = {SIX_BUTTONS, JOYSTICK_AUTORUN, JOYSTICK, TOUCH, DIRECTION_BUTTONS};
constexpr std::array Buttons = [] {
    using enum InGameButtons;
    return std::array{Jump, Slide, Wire, Skill1ButtonUI, Skill2ButtonUI, ItemButtonUI, ParryButtonUI};
}();

// The default place of a button in a layout. A button without a place isn't part of the layout, and its scale
// is 0.
struct Place {
    using enum InGameButtons;
    OVInputType Layout;
    InGameButtons Button;
    Vector2 Position;
    float Scale = 1;

    static const Place Defaults[];
};
const Place Place::Defaults[] = {
    {SIX_BUTTONS, Jump, {100, 420}},
    {SIX_BUTTONS, Slide, {100, 200}},
    {SIX_BUTTONS, Wire, {-100, 200}},
    {SIX_BUTTONS, Skill1ButtonUI, {-280, 310}},
    {SIX_BUTTONS, ItemButtonUI, {280, 310}},
    {SIX_BUTTONS, ParryButtonUI, {-100, 420}},
    {JOYSTICK_AUTORUN, Jump, {-152, 152}},
    {JOYSTICK_AUTORUN, Wire, {-360, 360}},
    {JOYSTICK_AUTORUN, Skill1ButtonUI, {-100, 420}},
    {JOYSTICK_AUTORUN, ItemButtonUI, {-485, 147}},
    {JOYSTICK_AUTORUN, ParryButtonUI, {-100, 420}},  // has another anchor, see ControlButtons.qml
    {JOYSTICK, Jump, {-210, 93}, 0.95f},
    {JOYSTICK, Wire, {40, 215}, 0.7f},
    {JOYSTICK, Skill1ButtonUI, {-147, 314}, 0.7f},
    {JOYSTICK, ItemButtonUI, {-357, 309}, 0.7f},
    {JOYSTICK, ParryButtonUI, {-420, 98}},
    {TOUCH, Wire, {-100, 200}},
    {TOUCH, Skill1ButtonUI, {-100, 420}},
    {TOUCH, ItemButtonUI, {-280, 310}},
    {DIRECTION_BUTTONS, Jump, {-210, 93}, 0.95f},
    {DIRECTION_BUTTONS, Wire, {40, 215}, 0.7f},
    {DIRECTION_BUTTONS, Skill1ButtonUI, {-147, 314}, 0.7f},
    {DIRECTION_BUTTONS, ItemButtonUI, {-357, 309}, 0.7f},
    {DIRECTION_BUTTONS, ParryButtonUI, {-420, 98}},
};

Place DefaultPlace(OVInputType layout, InGameButtons button) {
    for (const Place& place : Place::Defaults)
        if (place.Layout == layout && place.Button == button) return place;
    return {layout, button, {}, 0};
}

Widget Find(GameObject* in, std::string_view path) {
    const GameObject* found = in ? in->Find(path) : nullptr;
    return found ? Widget(*found) : Widget();
}

Widget FindButton(const Widget& set, InGameButtons button) {
    return set ? Find(&set.Object(), Format("ActiveSkillUI/SkillButtons/{0}", EnumName(button))) : Widget();
}

template <class T>
T* FindIn(const Widget& set) {
    return set ? set.Object().GetInChildren<T>(Inactive::Include) : nullptr;
}

}  // namespace

bool OVInputManager::IsJoystick() const {
    return CurrentInputType == JOYSTICK || CurrentInputType == JOYSTICK_AUTORUN;
}

bool OVInputManager::IsChosen() const {
    return Preferences().Has("InputType");
}
void OVInputManager::SetChosen() {
    Preferences().Set("InputType", int32_t(CurrentInputType));
}
bool OVInputManager::IsLearned() const {
    return Preferences().Has("ControlsLearned");
}
void OVInputManager::SetLearned() {
    Preferences().Set("ControlsLearned", true);
}

// ---------------------------------------------------------------------------------------- look-ups

Widget OVInputManager::GetInputUISet(OVInputType layout) const {
    return Find(Hud.Get(), EnumName(layout));
}
Widget OVInputManager::GetInputUIConfigSet(OVInputType layout) const {
    return Find(Config.Get(), EnumName(layout));
}
Widget OVInputManager::GetButtonTransform(InGameButtons button) const {
    return FindButton(_isTouched ? GetInputUISet(CurrentInputType) : Find(Hud.Get(), KeySet), button);
}
Widget OVInputManager::GetConfigButtonTransform(InGameButtons button) const {
    return FindButton(GetInputUIConfigSet(CurrentInputType), button);
}

std::vector<Widget> OVInputManager::ShownButtons() const {
    std::vector<Widget> shown;
    for (const InGameButtons button : Buttons)
        if (const Widget each = GetButtonTransform(button); each.Active()) shown.push_back(each);
    const OVDirectionButton* arrows = GetDirectionButton();
    if (arrows && arrows->Object().Active()) shown.emplace_back(arrows->Object());
    return shown;
}

TouchAutoHideJoystick* OVInputManager::GetJoystick() const {
    return FindIn<TouchAutoHideJoystick>(GetInputUISet(JOYSTICK));
}
TouchAutoHideFourWayStick* OVInputManager::GetAutorunJoystick() const {
    return FindIn<TouchAutoHideFourWayStick>(GetInputUISet(JOYSTICK_AUTORUN));
}
OVTouchSwipeInput* OVInputManager::GetTouchSwipe() const {
    return FindIn<OVTouchSwipeInput>(GetInputUISet(TOUCH));
}
OVDirectionButton* OVInputManager::GetDirectionButton() const {
    return FindIn<OVDirectionButton>(GetInputUISet(DIRECTION_BUTTONS));
}

// ----------------------------------------------------------------------------------------- layouts

void OVInputManager::SetInputType(OVInputType layout) {
    CurrentInputType = layout;
    UserDataManager& user = UserDataManager::Instance();
    const bool isNew = std::exchange(user.GameOptionSaveData.InputType, layout) != layout;
    if (isNew && AuthManager::Instance().IsSignedIn())
        Analytics::LogEvent("ov_input_type", {{"type", EnumName(layout)}});
    user.SaveGameOptions();
    ShowSets();
}

void OVInputManager::SetTouched(bool touched) {
    if (_isTouched == touched) return;
    _isTouched = touched;
    ShowSets();
}

void OVInputManager::ShowInput() {
    _isShown = true;
    ShowSets();
}

void OVInputManager::HideInput() {
    _isShown = false;
    ShowSets();
}

void OVInputManager::SetInUse(bool inUse) {
    _isInUse = inUse;
    ShowSets();
}

void OVInputManager::ShowSets() const {
    for (const OVInputType each : Layouts) {
        const bool isChosen = each == CurrentInputType;
        GetInputUISet(each).SetActive(IsShown() && _isTouched && isChosen);
        GetInputUIConfigSet(each).SetActive(isChosen);
    }
    Find(Hud.Get(), KeySet).SetActive(IsShown() && !_isTouched);
}

void OVInputManager::LayOut() {
    ButtonSizeScale = FetchButtonSizeScale();
    for (const OVInputType each : Layouts) {
        CurrentInputType = each;
        PlaceButtons();
    }
    RefreshInput();
}

void OVInputManager::RefreshInput() {
    SetInputType(UserDataManager::Instance().GameOptionSaveData.InputType);
    PlaceButtons();
}

void OVInputManager::PlaceButtons() {
    for (const InGameButtons button : Buttons) {
        SetButtonPosition(button, FetchButtonPosition(button));
        SetButtonScale(button, FetchButtonScale(button));
    }
}

void OVInputManager::ResetInput() {
    for (const InGameButtons button : Buttons) {
        const Place place = DefaultPlace(CurrentInputType, button);
        SetButtonPosition(button, place.Position);
        SetButtonScale(button, place.Scale);
    }
}

void OVInputManager::Save() {
    for (const InGameButtons button : Buttons) {
        const Widget moved = GetConfigButtonTransform(button);
        if (!moved) continue;
        const Vector2 position = moved.Position();
        Preferences().Set(GetButtonKey(CurrentInputType, button, ButtonPositionAxis::X), position.x);
        Preferences().Set(GetButtonKey(CurrentInputType, button, ButtonPositionAxis::Y), position.y);
        Preferences().Set(GetButtonKey(CurrentInputType, button), moved.Scale());
    }
    Preferences().Set("ButtonSizeScale", ButtonSizeScale);
    SetChosen();
}

// ----------------------------------------------------------------------------------------- buttons

void OVInputManager::SetButtonSizeScale(float scale) {
    ButtonSizeScale = scale;
    for (const InGameButtons button : Buttons) SetButtonScale(button, FetchButtonScale(button));
}

void OVInputManager::SetButtonPosition(InGameButtons button, Vector2 position) {
    FindButton(GetInputUISet(CurrentInputType), button).SetPosition(position);
    GetConfigButtonTransform(button).SetPosition(position);
}

void OVInputManager::SetButtonScale(InGameButtons button, float scale) {
    FindButton(GetInputUISet(CurrentInputType), button).SetScale(scale * ButtonSizeScale);
    GetConfigButtonTransform(button).SetScale(scale * ButtonSizeScale);
}

Vector2 OVInputManager::FetchButtonPosition(InGameButtons button) const {
    const Vector2 first = DefaultPlace(CurrentInputType, button).Position;
    return {Preferences().Get(GetButtonKey(CurrentInputType, button, ButtonPositionAxis::X), first.x),
        Preferences().Get(GetButtonKey(CurrentInputType, button, ButtonPositionAxis::Y), first.y)};
}

float OVInputManager::FetchButtonScale(InGameButtons button) const {
    return DefaultPlace(CurrentInputType, button).Scale;
}

float OVInputManager::FetchButtonSizeScale() const {
    return Preferences().Get("ButtonSizeScale", 1.f);
}

std::string OVInputManager::GetButtonKey(OVInputType layout, InGameButtons button) {
    return Format("{0}{1}", EnumName(layout), EnumName(button));
}
std::string OVInputManager::GetButtonKey(OVInputType layout, InGameButtons button, ButtonPositionAxis axis) {
    return GetButtonKey(layout, button) + std::string(EnumName(axis));
}

}  // namespace Orvanta
