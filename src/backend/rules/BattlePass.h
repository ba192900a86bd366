#pragma once

#include "data/progression/BattlePassData.h"
#include "definition/common.pb.h"
#include "store/Moment.h"

// The seasons of the battle pass. They follow each other in the order of BattlePassData, and start over after
// the last one. A step is a row of BattlePassData: the reward of one level for one type of pass.

namespace Orvanta::Backend {

// If the current season is over, begins the next one and mails the unclaimed rewards to the player.
void UpdateSeason(commons::UserState& state, Moment now);

// Makes the reward of each step claimable if the player has enough points and the required type of pass. The
// last step can be earned again and again, and its claim state is the number of its unclaimed rewards.
//
// The table must have only one row for the last step, for all types of pass. If there were several, players
// would get the rewards of only one of them, because earning these rewards uses up the points.
void UnlockPassRewards(commons::UserState& state);
// Returns whether the task belongs to the last step of the battle pass, whose reward can be claimed several
// times.
bool IsRepeatable(const commons::UserState& state, const std::string& taskId);
// Returns how many times the rewards of a claimable task can be claimed: once, unless the task is repeatable.
int32_t TimesAchieved(const commons::UserState& state, const std::string& taskId);

BattlePassType PassTypeOf(const commons::BattlePass& pass);
// Returns whether the pass is VIP or VVIP.
bool HasPaidPass(const commons::UserState& state);

// Gives the player enough points to reach the next `count` levels.
void SkipPassSteps(commons::BattlePass& pass, int count);

// Called after each finished run, which earns points for the pass. The points come from a stock that is
// refilled over time. While the stock is empty, runs earn none.
void AddPassPointsForRun(commons::UserState& state);

}  // namespace Orvanta::Backend
