#pragma once

#include <string>

#include "calls/Friend.h"
#include "store/Account.h"

// Who is there, as the players' games tell it on their open lines. Only friends may know.

namespace Orvanta::Backend {

// What the player's game does at this end of the line. Friends hear of it if it is something else than before.
void SetPresence(
    const Account& account, Frontend::ClientNotificationType doing, const std::string& device = {});
// The line has ended.
void EndPresence(const Account& account);

Frontend::OnlineStatus StatusOf(const Account& account, const std::string& player);

// The party still has a player of whom only this line has broken, and that of the party hasn't.
bool IsThere(const Account& account, const std::string& player);

// A player can be on several devices at once. What is done on one, the others are told to look at.
void UseDevice(const Account& account);
bool IsElsewhereToo(const Account& account);
// Where the player does something, or else is or has just been; empty if nobody knows.
std::string DeviceOf(const std::string& player);
// For a while already.
bool HasLeftDevice(const Account& account, const std::string& player, const std::string& device);

// If they would see the player differently now.
void TellFriends(const Account& account);

// That there is something to ask for, if the player is there.
void Notify(
    const std::string& player, Frontend::ServerNotificationType what, const std::string& message = {});
// The same for the one who calls, on other devices. The message is the key of a text.
void NotifyElsewhere(
    const Account& account, Frontend::ServerNotificationType what, const std::string& message = {});

}  // namespace Orvanta::Backend
