#pragma once

#include <map>
#include <optional>
#include <string>
#include <tuple>

#include "foundations/Singleton.h"
#include "tasks/Task.h"

namespace Orvanta {

// Downloads the files of players' maps, mostly the pictures that screens display. Files that exist on this
// device aren't downloaded again, and concurrent requests for a file share one download.
//
//     const auto picture = co_await MapDownloadManager::Instance().GetMap(creatorId, mapName, "png");
class MapDownloadManager final : public Singleton<MapDownloadManager> {
public:
    enum class Status { Pending, Succeeded, Failed };

    // Returns the content of the file, or nothing if the download was cancelled. If the download fails, the
    // request that started it throws, and the requests that waited for it return nothing. The next request
    // then downloads the file again.
    Task<std::optional<std::string>> GetMap(
        std::string creatorId, std::string mapName, std::string extension);

    // Forgets the results of finished downloads. Running downloads continue.
    void Clear();

private:
    using Key = std::tuple<std::string, std::string, std::string>;
    bool HasStatus(const Key& key, Status status) const;

    std::map<Key, Status> _statuses;
};

}  // namespace Orvanta
