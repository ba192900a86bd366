#pragma once

#include <memory>

#include "simulation/stats/StatsStorage.h"

// The stats of all agents in the session, by player.

namespace Orvanta::StatsManager {

void Initialize();  // prepares a new session: removes the stats of the last one
void Add(PlayerRef player, std::shared_ptr<StatsStorage> stats);

// Creates and stores the stats of the player's agent. They replace the stats that the player had before.
template <class T>
std::shared_ptr<T> MakeStats(PlayerRef player, const auto& dataId, int level) {
    const auto stats = std::make_shared<T>();
    stats->InitializeStats(dataId, player, level);
    Add(player, stats);
    return stats;
}

std::shared_ptr<StatsStorage> Get(PlayerRef player);  // null if the player has none
float GetStat(PlayerRef player, StatType stat);       // 0 if the player has none
void UpdateStats(PlayerRef player);                   // makes the player's agent apply its stats

}  // namespace Orvanta::StatsManager
