#pragma once

#include <string>

namespace Orvanta {

// Where this peer keeps what outlives it: preferences, maps, logs. Only the user can look into it.
//
// ORVANTA_DATA names it, else it lies where the desktop keeps a user's data, as a rule in ~/.local/share.
const std::string& DataFolder();

// Whether something can be kept there. The disk may be full, or the folder or a file in it belong to somebody else.
bool CanKeepData();

// For this peer, before it uses its preferences: peers of one process that shall not share them.
void SetDataFolder(std::string path);

}  // namespace Orvanta
