#pragma once

#include "level/format/InteractionSaves.h"
#include "objects/Component.h"

namespace Orvanta {

// A place in the level where bots turn or jump. The tag of its object says what they do: "BotTriggerLeft",
// "BotTriggerRight" or "BotTriggerJump".
class BotTriggerData final : public Component {
public:
    Orvanta::BotDifficultyType BotDifficultyType = BotDifficultyType::All;  // the bots that react
    float Cooldown = 0;         // seconds for which a bot ignores the trigger after touching it
    float Delay = 0;            // seconds until the bot turns or jumps
    float DelayRandomSize = 0;  // for a random additional delay, which is shorter for accurate bots
    float Probability = 0;      // that a bot reacts, from 0 to 1
};

}  // namespace Orvanta
