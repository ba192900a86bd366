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
    // Returns whether the screen is kept when the scene changes.
    virtual bool IsCache() const { return false; }
    // Returns false if the current match doesn't use the screen. UIManager then doesn't create it.
    virtual bool IsNeeded() const { return true; }
    // Returns whether the screen below this one stays visible.
    virtual bool IsOverlay() const { return false; }
    // Returns whether the screen is shown from the start of its scene, outside of UIManager's stack.
    virtual bool IsAlwaysThere() const { return false; }
    // Returns whether the lobby's top bar is visible while this screen is open.
    virtual bool ShowTopFrameUI() const { return true; }

    virtual Task<> OnOpen() { return {}; }
    virtual void BeforeOtherUIOpen() {}  // called on the top screen of the stack before another one may open
    virtual void OnClose() {}            // also called when another screen hides this one
    virtual void Refresh() {}            // updates what the screen shows

    // These functions show and hide the screen without adding it to UIManager's stack. They are called
    // through the ScreenInterface, mostly by the game's rules. `record` is what the screen should show, such
    // as {"seconds": 5.9} for the countdown.
    virtual void Show(const Json& /*record*/) { Object().SetActive(true); }
    virtual void Hide() { Object().SetActive(false); }
    // Called when the player presses the back key. Returns false if the key should have its usual effect,
    // which is to close the top screen or to open the pause menu.
    virtual bool HandleBackKey() { return false; }
};

// The screen that the back key opens if no other screen can be closed.
class PauseUI : public IBaseUI {};

// The screen that counts down to the start of a round.
class CountdownUI : public IBaseUI {
public:
    // Returns the seconds until the round starts. This is longer than the countdown itself if the screen
    // first shows other things, such as the players.
    virtual float CountdownFrom() const = 0;
};

}  // namespace Orvanta
