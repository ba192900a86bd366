#include "lobby/world/mine/CopyMap.h"

#include "core/Files.h"
#include "level/format/MapFormat.h"
#include "level/storage/MapUtils.h"
#include "options/UserDataManager.h"
#include "tasks/Waits.h"

namespace Orvanta {

static Task<> FetchWhatIsMissing(std::string creatorId, std::string mapName) {
    const std::string file = MapUtils::MapLocalPath(creatorId, mapName);
    const MapUtils::RemotePath remote = MapUtils::MapRemotePath(creatorId, mapName, true);
    for (const char* extension : {"lm", "png"}) {
        if (FileExists(file + "." + extension)) continue;
        const auto download = MapUtils::DownloadMap(remote.Address, file, extension, {}, remote.UseCdn);
        co_await download;
    }
}

Task<UserLevelData> CopyMap(Commons::MapEntry source, std::string mapName) {
    const Task<> fetched = FetchWhatIsMissing(source.creatorid(), source.mapname());
    co_await fetched;
    const UserData& player = UserDataManager::Instance().UserData;
    const std::string from = MapUtils::MapLocalPath(source.creatorid(), source.mapname());
    const std::string to = MapUtils::MapLocalPath(player.UserId, mapName);

    std::optional<UserLevelData> level = FromMapFile<UserLevelData>(ReadFile(from + ".lm"));
    if (!level) throw std::runtime_error("Failed to deserialize level data");
    level->CreatorId = player.UserId;
    level->CreatorTag = player.RunnerTag;
    level->Name = mapName;
    const std::string picture = ReadFile(from + ".png");
    ReplaceFile(to + ".lm", ToMapFile(*level));
    ReplaceFile(to + ".lmmeta", ToMapFile(level->GetMetaData()));
    ReplaceFile(to + ".png", picture);

    const std::string address = MapUtils::MapRemotePath(player.UserId, mapName, false).Address;
    std::vector<Task<std::string>> uploads;
    for (const char* extension : {"lm", "lmmeta", "png"})
        uploads.push_back(MapUtils::UploadMap(to, address, extension));
    co_await All(uploads);
    co_return std::move(*level);
}

}  // namespace Orvanta
