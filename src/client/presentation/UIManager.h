#pragma once

#include <functional>
#include <map>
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
    // False while the game is quitting: coroutines can end after the UIManager was destroyed.
    static bool Exists() { return _instance->Get(); }

    bool IsEscapeLocked = false;  // disables the back key; reset when the scene changes

    // Returns the last screen of type T or a derived class. Null if the scene has none.
    template <class T>
    T* GetUI() const {
        for (size_t i = _screens.size(); i-- > 0;)
            if (T* wanted = dynamic_cast<T*>(_screens[i])) return wanted;
        return nullptr;
    }
    template <class T>
    T* OpenUI() {
        T* screen = GetUI<T>();
        Open(screen);
        return screen;
    }
    // Opens a screen by the name of its class. Returns false if the scene has none.
    bool OpenUI(std::string_view className);
    // Closes the screen of exactly type T. Returns false if it isn't open.
    template <class T>
    bool CloseUI() {
        IBaseUI* screen = Opened(typeid(T));
        if (screen) Close(*screen);
        return screen;
    }
    void CloseUI(IBaseUI& screen);  // if it is open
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
    void CloseLastUI();
    void CloseAllUI();  // except the lowest one
    int CountUIList() const { return int(_openedUI.size()); }
    bool IsUIListEmpty() const { return CountUIList() < 2; }
    bool IsAtRest() const;  // only the lowest screen is open, and no scene change or transition is running

    Widget GetUILayer(UILayerType layer) { return _uiLayers[layer]; }

    // Plays an animation that covers the screen for a moment. Calls `action` while it is covered.
    void StartTransition(std::function<void()> action) { _screenTransitionUI->Play(std::move(action)); }

private:
    void OnCreated() override;
    void OnUpdate() override;
    void OnDestroyed() override;

    // --- for the game's rules, which know screens by name
    void Announce(std::string_view message, std::function<void()> onClosed, bool forced) override;
    void Ask(std::string_view question, std::function<void()> onYes) override;
    void Open(std::string_view screen, const Json& record) override;
    void Close(std::string_view screen) override;
    Task<> Load(std::string scene) override;
    float CountdownFrom() override;

    void AddScreens(const std::string& list);
    void AddScreen(const std::string& name, UILayerType layer);
    void ClearUI();
    IBaseUI* Find(std::string_view className) const;

    void Open(IBaseUI* screen);
    void Close(IBaseUI& screen);
    bool IsChangingScene() const;
    void GoBack(bool mayPause = true);
    void OnEvent(const MenuBackEvent&) override;
    void PostDepthChange() const;
    IBaseUI* Opened(const std::type_info& type) const;

    static inline const PerGame<Ref<UIManager>> _instance;

    std::vector<IBaseUI*> _screens;   // those of the current scene, and cached ones
    std::vector<IBaseUI*> _openedUI;  // the top one last
    InputPlayerActions _actions;
    std::map<UILayerType, Widget> _uiLayers;
    Ref<ScreenTransitionUI> _screenTransitionUI;
    BIND(_uiLayers, _screenTransitionUI)
};

}  // namespace Orvanta
