#include "storage/DamagedFile.h"

#include <cstdio>

#include "core/Clock.h"
#include "core/Text.h"

namespace Orvanta {

std::string PutAside(const std::string& damagedFile) {
    std::string aside = Format("{0}.damaged-{1:yyyyMMdd-HHmmss}", damagedFile, Time().UtcNow());
    std::rename(damagedFile.c_str(), aside.c_str());
    return aside;
}

}  // namespace Orvanta
