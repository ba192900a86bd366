#pragma once

#include "objects/Component.h"
#include "simulation/input/GameplayInput.h"

namespace Orvanta {

// Plays for a runner whose player is a bot. Disabled, it leaves him to his player.
class BotController : public Component {
public:
    // What it wants in this tick, as a player's input would say it; false if it wants nothing new.
    virtual bool OnInput(GameplayInput& input) = 0;
};

}  // namespace Orvanta
