#pragma once

#include <string>
#include <vector>

// Checks the content in the folders of ORVANTA_CONTENT, so that its authors learn of mistakes before the game
// uses the content.

namespace Orvanta {

// Returns the problems of the content, each with its file. Call DataManager::Load first. `isForOthers` says
// whether other players' games download this content; see CheckModels.
std::vector<std::string> ProblemsOfContent(bool isForOthers);

// Returns a problem for each added file that the game never reads because of its folder or its name, such as
// "table/Items.tsv" or "tables/Items.tsv.txt".
std::vector<std::string> FindUnusedFiles();

}  // namespace Orvanta
