/*
 * Serves the map store interface from files in a local folder. Each operation waits a frame,
 * translates the store address into a path below that folder, and then works on the file without
 * another wait. Checksum, Download and Delete use PathOfExisting, which reports a missing file as
 * NotFound, while Upload and Replace also accept addresses that have no file yet.
 */
#include "level/storage/FolderMapStore.h"

#include <algorithm>

#include "core/Files.h"
#include "core/Text.h"
#include "level/storage/MapUtils.h"
#include "tasks/Waits.h"

// Like a remote store, this store responds after a frame at the earliest. So callers can't come to rely on
// immediate results.

namespace Orvanta {

std::string FolderMapStore::PathOf(std::string_view address) {
    const std::string storePrefix = StoreAddress() + "/";
    if (!address.starts_with(storePrefix))
        throw std::runtime_error(Format("{0} is not in this store", address));
    return PathBelow(_folder, address.substr(storePrefix.size()));
}

std::string FolderMapStore::PathOfExisting(std::string_view address) {
    std::string path = PathOf(address);
    if (!FileExists(path)) throw NotFound(Format("there is no {0}", address));
    return path;
}

Task<std::string> FolderMapStore::Checksum(std::string address, CancelToken cancel) {
    co_await NextFrame(cancel);
    co_return MapUtils::FileChecksum(PathOfExisting(address));
}

Task<std::string> FolderMapStore::Download(std::string address, size_t maxBytes, CancelToken cancel) {
    co_await NextFrame(cancel);
    std::string content = ReadFile(PathOfExisting(address));
    if (content.size() > maxBytes) throw std::runtime_error(Format("{0} is too large", address));
    co_return std::move(content);
}

Task<> FolderMapStore::Upload(std::string content, std::string address, CancelToken cancel) {
    co_await NextFrame(cancel);
    ReplaceFile(PathOf(address), content);
}

Task<> FolderMapStore::Replace(std::string content, std::string address,
    std::vector<std::string> replaceableVersions, CancelToken cancel) {
    co_await NextFrame(cancel);
    const std::string file = PathOf(address);
    const auto isReplaceable = [&](const std::string& checksum) {
        return std::ranges::find(replaceableVersions, checksum) != replaceableVersions.end();
    };
    // A missing file can be written even if the list of versions is empty. There is no co_await
    // between this check and ReplaceFile, so no other task on this thread can change the file in
    // between.
    if (FileExists(file) && !isReplaceable(MapUtils::FileChecksum(file)))
        throw Conflict(Format("{0} has changed", address));
    ReplaceFile(file, content);
}

Task<> FolderMapStore::Delete(std::string address, CancelToken cancel) {
    co_await NextFrame(cancel);
    DeleteFile(PathOfExisting(address));
}

}  // namespace Orvanta
