#pragma once

#include "level/format/InteractionSaves.h"
#include "match/players/Participant.h"

namespace Orvanta {

// A participant whom the computer plays. Nobody sits at his number, and his runner has a BotController.
class Bot final : public Participant {
public:
    bool IsBot() const override { return true; }

    // How well he plays; the authority knows.
    float Accuracy = 0;                                  // 0 to 1: how soon he does what a trigger tells him
    BotDifficultyType Difficulty = BotDifficultyType::All;  // which triggers are for him
    float ButtonSkipChance = 0;                          // above 0 he misses most jumps
};

}  // namespace Orvanta
