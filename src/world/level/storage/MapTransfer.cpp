/*
 * Transfers map files between this device and the map store or its CDN. MapRemotePath chooses
 * between the two and returns an address with a flag, and both have to be passed on together,
 * because the flag decides how DownloadMap and LoadMap read the address. UploadMap and DownloadMap
 * compare checksums first and skip the transfer if they match. Uploads and deletions use only the
 * store, and operations on the store first require that it is available.
 */
#include "core/Checksum.h"
#include "core/Files.h"
#include "foundations/DebugPrint.h"
#include "foundations/Utils.h"
#include "interfaces/MapStore.h"
#include "level/storage/MapUtils.h"
#include "level/storage/Names.h"
#include "web/WebRequest.h"

namespace Orvanta::MapUtils {

namespace {

void RequireStore() {
    if (MapStore->Available()) return;
    DebugPrint::LogError("MapUtils", "Firebase is not initialized");
    throw std::runtime_error("Firebase is not initialized");
}

// Returns nothing if the store has no such file.
Task<std::optional<std::string>> StoredChecksum(std::string address, CancelToken cancel) {
    try {
        // Only NotFound becomes an empty result. Other errors reach the caller, so a store that
        // can't be reached isn't mistaken for one that lacks the file.
        co_return co_await MapStore->Checksum(address, cancel);
    } catch (const MapStoreInterface::NotFound&) {
        co_return std::nullopt;
    }
}

std::string ReadFileToUpload(const std::string& file) {
    try {
        return ReadFile(file);
    } catch (const std::exception& error) {
        DebugPrint::LogError("MapUtils", "File to upload does not exist: {0}", error.what());
        throw;
    }
}

Task<WebResponse> HeadFromCdn(std::string address, CancelToken cancel) {
    try {
        // Only a WebError is logged and replaced by a general error. Other exceptions pass through
        // unchanged.
        co_return co_await WebHead(address, cancel);
    } catch (const WebError& error) {
        DebugPrint::LogError("MapUtils", "Failed to get header of map data: {0}", error.what());
        throw std::runtime_error("Failed to get header of data");
    }
}

Task<std::string> LoadMapFromCdn(std::string address, CancelToken cancel) {
    try {
        WebResponse response = co_await WebGet(address, cancel);
        co_return std::move(response.Body);
    } catch (const WebError& error) {
        DebugPrint::LogError("MapUtils", "Failed to download map data: {0}", error.what());
        throw std::runtime_error("Failed to download map data");
    }
}

// Returns whether the local file has the same checksum as the one on the CDN.
Task<bool> IsSameOnCdn(std::string address, std::string file, CancelToken cancel) {
    const std::string checksum = FileChecksum(file);
    const WebResponse head = co_await HeadFromCdn(address, cancel);
    // The first header that isn't empty decides, even if a later one would match. The comparison
    // is exact, so the header has to contain just the Base64 digest. Without any of these headers,
    // the result is false and the file is downloaded.
    for (const char* header : {"Content-MD5", "x-goog-hash", "x-goog-content-hash"}) {
        const std::string_view remoteChecksum = head.Header(header);
        if (!remoteChecksum.empty()) co_return remoteChecksum == checksum;
    }
    co_return false;
}

Task<std::string> DownloadMapFromCdn(std::string address, std::string file, CancelToken cancel) {
    // The order matters: IsSameOnCdn reads the local file for its checksum, so the file has to
    // exist. A missing file also saves the request for the headers.
    if (FileExists(file) && co_await IsSameOnCdn(address, file, cancel)) {
        DebugPrint::Log("MapUtils", "file already exists and has the same checksum; skipping download");
        co_return file;
    }
    const std::string content = co_await LoadMapFromCdn(address, cancel);
    // The local file is replaced only after the whole content has arrived, so a failed download
    // leaves the previous file in place.
    ReplaceFile(file, content);
    co_return file;
}

// Returns whether the local file has the same checksum as the one in the store.
Task<bool> IsSameInStore(std::string address, std::string file) {
    const std::string localChecksum = FileChecksum(file);
    const CancelToken neverCancelled;  // this request is short; only the download can be cancelled
    const std::optional<std::string> storedChecksum = co_await StoredChecksum(address, neverCancelled);
    const bool isMissingInStore = !storedChecksum;
    if (isMissingInStore) DebugPrint::Log("MapUtils", "File does not exist; downloading");
    // An empty optional never equals a string. A file that is missing in the store therefore gives
    // false, and the caller goes on to the download, where the store can report the error.
    co_return storedChecksum == localChecksum;
}

Task<std::string> DownloadMapFromFirebaseStorage(std::string address, std::string file, CancelToken cancel) {
    // This is outside the try block because RequireStore logs its own error, which would otherwise
    // be logged twice.
    RequireStore();
    try {
        if (FileExists(file) && co_await IsSameInStore(address, file)) {
            DebugPrint::Log("MapUtils", "File already exists and has the same checksum; skipping download");
            co_return file;
        }
        // The limit is 100 << 20, which is 104,857,600 bytes.
        const std::string content = co_await MapStore->Download(address, MAX_BYTES, cancel);
        ReplaceFile(file, content);
        co_return file;
    } catch (const std::exception& error) {
        DebugPrint::LogError("MapUtils", "Failed to download map data from {0}: {1}", address, error.what());
        throw;
    }
}

// Encodes a name for a web address, because names can contain spaces and other special characters.
std::string PercentEncoded(std::string_view name) {
    constexpr std::string_view hexDigits = "0123456789ABCDEF";
    std::string encoded;
    // The byte has to be unsigned. As a negative char, a byte above 127 would be invalid for
    // std::isalnum and would give a negative index into hexDigits. A space is 32, so 32 / 16 = 2
    // and 32 % 16 = 0 give "%20". The two UTF-8 bytes of "é" become "%C3%A9".
    for (const unsigned char c : name) {
        const bool isAllowed = std::isalnum(c) || c == '-' || c == '.' || c == '_' || c == '~';
        if (isAllowed) {
            encoded += char(c);
        } else {
            encoded += '%';
            encoded += hexDigits[c / 16];
            encoded += hexDigits[c % 16];
        }
    }
    return encoded;
}

}  // namespace

RemotePath MapRemotePath(std::string_view creatorId, std::string_view mapName, bool preferCdn) {
    RequireFileName(creatorId);
    RequireFileName(mapName);
    const std::string cdnAddress = MapStore->CdnAddress();
    // The preference only counts if the store has a CDN. With one, the map "My Map" ends the
    // address as "My%20Map"; otherwise the name stays as it is.
    const bool useCdn = preferCdn && !cdnAddress.empty();
    if (useCdn)
        return {.UseCdn = true,
            .Address = Utils::UrlCombine(
                {cdnAddress, "maps", "uploads", PercentEncoded(creatorId), PercentEncoded(mapName)})};
    // MapStore expects addresses that aren't encoded.
    return {.UseCdn = false,
        .Address = Utils::UrlCombine({MapStore->StoreAddress(), "uploads", creatorId, mapName})};
}

Task<std::string> UploadMap(
    std::string localMapPath, std::string remoteMapPath, std::string extension, CancelToken cancel) {
    const std::string file = WithExtension(localMapPath, extension);
    const std::string address = WithExtension(remoteMapPath, extension);
    DebugPrint::Log("MapUtils", "Upload map from {0} to {1}", file, address);
    RequireStore();
    try {
        // The content is read once, before the first wait. The checksum and the upload use the
        // same bytes, even if the file changes in the meantime.
        const std::string content = ReadFileToUpload(file);
        const std::optional<std::string> stored = co_await StoredChecksum(address, cancel);
        // If the store has no such file, `stored` is empty and can't equal the checksum, so the
        // upload goes ahead.
        if (stored == Md5Base64(content)) {
            DebugPrint::Log("MapUtils", "file already exists and has the same checksum; skipping upload");
            co_return address;
        }
        if (!stored) DebugPrint::Log("MapUtils", "Remote File does not exist; uploading");
        DebugPrint::Log("MapUtils", "PutFileAsync to {0}", address);
        co_await MapStore->Upload(content, address, cancel);
        co_return address;
    } catch (const std::exception& error) {
        DebugPrint::LogError(
            "MapUtils", "Failed to upload user level data to {0}: {1}", address, error.what());
        throw;
    }
}

Task<std::string> DownloadMap(std::string remoteMapPath, std::string localMapPath, std::string extension,
    CancelToken cancel, bool useCdn) {
    const std::string file = WithExtension(localMapPath, extension);
    const std::string address = WithExtension(remoteMapPath, extension);
    DebugPrint::Log("MapUtils", "Download map from {0} to {1} | useCdn: {2}", address, file, useCdn);
    // Both ways of downloading write the file with ReplaceFile, so its folder is prepared here for
    // both.
    CreateParentDirectories(file);
    // The CDN branch doesn't call RequireStore, so downloads from the CDN work without checking
    // whether the store is available.
    if (useCdn) co_return co_await DownloadMapFromCdn(address, file, cancel);
    co_return co_await DownloadMapFromFirebaseStorage(address, file, cancel);
}

Task<std::string> DeleteMap(std::string remoteMapPath, std::string extension, CancelToken cancel) {
    const std::string address = WithExtension(remoteMapPath, extension);
    DebugPrint::Log("MapUtils", "Delete map from {0}", address);
    RequireStore();
    try {
        co_await MapStore->Delete(address, cancel);
        // Unlike UploadMap, this returns the address without the extension, just as the caller
        // passed it.
        co_return remoteMapPath;
    } catch (const std::exception& error) {
        // A missing map results in two log entries: this warning, and the error that every failure causes.
        const bool isMissing = dynamic_cast<const MapStoreInterface::NotFound*>(&error);
        if (isMissing)
            DebugPrint::LogWarning(
                "MapUtils", "Map to delete was not found from {0}: {1}", address, error.what());
        DebugPrint::LogError("MapUtils", "Failed to delete map data from {0}: {1}", address, error.what());
        // Rethrowing keeps the type of the exception, so callers can still catch NotFound
        // separately from other failures.
        throw;
    }
}

Task<std::string> LoadMap(std::string remoteMapPath, std::string extension, CancelToken cancel, bool useCdn) {
    const std::string address = WithExtension(remoteMapPath, extension);
    DebugPrint::Log("MapUtils", "Load map from {0} to memory", address);
    // LoadMapFromCdn logs its own web errors, so this call is outside the try block. Neither
    // branch looks at a local copy: each call fetches the whole file into memory.
    if (useCdn) co_return co_await LoadMapFromCdn(address, cancel);
    RequireStore();
    try {
        std::string content = co_await MapStore->Download(address, MAX_BYTES, cancel);
        co_return content;
    } catch (const std::exception& error) {
        DebugPrint::LogError("MapUtils", "Failed to load map data from {0}: {1}", address, error.what());
        throw;
    }
}

}  // namespace Orvanta::MapUtils
