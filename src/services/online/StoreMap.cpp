#include "online/StoreMap.h"

#include "core/Checksum.h"
#include "core/Files.h"
#include "core/Text.h"
#include "interfaces/MapStore.h"
#include "level/format/MapFormat.h"
#include "level/storage/MapUtils.h"
#include "tasks/Waits.h"

namespace Orvanta {

Task<Frontend::SaveMapResponse> StoreMap(
    UserLevelData level, std::string picture, std::vector<std::string> replaceableVersions) {
    const std::string localPath = MapUtils::MapLocalPath(level.CreatorId, level.Name);
    const std::string address =
        MapUtils::MapRemotePath(level.CreatorId, level.Name, /*preferCdn=*/false).Address;
    const std::string file = ToMapFile(level);
    const CancelToken neverCancelled;
    const Task<> replaced =
        MapStore->Replace(file, address + ".lm", std::move(replaceableVersions), neverCancelled);
    co_await replaced;
    ReplaceFile(localPath + ".png", picture);
    ReplaceFile(localPath + ".lmmeta", ToMapFile(level.GetMetaData()));
    ReplaceFile(localPath + ".lm", file);
    const Task<std::string> metadataUpload = MapUtils::UploadMap(localPath, address, "lmmeta"),
                            pictureUpload = MapUtils::UploadMap(localPath, address, "png");
    co_await All(metadataUpload, pictureUpload);

    Frontend::SaveMapRequest request;
    request.set_mapname(level.Name);
    request.set_mapmode(Format("{0}", level.ModeType));
    const auto call = FrontendServiceClient::Instance().Call(Calls::Map::SaveMap, request);
    Frontend::SaveMapResponse maps = co_await call;
    // Checks that the store still has this version of the map. Until SaveMap has registered a new map, any
    // upload can replace its files. So another device of the player may have stored a different map with the
    // same name in the meantime.
    const Task<std::string> storedChecksum = MapStore->Checksum(address + ".lm", neverCancelled);
    if (co_await storedChecksum != Md5Base64(file))
        throw MapStoreInterface::Conflict("another map has got this name");
    co_return maps;
}

}  // namespace Orvanta
