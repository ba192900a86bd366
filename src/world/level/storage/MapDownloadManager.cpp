/*
 * Returns the content of map files and downloads those that this device lacks. The map of
 * statuses, with a key of creator, name and extension, coordinates the requests: one request marks
 * its key as pending and downloads, and others for that key wait until the status changes. The
 * file on disk carries the result between them, so a waiting request reads it after the download
 * has finished.
 */
#include "level/storage/MapDownloadManager.h"

#include "core/Files.h"
#include "foundations/DebugPrint.h"
#include "level/storage/MapUtils.h"
#include "tasks/Waits.h"

namespace Orvanta {

Task<std::optional<std::string>> MapDownloadManager::GetMap(
    std::string creatorId, std::string mapName, std::string extension) {
    const Key key(creatorId, mapName, extension);
    constexpr bool preferCdn = true;
    // The names are checked before the try block, so an invalid name throws without leaving a
    // status.
    const MapUtils::RemotePath remote = MapUtils::MapRemotePath(creatorId, mapName, preferCdn);
    const std::string localPath = MapUtils::MapLocalPath(creatorId, mapName);
    const std::string file = localPath + "." + extension;
    try {
        if (HasStatus(key, Status::Pending)) {
            DebugPrint::Log("MapDownloadManager", "Existing download task for {0}/{1}", creatorId, mapName);
            co_await Until([this, &key] { return !HasStatus(key, Status::Pending); });
            if (HasStatus(key, Status::Failed)) co_return std::nullopt;
        } else if (!HasStatus(key, Status::Failed) && FileExists(file)) {
            DebugPrint::Log(
                "MapDownloadManager", "Map file for {0}/{1} exists at {2}", creatorId, mapName, file);
        } else {
            DebugPrint::Log("MapDownloadManager",
                "Map file for {0}/{1} does not exist at {2}; downloading from {3}", creatorId, mapName, file,
                remote.Address);
            // This has to be set before the co_await below, so that a request that arrives during
            // the download waits instead of starting another.
            _statuses[key] = Status::Pending;
            const CancelToken neverCancelled;
            co_await MapUtils::DownloadMap(
                remote.Address, localPath, extension, neverCancelled, remote.UseCdn);
        }
        _statuses[key] = Status::Succeeded;
        co_return ReadFile(file);
    } catch (const Cancelled& cancelled) {
        DebugPrint::LogWarning("MapDownloadManager", "Download task for {0}/{1} was cancelled: {2}",
            creatorId, mapName, cancelled.what());
        // Waiting requests watch only the status. If it stayed pending after an error, they would
        // never continue.
        _statuses[key] = Status::Failed;
        co_return std::nullopt;
    } catch (const std::exception& error) {
        DebugPrint::LogError(
            "MapDownloadManager", "Failed to download map: {0}/{1} | {2}", creatorId, mapName, error.what());
        _statuses[key] = Status::Failed;
        throw;
    }
}

void MapDownloadManager::Clear() {
    // Pending entries have to stay. Without them, waiting requests would continue before the file
    // is complete, and a new request could start a second download.
    std::erase_if(_statuses, [](const auto& entry) { return entry.second != Status::Pending; });
}

bool MapDownloadManager::HasStatus(const Key& key, Status status) const {
    const auto found = _statuses.find(key);
    return found != _statuses.end() && found->second == status;
}

}  // namespace Orvanta
