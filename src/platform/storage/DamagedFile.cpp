/*
 * Moves a file aside within its folder by appending a suffix with the UTC time to its name.
 */
#include "storage/DamagedFile.h"

#include <cstdio>

#include "core/Clock.h"
#include "core/Text.h"

namespace Orvanta {

std::string RenameDamagedFile(const std::string& path) {
    std::string newPath = Format("{0}.damaged-{1:yyyyMMdd-HHmmss}", path, Time().UtcNow());
    std::rename(path.c_str(), newPath.c_str());
    return newPath;
}

}  // namespace Orvanta
