#pragma once

#include <map>

#include "data/buffs/StatType.h"
#include "level/format/InteractionSaves.h"
#include "match/players/Participant.h"

namespace Orvanta {

struct BotData;

// A participant whom the computer plays. Nobody sits at its number, and its runner has a BotController.
class Bot final : public Participant {
public:
    bool IsBot() const override { return true; }
    void SetData(const BotData& data);  // before it is spawned

    // How well it plays; the authority knows.
    float Accuracy = 1;  // 0 to 1: how soon it does what a trigger says
    BotDifficultyType Difficulty = BotDifficultyType::All;  // whose triggers it obeys
    float ButtonSkipChance = 0;                             // above 0 it misses most jumps
    std::map<StatType, float> OverrideStats;                // of each runner that it gets

private:
    void Spawned() override;
    void Tick() override;
};

}  // namespace Orvanta
