#pragma once

#include <string>
#include <vector>

#include "store/Account.h"

// Friend requests and invitations into parties. Each expires after some time.

namespace Orvanta::Backend {

enum class InvitationKind { Friend, Party };

struct Invitation {
    std::string HostTag;
    std::string Party;  // empty for a friend request
    Moment Expiration;
    bool IsNew = false;  // not returned by ReadInvitations yet
};

// Repeating an invitation marks it as new again. Throws a Refusal if either player has too many open ones of
// that kind.
void Invite(const Account& account, const std::string& guest, const std::string& party,
    std::chrono::seconds lifetime);
bool HasInvited(const Account& account, const std::string& guest, const std::string& party);

// Returns the player's invitations, the first to expire first, and marks them as read.
std::vector<Invitation> ReadInvitations(const Account& account, InvitationKind kind);

// Called when the player has responded. Throws a Refusal if there is no such invitation.
void DeleteFriendRequest(const Account& account, const std::string& host);
void DeletePartyInvitation(const Account& account, const std::string& party);

}  // namespace Orvanta::Backend
