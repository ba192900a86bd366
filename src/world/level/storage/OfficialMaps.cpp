/*
 * Mirrors the folder of shipped maps into the official creator's local folder, and logs any
 * failure instead of passing it on.
 */
#include "level/storage/OfficialMaps.h"

#include "core/Files.h"
#include "core/Log.h"
#include "level/format/UserLevelMetaData.h"
#include "level/storage/MapUtils.h"

namespace Orvanta {

namespace {

void Install() {
    const std::string shipped = FolderNearProgram("official-maps");
    const std::string installed = MapUtils::MapLocalPath(OfficialCreatorId);
    for (const std::string& name : ListFiles(shipped)) {
        const std::string content = ReadFile(PathIn(shipped, name));
        const std::string path = PathIn(installed, name);
        // Files with equal content stay untouched, so a second run writes nothing.
        if (!FileExists(path) || ReadFile(path) != content) ReplaceFile(path, content);
    }
    // Whatever has no shipped counterpart goes, whoever put it there.
    for (const std::string& name : ListFiles(installed))
        if (!FileExists(PathIn(shipped, name))) DeleteFile(PathIn(installed, name));
}

}  // namespace

void InstallOfficialMaps() {
    try {
        Install();
    } catch (...) {
        // There is no rollback: files copied before the failure stay.
        LogCurrentException("The official maps can't be installed");
    }
}

}  // namespace Orvanta
