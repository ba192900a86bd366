#pragma once

#include "controls/PlayerControls.h"
#include "events/EventBus.h"
#include "objects/Scenes.h"
#include "presentation/UIManager.h"
#include "signin/GoogleSignIn.h"
#include "sound/SoundManager.h"
#include "tutorial/TutorialInvoker.h"

namespace Orvanta {

// What the game has for somebody who sits here: screens, sounds, and a hand on the controls.
class ClientServices final : Listener<SceneLoadedEvent> {
public:
    ClientServices();
    ~ClientServices();

private:
    void OnEvent(const SceneLoadedEvent& event) override;

    PlayerControls _controls;
    Ref<UIManager> _screens;          // none without a window,
    Ref<TutorialInvoker> _tutorials;  // as this
    SoundManager _sounds;
    GoogleSignIn _google;
};

}  // namespace Orvanta
