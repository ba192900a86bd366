#pragma once

#include "definition/common.pb.h"
#include "store/Moment.h"

// The seasons of the battle pass. They follow each other in the order of BattlePassData, and then begin anew.

namespace Orvanta::Backend {

// When the last one is over. What the player had reached and not claimed comes in a letter.
void BeginSeason(commons::UserState& state, Moment now);

// Makes claimable what the points are worth. Beyond the last step they bring its reward again and again, so its claim
// counts how many there are.
void OpenBattlePass(commons::UserState& state);
bool IsRepeatable(const commons::UserState& state, const std::string& taskId);

// VIP or VVIP: what they bring, they bring for all steps of the season.
bool HasPaidPass(const commons::UserState& state);

void SkipPassSteps(commons::BattlePass& pass, int count);  // with the points that they would have taken

// What a finished run brings: some of the points that are in stock.
void BringPassPoints(commons::UserState& state);

}  // namespace Orvanta::Backend
