#pragma once

#include <cstdint>
#include <string>

#include "store/Account.h"

// The files of players' maps, and the limits on their disk space.

namespace Orvanta::Backend {

std::string MapFolderOf(const Account& account);

// Called before a file of this size is stored. If the player's files are too many or too large, deletes those
// that belong to no saved map. Throws a Refusal if the new file would still exceed a limit.
void ReserveMapSpace(const Account& account, const std::string& file, uintmax_t bytes);

}  // namespace Orvanta::Backend
