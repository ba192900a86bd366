#pragma once

#include "controls/PlayerControls.h"
#include "events/EventBus.h"
#include "match/launch/PlayMatch.h"
#include "objects/Scenes.h"
#include "presentation/UIManager.h"
#include "sound/SoundManager.h"

namespace Orvanta {

// One race after the other for somebody who sits here: with sounds, and his hands on the controls.
class Races final : Listener<SceneLoadedEvent> {
public:
    explicit Races(const MatchChoice& choice);
    ~Races();

private:
    void OnEvent(const SceneLoadedEvent& event) override;

    PlayerControls _controls;
    Ref<UIManager> _screens;  // none without a window
    SoundManager _sounds;
};

}  // namespace Orvanta
