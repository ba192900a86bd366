#pragma once

#include "controls/PlayerControls.h"
#include "events/EventBus.h"
#include "objects/Scenes.h"
#include "presentation/UIManager.h"
#include "signin/GoogleSignIn.h"
#include "sound/SoundManager.h"
#include "tutorial/TutorialInvoker.h"

namespace Orvanta {

// The parts of the client that exist from the start of the program to its end: screens, sounds, controls and
// the sign-in with Google.
class ClientServices final : Listener<SceneLoadedEvent> {
public:
    ClientServices();
    ~ClientServices();

private:
    void OnEvent(const SceneLoadedEvent& event) override;

    PlayerControls _controls;
    Ref<UIManager> _screens;          // null without a window
    Ref<TutorialInvoker> _tutorials;  // null without a window
    SoundManager _sounds;
    GoogleSignIn _google;
};

}  // namespace Orvanta
