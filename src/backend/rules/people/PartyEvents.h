#pragma once

#include <string>

#include "calls/Group.h"
#include "store/Account.h"

// The messages that party members get on their GroupStream while they are in the lobby.

namespace Orvanta::Backend {

Frontend::GroupStreamObject MakePartyEvent(
    const std::string& party, Frontend::GroupNotificationType type, const std::string& about);
Frontend::GroupStreamObject HostEvent(const Account& account, const std::string& party);
Frontend::GroupStreamObject MapEvent(const Account& account, const std::string& party);
// Includes the player's runner and status.
Frontend::GroupStreamObject MemberEvent(
    const Account& account, const std::string& party, const std::string& player);

void SendPartyEvent(const std::string& player, const Frontend::GroupStreamObject& event);
void SendToParty(
    const Account& account, const Frontend::GroupStreamObject& event);  // including the account's player

// Starts a race for all members, each on one device. Their other devices only show that the host plays.
void SendRaceStart(const Account& account, const Frontend::GroupStreamObject& event);

// True from pressing Play until the player's client is back in the lobby.
bool IsPlaying(const std::string& player);
void BeginPlaying(const Account& account);
void EndPlaying(const std::string& player);
// True if another device plays, so that being in the lobby on this one doesn't end the race.
bool IsPlayingOnOtherDevice(const Account& account);
// True if the device that plays has been disconnected for a while.
bool HasDroppedOut(const Account& account, const std::string& player);

}  // namespace Orvanta::Backend
