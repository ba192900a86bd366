#include "rules/BattlePass.h"

#include <algorithm>
#include <vector>

#include "core/Text.h"
#include "data/constants/SupplyConsts.h"
#include "data/progression/BattlePassData.h"
#include "rules/Mailbox.h"
#include "rules/SaturatingAdd.h"

namespace Orvanta::Backend {

namespace {

using std::chrono::days;

BattlePassType PassTypeOf(const commons::BattlePass& pass) {
    if (pass.type() == "VVIP") return BattlePassType::VVIP;
    return pass.type() == "VIP" ? BattlePassType::VIP : BattlePassType::Normal;
}

auto StepsOf(const commons::BattlePass& pass) {
    return DataManager::GetBattlePassDataWithSeasonId(pass.season_id());
}

int LastStepPoints(const commons::BattlePass& pass) {
    int points = 0;
    for (const BattlePassData& step : StepsOf(pass)) points = std::max(points, step.RequireTotalPoints);
    return points;
}

std::string SeasonAfter(const std::string& season) {
    std::vector<std::string> seasons;
    for (const auto& [taskId, step] : DataManager::BattlePassData)
        if (std::ranges::count(seasons, step.SeasonId) == 0) seasons.push_back(step.SeasonId);
    if (seasons.empty()) return {};
    const auto current = std::ranges::find(seasons, season);
    return current == seasons.end() || current + 1 == seasons.end() ? seasons.front() : current[1];
}

// Exchanges points for the reward of the last step, as often as the player has enough. Returns how many
// times.
int RedeemLastStep(commons::BattlePass& pass, const BattlePassData& step) {
    const int price = std::max(step.RequireStepPoints, 1);
    const int times = (pass.pass_points() - step.RequireTotalPoints) / price + 1;
    pass.set_pass_points(pass.pass_points() - times * price);
    pass.set_overflow_reward_count(SaturatingAdd(pass.overflow_reward_count(), times));
    return times;
}

// Returns the claimable tasks of the season. A task that can be claimed several times is in the list that
// many times.
std::vector<std::string> UnclaimedTasks(const commons::UserState& state) {
    std::vector<std::string> tasks;
    for (const BattlePassData& step : StepsOf(state.battlepass())) {
        const auto claim = state.claimabletasks().find(step.TaskId);
        if (claim == state.claimabletasks().end() || claim->second <= 0) continue;
        tasks.insert(tasks.end(), IsRepeatable(state, step.TaskId) ? size_t(claim->second) : 1, step.TaskId);
    }
    return tasks;
}

}  // namespace

void BeginSeason(commons::UserState& state, Moment now) {
    commons::BattlePass& pass = *state.mutable_battlepass();
    const Moment end = MomentOf(pass.season_end_date());
    const Moment latestEnd = std::chrono::floor<days>(now) + days(DataManager::SupplyConsts->SeasonDays);
    const bool exists = !StepsOf(pass).empty();
    if (exists && end > now && end <= latestEnd) return;
    // The end is missing in accounts from older versions, and too late if the system clock was ahead. The
    // season goes on with a new end.
    if (exists && (end == Moment() || end > latestEnd)) {
        *pass.mutable_season_end_date() = TimestampOf(latestEnd);
        return;
    }
    MailUnclaimedRewards(state, "season", UnclaimedTasks(state), now);
    pass.set_season_id(SeasonAfter(pass.season_id()));
    pass.set_type("Normal");
    pass.set_level(0);
    pass.set_pass_points(0);
    pass.set_overflow_reward_count(0);
    *pass.mutable_season_end_date() = TimestampOf(latestEnd);
    for (const auto& [taskId, step] : DataManager::BattlePassData)
        state.mutable_claimabletasks()->erase(taskId);
}

void UnlockPassRewards(commons::UserState& state) {
    commons::BattlePass& pass = *state.mutable_battlepass();
    const int lastStepPoints = LastStepPoints(pass);
    for (const BattlePassData& step : StepsOf(pass)) {
        if (step.RequireTotalPoints > pass.pass_points()) continue;
        pass.set_level(std::max(pass.level(), step.Level));
        if (step.BattlePassType > PassTypeOf(pass)) continue;
        int32_t& claim = (*state.mutable_claimabletasks())[step.TaskId];
        if (step.RequireTotalPoints == lastStepPoints)
            claim = SaturatingAdd(std::max(claim, 0), RedeemLastStep(pass, step));
        else if (claim == 0)  // -1: already claimed
            claim = step.Level;
    }
}

bool IsRepeatable(const commons::UserState& state, const std::string& taskId) {
    const BattlePassData* step = DataManager::BattlePassData.Find(taskId);
    return step && step->SeasonId == state.battlepass().season_id() &&
           step->RequireTotalPoints == LastStepPoints(state.battlepass());
}

bool HasPaidPass(const commons::UserState& state) {
    return PassTypeOf(state.battlepass()) != BattlePassType::Normal;
}

void SkipPassSteps(commons::BattlePass& pass, int count) {
    int points = pass.pass_points();
    for (const BattlePassData& step : StepsOf(pass))
        if (step.Level > pass.level() && step.Level <= pass.level() + count)
            points = std::max(points, step.RequireTotalPoints);
    pass.set_pass_points(points);
}

void AddRunPassPoints(commons::UserState& state) {
    commons::BattlePass& pass = *state.mutable_battlepass();
    const int points = std::min(pass.points_in_stock(), DataManager::SupplyConsts->RunPassPoints);
    pass.set_points_in_stock(pass.points_in_stock() - points);
    pass.set_pass_points(SaturatingAdd(pass.pass_points(), points));
}

}  // namespace Orvanta::Backend
