#include "rules/Rewards.h"

#include "calls/Reward.h"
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

}  // namespace
}  // namespace Orvanta::Backend
