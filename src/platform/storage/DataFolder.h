#pragma once

#include <string>

namespace Orvanta {

// Returns the folder for the files of the current game instance: preferences, maps, logs. It is $ORVANTA_DATA
// if that is set, else ~/.local/share/orvanta, or `orvanta` in $XDG_DATA_HOME. If it is missing, it is
// created so that only the user can read it.
const std::string& DataFolder();

// Returns false if the disk is full, or if the user can't write the data folder or a file in it.
bool CanWriteDataFolder();

// Gives the current game instance a folder of its own, if there are several in one process. Call it before
// Preferences().
void SetDataFolder(std::string path);

}  // namespace Orvanta
