#include "lobby/world/mine/CopyMap.h"

#include "account/UserDataManager.h"
#include "core/Text.h"
#include "level/format/MapFormat.h"
#include "level/storage/MapDownloadManager.h"
#include "online/EditorFiles.h"
#include "online/StoreMap.h"
#include "tasks/Waits.h"

namespace Orvanta {

static Task<std::string> FileOf(Commons::MapEntry map, std::string extension) {
    const auto call = MapDownloadManager::Instance().GetMap(map.creatorid(), map.mapname(), extension);
    const std::optional<std::string> file = co_await call;
    if (!file)
        throw std::runtime_error(Format("can't download the {0} file of '{1}'", extension, map.mapname()));
    co_return *file;
}

Task<Frontend::SaveMapResponse> CopyMap(Commons::MapEntry source, std::string mapName) {
    const UserData& player = UserDataManager::Instance().UserData;
    const bool isOwn = source.creatorid() == player.UserId;
    const Task<> renewed = isOwn ? EditorFiles::UpdateLocalCopy(source.mapname()) : Task<>();
    co_await renewed;
    const Task<std::string> original = FileOf(source, "lm"), picture = FileOf(source, "png");
    co_await All(original, picture);

    std::optional<UserLevelData> level = FromMapFile<UserLevelData>(original.Result());
    if (!level) throw std::runtime_error("Failed to deserialize level data");
    level->CreatorId = player.UserId;
    level->CreatorTag = player.RunnerTag;
    level->Name = mapName;
    const auto stored = StoreMap(*level, picture.Result(), {});
    co_return co_await stored;
}

}  // namespace Orvanta
