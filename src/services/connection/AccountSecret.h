#pragma once

#include <string>
#include <string_view>

namespace Orvanta {

// Returns the secret with which the player signs in at a backend. The secret gives full access to the
// account. It is created when it is first needed, and stored in files of its own, because the preferences are
// lost if their file is damaged. `server` is the name of the backend, see KnownServers::BackendNameOf; it is
// empty for the game's own. Each backend has a different secret, so none can sign in as the player at another
// one.
std::string AccountSecret(std::string_view server = {});
std::string CreateSecret();
// Returns whether this device has a secret for a device account at this backend.
bool HasAccountSecret(std::string_view server);

// A linked account can also be opened with an external account. While its secret is stored here,
// AccountSecret returns that instead of the device account's.
bool HasLinkedAccount(std::string_view server);
void StoreLinkedAccount(std::string_view server, const std::string& secret);
// Stores the device account as a linked one, so that the next player gets a new device account. Does nothing
// if the device account has changed meanwhile, or if there is another linked account.
void MarkAccountLinked(std::string_view server, const std::string& secret);
// Stores the linked account as the device account. Does nothing if there is a device account, or if the
// linked one has changed meanwhile.
void MarkAccountUnlinked(std::string_view server, const std::string& secret);
// Removes the linked accounts of all backends from this device, or only the one with this secret.
void ForgetLinkedAccounts(const std::string& secret = {});

// Tells whether the player got a new account because the secret of the device account was lost: its file and
// the copy were damaged. If so, returns the path to which the damaged file was renamed. Later calls return an
// empty text.
std::string PopDamagedAccountFile();

// Call this when a backend gets another name, so that the player keeps the account there.
void RenameAccount(std::string_view from, std::string_view to);

// Returns an id that distinguishes the player's games at a backend, also several that use this data folder at
// the same time. It normally stays the same after a restart, and isn't a secret.
std::string DeviceId();

}  // namespace Orvanta
