#pragma once

#include <string>
#include <string_view>

#include "core/Checksum.h"
#include "level/format/UserLevelData.h"
#include "tasks/Task.h"

// The files of maps. A map has three, "lm" (the level), "lmmeta" (its head) and "png" (its picture), which lie in
// a folder of their creator: here below "maps" in the data folder, and in the same way in the store that
// players share. The official ones stay where they are, see OfficialMaps.h. Paths and addresses of a map have no extension;
// operations add the one they are given.
//
// Creators and maps are named by strangers. A name that would lead out of its folder is an error everywhere.

namespace Orvanta::MapUtils {

inline constexpr size_t MIN_MAP_NAME_LENGTH = 3;
inline constexpr size_t MAX_MAP_NAME_LENGTH = 20;
inline constexpr size_t MAX_BYTES = 100 << 20;  // of a file in the store

// What players may call a map: letters, digits, dots and spaces, beginning with a letter or digit.
std::string SanitizeMapName(std::string_view mapName);  // without the characters that may not be there
bool IsValidName(std::string_view mapName);

// --- on this machine

// These also make the folder that the path lies in.
std::string MapLocalPath(std::string_view creatorId);
std::string MapLocalPath(std::string_view creatorId, std::string_view mapName);
void CreateParentDirectories(const std::string& path);

// Base64 of the MD5 digest, as stores on the web report it.
std::string FileChecksum(const std::string& path);
using Orvanta::Checksum;

// The path is that of the "lm" file. The match takes on the level's mode.
Task<UserLevelData> LoadLocalMapFile(std::string filepath, CancelToken cancel = {});

// These bring the path of the new file.
Task<std::string> CopyMap(std::string sourceMapPath, std::string destinationMapPath, std::string extension);
Task<std::string> MoveMap(std::string sourceMapPath, std::string destinationMapPath, std::string extension);

// --- in the store

struct RemotePath {
    bool UseCdn;  // it is that of the mirror on the web, which can only be read
    std::string Address;
};
RemotePath MapRemotePath(std::string_view creatorId, std::string_view mapName, bool preferCdn);

// Files that are the same on both sides aren't sent.
Task<std::string> UploadMap(
    std::string localMapPath, std::string remoteMapPath, std::string extension, CancelToken cancel = {});
Task<std::string> DownloadMap(std::string remoteMapPath, std::string localMapPath, std::string extension,
    CancelToken cancel, bool useCdn);
Task<std::string> DeleteMap(std::string remoteMapPath, std::string extension, CancelToken cancel = {});
// The file's bytes, without keeping them.
Task<std::string> LoadMap(std::string remoteMapPath, std::string extension, CancelToken cancel, bool useCdn);

}  // namespace Orvanta::MapUtils
