#include "rules/Rewards.h"

#include "calls/Lootbox.h"
#include "calls/Mission.h"
#include "calls/Reward.h"
#include "data/constants/SupplyConsts.h"
#include "data/rewards/RewardData.h"
#include "rules/BattlePass.h"
#include "rules/ClaimStates.h"
#include "rules/DrawByWeight.h"
#include "rules/Mailbox.h"
#include "rules/Missions.h"
#include "server/CallHandler.h"
#include "store/Database.h"

namespace Orvanta::Backend {
namespace {

// Returns the ids of a task's rewards. If the task belongs to a letter, the letter contains the ids.
// Otherwise, they are in one of the game's tables.
std::vector<std::string> FindRewards(const Commons::UserState& state, const std::string& taskId) {
    std::vector<std::string> rewardsInLetter = RewardsInLetter(state, taskId);
    if (!rewardsInLetter.empty()) return rewardsInLetter;
    // For a mission, clients can also send the id of its position in the list, "daily_mission_2". The table
    // has only the mission's own id, which ClaimIdsOf returns first.
    const std::string idInTable = ClaimIdsOf(state, taskId).front();
    return RewardsOf(idInTable);
}

// Gives the player the rewards of a task, which must be claimable. A repeatable task may have been achieved
// several times; the response gets an entry for each time.
void ClaimTask(Account& account, const std::string& taskId, Frontend::ClaimRewardsResponse& response) {
    const std::vector<std::string> rewardIds = FindRewards(account.State, taskId);
    const int timesAchieved = TimesAchieved(account.State, taskId);
    // A repeatable task counts as not achieved after the claim, because the player can achieve it again.
    const int32_t newClaimState = IsRepeatable(account.State, taskId) ? NotAchieved : AlreadyClaimed;
    // Clients can claim a mission by either of two ids, so both ids get the new claim state.
    for (const std::string& id : ClaimIdsOf(account.State, taskId))
        (*account.State.mutable_claimabletasks())[id] = newClaimState;
    for (int i = 0; i < timesAchieved; ++i) {
        Frontend::TaskClaimEntry& entry = *response.add_taskclaims();
        entry.set_taskid(taskId);
        for (const std::string& rewardId : rewardIds)
            Grant(account.State, rewardId, *entry.mutable_rewardclaims());
    }
}

// Gives the player the rewards of the requested tasks. Ignores tasks that can't be claimed, for example
// because another device of the player has claimed them.
void ClaimRewards(Account& account, const Frontend::ClaimRewardsRequest& request,
    Frontend::ClaimRewardsResponse& response) {
    if (request.userid() != account.Id())
        throw Refusal(grpc::StatusCode::PERMISSION_DENIED, "the rewards belong to another player");
    for (const std::string& taskId : request.taskids())
        if (IsClaimable(account.State, taskId)) ClaimTask(account, taskId, response);
}
const CallHandler claimRewards(Calls::Reward::ClaimRewards, ClaimRewards);

// Returns the number of the match for which the player can get a loot box: the latest one that has brought
// rewards (`paid`). Throws a Refusal if there is none, or if the player has already got its box (`boxes`).
int64_t RequireMatchThatEarnsBox(const Account& account) {
    const auto latestMatch = account.Store.Run(
        "SELECT match, boxes FROM place WHERE owner = ? AND paid = 1 ORDER BY match DESC LIMIT 1",
        account.Id());
    enum { NumberColumn, BoxesColumn };
    const bool hasUnclaimedBox = latestMatch && latestMatch.Int(BoxesColumn) == 0;
    if (!hasUnclaimedBox)
        throw Refusal(
            grpc::StatusCode::FAILED_PRECONDITION, "the player's latest match has no unclaimed box");
    return latestMatch.Int(NumberColumn);
}

void RecordReceivedBox(const Account& account, int64_t matchNumber) {
    account.Store.Run("UPDATE place SET boxes = 1 WHERE owner = ? AND match = ?", account.Id(), matchNumber);
}

// Exchanges a ticket for a random loot box. The player can do this once after each race that the backend has
// arranged, and opens the box later, by claiming its task.
void ClaimMatchLootbox(Account& account, const Frontend::ClaimMatchLootboxRequest&,
    Frontend::ClaimMatchLootboxResponse& response) {
    const int64_t matchNumber = RequireMatchThatEarnsBox(account);
    Commons::UserData& userData = *account.State.mutable_userdata();
    // An unopened box is a claimable task. Each kind of box has only one task, so the player can't have two
    // unopened boxes of the same kind.
    std::vector<const ClaimableLootBoxTaskData*> possibleBoxes;
    for (const auto& [taskId, box] : DataManager::ClaimableLootBoxTaskData)
        if (!IsClaimable(account.State, taskId)) possibleBoxes.push_back(&box);
    if (userData.boxticket() <= 0 || possibleBoxes.empty())
        throw Refusal(grpc::StatusCode::FAILED_PRECONDITION,
            "the player has no ticket, or has an unopened box of each kind");
    userData.set_boxticket(userData.boxticket() - 1);
    RecordReceivedBox(account, matchNumber);
    const std::string& taskId = DrawByWeight(possibleBoxes)->TaskId;
    (*account.State.mutable_claimabletasks())[taskId] = Achieved;
    // After this number of taps on the box, the client shows which kind it is.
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
