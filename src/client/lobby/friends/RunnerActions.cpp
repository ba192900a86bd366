#include "lobby/friends/RunnerActions.h"

#include "account/AuthManager.h"
#include "connection/calls/RpcError.h"
#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "hosted/Analytics.h"
#include "interfaces/PopupOnError.h"
#include "interfaces/Screens.h"
#include "online/GroupRunnerManager.h"
#include "online/GroupSessionManager.h"
#include "presentation/popups/CommonLoadingUI.h"
#include "tasks/Waits.h"

namespace Orvanta::RunnerActions {

// Blocks input until the action is done. After a success, input stays blocked for `extraSeconds` more. After
// a failure, shows `failureText` and returns false.
static Task<bool> RunWhileInputIsBlocked(Task<> action, std::string failureText, double extraSeconds = 0) {
    const CommonLoadingUI::Shown waiting;
    const Task<bool> attempt = Utils::PopupOnErrorAsync(std::move(action), std::move(failureText));
    const bool hasSucceeded = co_await attempt;
    if (hasSucceeded && extraSeconds > 0) co_await UnscaledDelay(extraSeconds);
    // The player may have chosen the action from an outdated list, so the lists are updated after a failure.
    if (!hasSucceeded && AuthManager::Instance().IsSignedIn()) GroupRunnerManager::Instance().AsyncAllData();
    co_return hasSucceeded;
}

// Accepts or declines an invitation into a party. Then updates the lists of friends and invitations, because
// this invitation is gone.
static Task<> RespondToInvitation(std::string partyName, bool accept) {
    const Task<> response = GroupSessionManager::Instance().RespondInviteGroup(std::move(partyName), accept);
    try {
        co_await response;
    } catch (const RpcError& error) {
        if (error.Code != StatusCode::FailedPrecondition) throw;
        Screens->Announce(LocalizationManager::Get("party_full"));  // other players have joined meanwhile
    }
    GroupRunnerManager::Instance().AsyncAllData();
}

Task<bool> RequestFriend(std::string runnerTag) {
    return RunWhileInputIsBlocked(GroupRunnerManager::Instance().RequestRunner(std::move(runnerTag)),
        LocalizationManager::Get("friends_request_failed"));
}
Task<bool> RemoveFriend(std::string runnerTag) {
    return RunWhileInputIsBlocked(GroupRunnerManager::Instance().RemoveRunner(std::move(runnerTag)),
        LocalizationManager::Get("friends_remove_failed"));
}

Task<bool> InviteIntoParty(std::string runnerTag) {
    const Task<bool> invitation =
        RunWhileInputIsBlocked(GroupSessionManager::Instance().InviteGroup(runnerTag),
            LocalizationManager::Get(LocalizationKey::ERROR_MSG_FAILED_TO_INVITE_GROUP));
    const bool isSent = co_await invitation;
    if (isSent) GroupRunnerManager::Instance().SetInvited(runnerTag);
    co_return isSent;
}
Task<bool> CreateParty() {
    // The button that leaves the party now replaces the pressed one. Input stays blocked for a moment,
    // because the second half of a double click would leave the party at once.
    constexpr double doubleClickSeconds = 0.25;
    return RunWhileInputIsBlocked(GroupSessionManager::Instance().CreateGroup(),
        LocalizationManager::Get(LocalizationKey::ERROR_MSG_FAILED_TO_CREATE_GROUP), doubleClickSeconds);
}
Task<bool> LeaveParty() {
    return RunWhileInputIsBlocked(
        GroupSessionManager::Instance().LeaveGroup(), LocalizationManager::Get("party_leave_failed"));
}

// Accepts or declines an invitation into a party or a friend request. Returns whether that succeeded.
static Task<bool> Respond(const GroupRunnerData& runner, bool accept) {
    const bool isInvitation = runner.RunnerType == GroupRunnerType::Invite;
    Analytics::LogEvent(Format(
        "ov_group_runner_party_{0}_{1}", accept ? "accept" : "reject", isInvitation ? "invite" : "friend"));
    if (isInvitation) {
        const std::string failureText =
            LocalizationManager::Get(LocalizationKey::ERROR_MSG_FAILED_TO_JOIN_GROUP);
        return RunWhileInputIsBlocked(RespondToInvitation(runner.RunnerRoom, accept), failureText);
    }
    const std::string failureText = LocalizationManager::Get("friends_answer_failed");
    return RunWhileInputIsBlocked(
        GroupRunnerManager::Instance().RespondRequestRunner(runner.RunnerTag, accept), failureText);
}

Task<bool> Accept(GroupRunnerData runner) {
    return Respond(runner, /*accept=*/true);
}

Task<bool> Decline(GroupRunnerData runner) {
    return Respond(runner, /*accept=*/false);
}

}  // namespace Orvanta::RunnerActions
