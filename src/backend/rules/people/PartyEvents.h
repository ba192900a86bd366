#pragma once

#include <string>

#include "calls/Group.h"
#include "store/Account.h"

// The messages that party members get on their GroupStream while they are in the lobby.

namespace Orvanta::Backend {

// Returns an event of this type about one of the members.
Frontend::GroupStreamObject MakePartyEvent(
    const std::string& partyId, Frontend::GroupNotificationType type, const std::string& memberId);
// Returns the event that tells clients who the host is.
Frontend::GroupStreamObject HostEvent(const Account& account, const std::string& partyId);
// Returns the event that tells clients which map the party has chosen.
Frontend::GroupStreamObject MapEvent(const Account& account, const std::string& partyId);
// Returns the event that tells clients about a member, with the member's runner and status.
Frontend::GroupStreamObject MemberEvent(
    const Account& account, const std::string& partyId, const std::string& memberId);

void SendPartyEvent(const std::string& playerId, const Frontend::GroupStreamObject& event);
void SendToParty(
    const Account& account, const Frontend::GroupStreamObject& event);  // including the account's player

// Starts a race for all members. If a member uses several devices, the race starts on the one that was used
// last, or on all of them if that isn't known. Devices that stay in the lobby show that the host is playing.
void SendRaceStart(const Account& host, const Frontend::GroupStreamObject& raceStart);

// Returns whether the player takes part in a race of their party. After the race, this stays true until the
// player's client is back in the lobby.
bool IsPlaying(const std::string& playerId);
void MarkAsPlaying(const Account& account);
void MarkAsNotPlaying(const std::string& playerId);
// Returns whether the player races on another device than `account.Device`. The race then continues, although
// the client on `account.Device` is in the lobby.
bool IsPlayingOnOtherDevice(const Account& account);
// Returns true if the device on which the player races has been disconnected for a while.
bool HasDroppedOutOfRace(const Account& account, const std::string& playerId);

}  // namespace Orvanta::Backend
