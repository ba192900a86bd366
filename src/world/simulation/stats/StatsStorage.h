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

// The numbers of one agent: what its tables give it, and what buffs add to that. They aren't shared: each peer
// makes its own. The authority's hear of buffs by BuffEvent, the others' when their runner is told.
class StatsStorage : Listener<BuffEvent> {
public:
    virtual ~StatsStorage() = default;

    virtual void InitializeStats(int dataId, PlayerRef player, int level);
    virtual void InitializeStats(std::string_view dataId, PlayerRef player, int level);

    // 0 for a stat that nobody set; to three decimals.
    float GetValue(StatType stat) const;
    // These set the part without buffs. The smallest wins over the largest.
    void SetValue(StatType stat, float value);
    void SetValue(StatType stat, float value, float smallest, float largest);
    // From the value with its buffs, which so become part of it.
    void AddValue(StatType stat, float value) { SetValue(stat, GetValue(stat) + value); }
    void RemoveValue(StatType stat, float value) { SetValue(stat, GetValue(stat) - value); }

    float GetBuffStat(StatType stat) const { return _buffStats[size_t(stat)]; }
    void AddBuffStat(StatType stat, float value) { _buffStats[size_t(stat)] += value; }
    void RemoveBuffStat(StatType stat, float value) { _buffStats[size_t(stat)] -= value; }

    // All that a buff changes, once for each buff.
    void AddBuff(int buffId);
    void RemoveBuff(int buffId);
    void ClearBuffStats();

    void UpdateStats() const;  // has the agent take over what it needs

private:
    void OnEvent(const BuffEvent& event) override;

    static constexpr size_t Count = size_t(StatType::ParryCooldown) + 1;
    std::array<float, Count> _baseStats{};
    std::array<float, Count> _buffStats{};
    std::vector<int> _buffs;
    PlayerRef _player;
};

}  // namespace Orvanta
