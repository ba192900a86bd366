#pragma once

#include <string>
#include <vector>

namespace Orvanta {

// Returns a problem for each missing model that a template or a skin names. If the content is for other
// players, models in added content folders count as missing, because they are never sent to other games.
std::vector<std::string> CheckModels(bool isForOthers);

}  // namespace Orvanta
