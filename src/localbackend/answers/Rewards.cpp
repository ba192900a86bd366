#include "rules/Rewards.h"

#include "calls/Lootbox.h"
#include "calls/Mission.h"
#include "calls/Reward.h"
#include "data/constants/SupplyConsts.h"
#include "data/rewards/RewardData.h"
#include "rules/DrawByWeight.h"
#include "rules/Missions.h"
#include "server/Answer.h"

namespace Orvanta::Backend {
namespace {

// Tasks that can't be claimed are left out: some screens ask without looking first.
void ClaimRewards(Account& account, const Frontend::ClaimRewardsRequest& request,
    Frontend::ClaimRewardsResponse& response) {
    if (request.userid() != account.Id())
        throw Refusal(grpc::StatusCode::PERMISSION_DENIED, "these are somebody else's rewards");
    auto& claims = *account.State.mutable_claimabletasks();
    for (const std::string& taskId : request.taskids()) {
        const auto claim = claims.find(taskId);
        if (claim == claims.end() || claim->second <= 0) continue;
        const std::vector<std::string> ids = IdsOfTask(account.State, taskId);
        for (const std::string& id : ids) claims[id] = -1;
        Frontend::TaskClaimEntry& entry = *response.add_taskclaims();
        entry.set_taskid(taskId);
        for (const std::string& reward : RewardsOf(ids.front()))
            Grant(account.State, reward, *entry.mutable_rewardclaims());
    }
}
const Answer claimRewards(Calls::Reward::ClaimRewards, ClaimRewards);

// The box of a race costs a ticket, and is opened like the reward of a task. There is a task for each kind of box, so
// none is drawn of which the player still has one to open.
void ClaimMatchLootbox(Account& account, const Frontend::ClaimMatchLootboxRequest&,
    Frontend::ClaimMatchLootboxResponse& response) {
    Commons::UserData& owner = *account.State.mutable_userdata();
    auto& claims = *account.State.mutable_claimabletasks();
    std::vector<const ClaimableLootBoxTaskData*> boxes;
    for (const auto& [taskId, row] : DataManager::ClaimableLootBoxTaskData)
        if (const auto claim = claims.find(taskId); claim == claims.end() || claim->second <= 0)
            boxes.push_back(&row);
    if (owner.boxticket() <= 0 || boxes.empty())
        throw Refusal(
            grpc::StatusCode::FAILED_PRECONDITION, "a box costs a ticket, and there must be room for it");
    owner.set_boxticket(owner.boxticket() - 1);
    const std::string& taskId = DrawByWeight(boxes)->TaskId;
    claims[taskId] = 1;
    account.State.set_lastbaseclaimablelootboxrollcount(DataManager::SupplyConsts->MatchBoxRolls);
    response.set_claimedlootboxtaskid(taskId);
}
const Answer claimMatchLootbox(Calls::Lootbox::ClaimMatchLootbox, ClaimMatchLootbox);

void RerollMission(
    Account& account, const Frontend::RerollMissionRequest& request, Frontend::RerollMissionResponse&) {
    ChangeMission(account.State, request.missionnumber());
}
const Answer rerollMission(Calls::Mission::RerollMission, RerollMission);

}  // namespace
}  // namespace Orvanta::Backend
