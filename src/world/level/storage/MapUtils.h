#pragma once

#include <string>
#include <string_view>

#include "level/format/UserLevelData.h"
#include "tasks/Task.h"

// Functions for map files. A map has three files with the same name: "lm" contains the level, "lmmeta" its
// metadata, and "png" its picture. They are in a folder with the id of the creator, which is in the folder
// "maps" of the data folder, and in the same way in the map store. Official maps are elsewhere, see
// OfficialMaps.h. Paths and addresses of maps have no extension: the functions append their parameter
// `extension`.
//
// The names of creators and maps can come from other players. Functions that build a path or address from
// them throw if a name would lead to another folder.

namespace Orvanta::MapUtils {

inline constexpr size_t MIN_MAP_NAME_LENGTH = 3;
inline constexpr size_t MAX_MAP_NAME_LENGTH = 20;
inline constexpr size_t MAX_BYTES = 100 << 20;  // the largest file that is downloaded from the store

// The names that players can give to maps consist of letters, digits, dots and spaces, and begin with a
// letter or digit.
std::string SanitizeMapName(std::string_view mapName);  // removes all other characters
bool IsValidName(std::string_view mapName);

// --- local files

// These functions return the path of a creator's folder or of a map. They create the parent folder if it
// doesn't exist, except for official maps.
std::string MapLocalPath(std::string_view creatorId);
std::string MapLocalPath(std::string_view creatorId, std::string_view mapName);

void CreateParentDirectories(const std::string& path);

// Returns the MD5 digest in Base64, as web servers report it.
std::string FileChecksum(const std::string& path);

// Loads a level from its "lm" file, and sets the game mode of the match to that of the level.
Task<UserLevelData> LoadLocalMapFile(std::string filepath, CancelToken cancel = {});

// These functions return the path of the new file.
Task<std::string> CopyMap(std::string sourceMapPath, std::string destinationMapPath, std::string extension);
Task<std::string> MoveMap(std::string sourceMapPath, std::string destinationMapPath, std::string extension);

// --- the map store

struct RemotePath {
    // True if the address is on the store's CDN, from which files can only be read.
    bool UseCdn;
    std::string Address;
};
RemotePath MapRemotePath(std::string_view creatorId, std::string_view mapName, bool preferCdn);

// UploadMap and DownloadMap return the address or path of the destination. They don't transfer a file if the
// destination already has the same one.
Task<std::string> UploadMap(
    std::string localMapPath, std::string remoteMapPath, std::string extension, CancelToken cancel = {});
Task<std::string> DownloadMap(std::string remoteMapPath, std::string localMapPath, std::string extension,
    CancelToken cancel, bool useCdn);
Task<std::string> DeleteMap(std::string remoteMapPath, std::string extension, CancelToken cancel = {});
// Returns the content of the file without saving it.
Task<std::string> LoadMap(std::string remoteMapPath, std::string extension, CancelToken cancel, bool useCdn);

}  // namespace Orvanta::MapUtils
