#pragma once

#include <set>
#include <string>
#include <vector>

namespace Orvanta {

// Where the game's content is: the folder `content` next to the program or above it. Before that come the folders that
// ORVANTA_CONTENT names, with a colon between them. They need to hold no more than what is different there.
//
// Whoever plays at somebody else's plays by the content there: what was fetched stands in the place of ORVANTA_CONTENT.
std::vector<std::string> ContentFolders();
std::vector<std::string> AddedContentFolders();  // without the one that comes with the game

// For this peer; empty: its own again. Who has read content before reads it anew, see AssetStore::ReadFoldersAnew.
void UseFetchedContent(std::string folder);

// All that these folders hold, as it is asked for: "sounds/jump" for sounds/jump.sound.json.
std::set<std::string> ContentKeys();

}  // namespace Orvanta
