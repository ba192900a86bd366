#pragma once

#include <map>

#include "data/buffs/StatType.h"
#include "level/format/InteractionSaves.h"
#include "match/players/Participant.h"

namespace Orvanta {

struct BotData;

// A participant whose runner is controlled by a BotController instead of a player.
class Bot final : public Participant {
public:
    bool IsBot() const override { return true; }
    void SetData(const BotData& data);  // call it before the bot is spawned

    // How well the bot plays. These values aren't replicated, so only the authority has them.
    float Accuracy = 1;  // 0 to 1; the lower, the later the bot reacts to bot triggers
    BotDifficultyType Difficulty = BotDifficultyType::All;  // bots ignore triggers for other difficulties
    float ButtonSkipChance = 0;               // any value above 0 makes the bot miss most of its jumps
    std::map<StatType, float> OverrideStats;  // replace the stats of all runners of the bot

private:
    void Spawned() override;
    void Tick() override;
};

}  // namespace Orvanta
