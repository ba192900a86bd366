#pragma once

#include <map>

#include "data/buffs/StatType.h"
#include "level/format/InteractionSaves.h"
#include "match/players/Participant.h"

namespace Orvanta {

struct BotData;

// A participant whom the computer plays. Nobody sits at his number, and his runner has a BotController.
class Bot final : public Participant {
public:
    bool IsBot() const override { return true; }
    void SetData(const BotData& data);  // before he is spawned

    // How well he plays; the authority knows.
    float Accuracy = 1;  // 0 to 1: how soon he does what a trigger tells him
    BotDifficultyType Difficulty = BotDifficultyType::All;  // whose triggers he obeys
    float ButtonSkipChance = 0;                             // above 0 he misses most jumps
    std::map<StatType, float> OverrideStats;                // of each runner that he gets

private:
    void Spawned() override;
    void Tick() override;
};

}  // namespace Orvanta
