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

[[noreturn]] void RejectUpload(const char* reason) {
    throw Refusal(grpc::StatusCode::RESOURCE_EXHAUSTED, reason);
}

// Limits the disk space of all players' maps together. Counting all files at once would delay all calls. So
// each upload counts only some of the files, and the next upload continues with the others.
class MapsOnDisk {
public:
    void Reserve(const Account& account, uintmax_t bytes) {
        CountSomeFiles(account.Store);
        const SupplyConsts& rules = *DataManager::SupplyConsts;
        if (_totalBytes + bytes > rules.MegabytesOfMaps * megabyte)
            RejectUpload("the maps of all players have reached the limit of disk space");
        ReserveForAddress(account, bytes, double(rules.MegabytesOfMapsPerAddress * megabyte));
        _totalBytes += bytes;
        _countedBytes += bytes;
    }

private:
    using Files = fs::recursive_directory_iterator;
    struct Uploads {
        double Bytes = 0;
        Moment LastUpdate;
    };

    // Limits how many bytes one address can upload in a day. The count of uploaded bytes isn't reset at
    // midnight. Instead, it decreases steadily, by `maxPerDay` within a day.
    void ReserveForAddress(const Account& account, uintmax_t bytes, double maxPerDay) {
        constexpr std::chrono::duration<double> day = std::chrono::days(1);
        for (auto& [address, uploads] : _uploadsByAddress) {
            const auto passedTime = std::max(account.Now - uploads.LastUpdate, {});
            uploads.LastUpdate = account.Now;
            uploads.Bytes = std::max(uploads.Bytes - maxPerDay * (passedTime / day), 0.);
        }
        std::erase_if(_uploadsByAddress, [](const auto& entry) { return entry.second.Bytes == 0; });
        Uploads& uploads = _uploadsByAddress.try_emplace(account.Address, 0, account.Now).first->second;
        if (uploads.Bytes + double(bytes) > maxPerDay)
            RejectUpload("this address has uploaded too many megabytes of maps today");
        uploads.Bytes += double(bytes);
    }

    // Counts some more files, beginning with `_nextFile`. Deletes old files that belong to no map.
    void CountSomeFiles(Database& store) {
        constexpr int maxFiles = 300;  // takes a few milliseconds
        const Files end;
        std::error_code error;
        if (_nextFile == end) {
            _nextFile = Files(UploadFolder(), error);
            _countedBytes = 0;
        }
        for (int i = 0; i < maxFiles && _nextFile != end; ++i, _nextFile.increment(error)) {
            const uintmax_t size = _nextFile->is_regular_file(error) ? _nextFile->file_size(error) : 0;
            if (error) continue;
            const bool isDeleted = IsNextFileOrphaned(store) && fs::remove(_nextFile->path(), error);
            if (isDeleted)
                _totalBytes -= std::min(_totalBytes, size);
            else
                _countedBytes += size;
        }
        const bool areAllCounted = _nextFile == end;
        // An incomplete count is only a lower bound, so it can raise the total but not reduce it.
        _totalBytes = areAllCounted ? _countedBytes : std::max(_totalBytes, _countedBytes);
    }

    // Returns whether the next file is over a day old and belongs to no map. Clients upload a map's files
    // before they save the map, and may never save it.
    bool IsNextFileOrphaned(Database& store) const {
        constexpr std::chrono::days minAge(1);
        std::error_code error;
        const fs::file_time_type saved = _nextFile->last_write_time(error);
        const bool isInPlayersFolder = _nextFile.depth() == 1;
        if (!isInPlayersFolder || error || fs::file_time_type::clock::now() - saved < minAge) return false;
        const fs::path& file = _nextFile->path();
        const std::string playerId = file.parent_path().filename().string();
        const std::string docId = Format("{0}-{1}", playerId, NameOfFile(file.string()));
        return !store.Run("SELECT 1 FROM map WHERE id = ?", docId);
    }

    uintmax_t _totalBytes = 0;    // of all files, as far as known
    uintmax_t _countedBytes = 0;  // of the files before _nextFile
    Files _nextFile;
    std::map<std::string, Uploads> _uploadsByAddress;
};
PerGameInstance<MapsOnDisk> mapsOfAllPlayers;

// Deletes the player's files that belong neither to a saved map nor to `uploadedMap`.
void DeleteFilesOfUnsavedMapsExcept(const Account& account, std::string_view uploadedMap) {
    std::set<std::string, std::less<>> mapNames{std::string(uploadedMap)};
    for (const Commons::MapEntry& map : OwnMaps(account)) mapNames.insert(map.mapname());
    const std::string folder = MapFolderOf(account);
    for (const std::string& file : ListFiles(folder))
        if (!mapNames.contains(NameOfFile(file))) DeleteFile(PathBelow(folder, file));
}

// Returns whether the player's files would exceed the limits on their number and size if one more file is
// added (`isNewFile`) and all files together grow by `growth` bytes.
bool WouldExceedLimits(const Account& account, bool isNewFile, uintmax_t growth) {
    constexpr size_t filesPerMap = 3;
    const SupplyConsts& rules = *DataManager::SupplyConsts;
    const std::string folder = MapFolderOf(account);
    const std::vector<std::string> files = ListFiles(folder);
    if (isNewFile && files.size() >= filesPerMap * size_t(rules.MapsPerPlayer)) return true;
    if (growth == 0) return false;
    uintmax_t totalBytes = growth;
    for (const std::string& file : files) totalBytes += fs::file_size(PathIn(folder, file));
    return totalBytes > rules.MegabytesOfMapsPerPlayer * megabyte;
}

}  // namespace

std::string MapFolderOf(const Account& account) {
    return Format("{0}/{1}", UploadFolder(), account.Id());
}

void ReserveMapSpace(const Account& account, const std::string& file, uintmax_t bytes) {
    const bool isNewFile = !FileExists(file);
    const uintmax_t oldSize = isNewFile ? 0 : fs::file_size(file);
    // The disk space of clients on this machine isn't limited, so the growth of their files counts as 0.
    const bool isLimited = account.Address != LoopbackAddress;
    const uintmax_t growth = isLimited && bytes > oldSize ? bytes - oldSize : 0;

    const std::string_view uploadedMap = NameOfFile(file);  // may not be saved yet
    if (WouldExceedLimits(account, isNewFile, growth)) DeleteFilesOfUnsavedMapsExcept(account, uploadedMap);
    if (WouldExceedLimits(account, isNewFile, growth))  // even without the deleted files
        RejectUpload("the player's maps have reached the limit of files or disk space");
    // Throws if the maps of all players would be too large, or if this address has uploaded too much.
    if (growth > 0) mapsOfAllPlayers->Reserve(account, growth);
}

}  // namespace Orvanta::Backend
