#pragma once

#include <string>
#include <vector>

#include "store/Account.h"

namespace Orvanta::Backend {

constexpr size_t LargestParty = 4;

// Their ids, in the order in which they came.
std::vector<std::string> MembersOf(const Account& account, const std::string& party);

// Who came first decides for all. When they go, the next one does.
bool IsHost(const Account& account);

// Leaves any other one. Refused if this one is full, or gone.
void JoinParty(Account& account, const std::string& party);
// It ends with the last member. Harmless without one.
void LeaveParty(Account& account);
// The host sends somebody away.
void KickFromParty(const Account& account, const std::string& member);
// The host has chosen this one, but it is gone.
void ForgetMap(const Account& account, const std::string& party, const std::string& map);
// Those whose game has ended, or hangs, don't keep the others waiting.
void DismissAbsentMembers(const Account& account);

// What others may have changed since the player's last call: the party, and who is a friend.
void ApplyOthers(Account& account);

}  // namespace Orvanta::Backend
