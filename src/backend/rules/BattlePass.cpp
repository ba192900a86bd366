#include "rules/BattlePass.h"

#include <algorithm>
#include <vector>

#include "core/Text.h"
#include "data/constants/SupplyConsts.h"
#include "rules/ClaimStates.h"
#include "rules/Mailbox.h"
#include "rules/SaturatingAdd.h"

namespace Orvanta::Backend {

namespace {

using std::chrono::days;

auto StepsOfSeason(const commons::BattlePass& pass) {
    return DataManager::GetBattlePassDataWithSeasonId(pass.season_id());
}

// Returns the points that the last step requires. No other step requires as many.
int HighestRequirement(const commons::BattlePass& pass) {
    int points = 0;
    for (const BattlePassData& step : StepsOfSeason(pass)) points = std::max(points, step.RequireTotalPoints);
    return points;
}

// Returns the id of the season after this one. After the last season, the first one follows again. The first
// one also follows a season that the game no longer has.
std::string SeasonAfter(const std::string& seasonId) {
    std::vector<std::string> seasonIds;
    for (const auto& [taskId, step] : DataManager::BattlePassData)
        if (std::ranges::count(seasonIds, step.SeasonId) == 0) seasonIds.push_back(step.SeasonId);
    if (seasonIds.empty()) return {};
    const auto current = std::ranges::find(seasonIds, seasonId);
    if (current == seasonIds.end()) return seasonIds.front();
    const auto next = std::next(current);
    return next == seasonIds.end() ? seasonIds.front() : *next;
}

// Called when the player has the points that the last step requires. Its reward can be earned several times.
// Each reward costs some points, and the player gets rewards until the points are below the requirement
// again. For example, if the step requires 3000 points and a reward costs 100, a player with 3150 points gets
// two rewards and has 2950 points left.
//
// `claimState` is the number of unclaimed rewards of this step.
void EarnRepeatableRewards(commons::BattlePass& pass, const BattlePassData& step, int32_t& claimState) {
    const int pointsPerReward = std::max(step.RequireStepPoints, 1);
    const int surplus = pass.pass_points() - step.RequireTotalPoints;
    const int rewards = surplus / pointsPerReward + 1;
    pass.set_pass_points(pass.pass_points() - rewards * pointsPerReward);
    pass.set_overflow_reward_count(SaturatingAdd(pass.overflow_reward_count(), rewards));
    const int unclaimedRewards = claimState == AlreadyClaimed ? 0 : claimState;
    claimState = SaturatingAdd(unclaimedRewards, rewards);
}

// Returns the ids of the current season's claimable tasks. If a task can be claimed several times, its id is
// in the list that many times.
std::vector<std::string> UnclaimedSeasonTaskIds(const commons::UserState& state) {
    std::vector<std::string> taskIds;
    for (const BattlePassData& step : StepsOfSeason(state.battlepass())) {
        if (!IsClaimable(state, step.TaskId)) continue;
        taskIds.insert(taskIds.end(), size_t(TimesAchieved(state, step.TaskId)), step.TaskId);
    }
    return taskIds;
}

void BeginNextSeason(commons::UserState& state, Moment newSeasonEnd, Moment now) {
    MailUnclaimedRewards(state, "mail_unclaimed_season", UnclaimedSeasonTaskIds(state), now);
    commons::BattlePass& pass = *state.mutable_battlepass();
    pass.set_season_id(SeasonAfter(pass.season_id()));
    pass.set_type("Normal");
    pass.set_level(0);
    pass.set_pass_points(0);
    pass.set_overflow_reward_count(0);
    *pass.mutable_season_end_date() = TimestampOf(newSeasonEnd);
    // Deletes the old claim states. Otherwise, the rewards couldn't be earned again when a season is
    // repeated.
    for (const auto& [taskId, step] : DataManager::BattlePassData)
        state.mutable_claimabletasks()->erase(taskId);
}

}  // namespace

BattlePassType PassTypeOf(const commons::BattlePass& pass) {
    if (pass.type() == "VVIP") return BattlePassType::VVIP;
    if (pass.type() == "VIP") return BattlePassType::VIP;
    return BattlePassType::Normal;
}

void UpdateSeason(commons::UserState& state, Moment now) {
    commons::BattlePass& pass = *state.mutable_battlepass();
    const Moment end = MomentOf(pass.season_end_date());
    const Moment endIfBegunToday =
        std::chrono::floor<days>(now) + days(DataManager::SupplyConsts->SeasonDays);
    const bool isSeasonInTable = !StepsOfSeason(pass).empty();  // false for new accounts and removed seasons
    if (!isSeasonInTable) return BeginNextSeason(state, endIfBegunToday, now);
    const bool isEndMissing = end == Moment();        // in accounts from older versions of the game
    const bool isEndTooLate = end > endIfBegunToday;  // the system clock was ahead when the season began
    if (isEndMissing || isEndTooLate)
        *pass.mutable_season_end_date() = TimestampOf(endIfBegunToday);  // the season continues
    else if (end <= now)
        BeginNextSeason(state, endIfBegunToday, now);
}

void UnlockPassRewards(commons::UserState& state) {
    commons::BattlePass& pass = *state.mutable_battlepass();
    const int highestRequirement = HighestRequirement(pass);
    for (const BattlePassData& step : StepsOfSeason(pass)) {
        if (step.RequireTotalPoints > pass.pass_points()) continue;
        pass.set_level(std::max(pass.level(), step.Level));
        const bool needsBetterPass = step.BattlePassType > PassTypeOf(pass);
        if (needsBetterPass) continue;
        int32_t& claimState = (*state.mutable_claimabletasks())[step.TaskId];
        const bool isLastStep = step.RequireTotalPoints == highestRequirement;
        if (isLastStep)  // its reward can be earned several times
            EarnRepeatableRewards(pass, step, claimState);
        else if (claimState == NotAchieved)
            claimState = AchievedAtLevel(step.Level);
    }
}

bool IsRepeatable(const commons::UserState& state, const std::string& taskId) {
    const BattlePassData* step = DataManager::BattlePassData.Find(taskId);
    return step && step->SeasonId == state.battlepass().season_id() &&
           step->RequireTotalPoints == HighestRequirement(state.battlepass());
}

int32_t TimesAchieved(const commons::UserState& state, const std::string& taskId) {
    return IsRepeatable(state, taskId) ? ClaimStateOf(state, taskId) : 1;
}

bool HasPaidPass(const commons::UserState& state) {
    return PassTypeOf(state.battlepass()) != BattlePassType::Normal;
}

void SkipPassSteps(commons::BattlePass& pass, int count) {
    int points = pass.pass_points();
    for (const BattlePassData& step : StepsOfSeason(pass))
        if (step.Level > pass.level() && step.Level <= pass.level() + count)
            points = std::max(points, step.RequireTotalPoints);
    pass.set_pass_points(points);
}

void AddPassPointsForRun(commons::UserState& state) {
    commons::BattlePass& pass = *state.mutable_battlepass();
    const int points = std::min(pass.points_in_stock(), DataManager::SupplyConsts->RunPassPoints);
    pass.set_points_in_stock(pass.points_in_stock() - points);
    pass.set_pass_points(SaturatingAdd(pass.pass_points(), points));
}

}  // namespace Orvanta::Backend
