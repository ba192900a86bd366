#include "presentation/UIManager.h"

#include "agents/bots/BotController.h"
#include "assets/Assets.h"
#include "core/Clock.h"
#include "core/Log.h"
#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "events/EventBus.h"
#include "match/GameManager.h"
#include "network/NetworkRunner.h"
#include "objects/Scenes.h"
#include "presentation/SceneScreens.h"
#include "presentation/loading/LoadingUI.h"
#include "presentation/popups/AnnouncementUI.h"
#include "presentation/popups/CommonDialogUI.h"
#include "presentation/popups/CommonLoadingUI.h"
#include "scenes/GameSceneManager.h"
#include "tasks/Waits.h"

namespace Orvanta {

REGISTER_COMPONENT(UIManager)

void UIManager::OnCreated() {
    KeepAcrossScenes(Object());
    *_instance = this;
    Screens.Plug(*this);                         // now the game's rules can open screens
    InputAction& backKey = _actions.Disconnect;  // Escape, or Select on a gamepad
    backKey.Started.Add([this](const InputContext&) { GoBack(/*canOpenPauseMenu=*/true); });
    _actions.Enable();
    StartListening();  // to MenuBackEvent
    AddScreens("AllScenes");
}

// Pauses a solo run while a screen is open, unless the game controls the player's runner. A match with
// several players continues, because the others would have to wait.
void UIManager::OnUpdate() {
    Time().IsPaused = !_openedUI.empty() && GameManager::IsInSinglePlayerRace() && !*BotController::Autoplay;
}

void UIManager::OnDestroyed() {
    Screens.Unplug();
    Time().IsPaused = false;
}

// ------------------------------------------------------------------------------ screens of a scene

// Creates the screens of the list. Logs those that can't be created, and continues without them.
void UIManager::AddScreens(const std::string& listName) try {
    const Asset<SceneScreens> screens = Assets().Load<SceneScreens>("screens/" + listName);
    for (const auto& [layer, names] : screens->Layers)
        for (const std::string& name : names) {
            try {
                AddScreen(name, layer);
            } catch (...) {
                LogCurrentException(Format("screens/{0}: can't create the screen {1}", listName, name));
            }
        }
} catch (...) {
    LogCurrentException(Format("Can't load the list of screens screens/{0}", listName));
    // Without this message, the player might see an empty window.
    Screens->Announce(LocalizationManager::Get("error_content"));
}

void UIManager::AddScreen(const std::string& name, UILayerType layer) {
    View& view = View::Create(name, &_uiLayers[layer].Object(), /*active=*/false);
    IBaseUI* screen = dynamic_cast<IBaseUI*>(&view);
    if (!screen) throw std::runtime_error(name + " isn't derived from IBaseUI");
    if (!screen->IsNeeded()) return screen->Object().DestroyNow();
    _allScreens.push_back(screen);
    if (screen->IsAlwaysThere()) screen->Object().SetActive(true);
}

static bool IsPause(const IBaseUI* screen) {
    return dynamic_cast<const PauseUI*>(screen);
}

static bool IsOfLastScene(const IBaseUI* screen) {
    const bool isKeptAcrossScenes = screen->IsCache();
    return !isKeptAcrossScenes;
}

// Called when the scene changes. Destroys the screens of the last scene, and closes all others except
// overlays, such as messages. The pause menu is closed even if it is an overlay.
void UIManager::ClearUI() {
    IsEscapeLocked = false;
    const auto mustClose = [](const IBaseUI* screen) {
        return IsOfLastScene(screen) || !screen->IsOverlay() || IsPause(screen);
    };
    std::erase_if(_openedUI, mustClose);
    // Hides the screens before the first one is destroyed, because some screens close others when they are
    // hidden.
    for (const IBaseUI* screen : _allScreens)
        if (mustClose(screen)) screen->Object().SetActive(false);
    std::vector<IBaseUI*> oldScreens;
    std::ranges::copy_if(_allScreens, std::back_inserter(oldScreens), IsOfLastScene);
    std::erase_if(_allScreens, IsOfLastScene);
    for (const IBaseUI* screen : oldScreens) screen->Object().DestroyNow();
}

Task<> UIManager::Load(std::string scene) {
    ClearUI();
    co_await NextFrame();
    AddScreens(scene);
    LoadingUI* loading = GetUI<LoadingUI>();
    const Task<> participantsShown = loading ? loading->ShowParticipants() : Task<>();
    co_await participantsShown;
}

// ----------------------------------------------------------------------- the stack of open screens

// Draws the overlay above the other screens of its layer.
static void DrawAboveOthers(const IBaseUI& overlay) {
    const size_t lastIndex = overlay.Object().Parent()->Children().size() - 1;
    overlay.Object().SetSiblingIndex(lastIndex);
}

// Hides a screen that another one covers, and notifies it as if it closed. But it stays on the stack, and
// Close shows it again.
static void HideCovered(IBaseUI& screen) {
    screen.OnClose();
    screen.Object().SetActive(false);
}

// Opens the screen. If it is already open below other screens, moves it to the top.
void UIManager::Open(IBaseUI* screen) {
    if (IBaseUI* top = Top(); top && top->Object().Active()) top->BeforeOtherUIOpen();
    if (!screen) return;  // the scene has no such screen
    screen->Object().SetActive(true);
    IBaseUI* topExceptOverlays = Top(IgnoreOverlays);
    if (screen == topExceptOverlays) return;  // it is open already, and only overlays are above it
    std::erase(_openedUI, screen);
    if (screen->IsOverlay())
        DrawAboveOthers(*screen);
    else if (topExceptOverlays)
        HideCovered(*topExceptOverlays);
    AddToStack(*screen);
    screen->OnOpen();
    PostDepthChange();
}

// Adds the screen at the top of the stack, but below overlays in higher layers. For example, an announcement
// from the last scene stays above the new screen.
void UIManager::AddToStack(IBaseUI& screen) {
    const auto layerIndexOf = [](const IBaseUI& ui) {
        const GameObject& layer = *ui.Object().Parent();
        return layer.SiblingIndex();  // layers with a higher index are drawn above the others
    };
    size_t index = _openedUI.size();
    while (index > 0) {
        const IBaseUI& openScreen = *_openedUI[index - 1];
        const bool staysAbove = openScreen.IsOverlay() && layerIndexOf(openScreen) > layerIndexOf(screen);
        if (!staysAbove) break;
        --index;
    }
    _openedUI.insert(_openedUI.begin() + ptrdiff_t(index), &screen);
}

void UIManager::Close(IBaseUI& screen) {
    std::erase(_openedUI, &screen);
    screen.Object().SetActive(false);
    if (IBaseUI* coveredScreen = Top(IgnoreOverlays)) coveredScreen->Object().SetActive(true);
    screen.OnClose();  // may open another screen
    PostDepthChange();
}

void UIManager::CloseUI(IBaseUI& screen) {
    if (std::ranges::count(_openedUI, &screen)) Close(screen);
}

bool UIManager::OpenUI(std::string_view className) {
    IBaseUI* screen = Find(className);
    if (screen) Open(screen);
    return screen;
}

void UIManager::CloseLastUI() {
    if (IBaseUI* top = Top()) Close(*top);
}

void UIManager::CloseAllUI() {
    while (CountUIList() > 1) CloseLastUI();
}

// Returns whether the scene is changing: from when the session begins to end until the loading screen has
// closed. The back key does nothing during this time.
bool UIManager::IsChangingScene() const {
    const LoadingUI* loading = GetUI<LoadingUI>();
    const NetworkRunner* session = NetworkRunner::Current();
    const bool isLoadingScreenOpen = loading && loading->Active();
    const bool isSessionEnding = session && session->IsEnding();
    return isLoadingScreenOpen || isSessionEnding ||
           GameSceneManager::CurrentSceneType() == SceneType::LOADING;
}

bool UIManager::IsAtRest() const {
    return CountUIList() == 1 && Top()->Object().Active() && !IsChangingScene() &&
           !_screenTransitionUI->Self().Plays("Transition");
}

// Closes what is on top: an open part of a menu, such as a dropdown list, or else the top screen. If nothing
// can be closed and `canOpenPauseMenu` is true, opens the pause menu. Some screens handle the key themselves.
void UIManager::GoBack(bool canOpenPauseMenu) {
    if (IsEscapeLocked || IsOpenedUI<CommonLoadingUI>() || IsChangingScene()) return;
    if (CloseOpenPartOfMenu()) return;
    // Returns whether the screen has handled the key.
    const auto passKeyTo = [](IBaseUI* screen) {
        return screen->Object().Active() && screen->HandleBackKey();
    };
    if (IBaseUI* top = Top(); top && passKeyTo(top)) return;

    // The main screen of a scene, such as the lobby, stays open.
    const bool isOnlyMainScreenOpen = CountUIList() == 1 && !Top()->IsOverlay();
    if (!_openedUI.empty() && !isOnlyMainScreenOpen) return CloseLastUI();

    // Screens outside of the stack, such as the result of a race, can handle the key too.
    if (std::ranges::any_of(_allScreens, passKeyTo)) return;
    if (canOpenPauseMenu) OpenUI<PauseUI>();
}

// Called when the player presses the gamepad's button that leaves menus, or clicks beside a popup. If no
// screen is open, this button controls the runner, so it doesn't open the pause menu.
void UIManager::OnEvent(const MenuBackEvent&) {
    const bool isAnyScreenOpen = !_openedUI.empty();
    GoBack(/*canOpenPauseMenu=*/isAnyScreenOpen);
}

void UIManager::PostDepthChange() const {
    Post(UIDepthChangeEvent{.CurrentUI = Top(), .CurrentUIDepth = CountUIList()});
}

IBaseUI* UIManager::Opened(const std::type_info& type) const {
    for (IBaseUI* screen : _openedUI)
        if (typeid(*screen) == type) return screen;
    return nullptr;
}

IBaseUI* UIManager::Top(bool ignoreOverlays) const {
    for (IBaseUI* screen : std::views::reverse(_openedUI))
        if (!ignoreOverlays || !screen->IsOverlay()) return screen;
    return nullptr;
}

// --------------------------------------------------------------------------------- ScreenInterface

IBaseUI* UIManager::Find(std::string_view className) const {
    for (IBaseUI* screen : _allScreens)
        if (screen->ClassName() == className) return screen;
    return nullptr;
}

// Shows the screen with this class name, without adding it to the stack.
void UIManager::Open(std::string_view className, const Json& record) {
    if (IBaseUI* screen = Find(className)) screen->Show(record);
}

// Hides a screen that was shown without adding it to the stack.
void UIManager::Close(std::string_view className) {
    if (IBaseUI* screen = Find(className)) screen->Hide();
}

float UIManager::CountdownFrom() {
    const CountdownUI* countdown = GetUI<CountdownUI>();
    return countdown ? countdown->CountdownFrom() : ScreenInterface::CountdownFrom();
}

void UIManager::Announce(std::string_view message, std::function<void()> onClosed, bool replacesOthers) {
    ConsoleLog(message);
    AnnouncementUI::Open(message, std::move(onClosed), replacesOthers);
}

void UIManager::Ask(std::string_view question, std::function<void()> onYes) {
    CommonDialogUI::Open(question, std::move(onYes));
}

}  // namespace Orvanta
