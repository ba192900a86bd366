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
    Screens.Plug(*this);
    _actions.Disconnect.Started.Add([this](const InputContext&) { GoBack(); });
    _actions.Enable();
    StartListening();
    AddScreens("AllScenes");
}

// Pauses a solo run while a screen is open. A match with several players continues, because the others would
// have to wait.
void UIManager::OnUpdate() {
    Time().IsPaused = !_openedUI.empty() && GameManager::IsRunningAlone() && !*BotController::Autoplay;
}

void UIManager::OnDestroyed() {
    Screens.Unplug();
    Time().IsPaused = false;
}

// ------------------------------------------------------------------------------ screens of a scene

// Creates the listed screens. Logs those that can't be created, and continues without them.
void UIManager::AddScreens(const std::string& list) try {
    const Asset<SceneScreens> screens = Assets().Load<SceneScreens>("screens/" + list);
    for (const auto& [layer, names] : screens->Layers)
        for (const std::string& name : names) try {
                AddScreen(name, layer);
            } catch (...) {
                LogCurrentException(Format("screens/{0}: can't create the screen {1}", list, name));
            }
} catch (...) {
    LogCurrentException(Format("Can't load the list of screens screens/{0}", list));
    // Without this message, the player might see an empty window.
    Screens->Announce(LocalizationManager::Get("error_content"));
}

void UIManager::AddScreen(const std::string& name, UILayerType layer) {
    View& view = View::Create(name, &_uiLayers[layer].Object(), /*active=*/false);
    IBaseUI* screen = dynamic_cast<IBaseUI*>(&view);
    if (!screen) throw std::runtime_error(name + " isn't derived from IBaseUI");
    if (!screen->IsNeeded()) return screen->Object().DestroyNow();
    _screens.push_back(screen);
    if (screen->IsAlwaysThere()) screen->Object().SetActive(true);
}

static bool IsPause(const IBaseUI* screen) {
    return dynamic_cast<const PauseUI*>(screen);
}

// Removes the screens of the last scene. Cached overlays stay open, except for the pause menu.
void UIManager::ClearUI() {
    IsEscapeLocked = false;
    const auto staysOpen = [](const IBaseUI* screen) {
        return screen->IsCache() && screen->IsOverlay() && !IsPause(screen);
    };
    std::erase_if(_openedUI, std::not_fn(staysOpen));
    // All screens are hidden before the first one is destroyed, because some close others when they are
    // hidden.
    for (const IBaseUI* screen : _screens)
        if (!screen->IsCache()) screen->Object().SetActive(false);
    std::erase_if(_screens, [&](IBaseUI* screen) {
        if (screen->IsCache()) {
            if (!staysOpen(screen)) screen->Object().SetActive(false);
            return false;
        }
        screen->Object().DestroyNow();
        return true;
    });
}

Task<> UIManager::Load(std::string scene) {
    ClearUI();
    co_await NextFrame();
    AddScreens(scene);
    LoadingUI* loading = GetUI<LoadingUI>();
    const Task<> participantsRead = loading ? loading->ShowParticipants() : Task<>();
    co_await participantsRead;
}

// ----------------------------------------------------------------------- the stack of open screens

void UIManager::Open(IBaseUI* screen) {
    if (IBaseUI* top = Top(); top && top->Object().Active()) top->BeforeOtherUIOpen();
    if (!screen) return;
    screen->Object().SetActive(true);
    IBaseUI* covered = Top(IgnoreOverlays);
    if (covered == screen) return;
    std::erase(_openedUI, screen);
    if (screen->IsOverlay()) {
        screen->Object().SetSiblingIndex(screen->Object().Parent()->Children().size() - 1);
    } else if (covered) {
        covered->OnClose();
        covered->Object().SetActive(false);
    }
    // Overlays in higher layers, such as an announcement from the last scene, stay above the new screen.
    const auto layerOf = [](const IBaseUI& open) { return open.Object().Parent()->SiblingIndex(); };
    const auto staysAbove = [&](const IBaseUI& open) {
        return open.IsOverlay() && layerOf(open) > layerOf(*screen);
    };
    auto position = _openedUI.end();
    while (position != _openedUI.begin() && staysAbove(**(position - 1))) --position;
    _openedUI.insert(position, screen);
    screen->OnOpen();
    PostDepthChange();
}

void UIManager::Close(IBaseUI& screen) {
    std::erase(_openedUI, &screen);
    screen.Object().SetActive(false);
    if (IBaseUI* covered = Top(IgnoreOverlays)) covered->Object().SetActive(true);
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

// Returns whether the scene is changing, from the moment when the session begins to end. The back key does
// nothing then.
bool UIManager::IsChangingScene() const {
    const LoadingUI* loading = GetUI<LoadingUI>();
    const NetworkRunner* session = NetworkRunner::Current();
    return (loading && loading->Active()) || (session && session->IsEnding()) ||
           GameSceneManager::CurrentSceneType() == SceneType::LOADING;
}

bool UIManager::IsAtRest() const {
    return CountUIList() == 1 && Top()->Object().Active() && !IsChangingScene() &&
           !_screenTransitionUI->Self().Plays("Transition");
}

// Closes the top screen. If only the lowest one is open, such as the lobby, opens the pause menu instead.
// Over a race, the lowest screen is an overlay, which can be closed too.
void UIManager::GoBack(bool mayPause) {
    if (IsEscapeLocked || IsOpenedUI<CommonLoadingUI>() || IsChangingScene() || CloseMenuPart()) return;
    if (IBaseUI* top = Top(); top && top->Object().Active() && top->HandleBackKey()) return;
    const auto handlesBackKey = [](IBaseUI* screen) {
        return screen->Object().Active() && screen->HandleBackKey();
    };
    const bool isOverRace = CountUIList() == 1 && Top()->IsOverlay();
    if (CountUIList() > 1 || isOverRace || std::ranges::any_of(_openedUI, IsPause))
        CloseLastUI();
    else if (std::ranges::none_of(_screens, handlesBackKey) && mayPause)
        OpenUI<PauseUI>();
}

// Handles the gamepad's back button. It doesn't pause a race, because it has another function there.
void UIManager::OnEvent(const MenuBackEvent&) {
    GoBack(!_openedUI.empty());
}

void UIManager::PostDepthChange() const {
    Post(UIDepthChangeEvent{Top(), CountUIList()});
}

IBaseUI* UIManager::Opened(const std::type_info& type) const {
    for (IBaseUI* screen : _openedUI)
        if (typeid(*screen) == type) return screen;
    return nullptr;
}

IBaseUI* UIManager::Top(bool ignoreOverlays) const {
    for (size_t i = _openedUI.size(); i-- > 0;)
        if (!ignoreOverlays || !_openedUI[i]->IsOverlay()) return _openedUI[i];
    return nullptr;
}

// --------------------------------------------------------------------------------- ScreenInterface

IBaseUI* UIManager::Find(std::string_view className) const {
    for (IBaseUI* screen : _screens)
        if (screen->ClassName() == className) return screen;
    return nullptr;
}

void UIManager::Open(std::string_view screen, const Json& record) {
    if (IBaseUI* found = Find(screen)) found->Show(record);
}

void UIManager::Close(std::string_view screen) {
    if (IBaseUI* found = Find(screen)) found->Hide();
}

float UIManager::CountdownFrom() {
    const CountdownUI* countdown = GetUI<CountdownUI>();
    return countdown ? countdown->CountdownFrom() : ScreenInterface::CountdownFrom();
}

void UIManager::Announce(std::string_view message, std::function<void()> onClosed, bool forced) {
    ConsoleLog(message);
    AnnouncementUI::Open(message, std::move(onClosed), forced);
}

void UIManager::Ask(std::string_view question, std::function<void()> onYes) {
    CommonDialogUI::Open(question, std::move(onYes));
}

}  // namespace Orvanta
