/*
 * Finds the stats of an agent by its player, with a separate map for each game instance. MakeStats
 * initializes a storage before Add puts it here.
 */
#include "simulation/stats/StatsManager.h"

#include <unordered_map>

#include "core/GameInstance.h"

namespace Orvanta::StatsManager {

namespace {
PerGameInstance<std::unordered_map<PlayerRef, std::shared_ptr<StatsStorage>>> _stats;
}

void Initialize() {
    _stats->clear();
}

// A replaced storage lives on while others hold a pointer to it.
void Add(PlayerRef player, std::shared_ptr<StatsStorage> stats) {
    (*_stats)[player] = std::move(stats);
}

std::shared_ptr<StatsStorage> Get(PlayerRef player) {
    const auto found = _stats->find(player);
    return found == _stats->end() ? nullptr : found->second;
}

// A result of 0 can also be a real value.
float GetStat(PlayerRef player, StatType stat) {
    const auto found = _stats->find(player);
    return found == _stats->end() ? 0 : found->second->GetValue(stat);
}

void UpdateStats(PlayerRef player) {
    if (const auto stats = Get(player)) stats->UpdateStats();
}

}  // namespace Orvanta::StatsManager
