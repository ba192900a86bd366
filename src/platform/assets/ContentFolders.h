#pragma once

#include <set>
#include <string>
#include <vector>

namespace Orvanta {

// Returns the folders with the game's content, in the order in which they are searched. The last one is the
// game's own: the folder `content` next to the program or above it. The folders before it add or replace
// single files. The user lists these folders in ORVANTA_CONTENT, separated by colons.
//
// When the game plays on a server that offers content for download, the folder with the downloaded files
// takes the place of ORVANTA_CONTENT.
std::vector<std::string> ContentFolders();
std::vector<std::string> AddedContentFolders();  // all but the game's own

// Makes ContentFolders() return a folder with downloaded files instead of the folders in ORVANTA_CONTENT. An
// empty text makes it return those in ORVANTA_CONTENT again. This only changes the current game instance.
// Call AssetStore::ReloadFolders afterwards.
void UseFetchedContent(std::string folder);

// Returns the keys of all files in ContentFolders(): "sounds/jump" for sounds/jump.sound.json.
std::set<std::string> ContentKeys();

}  // namespace Orvanta
