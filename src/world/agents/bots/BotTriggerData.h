#pragma once

#include "level/format/InteractionSaves.h"
#include "objects/Component.h"

namespace Orvanta {

// A place in the level where bots turn or jump. The tag of its object says which: "BotTriggerLeft",
// "BotTriggerRight" or "BotTriggerJump".
class BotTriggerData final : public Component {
public:
    Orvanta::BotDifficultyType BotDifficultyType = BotDifficultyType::All;  // the bots to which it applies
    float Cooldown = 0, Delay = 0, DelayRandomSize = 0;                     // seconds
    float Probability = 0;
};

}  // namespace Orvanta
