#pragma once

#include <string>
#include <string_view>

namespace Orvanta {

// The secrets with which players open their accounts from this device. A secret gives full access to an
// account. Each backend has a different secret, so that its owner can't sign in as the player at another
// backend. `backendName` is the result of KnownServers::BackendNameOf; it is empty for the game's own
// backend.
//
// A device account can only be opened from this device. A linked account can also be opened with an external
// account, such as the player's Google account. If both are stored for a backend, the player uses the linked
// account.

// Returns the secret of the account that the player uses at the backend: the linked account if there is one,
// otherwise the device account. Creates a secret if none is stored.
std::string AccountSecret(std::string_view backendName = {});
std::string CreateSecret();
// Returns whether the secret of a device account is stored.
bool HasAccountSecret(std::string_view backendName);

bool HasLinkedAccount(std::string_view backendName);
void StoreLinkedAccount(std::string_view backendName, const std::string& secret);
// Turns the device account into the linked account, so that the next player gets a new device account. Does
// nothing if `secret` isn't that of the stored device account, or if a linked account is already stored.
void MarkAccountLinked(std::string_view backendName, const std::string& secret);
// Turns the linked account into the device account. Does nothing if `secret` isn't that of the stored linked
// account, or if a device account is already stored.
void MarkAccountUnlinked(std::string_view backendName, const std::string& secret);
void ForgetLinkedAccounts();  // removes the linked accounts of all backends from this device
void ForgetLinkedAccount(const std::string& secret);

// If the file with the secret of the device account and its backup are both damaged, the player gets a new
// device account. This function then returns the path to which the damaged file was renamed, but only once.
// Otherwise, it returns an empty text.
std::string PopDamagedAccountFile();

// Call this when the name of a backend changes, so that the player keeps the device account at this backend.
void RenameAccount(std::string_view oldBackendName, std::string_view newBackendName);

// Returns the id of this running copy of the game. It lets a backend distinguish several copies that use the
// same account. Two copies on one device have different ids, even if they use the same data folder. When a
// copy is restarted, it normally gets the same id again. The id isn't a secret.
std::string DeviceId();

}  // namespace Orvanta
