#include "lobby/world/mine/CopyMap.h"

#include "account/UserDataManager.h"
#include "core/Text.h"
#include "level/format/MapFormat.h"
#include "level/storage/MapDownloadManager.h"
#include "level/storage/MapUtils.h"
#include "online/EditorFiles.h"
#include "online/StoreMap.h"
#include "tasks/Waits.h"

namespace Orvanta {

static Task<std::string> FileOf(Commons::MapEntry map, std::string extension, bool isNewerThere) {
    if (isNewerThere) {
        const std::string address = MapUtils::MapRemotePath(map.creatorid(), map.mapname(), false).Address;
        const Task<std::string> newest = MapUtils::LoadMap(address, extension, {}, false);
        co_return co_await newest;
    }
    const auto asked = MapDownloadManager::Instance().GetMap(map.creatorid(), map.mapname(), extension);
    const std::optional<std::string> file = co_await asked;
    if (!file) throw std::runtime_error(Format("there is no {0} file of '{1}'", extension, map.mapname()));
    co_return *file;
}

Task<UserLevelData> CopyMap(Commons::MapEntry source, std::string mapName) {
    const UserData& player = UserDataManager::Instance().UserData;
    bool isNewerThere = false;
    if (source.creatorid() == player.UserId) {
        const Task<bool> compared = EditorFiles::WasSavedElsewhere(source.mapname());
        isNewerThere = co_await compared;
    }
    const Task<std::string> original = FileOf(source, "lm", isNewerThere),
                            picture = FileOf(source, "png", isNewerThere);
    co_await All(original, picture);

    std::optional<UserLevelData> level = FromMapFile<UserLevelData>(original.Result());
    if (!level) throw std::runtime_error("Failed to deserialize level data");
    level->CreatorId = player.UserId;
    level->CreatorTag = player.RunnerTag;
    level->Name = mapName;
    const Task<> stored = StoreMapFiles(*level, picture.Result());
    co_await stored;
    co_return std::move(*level);
}

}  // namespace Orvanta
