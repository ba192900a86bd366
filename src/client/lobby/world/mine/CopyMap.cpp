#include "lobby/world/mine/CopyMap.h"

#include "account/UserDataManager.h"
#include "core/Text.h"
#include "level/format/MapFormat.h"
#include "level/storage/MapDownloadManager.h"
#include "online/EditorFiles.h"
#include "online/StoreMap.h"
#include "tasks/Waits.h"

namespace Orvanta {

// Returns the content of the map's file with this extension. Downloads the file if this device doesn't have
// it.
static Task<std::string> FetchFile(Commons::MapEntry map, std::string extension) {
    const auto call = MapDownloadManager::Instance().GetMap(map.creatorid(), map.mapname(), extension);
    const std::optional<std::string> file = co_await call;
    if (!file)
        throw std::runtime_error(Format("can't download the {0} file of '{1}'", extension, map.mapname()));
    co_return *file;
}

// StoreMap only replaces versions of a map whose checksums it gets. This function gives it none, so StoreMap
// throws if the player already has a map with this name.
static Task<Frontend::SaveMapResponse> StoreNewMap(UserLevelData level, std::string picture) {
    const std::vector<std::string> noReplaceableVersions;
    return StoreMap(std::move(level), std::move(picture), noReplaceableVersions);
}

Task<Frontend::SaveMapResponse> CopyMap(Commons::MapEntry source, std::string mapName) {
    const UserData& player = UserDataManager::Instance().UserData;
    const bool isOwnMap = source.creatorid() == player.UserId;
    if (isOwnMap) {  // another device may have saved a newer version
        const Task<> update = EditorFiles::UpdateLocalCopy(source.mapname());
        co_await update;
    }
    const Task<std::string> levelFile = FetchFile(source, /*extension=*/"lm");
    const Task<std::string> picture = FetchFile(source, /*extension=*/"png");
    co_await All(levelFile, picture);

    std::optional<UserLevelData> level = FromMapFile<UserLevelData>(levelFile.Result());
    if (!level) throw std::runtime_error("Failed to deserialize level data");
    level->CreatorId = player.UserId;
    level->CreatorTag = player.RunnerTag;
    level->Name = mapName;
    const auto stored = StoreNewMap(*level, picture.Result());
    co_return co_await stored;
}

}  // namespace Orvanta
