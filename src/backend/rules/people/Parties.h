#pragma once

#include <string>
#include <vector>

#include "store/Account.h"

namespace Orvanta::Backend {

constexpr size_t MaxPartyMembers = 4;

// Returns the ids of the members in the order in which they joined.
std::vector<std::string> MembersOf(const Account& account, const std::string& partyId);

// Returns whether the player is the host, which is the member who joined first.
bool IsHost(const Account& account);

// Adds the player to this party, and removes them from their current one. Throws a Refusal if the new party
// is full or doesn't exist.
void JoinParty(Account& account, const std::string& partyId);
// Removes the player from their party, and deletes the party if it has no other members. Does nothing if the
// player is in no party.
void LeaveParty(Account& account);
// Throws a Refusal unless the player is the host and `memberId` is another member of the party.
void KickFromParty(const Account& account, const std::string& memberId);
// If the party has chosen the map with the document id `mapId`, resets the choice and notifies the members.
void ClearPartyMap(const Account& account, const std::string& partyId, const std::string& mapId);
// Checks the connections of all members of the player's party. Removes a member after 20 seconds without a
// connection (see IsReachable). If a member is still connected, but not with the device on which they race,
// the member stays in the party but no longer counts as playing.
void CheckAbsentMembers(const Account& account);

// Updates the parts of the account that other players can change: its party, friends and referral rewards.
void ApplyChangesByOthers(Account& account);

}  // namespace Orvanta::Backend
