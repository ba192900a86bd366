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
// records of the terms that players have agreed to. No call returns these records.

namespace Orvanta::Backend {
namespace {

using Request = Frontend::MapFileRequest;
using Response = Frontend::MapFileResponse;

constexpr std::string_view uploadsFolder = "uploads", agreementsFolder = "agreement";

[[noreturn]] void RejectPath() {
    throw Refusal(grpc::StatusCode::INVALID_ARGUMENT, "the path must be like uploads/kim/Attic.lm");
}

// Returns the first part of the requested path: "uploads" for "uploads/kim/Attic.lm".
std::string FolderOfFile(const Request& request) {
    return request.path().substr(0, request.path().find('/'));
}

// Returns where the backend stores the requested file. Throws a Refusal if the requested path isn't in
// `folder`.
std::string PathOfFile(const Request& request, std::string_view folder = uploadsFolder) {
    constexpr size_t maxLength = 128;
    const std::string& path = request.path();  // "uploads/kim/Attic.lm"
    if (path.size() > maxLength || FolderOfFile(request) != folder) RejectPath();
    const bool hasThreeParts = Split(path, "/").size() == 3;  // the folder, the player's id and the file
    if (!hasThreeParts) RejectPath();
    const std::string mapsFolder = *BackendFolder + "/maps";
    try {
        return PathBelow(mapsFolder, path);
    } catch (const std::exception&) {  // a part of the path isn't a valid file name
        RejectPath();                  // throws a Refusal
    }
}

// Returns the id of the player in whose folder the requested file is.
std::string OwnerOfFile(const Request& request) {
    return Split(request.path(), "/").at(1);
}

[[noreturn]] void RejectUnknownFile() {
    throw Refusal(grpc::StatusCode::NOT_FOUND, "there is no such file");
}

std::string PathOfExistingFile(const Request& request) {
    std::string file = PathOfFile(request);
    if (!FileExists(file)) RejectUnknownFile();
    return file;
}

// Returns the path of the requested file if the player may read it: a file of their own, of a published map,
// or of the map that their party has chosen. Otherwise, throws the same Refusal as for a missing file.
std::string PathOfReadableFile(const Account& account, const Request& request) {
    std::string file = PathOfExistingFile(request);
    const std::string creatorId = OwnerOfFile(request);
    if (creatorId == account.Id()) return file;
    const std::string docId = Format("{0}-{1}", creatorId, NameOfFile(file));
    if (!FindUserMap(account, docId)) RejectUnknownFile();
    return file;
}

void RequireOwner(const Account& account, const Request& request) {
    if (OwnerOfFile(request) != account.Id())
        throw Refusal(grpc::StatusCode::PERMISSION_DENIED, "this file belongs to another player");
}

void GetChecksum(Account& account, const Request& request, Response& response) {
    response.set_checksum(Md5Base64(ReadFile(PathOfReadableFile(account, request))));
}
const CallHandler getChecksum(Calls::MapFiles::GetChecksum, GetChecksum);

void Download(Account& account, const Request& request, Response& response) {
    response.set_content(ReadFile(PathOfReadableFile(account, request)));
}
const CallHandler download(Calls::MapFiles::Download, Download);

// Called before an agreement is stored. Throws a Refusal if it is too large. If the player has too many
// agreements, deletes one of them, because players must always be able to agree to new terms.
void ReserveAgreementSpace(const std::string& file, size_t bytes) {
    constexpr size_t maxSize = 1000, maxFiles = 100;
    if (bytes > maxSize)
        throw Refusal(grpc::StatusCode::INVALID_ARGUMENT, "an agreement is larger than 1000 bytes");
    const std::string folder = file.substr(0, file.rfind('/'));
    const std::vector<std::string> existingFiles = ListFiles(folder);
    if (!FileExists(file) && existingFiles.size() >= maxFiles)
        DeleteFile(PathIn(folder, existingFiles.front()));
}

// Throws a Refusal if the upload would overwrite changes that the client hasn't seen, for example changes
// from another device of the player. Files that belong to no map can always be replaced: a failed save can
// leave them behind, and the player must still be able to save a map under the same name.
void RequireNoChangesByOtherClients(const Account& account, const Request& request, const std::string& file) {
    if (!request.has_if_match() || !FileExists(file)) return;
    const bool belongsToMap =
        FindUserMap(account, Format("{0}-{1}", account.Id(), NameOfFile(file))).has_value();
    if (!belongsToMap) return;
    const auto& replaceableVersions = request.if_match().checksums();
    if (!std::ranges::count(replaceableVersions, Md5Base64(ReadFile(file))))
        throw Refusal(grpc::StatusCode::FAILED_PRECONDITION, "the file has changed");
}

// Throws a Refusal if the disk is nearly full, because the backend couldn't save accounts on a full disk.
// Clients on this machine aren't limited.
void RequireDiskSpace(const Account& account) {
    constexpr uintmax_t reservedSpace = 1 << 30;  // bytes
    if (account.Address == LoopbackAddress) return;
    if (std::filesystem::space(*BackendFolder).available < reservedSpace)
        throw Refusal(grpc::StatusCode::RESOURCE_EXHAUSTED, "the server's disk is nearly full");
}

// Stores a file of a map, or an agreement, which is a file that says to which terms the player has agreed.
void Upload(Account& account, const Request& request, Response&) {
    const bool isAgreement = FolderOfFile(request) == agreementsFolder;
    const std::string file = PathOfFile(request, isAgreement ? agreementsFolder : uploadsFolder);
    RequireOwner(account, request);
    RequireNoChangesByOtherClients(account, request, file);
    RequireDiskSpace(account);
    if (isAgreement)
        ReserveAgreementSpace(file, request.content().size());
    else
        ReserveMapSpace(account, file, request.content().size());
    ReplaceFile(file, request.content());
}
const CallHandler upload(Calls::MapFiles::Upload, Upload);

void Delete(Account& account, const Request& request, Response&) {
    const std::string file = PathOfReadableFile(account, request);
    RequireOwner(account, request);
    DeleteFile(file);
}
const CallHandler deleteFile(Calls::MapFiles::Delete, Delete);

}  // namespace
}  // namespace Orvanta::Backend
