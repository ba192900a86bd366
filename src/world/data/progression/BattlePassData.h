#pragma once

#include <ranges>

#include "data/tables/Table.h"

namespace Orvanta {

enum class BattlePassType { Normal, VIP, VVIP, None };
constexpr bool IsPaid(BattlePassType pass) {
    return pass == BattlePassType::VIP || pass == BattlePassType::VVIP;
}

// The rewards for one level of a battle pass. Players get them if their pass is of the type BattlePassType or
// a better one.
struct BattlePassData {
    std::string TaskId = Column("task_id");  // the task that gives the rewards
    std::string SeasonId = Column("season_id");
    Orvanta::BattlePassType BattlePassType = Column("battle_pass_type").Default(BattlePassType::Normal);
    std::vector<std::string> RewardIds = Column("reward_ids").In("RewardData");  // only the first is shown
    int RequireStepPoints = Column("req_bp_step_points").Default(0);
    int RequireTotalPoints = Column("req_bp_total_points").Default(0);
    int Level = Column("level").Default(0);
    bool IsAdvertiseReward = Column("is_advertise_reward").Default(false);  // advertised in the lobby
};

namespace DataManager {

inline const Table<BattlePassData, &BattlePassData::TaskId> BattlePassData{"BattlePassData"};

inline auto GetBattlePassDataWithSeasonId(std::string seasonId) {
    return std::views::values(*BattlePassData) |
           std::views::filter([seasonId = std::move(seasonId)](
                                  const Orvanta::BattlePassData& step) { return step.SeasonId == seasonId; });
}

}  // namespace DataManager
}  // namespace Orvanta
