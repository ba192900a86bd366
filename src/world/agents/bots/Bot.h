#pragma once

#include <map>

#include "data/buffs/StatType.h"
#include "level/format/InteractionSaves.h"
#include "match/players/Participant.h"

namespace Orvanta {

struct BotData;

// A participant without a client. A BotController plays for its runner.
class Bot final : public Participant {
public:
    bool IsBot() const override { return true; }
    void SetData(const BotData& data);  // call it before the bot is spawned

    // How well the bot plays. Only known on the authority.
    float Accuracy = 1;  // 0 to 1; the lower, the later it reacts to bot triggers
    BotDifficultyType Difficulty = BotDifficultyType::All;  // which bot triggers apply to it
    float ButtonSkipChance = 0;                             // above 0, it misses most jumps
    std::map<StatType, float> OverrideStats;                // replace the stats of each of its runners

private:
    void Spawned() override;
    void Tick() override;
};

}  // namespace Orvanta
