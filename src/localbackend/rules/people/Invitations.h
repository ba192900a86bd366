#pragma once

#include <string>
#include <vector>

#include "store/Account.h"

// To be friends, or into a party. Each is good for a while.

namespace Orvanta::Backend {

struct Invitation {
    std::string HostTag;
    std::string Party;  // empty: to be friends
    Moment Expiration;
    bool IsNew = false;  // the guest hasn't heard of it
};

// Once more makes it new again. Refused if one of them has too many of that kind that nobody answers.
void Invite(const Account& account, const std::string& guest, const std::string& party,
    std::chrono::seconds patience);
bool HasInvited(const Account& account, const std::string& guest, const std::string& party);

// To the player, the oldest first. From now on they count as heard.
std::vector<Invitation> HearInvitations(const Account& account, bool intoParty);

// The player has answered. Refused if there is none.
void EndRequest(const Account& account, const std::string& host);
void EndPartyInvitation(const Account& account, const std::string& party);

}  // namespace Orvanta::Backend
