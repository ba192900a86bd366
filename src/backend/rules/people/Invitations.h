#pragma once

#include <string>
#include <vector>

#include "store/Account.h"

// Friend requests and invitations into parties. Each expires after some time.

namespace Orvanta::Backend {

enum class InvitationKind { Friend, Party };

struct Invitation {
    std::string HostTag;  // of the player who has sent it
    std::string PartyId;  // NoParty for a friend request
    Moment Expiration;
    bool IsNew = false;  // the player's client gets it for the first time
};

constexpr const char* NoParty = "";  // sends a friend request instead of an invitation into a party

// Invites a player into the party, or sends a friend request if `partyId` is NoParty. Replaces an earlier
// invitation of the same player into the same party. Throws a Refusal if one of the players has too many open
// invitations of this kind.
void Invite(const Account& account, const std::string& guestId, const std::string& partyId,
    std::chrono::seconds lifetime);
bool HasInvited(const Account& account, const std::string& guestId, const std::string& partyId);

// Returns the player's invitations of this kind, sorted by their expiration. `IsNew` is set for those that no
// earlier call has returned.
std::vector<Invitation> ListAndMarkInvitations(const Account& account, InvitationKind kind);

// Called when the player accepts or declines. Throws a Refusal if there is no such invitation.
void DeleteFriendRequest(const Account& account, const std::string& hostId);
void DeletePartyInvitation(const Account& account, const std::string& partyId);

}  // namespace Orvanta::Backend
