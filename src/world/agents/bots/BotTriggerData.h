#pragma once

#include "level/format/InteractionSaves.h"
#include "objects/Component.h"

namespace Orvanta {

// Tells bots that run into it where to go. Its object's tag says what: "BotTriggerLeft", "...Right" or "...Jump".
class BotTriggerData final : public Component {
public:
    Orvanta::BotDifficultyType BotDifficultyType = BotDifficultyType::All;  // who listens
    float Cooldown = 0, Delay = 0, DelayRandomSize = 0;                     // seconds
    float Probability = 0;
};

}  // namespace Orvanta
