#pragma once

#include <string>
#include <vector>

namespace Orvanta {

// Returns the problems of the templates, scenes, themes, maps and pictures in AddedContentFolders(), each
// with its file and place. Only loads the content and runs nothing in it, because it may come from an unknown
// server.
//
// Call DataManager::Load() before, which loads the tables. Their problems are in DataManager::Problems().
std::vector<std::string> CheckContent();

// Throws an error with all problems of the tables and the content. `isForOthers` is true if a backend will
// send the content to other players, whose games don't get its models.
void RequireRightContent(bool isForOthers);

}  // namespace Orvanta
