#pragma once

#include <string>

#include "calls/Group.h"
#include "store/Account.h"

// What the members of a party hear of each other on the lines that they have open in the lobby.

namespace Orvanta::Backend {

Frontend::GroupStreamObject NewsOf(
    const std::string& party, Frontend::GroupNotificationType type, const std::string& about);
Frontend::GroupStreamObject HostOf(const Account& account, const std::string& party);
// The player's runner, and whether they still race.
Frontend::GroupStreamObject MemberOf(
    const Account& account, const std::string& party, const std::string& player);

void Tell(const std::string& player, const Frontend::GroupStreamObject& news);
void TellParty(const Account& account, const Frontend::GroupStreamObject& news);  // the account's player too

// From the press on Play until the player is back in the lobby.
bool IsPlaying(const std::string& player);
void SetPlaying(const std::string& player, bool isPlaying);

}  // namespace Orvanta::Backend
