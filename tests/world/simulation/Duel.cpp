/*
 * Sets up the two runners and turns lists of buff ids into hits. The constructors install the
 * test's buff tables, if there are any, before Begin spawns the runners. Hit and GiveBuff both end
 * in ApplyEffects, which does its work on the host.
 */
#include "simulation/Duel.h"

#include "data/ReplaceTable.h"
#include "simulation/stats/StatsStorage.h"

namespace Orvanta {

// Replaces the whole table, so an empty list leaves it without rows.
template <class Table, class Row>
static void Install(const Table& table, const std::vector<Row>& rows) {
    typename Table::Records records;
    for (const Row& row : rows) records.Add(row);
    table.Replace(records);
}

Duel::Duel(
    std::vector<BuffData> buffs, std::vector<BuffStatData> stats, int clients, ConnectionQuality quality)
    : Track(clients, quality),
      _buffs(std::move(buffs)),
      _stats(std::move(stats)) {
    InstallBuffs();
    Begin();
}

// Installs nothing, so the game's own buff tables stay in place.
Duel::Duel(Buffs, int clients, ConnectionQuality quality) : Track(clients, quality) {
    Begin();
}

void Duel::Begin() {
    AddGround({-200, -1}, {200, 0});
    SpawnRunner({0, 0});
    _other = AddIdleRunner({-3, 0});
    RunTicks(30);
}

void Duel::Hit(float damage, const std::vector<int>& buffs, float seconds, int layer) {
    ApplyEffects(buffs, seconds, Other(), Hero(), damage, layer);
}

void Duel::ApplyEffects(const std::vector<int>& buffs, float seconds, const Agent& owner, Agent& target,
    float damage, int layer) {
    OnHost([&] {
        BuffList list;
        for (const int id : buffs) {
            auto data = ObjectActionData::Lasting(seconds, id, target.GetNetworkId(), owner.GetNetworkId());
            data.SkillId = SkillId;
            data.SkillLevel = 1;
            data.HitPosition = HitPosition;
            // Refers to the row in the host's table, so a test should replace the buffs before it
            // applies them.
            list.emplace_back(&DataManager::Buffs[id], data);
        }
        // Is called even without buffs, since a plain hit is an empty list with damage.
        target.ApplyEffects(list, owner.GetPlayerRef(), damage, layer);
    });
}

void Duel::SetHp(float hp) {
    OnHost([&] { Hero().CurrentHp = hp; });
}

void Duel::ReplaceTable(std::string_view name, std::string_view text) {
    Session().OnAll([&] { Orvanta::ReplaceTable(name, text); });
}

void Duel::InstallBuffs() {
    Session().OnAll([this] {
        Install(DataManager::Buffs, _buffs);
        Install(DataManager::BuffStats, _stats);
    });
}

}  // namespace Orvanta
