/*
 * Decides which set of controls is on the screen and where its buttons are. Each layout has a set
 * under Hud, for the race, and one under Config, for the settings; positions and scales are
 * written to both. CurrentInputType selects the sets that most methods here work on, so it has to
 * be assigned before they are called. The player's layout comes from GameOptionSaveData, while
 * button positions, the overall size and the mark that a layout was chosen are in Preferences.
 */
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
// The names of these values are also the names of the sets in the object tree and the beginnings
// of keys in Preferences, so renaming a value breaks the look-ups and loses saved positions.
constexpr OVInputType Layouts[] = {SIX_BUTTONS, JOYSTICK_AUTORUN, JOYSTICK, TOUCH, DIRECTION_BUTTONS};
constexpr std::array Buttons = [] {
    using enum InGameButtons;
    return std::array{Jump, Slide, Wire, Skill1ButtonUI, Skill2ButtonUI, ItemButtonUI, ParryButtonUI};
}();

// The default position and scale of a button in a layout. Buttons that `Defaults` doesn't list aren't part of
// the layout.
struct ButtonPlacement {
    using enum InGameButtons;
    OVInputType Layout;
    InGameButtons Button;
    Vector2 Position;
    float Scale = 1;

    static const ButtonPlacement Defaults[];
};
// Skill2ButtonUI has no entry, so it gets the scale 0 in every layout. Slide is only in
// SIX_BUTTONS, and TOUCH has neither Jump nor Slide.
const ButtonPlacement ButtonPlacement::Defaults[] = {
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

// If the button isn't part of the layout, the returned scale is 0, which hides the button.
ButtonPlacement DefaultPlacement(OVInputType layout, InGameButtons button) {
    for (const ButtonPlacement& placement : ButtonPlacement::Defaults)
        if (placement.Layout == layout && placement.Button == button) return placement;
    return {.Layout = layout, .Button = button, .Position = {}, .Scale = 0};
}

// Gives an empty Widget if the parent is missing or has nothing at the path. UpdateVisibleSets
// calls SetActive on the result without a check, so an empty Widget must accept that.
Widget FindWidget(GameObject* parent, std::string_view path) {
    const GameObject* found = parent ? parent->Find(path) : nullptr;
    return found ? Widget(*found) : Widget();
}

// Jump, for example, is at "ActiveSkillUI/SkillButtons/Jump" in its set. An empty set has no
// object to search, hence the check.
Widget FindButton(const Widget& set, InGameButtons button) {
    if (!set) return {};
    return FindWidget(&set.Object(), Format("ActiveSkillUI/SkillButtons/{0}", EnumName(button)));
}

// Also searches inactive objects, because the sets of all layouts but the current one are
// inactive.
template <class T>
T* FindComponent(const Widget& set) {
    return set ? set.Object().GetInChildren<T>(Inactive::Include) : nullptr;
}

}  // namespace

bool OVInputManager::IsJoystick() const {
    return CurrentInputType == JOYSTICK || CurrentInputType == JOYSTICK_AUTORUN;
}

// Only the presence of the key counts here. RefreshInput takes the layout itself from
// GameOptionSaveData.
bool OVInputManager::HasChosenInputType() const {
    return Preferences().Has("InputType");
}
void OVInputManager::SaveChosenInputType() {
    Preferences().Set("InputType", int32_t(CurrentInputType));
}
bool OVInputManager::AreControlsLearned() const {
    return Preferences().Has("ControlsLearned");
}
void OVInputManager::StoreControlsAsLearned() {
    Preferences().Set("ControlsLearned", true);
}

// ---------------------------------------------------------------------------------------- look-ups

Widget OVInputManager::GetInputUISet(OVInputType layout) const {
    return FindWidget(Hud.Get(), EnumName(layout));
}
Widget OVInputManager::GetInputUIConfigSet(OVInputType layout) const {
    return FindWidget(Config.Get(), EnumName(layout));
}
// While the player uses keys, the result is in the KEYS set, whatever the layout is. Code that
// must reach the touch button itself goes through GetInputUISet, as SetButtonPosition does.
Widget OVInputManager::GetButtonTransform(InGameButtons button) const {
    const Widget set = _usesTouchScreen ? GetInputUISet(CurrentInputType) : FindWidget(Hud.Get(), KeySet);
    return FindButton(set, button);
}
Widget OVInputManager::GetConfigButtonTransform(InGameButtons button) const {
    return FindButton(GetInputUIConfigSet(CurrentInputType), button);
}

std::vector<Widget> OVInputManager::ShownButtons() const {
    std::vector<Widget> shown;
    for (const InGameButtons button : Buttons)
        if (const Widget widget = GetButtonTransform(button); widget.Active()) shown.push_back(widget);
    // The arrows aren't among Buttons. They are found in a hidden set too, so they only count
    // while active.
    const OVDirectionButton* arrows = GetDirectionButton();
    if (arrows && arrows->Object().Active()) shown.emplace_back(arrows->Object());
    return shown;
}

TouchAutoHideJoystick* OVInputManager::GetJoystick() const {
    return FindComponent<TouchAutoHideJoystick>(GetInputUISet(JOYSTICK));
}
TouchAutoHideFourWayStick* OVInputManager::GetAutorunJoystick() const {
    return FindComponent<TouchAutoHideFourWayStick>(GetInputUISet(JOYSTICK_AUTORUN));
}
OVTouchSwipeInput* OVInputManager::GetTouchSwipe() const {
    return FindComponent<OVTouchSwipeInput>(GetInputUISet(TOUCH));
}
OVDirectionButton* OVInputManager::GetDirectionButton() const {
    return FindComponent<OVDirectionButton>(GetInputUISet(DIRECTION_BUTTONS));
}

// ----------------------------------------------------------------------------------------- layouts

void OVInputManager::SetInputType(OVInputType layout) {
    CurrentInputType = layout;
    UserDataManager& user = UserDataManager::Instance();
    // A reference, so the assignment below changes the saved options. The comparison has to come
    // before it, or a change would never be logged.
    OVInputType& savedLayout = user.GameOptionSaveData.InputType;
    if (savedLayout != layout && AuthManager::Instance().IsSignedIn())
        Analytics::LogEvent("ov_input_type", {{"type", EnumName(layout)}});
    savedLayout = layout;
    user.SaveGameOptions();
    UpdateVisibleSets();
}

void OVInputManager::SetUsesTouchScreen(bool usesTouchScreen) {
    // ControlButtons calls this from its OnUpdate, so the look-ups of all sets only run when the
    // device changes.
    if (_usesTouchScreen == usesTouchScreen) return;
    _usesTouchScreen = usesTouchScreen;
    UpdateVisibleSets();
}

void OVInputManager::ShowInput() {
    _isShown = true;
    UpdateVisibleSets();
}

void OVInputManager::HideInput() {
    _isShown = false;
    UpdateVisibleSets();
}

void OVInputManager::SetInUse(bool inUse) {
    _isInUse = inUse;
    UpdateVisibleSets();
}

void OVInputManager::UpdateVisibleSets() const {
    for (const OVInputType layout : Layouts) {
        const bool isCurrent = layout == CurrentInputType;
        GetInputUISet(layout).SetActive(IsShown() && _usesTouchScreen && isCurrent);
        // The settings show the current layout even while the controls of the race are hidden or
        // the player uses keys.
        GetInputUIConfigSet(layout).SetActive(isCurrent);
    }
    FindWidget(Hud.Get(), KeySet).SetActive(IsShown() && !_usesTouchScreen);
}

void OVInputManager::PlaceButtonsOfAllLayouts() {
    // Has to be loaded first, because SetButtonScale multiplies by it.
    ButtonSizeScale = FetchButtonSizeScale();
    for (const OVInputType layout : Layouts) {
        // Assigned directly, because SetInputType would save each of these layouts as the player's
        // choice.
        CurrentInputType = layout;
        PlaceButtonsOfCurrentLayout();
    }
    RefreshInput();  // returns to the player's layout
}

// Applies the saved layout and positions again, which discards moves that weren't saved.
// SetInputType gets the value that is already saved, so it logs no event.
void OVInputManager::RefreshInput() {
    SetInputType(UserDataManager::Instance().GameOptionSaveData.InputType);
    PlaceButtonsOfCurrentLayout();
}

void OVInputManager::PlaceButtonsOfCurrentLayout() {
    for (const InGameButtons button : Buttons) {
        SetButtonPosition(button, FetchButtonPosition(button));
        SetButtonScale(button, FetchButtonScale(button));
    }
}

// Returns only the current layout to its default places. Preferences keep the old positions until
// Save is called, and ButtonSizeScale stays as it is.
void OVInputManager::ResetInput() {
    for (const InGameButtons button : Buttons) {
        const ButtonPlacement placement = DefaultPlacement(CurrentInputType, button);
        SetButtonPosition(button, placement.Position);
        SetButtonScale(button, placement.Scale);
    }
}

void OVInputManager::Save() {
    for (const InGameButtons button : Buttons) {
        const Widget buttonInSettings = GetConfigButtonTransform(button);
        if (!buttonInSettings) continue;  // isn't part of the layout
        const std::string xKey = GetButtonKey(CurrentInputType, button, ButtonPositionAxis::X);
        const std::string yKey = GetButtonKey(CurrentInputType, button, ButtonPositionAxis::Y);
        const std::string scaleKey = GetButtonKey(CurrentInputType, button);
        Preferences().Set(xKey, buttonInSettings.Position().x);
        Preferences().Set(yKey, buttonInSettings.Position().y);
        Preferences().Set(scaleKey, buttonInSettings.Scale());
    }
    Preferences().Set("ButtonSizeScale", ButtonSizeScale);  // enlarges all buttons
    SaveChosenInputType();
}

// ----------------------------------------------------------------------------------------- buttons

void OVInputManager::SetButtonSizeScale(float scale) {
    // Assigned before the loop, since SetButtonScale reads it. Only Save stores it.
    ButtonSizeScale = scale;
    for (const InGameButtons button : Buttons) SetButtonScale(button, FetchButtonScale(button));
}

void OVInputManager::SetButtonPosition(InGameButtons button, Vector2 position) {
    FindButton(GetInputUISet(CurrentInputType), button).SetPosition(position);
    GetConfigButtonTransform(button).SetPosition(position);
}

// Wire has the scale 0.7 in JOYSTICK, so a ButtonSizeScale of 1.2 gives 0.84. A scale of 0 stays
// 0, which keeps buttons hidden that aren't part of the layout.
void OVInputManager::SetButtonScale(InGameButtons button, float scale) {
    FindButton(GetInputUISet(CurrentInputType), button).SetScale(scale * ButtonSizeScale);
    GetConfigButtonTransform(button).SetScale(scale * ButtonSizeScale);
}

// Each axis has its own key and falls back to the default of the layout while nothing is saved,
// such as {40, 215} for Wire in JOYSTICK.
Vector2 OVInputManager::FetchButtonPosition(InGameButtons button) const {
    const Vector2 defaultPosition = DefaultPlacement(CurrentInputType, button).Position;
    const std::string xKey = GetButtonKey(CurrentInputType, button, ButtonPositionAxis::X);
    const std::string yKey = GetButtonKey(CurrentInputType, button, ButtonPositionAxis::Y);
    return {Preferences().Get(xKey, defaultPosition.x), Preferences().Get(yKey, defaultPosition.y)};
}

float OVInputManager::FetchButtonScale(InGameButtons button) const {
    return DefaultPlacement(CurrentInputType, button).Scale;
}

float OVInputManager::FetchButtonSizeScale() const {
    return Preferences().Get("ButtonSizeScale", 1.f);
}

std::string OVInputManager::GetButtonKey(OVInputType layout, InGameButtons button) {
    return Format("{0}{1}", EnumName(layout), EnumName(button));
}
// JOYSTICK, Wire and X give "JOYSTICKWireX". Positions that players have saved are lost if this
// format changes.
std::string OVInputManager::GetButtonKey(OVInputType layout, InGameButtons button, ButtonPositionAxis axis) {
    return GetButtonKey(layout, button) + std::string(EnumName(axis));
}

}  // namespace Orvanta
