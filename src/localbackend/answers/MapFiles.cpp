#include "calls/MapFiles.h"

#include <filesystem>
#include <set>

#include "core/Checksum.h"
#include "core/FilesByName.h"
#include "core/Text.h"
#include "data/constants/SupplyConsts.h"
#include "rules/maps/UserMaps.h"
#include "server/Answer.h"
#include "store/Folder.h"

// The files of the maps that players have built, for those who play at this backend from elsewhere. Game servers find them in the
// same folder. Beside them is kept what players have agreed to, which only those read who run the backend.

namespace Orvanta::Backend {
namespace {

using Request = Frontend::MapFileRequest;
using Response = Frontend::MapFileResponse;

constexpr std::string_view maps = "uploads/", agreements = "agreement/";

std::string FileOf(const Request& request, std::string_view kind = maps) {
    constexpr size_t longest = 128;
    const auto refuse = [] { throw Refusal(grpc::StatusCode::INVALID_ARGUMENT, "no file has this path"); };
    const std::string& path = request.path();  // "uploads/kim/Attic.lm"
    if (path.size() > longest || !path.starts_with(kind) || Split(path, "/").size() != 3) refuse();
    try {
        return PathBelow(*Folder + "/maps", path);
    } catch (const std::exception&) {
        refuse();
    }
    return {};
}

std::string ExistingFileOf(const Request& request) {
    std::string file = FileOf(request);
    if (!FileExists(file)) throw Refusal(grpc::StatusCode::NOT_FOUND, "there is no such file");
    return file;
}

// Everybody reads what there is, and changes what is their own.
void CheckOwner(const Account& account, const Request& request) {
    if (Split(request.path(), "/").at(1) != account.Id())
        throw Refusal(grpc::StatusCode::PERMISSION_DENIED, "this belongs to somebody else");
}

// Of maps that the backend doesn't know: they were deleted long ago, or never saved to the end.
void DeleteLeftovers(const Account& account, std::string_view newMap) {
    std::set<std::string, std::less<>> known{std::string(newMap)};
    for (const Commons::MapEntry& map : OwnMaps(account)) known.insert(map.mapname());
    const std::string folder = FolderOfMaps(account);
    for (const std::string& file : ListFiles(folder))
        if (!known.contains(NameOfFile(file))) DeleteFile(PathBelow(folder, file));
}

void GetChecksum(Account&, const Request& request, Response& response) {
    response.set_checksum(Checksum(ReadFile(ExistingFileOf(request))));
}
const Answer getChecksum(Calls::MapFiles::GetChecksum, GetChecksum);

void Download(Account&, const Request& request, Response& response) {
    response.set_content(ReadFile(ExistingFileOf(request)));
}
const Answer download(Calls::MapFiles::Download, Download);

void MakeRoom(const Account& account, const std::string& file, bool isAgreement) {
    constexpr size_t filesOfMap = 3;
    const size_t most = filesOfMap * size_t(DataManager::SupplyConsts->MapsPerPlayer);
    const std::string folder = file.substr(0, file.rfind('/'));
    const auto isFull = [&] { return !FileExists(file) && ListFiles(folder).size() >= most; };
    if (!isFull()) return;
    if (isAgreement)
        return DeleteFile(PathIn(folder, ListFiles(folder).front()));  // the oldest: nobody is locked out
    DeleteLeftovers(account, NameOfFile(file));
    if (isFull()) throw Refusal(grpc::StatusCode::RESOURCE_EXHAUSTED, "the player has too many files already");
}

// What all players' maps take up. All calls wait while files are counted, so each upload counts only some of them: until all are
// known, and again when there seems to be no more room.
class MapsOnDisk {
public:
    void Grow(uintmax_t bytes) {
        const uintmax_t most = uintmax_t(DataManager::SupplyConsts->MegabytesOfMaps) << 20;
        if (!_isKnown || _bytes + bytes > most) CountOn();
        if (_bytes + bytes > most)
            throw Refusal(grpc::StatusCode::RESOURCE_EXHAUSTED, "all players' maps are too many already");
        _bytes += bytes;
        _counted += bytes;
    }

private:
    using Files = std::filesystem::recursive_directory_iterator;

    void CountOn() {
        constexpr int some = 500;  // a few milliseconds
        std::error_code gone;
        if (_next == Files()) {
            _next = Files(*Folder + "/maps/uploads", gone);
            _counted = 0;
        }
        for (int i = 0; i < some && _next != Files(); ++i, _next.increment(gone))
            if (const uintmax_t size = _next->is_regular_file(gone) ? _next->file_size(gone) : 0; !gone)
                _counted += size;
        if (_next != Files()) return;
        _bytes = _counted;
        _isKnown = true;
    }

    uintmax_t _bytes = 0, _counted = 0;
    bool _isKnown = false;
    Files _next;
};
const PerPeer<MapsOnDisk> mapsOnDisk;

void Upload(Account& account, const Request& request, Response&) {
    const bool isAgreement = request.path().starts_with(agreements);
    const std::string file = FileOf(request, isAgreement ? agreements : maps);
    CheckOwner(account, request);
    constexpr size_t longestAgreement = 1000;
    if (isAgreement && request.content().size() > longestAgreement)
        throw Refusal(grpc::StatusCode::INVALID_ARGUMENT, "nobody agrees to something with so many words");
    MakeRoom(account, file, isAgreement);
    constexpr uintmax_t reserve =
        1 << 30;  // without room on the disk, nobody's account could change any more
    if (std::filesystem::space(*Folder).available < reserve)
        throw Refusal(grpc::StatusCode::RESOURCE_EXHAUSTED, "the server's disk is nearly full");
    const uintmax_t before = FileExists(file) ? std::filesystem::file_size(file) : 0;
    const bool isGuest = account.Machine != ThisMachine;  // whoever runs the backend always finds room
    if (isGuest && !isAgreement && request.content().size() > before)
        mapsOnDisk->Grow(request.content().size() - before);
    ReplaceFile(file, request.content());
}
const Answer upload(Calls::MapFiles::Upload, Upload);

void Delete(Account& account, const Request& request, Response&) {
    const std::string file = ExistingFileOf(request);
    CheckOwner(account, request);
    DeleteFile(file);
}
const Answer deleteFile(Calls::MapFiles::Delete, Delete);

}  // namespace
}  // namespace Orvanta::Backend
