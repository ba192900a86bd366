#pragma once

#include <string>
#include <string_view>

#include "store/Account.h"

namespace Orvanta::Backend {

// Returns the state of any player. The state of the account's own player includes changes that the current
// call hasn't saved yet.
Commons::UserState StateOf(const Account& account, const std::string& playerId);

// Saves the player's state. Does nothing if the account has been deleted.
void SavePlayer(Database& store, const Commons::UserState& player);
// Saves the player's state if it differs from `storedState`, the serialised state in the database. Then also
// updates `storedState`, and returns true. Does nothing if the account has been deleted.
bool SavePlayerIfChanged(Database& store, const Commons::UserState& player, std::string& storedState);

// Deletes the account with the player's records, maps, friendships and files.
void DeletePlayer(Account& account);

}  // namespace Orvanta::Backend
