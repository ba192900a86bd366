#pragma once

#include <string>
#include <vector>

namespace Orvanta {

// Returns the problems of the templates, scenes, themes, maps and pictures in AddedContentFolders(). Each
// problem names its file and the place in the file. The check only loads the content and runs nothing in it,
// because the content may come from an unknown server.
//
// Call DataManager::Load() first. It loads and checks the tables. DataManager::Problems() returns their
// problems.
std::vector<std::string> CheckContent();

// Throws an error that lists the problems of the tables and the content, if there are any. `isForOthers` is
// true if a backend will send the content to other players. They don't get its models, so the content must
// then use the game's own models.
void RequireValidContent(bool isForOthers);

}  // namespace Orvanta
