#pragma once

#include <string>
#include <vector>

namespace Orvanta {

// What is wrong with the templates, scenes, themes, maps and pictures of AddedContentFolders, each with its file and place. The
// tables there are loaded before, which says what is wrong with them. Nothing of what this loads is run: it may be a stranger's.
std::vector<std::string> CheckContent();

// Throws all that is wrong with them and with the tables. Whoever hands them out to others does so only after this.
void RequireRightContent(bool isForOthers);

}  // namespace Orvanta
