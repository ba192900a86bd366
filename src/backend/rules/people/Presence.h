#pragma once

#include <string>

#include "calls/Friend.h"
#include "store/Account.h"

// The players' online status, as their clients report it on the session stream. Only friends may see it.

namespace Orvanta::Backend {

// Sets the status for the account's current stream. Notifies friends if the player's overall status changes.
void SetPresence(
    const Account& account, Frontend::ClientNotificationType status, const std::string& device = {});
// Called when the stream `account.StreamId` has ended. The player may still be online through another stream.
void EndPresence(const Account& account);

Frontend::OnlineStatus StatusOf(const Account& account, const std::string& playerId);

// Returns whether the player is online. If only the session stream was interrupted, the player also counts as
// reachable while the stream of their party is open.
bool IsReachable(const Account& account, const std::string& playerId);

// A player can use several devices at once. The active device is the one on which the account was changed
// last. SetActiveDevice makes `account.Device` the active one, and notifies the player's other devices, so
// that they synchronise.
void SetActiveDevice(const Account& account);
bool IsOnOtherDevices(const Account& account);
// Returns the active device if it is connected. Otherwise, returns the connected device with the latest ping.
// If no device is connected, returns the one that disconnected last, or an empty text if that was long ago.
std::string ActiveDeviceOf(const std::string& playerId);
// Returns whether the device has been disconnected for at least 20 seconds.
bool HasLeftDevice(const Account& account, const std::string& playerId, const std::string& device);

// Notifies the player's friends if the player's status has changed since the last notification.
void NotifyFriends(const Account& account);

// Notifies the player's clients that there is something new to fetch. Does nothing if the player is offline.
void Notify(
    const std::string& playerId, Frontend::ServerNotificationType type, const std::string& message = {});
// Notifies the account's other devices. The message is a localization key.
void NotifyOtherDevices(
    const Account& account, Frontend::ServerNotificationType type, const std::string& message = {});

}  // namespace Orvanta::Backend
