#pragma once

#include <cstdint>
#include <string>

#include "store/Account.h"

// The files of players' maps, and how much room there is for them.

namespace Orvanta::Backend {

std::string FolderOfMaps(const Account& account);

// For a file of the account's that is about to have so many bytes. Files without a map make way. Refuses if that isn't enough.
void MakeRoomForMap(const Account& account, const std::string& file, uintmax_t bytes);

}  // namespace Orvanta::Backend
