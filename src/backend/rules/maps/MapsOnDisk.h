#pragma once

#include <cstdint>
#include <string>

#include "store/Account.h"

// The files of players' maps, and the limits on their disk space.

namespace Orvanta::Backend {

std::string MapFolderOf(const Account& account);

// Called before a file of this size is stored. If the player has too many files, deletes those without a map.
// Throws a Refusal if that isn't enough.
void ReserveMapSpace(const Account& account, const std::string& file, uintmax_t bytes);

}  // namespace Orvanta::Backend
