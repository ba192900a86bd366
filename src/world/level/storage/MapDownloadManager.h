#pragma once

#include <map>
#include <optional>
#include <string>
#include <tuple>

#include "foundations/Singleton.h"
#include "tasks/Task.h"

namespace Orvanta {

// The files of shared maps, mostly their pictures, for screens to show. What was fetched once is kept; those who
// ask for a file that is on its way wait for it.
//
//     const auto picture = co_await MapDownloadManager::Instance().GetMap(creatorId, mapName, "png");
class MapDownloadManager final : public Singleton<MapDownloadManager> {
public:
    enum class Status { Pending, Succeeded, Failed };

    // The file's bytes, or none if it was cancelled or somebody else's download failed. The failure of its own
    // download is an error. After a failure the next request tries again.
    Task<std::optional<std::string>> GetMap(
        std::string creatorId, std::string mapName, std::string extension);

    // Forgets what failed. Running downloads go on.
    void Clear();

private:
    using Key = std::tuple<std::string, std::string, std::string>;
    bool Is(const Key& key, Status status) const;

    std::map<Key, Status> _tasks;
};

}  // namespace Orvanta
