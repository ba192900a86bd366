#include "online/StoreMap.h"

#include "core/Files.h"
#include "core/Text.h"
#include "interfaces/MapStore.h"
#include "level/format/MapFormat.h"
#include "level/storage/MapUtils.h"
#include "tasks/Waits.h"

namespace Orvanta {

Task<Frontend::SaveMapResponse> StoreMap(
    UserLevelData level, std::string picture, std::vector<std::string> known) {
    const std::string here = MapUtils::MapLocalPath(level.CreatorId, level.Name);
    const std::string address = MapUtils::MapRemotePath(level.CreatorId, level.Name, false).Address;
    const std::string file = ToMapFile(level);
    const Task<> replaced = MapStore->Replace(file, address + ".lm", std::move(known), {});
    co_await replaced;
    ReplaceFile(here + ".png", picture);
    ReplaceFile(here + ".lmmeta", ToMapFile(level.GetMetaData()));
    ReplaceFile(here + ".lm", file);
    const Task<std::string> metadataUpload = MapUtils::UploadMap(here, address, "lmmeta"),
                            pictureUpload = MapUtils::UploadMap(here, address, "png");
    co_await All(metadataUpload, pictureUpload);

    Frontend::SaveMapRequest request;
    request.set_mapname(level.Name);
    request.set_mapmode(Format("{0}", level.ModeType));
    const auto call = FrontendServiceClient::Instance().Call(Calls::Map::SaveMap, request);
    Frontend::SaveMapResponse maps = co_await call;
    // Before SaveMap has registered a new map, the backend lets any upload of the player replace its file. So
    // another device may have stored a different new map under the same name meanwhile.
    const Task<std::string> stored = MapStore->Checksum(address + ".lm", {});
    if (co_await stored != Checksum(file)) throw MapStoreInterface::Conflict("another map has got this name");
    co_return maps;
}

}  // namespace Orvanta
