/*
 * Derives labels and the invite permission from a runner's record and the local player's party.
 * Nothing is cached here, so callers must ask again after either changes. The button's text and
 * its enabled state share the same tests for a full party and for membership.
 */
#include "lobby/friends/RunnerPresence.h"

#include "account/UserDataManager.h"
#include "data/localization/LocalizationManager.h"
#include "online/GroupRunnerManager.h"
#include "online/GroupSessionManager.h"

namespace Orvanta::RunnerPresence {

// Without the first check, a runner whose RunnerRoom happens to equal CurrentGroupId would count
// as a member even while the player has no party.
bool IsSameGroup(const GroupRunnerData& runner) {
    return GroupSessionManager::IsEnteredGroup() &&
           runner.RunnerRoom == UserDataManager::Instance().UserData.CurrentGroupId;
}

// False without a party, so a friend can be invited before one exists.
static bool IsPartyFull() {
    const GroupSessionInfo* party = GroupSessionManager::Instance().GroupInfo();
    return party && party->IsFull();
}

// Ignores the wait between invitations, so the button stays clickable and GroupRunnerPartySlotUI
// can announce the remaining seconds.
bool CanBeInvited(const GroupRunnerData& runner) {
    return runner.RunnerEnable && runner.RunnerStatus != Frontend::PING_OFFLINE && !IsSameGroup(runner) &&
           !IsPartyFull();
}

std::string InviteLabel(const GroupRunnerData& runner) {
    if (IsPartyFull() && !IsSameGroup(runner)) return LocalizationManager::Get("party_no_place");
    // Fractions count: with 0.4 seconds left, the label still says that the invitation was sent.
    const bool isInvited = GroupRunnerManager::Instance().SecondsToNextInvite(runner.RunnerTag) > 0;
    return LocalizationManager::Get(isInvited ? "friends_sent" : "friends_invite");
}

// Returns a name such as "SHOP" for PING_SHOP. Empty for a status that this version of the game doesn't know.
static std::string UntranslatedLabel(Frontend::ClientNotificationType status) {
    constexpr std::string_view prefix = "PING_";
    std::string name = Frontend::ClientNotificationType_Name(status);
    // An empty name stays empty, because erase limits the count to the length.
    name.erase(0, prefix.size());
    return name;
}

std::string StatusLabel(const GroupRunnerData& runner) {
    switch (runner.RunnerStatus) {
        case Frontend::PING_OFFLINE:
            return LocalizationManager::Get("friends_offline");
        case Frontend::PING_ONLINE:
            return LocalizationManager::Get("friends_online");
        case Frontend::PING_IN_GROUP:
            return LocalizationManager::Get(IsSameGroup(runner) ? "friends_this_party" : "friends_in_party");
        case Frontend::PING_IN_GAME:
            return LocalizationManager::Get("friends_in_game");
        default:  // the other statuses have no translations, because this game never sends them
            return UntranslatedLabel(runner.RunnerStatus);
    }
}

std::string RequestLabel(const GroupRunnerData& runner) {
    // Any type other than Invite gets the friend request text.
    const bool isInvitation = runner.RunnerType == GroupRunnerType::Invite;
    return LocalizationManager::Get(isInvitation ? "group_invite_message_key" : "group_request_message_key");
}

}  // namespace Orvanta::RunnerPresence
