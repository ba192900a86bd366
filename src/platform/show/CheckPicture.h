#pragma once

#include <string_view>

namespace Orvanta {

// A drawing can lead to further files and addresses: it would show, or wait for, whatever lies there on the player's own
// machine. Throws if one does. Others only hold points.
void CheckPicture(std::string_view content);

}  // namespace Orvanta
