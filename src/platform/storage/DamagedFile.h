#pragma once

#include <string>

namespace Orvanta {

// Renames a damaged file instead of overwriting it, so that it can still be repaired. Returns the new path,
// even if the renaming failed.
std::string RenameDamagedFile(const std::string& path);

}  // namespace Orvanta
