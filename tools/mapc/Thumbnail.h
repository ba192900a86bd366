#pragma once

#include <string>

#include "level/format/UserLevelData.h"

namespace Orvanta {

// A picture of a map in flat colours, as PNG.
std::string DrawThumbnail(const UserLevelData& map);

}  // namespace Orvanta
