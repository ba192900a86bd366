#pragma once

#include <optional>

#include "controls/PlayerControls.h"
#include "match/quick/QuickMatch.h"
#include "sound/SoundManager.h"

namespace Orvanta {

// A quick match for somebody who sits here: with a camera, sounds, and his hands on the controls.
class QuickRace {
public:
    explicit QuickRace(const QuickMatchChoice& choice);

private:
    PlayerControls _controls;
    SoundManager _sounds;
    std::optional<QuickMatch> _match;
};

}  // namespace Orvanta
