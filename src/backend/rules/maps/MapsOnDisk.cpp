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

std::string FolderOfAll() {
    return *BackendFolder + "/maps/uploads";
}

[[noreturn]] void Refuse(const char* why) {
    throw Refusal(grpc::StatusCode::RESOURCE_EXHAUSTED, why);
}

// Limits the disk space of all players' maps. All calls wait while files are counted, so each upload counts
// only some of them, and the next upload continues from there.
class MapsOnDisk {
public:
    void Grow(const Account& account, uintmax_t bytes) {
        LookOn(account.Store);
        const SupplyConsts& rules = *DataManager::SupplyConsts;
        if (_bytes + bytes > rules.MegabytesOfMaps * megabyte)
            Refuse("all players' maps are too many already");
        CountFor(account, bytes, double(rules.MegabytesOfMapsPerAddress * megabyte));
        _bytes += bytes;
        _counted += bytes;
    }

private:
    using Files = fs::recursive_directory_iterator;
    struct Address {
        double Bytes = 0;
        Moment Counted;
    };

    // Limits the bytes that one address can upload in a day. What it has uploaded decreases steadily, to 0
    // within a day.
    void CountFor(const Account& account, uintmax_t bytes, double most) {
        constexpr std::chrono::duration<double> day = std::chrono::days(1);
        for (auto& [machine, address] : _addresses) {
            const auto passed = std::max(account.Now - std::exchange(address.Counted, account.Now), {});
            address.Bytes = std::max(address.Bytes - most * (passed / day), 0.);
        }
        std::erase_if(_addresses, [](const auto& each) { return each.second.Bytes == 0; });
        Address& address = _addresses.try_emplace(account.Address, 0, account.Now).first->second;
        if (address.Bytes + double(bytes) > most) Refuse("so many maps have come from there today");
        address.Bytes += double(bytes);
    }

    void LookOn(Database& store) {
        constexpr int some = 300;  // files, which takes a few milliseconds
        std::error_code gone;
        if (_next == Files()) {
            _next = Files(FolderOfAll(), gone);
            _counted = 0;
        }
        for (int i = 0; i < some && _next != Files(); ++i, _next.increment(gone)) {
            const uintmax_t size = _next->is_regular_file(gone) ? _next->file_size(gone) : 0;
            if (gone) continue;
            if (IsLost(store) && fs::remove(_next->path(), gone))
                _bytes -= std::min(_bytes, size);
            else
                _counted += size;
        }
        // Until all files have been counted, the total is at least the previous one.
        _bytes = _next == Files() ? _counted : std::max(_bytes, _counted);
    }

    // Returns whether the file is over a day old and belongs to no map. Clients upload the files first, and
    // may never save the map.
    bool IsLost(Database& store) const {
        constexpr std::chrono::days longest(1);
        std::error_code gone;
        const fs::file_time_type saved = _next->last_write_time(gone);
        if (_next.depth() != 1 || gone || fs::file_time_type::clock::now() - saved < longest) return false;
        const fs::path& file = _next->path();
        const std::string map =
            Format("{0}-{1}", file.parent_path().filename().string(), NameOfFile(file.string()));
        return !store.Run("SELECT 1 FROM map WHERE id = ?", map);
    }

    uintmax_t _bytes = 0, _counted = 0;
    Files _next;
    std::map<std::string, Address> _addresses;
};
const PerGame<MapsOnDisk> mapsOnDisk;

// Deletes the player's files that belong neither to a saved map nor to `newMap`.
void DeleteLeftovers(const Account& account, std::string_view newMap) {
    std::set<std::string, std::less<>> known{std::string(newMap)};
    for (const Commons::MapEntry& map : OwnMaps(account)) known.insert(map.mapname());
    const std::string folder = FolderOfMaps(account);
    for (const std::string& file : ListFiles(folder))
        if (!known.contains(NameOfFile(file))) DeleteFile(PathBelow(folder, file));
}

}  // namespace

std::string FolderOfMaps(const Account& account) {
    return Format("{0}/{1}", FolderOfAll(), account.Id());
}

void MakeRoomForMap(const Account& account, const std::string& file, uintmax_t bytes) {
    constexpr size_t filesOfMap = 3;
    const SupplyConsts& rules = *DataManager::SupplyConsts;
    const bool isNew = !FileExists(file);
    const uintmax_t before = isNew ? 0 : fs::file_size(file);
    // Clients on this machine have no limit on bytes.
    const bool isAtHome = account.Address == LoopbackAddress;
    const uintmax_t growth = isAtHome || bytes < before ? 0 : bytes - before;

    const auto isFull = [&] {
        const std::string folder = FolderOfMaps(account);
        const std::vector<std::string> files = ListFiles(folder);
        uintmax_t all = growth;
        for (const std::string& each : files) all += growth ? fs::file_size(PathIn(folder, each)) : 0;
        return (isNew && files.size() >= filesOfMap * size_t(rules.MapsPerPlayer)) ||
               all > rules.MegabytesOfMapsPerPlayer * megabyte;
    };
    if (isFull()) DeleteLeftovers(account, NameOfFile(file));
    if (isFull()) Refuse("this player has too many files already");
    if (growth) mapsOnDisk->Grow(account, growth);
}

}  // namespace Orvanta::Backend
