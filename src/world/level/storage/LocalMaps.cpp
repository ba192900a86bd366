/*
 * Handles map files on this device: it checks names, builds paths below the data folder, loads
 * levels, and copies or moves single files. A name has to pass RequireFileName before MapLocalPath
 * puts it into a path. CopyMap and MoveMap append the extension to both paths and leave the work
 * to CopyOrMoveFile. Loading a level also changes the game mode of the match, which is state
 * outside these functions.
 */
#include "core/Checksum.h"
#include "core/Files.h"
#include "data/maps/OfficialMaps.h"
#include "foundations/DebugPrint.h"
#include "foundations/Utils.h"
#include "level/format/MapFormat.h"
#include "level/storage/MapUtils.h"
#include "level/storage/Names.h"
#include "match/GameModeManager.h"
#include "storage/DataFolder.h"
#include "tasks/Waits.h"

namespace Orvanta::MapUtils {

namespace {

// Compares with ASCII ranges, so the result doesn't depend on the locale. The bytes of a letter
// such as "é" in UTF-8 all fail.
bool IsLetterOrDigit(char c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9');
}

// Reads a level from its "lm" file. If that isn't possible, logs the reason and throws.
UserLevelData ReadLevel(const std::string& file) {
    std::string bytes;
    try {
        bytes = ReadFile(file);
    } catch (const std::exception& error) {
        DebugPrint::LogError("MapUtils", "WWW (file://{0}) has error: {1}", file, error.what());
        throw std::runtime_error("Failed to load map data");
    }
    std::optional<UserLevelData> level = FromMapFile<UserLevelData>(bytes);
    if (!level) {
        DebugPrint::LogError("MapUtils", "Failed to deserialize level data");
        throw std::runtime_error("Failed to load map data");
    }
    return std::move(*level);
}

enum class FileOperation { Copy, Move };
Task<std::string> CopyOrMoveFile(std::string source, std::string destination, FileOperation operation) {
    const bool isMove = operation == FileOperation::Move;
    CreateParentDirectories(source);
    CreateParentDirectories(destination);
    DebugPrint::Log("MapUtils", "{0} map from {1} to {2}", isMove ? "Move" : "Copy", source, destination);
    // The source is read completely before anything is written, so a source that can't be read
    // leaves the destination as it was.
    const std::string content = ReadFile(source);
    // If both paths are the same, a move would otherwise delete the only copy.
    if (source != destination) {
        ReplaceFile(destination, content);
        // The source is deleted only after the destination has been written. If writing throws,
        // the source still exists.
        if (isMove) DeleteFile(source);
    }
    co_await NextFrame();  // lets the screen update before the caller continues
    co_return destination;
}

}  // namespace

std::string SanitizeMapName(std::string_view mapName) {
    std::string sanitized;
    for (size_t i = 0; i < mapName.size(); ++i) {
        const char c = mapName[i];
        const bool isSeparator = c == '.' || c == ' ';
        const bool isFirst = i == 0;
        if (IsLetterOrDigit(c) || (isSeparator && !isFirst)) sanitized += c;
    }
    return sanitized;
}

bool IsValidName(std::string_view mapName) {
    // A name is valid if sanitizing leaves it unchanged and its length is in range, counted in
    // bytes. "My Map 2" passes, ".abc" fails because the first dot would be removed, and "ab" is
    // too short.
    return mapName == SanitizeMapName(mapName) && mapName.size() >= MIN_MAP_NAME_LENGTH &&
           mapName.size() <= MAX_MAP_NAME_LENGTH;
}

void RequireFileName(std::string_view name) {
    // The length is given explicitly because the last of the three characters is a null character.
    // Without the length, the string view would end before it.
    constexpr std::string_view invalidCharacters("/\\\0", 3);
    const bool hasInvalidCharacter = name.find_first_of(invalidCharacters) != name.npos;
    // Only the whole names "." and ".." are refused, since they refer to folders. A name such as
    // "a..b" is an ordinary file name.
    const bool isOtherFolder = name.empty() || name == "." || name == "..";
    if (!hasInvalidCharacter && !isOtherFolder) return;
    DebugPrint::LogError("MapUtils", "Failed to get directory info");
    throw std::invalid_argument("Failed to get directory info");
}

std::string WithExtension(std::string path, std::string_view extension) {
    // Appends instead of replacing, because map names can contain dots themselves: "v1.2" with
    // "lm" becomes "v1.2.lm".
    if (!extension.empty()) path.append(".").append(extension);
    return path;
}

std::string MapLocalPath(std::string_view creatorId) {
    RequireFileName(creatorId);
    const std::string path = Utils::UrlCombine({DataFolder(), "maps", creatorId});
    // This creates "maps" but not the creator's own folder, which is the last part of the path.
    CreateParentDirectories(path);
    return path;
}

std::string MapLocalPath(std::string_view creatorId, std::string_view mapName) {
    RequireFileName(mapName);
    // Official maps aren't in the data folder, because they come with the game and change with its version.
    if (creatorId == OfficialCreatorId) return PathOfOfficialMap(mapName);
    // The inner call checks creatorId and creates "maps". The creator's folder is the parent of
    // this longer path, so the next line creates it.
    const std::string path = Utils::UrlCombine({MapLocalPath(creatorId), mapName});
    CreateParentDirectories(path);
    return path;
}

void CreateParentDirectories(const std::string& path) {
    const size_t slash = path.rfind('/');
    // "maps/c1/m1.lm" leads to the folder "maps/c1". A path without a slash, or with its only
    // slash at the start, has no folder to create.
    if (slash != path.npos && slash > 0) MakeFolder(path.substr(0, slash));
}

std::string FileChecksum(const std::string& path) {
    return Md5Base64(ReadFile(path));
}

Task<UserLevelData> LoadLocalMapFile(std::string filepath, CancelToken cancel) {
    // Cancellation is checked only here. Once reading has begun, the load runs to its end.
    if (cancel.IsCancelled()) throw Cancelled();
    UserLevelData level = ReadLevel(filepath);
    DebugPrint::Log(
        "MapUtils", "Level loaded: {0} | {1} | {2}", level.Name, level.CreatorId, level.CreatorTag);
    // The match follows the rules of the level that was loaded last.
    Orvanta::GameModeManager::Instance().SetLevelMode(level);
    co_return level;
}

Task<std::string> CopyMap(std::string sourceMapPath, std::string destinationMapPath, std::string extension) {
    return CopyOrMoveFile(WithExtension(sourceMapPath, extension),
        WithExtension(destinationMapPath, extension), FileOperation::Copy);
}

Task<std::string> MoveMap(std::string sourceMapPath, std::string destinationMapPath, std::string extension) {
    return CopyOrMoveFile(WithExtension(sourceMapPath, extension),
        WithExtension(destinationMapPath, extension), FileOperation::Move);
}

}  // namespace Orvanta::MapUtils
