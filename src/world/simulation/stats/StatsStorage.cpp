/*
 * Holds an agent's stats as two arrays, base values and changes by buffs, which GetValue adds up.
 * Adding, removing or clearing buffs changes the second array and then makes the agent apply its
 * stats. SetValue and AddBuffStat don't do that, so their callers must call UpdateStats when the
 * agent should notice.
 */
#include "simulation/stats/StatsStorage.h"

#include <algorithm>
#include <cmath>

#include "data/buffs/BuffData.h"
#include "simulation/actor/Agent.h"

namespace Orvanta {

// Ignores the id and level and sets no base values. Until this has run, OnEvent can't match events
// to the player.
void StatsStorage::InitializeStats(int, PlayerRef player, int) {
    StartListening();
    _player = player;
}

void StatsStorage::InitializeStats(std::string_view, PlayerRef player, int) {
    StartListening();
    _player = player;
}

float StatsStorage::GetValue(StatType stat) const {
    const double sum = _baseStats[size_t(stat)] + _buffStats[size_t(stat)];
    // Hides float errors: 0.1f + 0.2f is about 0.30000001, which becomes 300 and then 0.3.
    return float(std::nearbyint(sum * 1000) / 1000);
}

void StatsStorage::SetValue(StatType stat, float value) {
    _baseStats[size_t(stat)] = value;
}

void StatsStorage::SetValue(StatType stat, float value, float smallest, float largest) {
    SetValue(stat, std::max(std::min(value, largest), smallest));
}

void StatsStorage::AddBuff(int buffId) {
    if (std::find(_buffs.begin(), _buffs.end(), buffId) != _buffs.end()) return;
    const BuffData& buff = DataManager::Buffs[buffId];
    _buffs.push_back(buffId);
    for (const int id : buff.BuffStatIDs) {
        const BuffStatData& change = DataManager::BuffStats[id];
        AddBuffStat(change.Type, change.Value);
    }
    UpdateStats();
}

void StatsStorage::RemoveBuff(int buffId) {
    // Erasing nothing means that the buff was never added, so its values must not be subtracted.
    if (!std::erase(_buffs, buffId)) return;
    for (const int id : DataManager::Buffs[buffId].BuffStatIDs) {
        const BuffStatData& change = DataManager::BuffStats[id];
        RemoveBuffStat(change.Type, change.Value);
    }
    UpdateStats();
}

void StatsStorage::ClearBuffStats() {
    // This also drops changes made directly with AddBuffStat. The ids must go too, or a later
    // RemoveBuff would subtract values that are already gone.
    _buffStats = {};
    _buffs.clear();
    UpdateStats();
}

void StatsStorage::UpdateStats() const {
    if (Agent* agent = FindAgent(_player)) agent->UpdateStats();
}

// Adds and removes buffs on the authority. On clients, Agent::OnStatusEffectsChanged does this.
void StatsStorage::OnEvent(const BuffEvent& event) {
    if (event.PlayerRef != _player) return;
    const Agent* agent = FindAgent(_player);
    if (!agent || !agent->HasStateAuthority()) return;
    if (event.EventType == BuffEvent::BuffEventTypes::Add) AddBuff(event.BuffID);
    if (event.EventType == BuffEvent::BuffEventTypes::Remove) RemoveBuff(event.BuffID);
}

}  // namespace Orvanta
