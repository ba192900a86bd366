#pragma once

#include <string>

#include "level/format/UserLevelData.h"

namespace Orvanta {

// Returns a simple picture of a map as a PNG file.
std::string DrawThumbnail(const UserLevelData& map);

}  // namespace Orvanta
