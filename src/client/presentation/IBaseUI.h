#pragma once

#include "core/Json.h"
#include "screens/Screen.h"
#include "tasks/Task.h"

namespace Orvanta {

// The layers in which screens are drawn, the lowest first.
enum class UILayerType { Bottom, Center, Top, Loading, Popup };

// A screen that UIManager opens and closes. The files in content/screens list the screens of each scene.
//
//     class RestartUI final : public IBaseUI {
//         bool IsOverlay() const override { return true; }
//         ...
//     };
class IBaseUI : public Screen {
public:
    virtual bool IsCache() const { return false; }  // kept when the scene changes
    // False if the current match doesn't use it; then it isn't created.
    virtual bool IsNeeded() const { return true; }
    virtual bool IsOverlay() const { return false; }  // leaves the screen below it visible
    // Shown from the start of its scene, outside of UIManager's stack.
    virtual bool IsAlwaysThere() const { return false; }
    virtual bool ShowTopFrameUI() const { return true; }  // false hides the lobby's top bar

    virtual Task<> OnOpen() { return {}; }
    virtual void BeforeOtherUIOpen() {}  // called on the top screen when another one opens
    virtual void OnClose() {}            // also called when another screen replaces it
    virtual void Refresh() {}

    // Called when the game's rules show or hide this screen, outside of UIManager's stack. The record
    // contains the data to show.
    virtual void Show(const Json& /*record*/) { Object().SetActive(true); }
    virtual void Hide() { Object().SetActive(false); }
    // Called for the back key. Returns false if the key should have its usual effect.
    virtual bool HandleBackKey() { return false; }
};

// The screen that the back key opens if no other screen can be closed.
class PauseUI : public IBaseUI {};

// The screen that counts down to the start of a round. The game's rules ask it for the duration.
class CountdownUI : public IBaseUI {
public:
    virtual float CountdownFrom() const = 0;  // seconds
};

}  // namespace Orvanta
