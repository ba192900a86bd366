#pragma once

#include <string>
#include <vector>

namespace Orvanta {

// Returns the problems of the templates, scenes, themes, maps and pictures in AddedContentFolders(), each
// with its file and place. DataManager::Load() must have loaded the tables, whose problems are in
// DataManager::Problems(). The content may come from a stranger's server, so it is only loaded; nothing in it
// is run.
std::vector<std::string> CheckContent();

// Throws an error with all problems of the tables and the content. `isForOthers` is true if a backend will
// send the content to other players, whose games don't get its models.
void RequireRightContent(bool isForOthers);

}  // namespace Orvanta
