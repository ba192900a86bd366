#pragma once

#include "controls/PlayerControls.h"
#include "match/quick/QuickMatch.h"
#include "sound/SoundManager.h"

namespace Orvanta {

class GameObject;

// A quick match for somebody who sits here: with a camera, sounds, and his hands on the controls.
class QuickRace {
public:
    explicit QuickRace(const QuickMatchChoice& choice);

private:
    PlayerControls _controls;
    SoundManager _sounds;
    GameObject& _camera;  // first, since the level places it at the start
    QuickMatch _match;
};

}  // namespace Orvanta
