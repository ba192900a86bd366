#pragma once

#include <string>

namespace Orvanta {

// Returns the folder for the files of the current game instance: preferences, maps, logs. This is
// $ORVANTA_DATA if that is set, else $XDG_DATA_HOME/orvanta or, by default, ~/.local/share/orvanta. A missing
// folder is created so that only the user can read it.
const std::string& DataFolder();

// Returns false if the disk is full, or if the user can't write the data folder or a file in it.
bool CanWriteDataFolder();

// Sets the data folder of the current game instance, so that several instances in one process can have
// different folders. Call this function before Preferences().
void SetDataFolder(std::string path);

}  // namespace Orvanta
