#pragma once

#include <string>

#include "calls/Group.h"
#include "store/Account.h"

// What the members of a party hear of each other on the lines that they have open in the lobby.

namespace Orvanta::Backend {

Frontend::GroupStreamObject NewsOf(
    const std::string& party, Frontend::GroupNotificationType type, const std::string& about);
Frontend::GroupStreamObject HostOf(const Account& account, const std::string& party);
Frontend::GroupStreamObject MapOf(const Account& account, const std::string& party);
// The player's runner, and whether they still race.
Frontend::GroupStreamObject MemberOf(
    const Account& account, const std::string& party, const std::string& player);

void Tell(const std::string& player, const Frontend::GroupStreamObject& news);
void TellParty(const Account& account, const Frontend::GroupStreamObject& news);  // the account's player too

// The host calls them to a race: each on one device, since nobody can run twice. The others only show it.
void CallToRace(const Account& account, const Frontend::GroupStreamObject& news);

// From the press on Play until the player's game is back in the lobby.
bool IsPlaying(const std::string& player);
void BeginPlaying(const Account& account);
void EndPlaying(const std::string& player);
// Another device, that stands in a lobby, says nothing of the race.
bool IsPlayingElsewhere(const Account& account);
// The device with which the player went to race is gone, and another one is still here.
bool HasLostRace(const Account& account, const std::string& player);

}  // namespace Orvanta::Backend
