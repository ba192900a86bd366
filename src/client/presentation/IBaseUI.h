#pragma once

#include "core/Json.h"
#include "screens/Screen.h"
#include "tasks/Task.h"

namespace Orvanta {

// Where a screen is drawn, the lowest first.
enum class UILayerType { Bottom, Center, Top, Loading, Popup };

// A screen that UIManager opens and closes. Which scenes have it stands in content/screens.
//
//     class RestartUI final : public IBaseUI {
//         bool IsOverlay() const override { return true; }
//         ...
//     };
class IBaseUI : public Screen {
public:
    virtual bool IsCache() const { return false; }        // goes along from scene to scene
    virtual bool IsNeeded() const { return true; }        // in this match; else it isn't made
    virtual bool IsOverlay() const { return false; }      // above the screen below it, which else makes way
    virtual bool IsAlwaysThere() const { return false; }  // from the start of its scene, past the stack
    virtual bool ShowTopFrameUI() const { return true; }  // or it needs the place where the lobby has that

    virtual Task<> OnOpen() { return {}; }
    virtual void BeforeOtherUIOpen() {}  // it is on top, and another one comes
    virtual void OnClose() {}            // or another one takes its place
    virtual void Refresh() {}

    // The rules of the race show and hide some by themselves, past the stack, and say what there is to show.
    virtual void Show(const Json& /*record*/) { Object().SetActive(true); }
    virtual void Hide() { Object().SetActive(false); }
    // The back key, while nothing lies over it. False if it is none of its business.
    virtual bool LeadsBack() { return false; }
};

// The one that the back key opens.
class PauseUI : public IBaseUI {};

// The one that counts down to the start of a round. The rules ask it how long that takes.
class CountdownUI : public IBaseUI {
public:
    virtual float CountdownFrom() const = 0;  // seconds
};

}  // namespace Orvanta
