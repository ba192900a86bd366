#include "rules/maps/MapsOnDisk.h"

#include <algorithm>
#include <filesystem>
#include <map>
#include <set>

#include "core/FilesByName.h"
#include "core/Text.h"
#include "data/constants/SupplyConsts.h"
#include "rules/maps/UserMaps.h"
#include "store/BackendFolder.h"
#include "store/Database.h"

namespace Orvanta::Backend {

namespace fs = std::filesystem;

namespace {

constexpr uintmax_t megabyte = 1 << 20;

std::string UploadFolder() {
    return *BackendFolder + "/maps/uploads";
}

[[noreturn]] void RejectUpload(const char* why) {
    throw Refusal(grpc::StatusCode::RESOURCE_EXHAUSTED, why);
}

// Limits the disk space of all players' maps. All calls wait while files are counted, so each upload counts
// only some of them, and the next upload continues from there.
class MapsOnDisk {
public:
    void Reserve(const Account& account, uintmax_t bytes) {
        CountSomeFiles(account.Store);
        const SupplyConsts& rules = *DataManager::SupplyConsts;
        if (_bytes + bytes > rules.MegabytesOfMaps * megabyte)
            RejectUpload("the maps of all players have reached the limit of disk space");
        ReserveForAddress(account, bytes, double(rules.MegabytesOfMapsPerAddress * megabyte));
        _bytes += bytes;
        _counted += bytes;
    }

private:
    using Files = fs::recursive_directory_iterator;
    struct Uploads {
        double Bytes = 0;
        Moment LastUpdate;
    };

    // Limits the bytes that one address can upload in a day. The counted bytes decrease steadily, and reach 0
    // within a day.
    void ReserveForAddress(const Account& account, uintmax_t bytes, double maxPerDay) {
        constexpr std::chrono::duration<double> day = std::chrono::days(1);
        for (auto& [name, uploads] : _uploadsByAddress) {
            const auto passed = std::max(account.Now - uploads.LastUpdate, {});
            uploads.LastUpdate = account.Now;
            uploads.Bytes = std::max(uploads.Bytes - maxPerDay * (passed / day), 0.);
        }
        std::erase_if(_uploadsByAddress, [](const auto& each) { return each.second.Bytes == 0; });
        Uploads& uploads = _uploadsByAddress.try_emplace(account.Address, 0, account.Now).first->second;
        if (uploads.Bytes + double(bytes) > maxPerDay)
            RejectUpload("this address has uploaded too many megabytes of maps today");
        uploads.Bytes += double(bytes);
    }

    void CountSomeFiles(Database& store) {
        constexpr int maxFiles = 300;  // takes a few milliseconds
        std::error_code error;
        if (_next == Files()) {
            _next = Files(UploadFolder(), error);
            _counted = 0;
        }
        for (int i = 0; i < maxFiles && _next != Files(); ++i, _next.increment(error)) {
            const uintmax_t size = _next->is_regular_file(error) ? _next->file_size(error) : 0;
            if (error) continue;
            if (IsOrphaned(store) && fs::remove(_next->path(), error))
                _bytes -= std::min(_bytes, size);
            else
                _counted += size;
        }
        // Until all files have been counted, the total is at least the previous one.
        _bytes = _next == Files() ? _counted : std::max(_bytes, _counted);
    }

    // Returns whether the file is over a day old and belongs to no map. Clients upload the files first, and
    // may never save the map.
    bool IsOrphaned(Database& store) const {
        constexpr std::chrono::days maxAge(1);
        std::error_code error;
        const fs::file_time_type saved = _next->last_write_time(error);
        if (_next.depth() != 1 || error || fs::file_time_type::clock::now() - saved < maxAge) return false;
        const fs::path& file = _next->path();
        const std::string map =
            Format("{0}-{1}", file.parent_path().filename().string(), NameOfFile(file.string()));
        return !store.Run("SELECT 1 FROM map WHERE id = ?", map);
    }

    uintmax_t _bytes = 0, _counted = 0;
    Files _next;
    std::map<std::string, Uploads> _uploadsByAddress;
};
const PerGame<MapsOnDisk> mapsOnDisk;

// Deletes the player's files that belong neither to a saved map nor to `newMap`.
void DeleteOrphanedFiles(const Account& account, std::string_view newMap) {
    std::set<std::string, std::less<>> mapNames{std::string(newMap)};
    for (const Commons::MapEntry& map : OwnMaps(account)) mapNames.insert(map.mapname());
    const std::string folder = MapFolderOf(account);
    for (const std::string& file : ListFiles(folder))
        if (!mapNames.contains(NameOfFile(file))) DeleteFile(PathBelow(folder, file));
}

}  // namespace

std::string MapFolderOf(const Account& account) {
    return Format("{0}/{1}", UploadFolder(), account.Id());
}

void ReserveMapSpace(const Account& account, const std::string& file, uintmax_t bytes) {
    constexpr size_t filesPerMap = 3;
    const SupplyConsts& rules = *DataManager::SupplyConsts;
    const bool isNew = !FileExists(file);
    const uintmax_t oldSize = isNew ? 0 : fs::file_size(file);
    // Clients on this machine can store any number of bytes.
    const bool isLocal = account.Address == LoopbackAddress;
    const uintmax_t growth = isLocal || bytes < oldSize ? 0 : bytes - oldSize;

    const auto isFull = [&] {
        const std::string folder = MapFolderOf(account);
        const std::vector<std::string> files = ListFiles(folder);
        uintmax_t total = growth;
        for (const std::string& each : files) total += growth ? fs::file_size(PathIn(folder, each)) : 0;
        return (isNew && files.size() >= filesPerMap * size_t(rules.MapsPerPlayer)) ||
               total > rules.MegabytesOfMapsPerPlayer * megabyte;
    };
    if (isFull()) DeleteOrphanedFiles(account, NameOfFile(file));
    if (isFull()) RejectUpload("the player's maps have reached the limit of files or disk space");
    if (growth) mapsOnDisk->Reserve(account, growth);
}

}  // namespace Orvanta::Backend
