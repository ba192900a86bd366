#include "online/StoreMap.h"

#include "core/Files.h"
#include "core/Text.h"
#include "level/format/MapFormat.h"
#include "level/storage/MapUtils.h"
#include "tasks/Waits.h"

namespace Orvanta {

Task<> UploadMapFiles(std::string creatorId, std::string mapName) {
    const std::string here = MapUtils::MapLocalPath(creatorId, mapName);
    const std::string address = MapUtils::MapRemotePath(creatorId, mapName, false).Address;
    const std::string stored = here + StoredExtension, level = MapUtils::FileChecksum(here + ".lm");
    ReplaceFile(stored, (FileExists(stored) ? ReadFile(stored) : "") + level);
    std::vector<Task<std::string>> uploads;
    for (const char* extension : {"lm", "lmmeta", "png"})
        if (FileExists(Format("{0}.{1}", here, extension)))
            uploads.push_back(MapUtils::UploadMap(here, address, extension));
    co_await All(uploads);
    ReplaceFile(stored, level);
}

Task<> StoreMapFiles(UserLevelData level, std::string picture) {
    const std::string here = MapUtils::MapLocalPath(level.CreatorId, level.Name);
    ReplaceFile(here + ".png", picture);
    ReplaceFile(here + ".lmmeta", ToMapFile(level.GetMetaData()));
    ReplaceFile(here + ".lm", ToMapFile(level));

    const Task<> uploads = UploadMapFiles(level.CreatorId, level.Name);
    co_await uploads;
}

Task<Frontend::SaveMapResponse> StoreMap(UserLevelData level, std::string picture) {
    const Task<> files = StoreMapFiles(level, std::move(picture));
    co_await files;
    Frontend::SaveMapRequest request;
    request.set_mapname(level.Name);
    request.set_mapmode(Format("{0}", level.ModeType));
    const auto asked = FrontendServiceClient::Instance().Call(Calls::Map::SaveMap, request);
    co_return co_await asked;
}

}  // namespace Orvanta
