#include "calls/MapFiles.h"

#include <algorithm>
#include <filesystem>

#include "core/Checksum.h"
#include "core/Files.h"
#include "core/FilesByName.h"
#include "core/Text.h"
#include "rules/maps/MapsOnDisk.h"
#include "rules/maps/UserMaps.h"
#include "server/CallHandler.h"
#include "store/BackendFolder.h"

// Stores the files of players' maps. Game servers on this machine read them from the same folder. Also stores
// which terms players have agreed to, which no call returns.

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
        return PathBelow(*BackendFolder + "/maps", path);
    } catch (const std::exception&) {
        refuse();
    }
    return {};
}

[[noreturn]] void RefuseUnknown() {
    throw Refusal(grpc::StatusCode::NOT_FOUND, "there is no such file");
}

std::string ExistingFileOf(const Request& request) {
    std::string file = FileOf(request);
    if (!FileExists(file)) RefuseUnknown();
    return file;
}

// Returns the path of a file that the player may read: their own, one of a published map, or one of the map
// that their party has chosen. For other files, throws the same Refusal as for a missing one.
std::string ReadableFileOf(const Account& account, const Request& request) {
    std::string file = ExistingFileOf(request);
    const std::string creator = Split(request.path(), "/").at(1);
    if (creator != account.Id() && !FindUserMap(account, Format("{0}-{1}", creator, NameOfFile(file))))
        RefuseUnknown();
    return file;
}

void CheckOwner(const Account& account, const Request& request) {
    if (Split(request.path(), "/").at(1) != account.Id())
        throw Refusal(grpc::StatusCode::PERMISSION_DENIED, "this belongs to somebody else");
}

void GetChecksum(Account& account, const Request& request, Response& response) {
    response.set_checksum(Checksum(ReadFile(ReadableFileOf(account, request))));
}
const CallHandler getChecksum(Calls::MapFiles::GetChecksum, GetChecksum);

void Download(Account& account, const Request& request, Response& response) {
    response.set_content(ReadFile(ReadableFileOf(account, request)));
}
const CallHandler download(Calls::MapFiles::Download, Download);

// Deletes an agreement if the player has too many, because storing a new one must always be possible.
void MakeRoomForAgreement(const std::string& file, size_t bytes) {
    constexpr size_t longest = 1000, most = 100;
    if (bytes > longest)
        throw Refusal(grpc::StatusCode::INVALID_ARGUMENT, "nobody agrees to something with so many words");
    const std::string folder = file.substr(0, file.rfind('/'));
    const std::vector<std::string> known = ListFiles(folder);
    if (!FileExists(file) && known.size() >= most) DeleteFile(PathIn(folder, known.front()));
}

// Throws a Refusal if the upload would replace a version of the map that the client doesn't know. Files
// without a map are left over from a failed save. These can always be replaced, or the map's name couldn't be
// used again.
void CheckMatch(const Account& account, const Request& request, const std::string& file) {
    if (!request.has_if_match() || !FileExists(file)) return;
    if (!FindUserMap(account, Format("{0}-{1}", account.Id(), NameOfFile(file)))) return;
    if (!std::ranges::count(request.if_match().checksums(), Checksum(ReadFile(file))))
        throw Refusal(grpc::StatusCode::FAILED_PRECONDITION, "the file has changed");
}

void Upload(Account& account, const Request& request, Response&) {
    const bool isAgreement = request.path().starts_with(agreements);
    const std::string file = FileOf(request, isAgreement ? agreements : maps);
    CheckOwner(account, request);
    CheckMatch(account, request, file);
    // On a full disk, no account could change any more. So uploads from other machines leave some space.
    constexpr uintmax_t reserve = 1 << 30;
    if (account.Address != LoopbackAddress && std::filesystem::space(*BackendFolder).available < reserve)
        throw Refusal(grpc::StatusCode::RESOURCE_EXHAUSTED, "the server's disk is nearly full");
    if (isAgreement)
        MakeRoomForAgreement(file, request.content().size());
    else
        MakeRoomForMap(account, file, request.content().size());
    ReplaceFile(file, request.content());
}
const CallHandler upload(Calls::MapFiles::Upload, Upload);

void Delete(Account& account, const Request& request, Response&) {
    const std::string file = ReadableFileOf(account, request);
    CheckOwner(account, request);
    DeleteFile(file);
}
const CallHandler deleteFile(Calls::MapFiles::Delete, Delete);

}  // namespace
}  // namespace Orvanta::Backend
