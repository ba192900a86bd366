#pragma once

#include <set>
#include <string>
#include <vector>

namespace Orvanta {

// Where the game's content is: the folder `content` next to the program or above it. Before that come the folders that
// ORVANTA_CONTENT names, with a colon between them. They need to hold no more than what is different there.
std::vector<std::string> ContentFolders();

// All that these folders hold, as it is asked for: "sounds/jump" for sounds/jump.sound.json.
std::set<std::string> ContentKeys();

}  // namespace Orvanta
