#pragma once

#include <array>
#include <limits>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "data/buffs/StatType.h"
#include "events/EventBus.h"
#include "simulation/stats/BuffEvent.h"

namespace Orvanta {

// The stats of one agent: base values from the tables, plus the changes by buffs. Stats aren't replicated:
// each peer computes them itself. On the authority, BuffEvents add and remove the changes by buffs. On
// clients, Agent::OnStatusEffectsChanged does this.
class StatsStorage : Listener<BuffEvent> {
public:
    virtual ~StatsStorage() = default;

    virtual void InitializeStats(int dataId, PlayerRef player, int level);
    virtual void InitializeStats(std::string_view dataId, PlayerRef player, int level);

    // Returns the sum of the base value and the changes by buffs, rounded to three decimals.
    float GetValue(StatType stat) const;
    void SetValue(StatType stat, float value);  // sets the base value
    // Sets the base value, limited to a range. If `smallest` is greater than `largest`, sets `smallest`.
    void SetValue(StatType stat, float value, float smallest, float largest);
    // Add `value` to GetValue or subtract it, and set the base value to the result. Use them only for stats
    // that no buff changes: otherwise, the change by the buff becomes a part of the base value, and remains
    // after the buff has ended.
    void AddValue(StatType stat, float value) { SetValue(stat, GetValue(stat) + value); }
    void RemoveValue(StatType stat, float value) { SetValue(stat, GetValue(stat) - value); }

    // The sum of the changes of a stat by buffs.
    float GetBuffStat(StatType stat) const { return _buffStats[size_t(stat)]; }
    void AddBuffStat(StatType stat, float value) { _buffStats[size_t(stat)] += value; }
    void RemoveBuffStat(StatType stat, float value) { _buffStats[size_t(stat)] -= value; }

    // Add and remove all changes by a buff. A buff that is added twice counts once.
    void AddBuff(int buffId);
    void RemoveBuff(int buffId);
    void ClearBuffStats();

    void UpdateStats() const;  // makes the agent apply its stats

private:
    void OnEvent(const BuffEvent& event) override;

    static constexpr size_t Count = size_t(StatType::ParryCooldown) + 1;
    std::array<float, Count> _baseStats{};
    std::array<float, Count> _buffStats{};
    std::vector<int> _buffs;  // the ids of the buffs that were added
    PlayerRef _player;
};

}  // namespace Orvanta
