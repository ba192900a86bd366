#pragma once

#include <functional>
#include <map>
#include <ranges>
#include <typeinfo>
#include <vector>

#include "core/GameInstance.h"
#include "events/EventBus.h"
#include "interfaces/Screens.h"
#include "presentation/IBaseUI.h"
#include "presentation/InputPlayerActions.h"
#include "presentation/popups/ScreenTransitionUI.h"
#include "screens/Menu.h"

namespace Orvanta {

// Posted when a screen on the stack was opened or closed.
struct UIDepthChangeEvent {
    IBaseUI* CurrentUI = nullptr;
    int CurrentUIDepth = 0;
};

// Manages the screens of the current scene, and the stack of those that are open. Screens are identified by
// their classes:
//
//     UIManager::Instance().OpenUI<RaceResultUI>();
//
// An open screen hides the one below it, unless it is an overlay. The back key closes the top screen, or
// opens the scene's PauseUI.
class UIManager final : public Screen, ScreenInterface, Listener<MenuBackEvent> {
public:
    static UIManager& Instance() { return *_instance->Get(); }
    // Returns false if the UIManager has been destroyed because the game is quitting. Coroutines can still
    // run after that.
    static bool Exists() { return _instance->Get(); }

    bool IsEscapeLocked = false;  // disables the back key; reset when the scene changes

    // Returns the screen of type T or of a derived class. If there are several, returns the one that was
    // created last. Null if the scene has no such screen.
    template <class T>
    T* GetUI() const {
        for (IBaseUI* screen : std::views::reverse(_allScreens))
            if (T* found = dynamic_cast<T*>(screen)) return found;
        return nullptr;
    }
    template <class T>
    T* OpenUI() {
        T* screen = GetUI<T>();
        Open(screen);
        return screen;
    }
    // Opens a screen by the name of its class. Returns false if the scene has no such screen.
    bool OpenUI(std::string_view className);
    // Closes the screen of exactly type T. Returns false if this screen isn't open.
    template <class T>
    bool CloseUI() {
        IBaseUI* screen = Opened(typeid(T));
        if (screen) Close(*screen);
        return screen;
    }
    void CloseUI(IBaseUI& screen);  // does nothing if the screen isn't open
    template <class T>
    bool IsOpenedUI() const {
        const IBaseUI* screen = Opened(typeid(T));
        return screen && screen->Object().Active();
    }
    // Shows or hides a screen without changing the stack.
    template <class T>
    T* ActiveUI(bool active) const {
        T* screen = GetUI<T>();
        if (screen) screen->Object().SetActive(active);
        return screen;
    }
    template <class T>
    void RefreshUI() const {
        if (IBaseUI* screen = GetUI<T>()) screen->Refresh();
    }

    static constexpr bool IgnoreOverlays = true;      // a readable argument for Top
    IBaseUI* Top(bool ignoreOverlays = false) const;  // null if no such screen is open
    void CloseLastUI();                               // closes the top screen
    void CloseAllUI();                                // closes all screens except the lowest one
    int CountUIList() const { return int(_openedUI.size()); }
    // Returns whether no screen is open above the lowest one, such as the lobby.
    bool IsUIListEmpty() const { return CountUIList() < 2; }
    // Returns whether only the lowest screen is open, and no scene change or transition is in progress.
    bool IsAtRest() const;

    Widget GetUILayer(UILayerType layer) { return _uiLayers[layer]; }

    // Plays an animation that covers the screen for a moment. Calls `action` while the screen is covered.
    void StartTransition(std::function<void()> action) { _screenTransitionUI->Play(std::move(action)); }

private:
    void OnCreated() override;
    void OnUpdate() override;
    void OnDestroyed() override;

    // --- for the game's rules, which know screens by name
    void Announce(std::string_view message, std::function<void()> onClosed, bool replacesOthers) override;
    void Ask(std::string_view question, std::function<void()> onYes) override;
    void Open(std::string_view className, const Json& record) override;
    void Close(std::string_view className) override;
    Task<> Load(std::string scene) override;
    float CountdownFrom() override;

    void AddScreens(const std::string& listName);
    void AddScreen(const std::string& name, UILayerType layer);
    void ClearUI();
    IBaseUI* Find(std::string_view className) const;

    void Open(IBaseUI* screen);
    void AddToStack(IBaseUI& screen);
    void Close(IBaseUI& screen);
    bool IsChangingScene() const;
    void GoBack(bool canOpenPauseMenu);
    void OnEvent(const MenuBackEvent&) override;
    void PostDepthChange() const;
    IBaseUI* Opened(const std::type_info& type) const;  // null if no screen of exactly this type is open

    static inline PerGameInstance<Ref<UIManager>> _instance;

    std::vector<IBaseUI*> _allScreens;  // those of the current scene, and cached ones
    std::vector<IBaseUI*> _openedUI;    // the stack of open screens, with the top one last
    InputPlayerActions _actions;
    std::map<UILayerType, Widget> _uiLayers;
    Ref<ScreenTransitionUI> _screenTransitionUI;
    BIND(_uiLayers, _screenTransitionUI)
};

}  // namespace Orvanta
