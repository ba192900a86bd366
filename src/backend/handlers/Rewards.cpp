#include "rules/Rewards.h"

#include "calls/Lootbox.h"
#include "calls/Mission.h"
#include "calls/Reward.h"
#include "data/constants/SupplyConsts.h"
#include "data/rewards/RewardData.h"
#include "rules/BattlePass.h"
#include "rules/DrawByWeight.h"
#include "rules/Mailbox.h"
#include "rules/Missions.h"
#include "server/CallHandler.h"
#include "store/Database.h"

namespace Orvanta::Backend {
namespace {

// Ignores tasks that can't be claimed, because some screens don't check that before. If a task can be claimed
// several times, claims all of them, and adds an entry for each.
void ClaimRewards(Account& account, const Frontend::ClaimRewardsRequest& request,
    Frontend::ClaimRewardsResponse& response) {
    if (request.userid() != account.Id())
        throw Refusal(grpc::StatusCode::PERMISSION_DENIED, "the rewards belong to another player");
    auto& claims = *account.State.mutable_claimabletasks();
    for (const std::string& taskId : request.taskids()) {
        const auto claim = claims.find(taskId);
        if (claim == claims.end() || claim->second <= 0) continue;
        const bool isRepeatable = IsRepeatable(account.State, taskId);
        const int times = isRepeatable ? claim->second : 1;
        const std::vector<std::string> ids = ClaimIdsOf(account.State, taskId);
        for (const std::string& id : ids) claims[id] = isRepeatable ? 0 : -1;
        std::vector<std::string> rewards = RewardsInLetter(account.State, taskId);
        if (rewards.empty()) rewards = RewardsOf(ids.front());
        for (int i = 0; i < times; ++i) {
            Frontend::TaskClaimEntry& entry = *response.add_taskclaims();
            entry.set_taskid(taskId);
            for (const std::string& reward : rewards)
                Grant(account.State, reward, *entry.mutable_rewardclaims());
        }
    }
}
const CallHandler claimRewards(Calls::Reward::ClaimRewards, ClaimRewards);

// Returns the player's latest matched race. Throws a Refusal if there is none, or if the player has already
// claimed its box. Boxes of earlier races can't be claimed any more.
int64_t MatchWithUnclaimedBox(const Account& account) {
    const auto match = account.Store.Run(
        "SELECT match, boxes FROM place WHERE owner = ? AND paid = 1 ORDER BY match DESC LIMIT 1",
        account.Id());
    if (!match || match.Int(1) > 0)
        throw Refusal(
            grpc::StatusCode::FAILED_PRECONDITION, "the player's latest match has no unclaimed box");
    return match.Int(0);
}

// Exchanges a ticket for the box of the latest race. The player opens the box by claiming a task. Each kind
// of box has one task, so kinds of which the player has an unopened box are excluded.
void ClaimMatchLootbox(Account& account, const Frontend::ClaimMatchLootboxRequest&,
    Frontend::ClaimMatchLootboxResponse& response) {
    const int64_t match = MatchWithUnclaimedBox(account);
    Commons::UserData& userData = *account.State.mutable_userdata();
    auto& claims = *account.State.mutable_claimabletasks();
    std::vector<const ClaimableLootBoxTaskData*> boxes;
    for (const auto& [taskId, row] : DataManager::ClaimableLootBoxTaskData)
        if (const auto claim = claims.find(taskId); claim == claims.end() || claim->second <= 0)
            boxes.push_back(&row);
    if (userData.boxticket() <= 0 || boxes.empty())
        throw Refusal(grpc::StatusCode::FAILED_PRECONDITION,
            "the player has no ticket, or has an unopened box of each kind");
    userData.set_boxticket(userData.boxticket() - 1);
    account.Store.Run(
        "UPDATE place SET boxes = boxes + 1 WHERE owner = ? AND match = ?", account.Id(), match);
    const std::string& taskId = DrawByWeight(boxes)->TaskId;
    claims[taskId] = 1;
    account.State.set_lastbaseclaimablelootboxrollcount(DataManager::SupplyConsts->MatchBoxRolls);
    response.set_claimedlootboxtaskid(taskId);
}
const CallHandler claimMatchLootbox(Calls::Lootbox::ClaimMatchLootbox, ClaimMatchLootbox);

void RerollMission(
    Account& account, const Frontend::RerollMissionRequest& request, Frontend::RerollMissionResponse&) {
    ReplaceMission(account.State, request.missionnumber());
}
const CallHandler rerollMission(Calls::Mission::RerollMission, RerollMission);

}  // namespace
}  // namespace Orvanta::Backend
