#pragma once

#include <string>
#include <vector>

namespace Orvanta {

// What templates and skins show, and nobody would see. Others never get the models of a content folder, so what is for them
// has to look like something of the game's own.
std::vector<std::string> CheckModels(bool isForOthers);

}  // namespace Orvanta
