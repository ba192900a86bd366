#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

// Paths use "/". An operation that fails throws a std::runtime_error with the path and the system's reason.

namespace Orvanta {

std::string ReadFile(const std::string& path);
bool FileExists(const std::string& path);
// Returns when a file or folder was last modified, as a number that is only useful for comparisons. Returns
// 0 if there is no such file or folder.
int64_t FileTime(const std::string& path);

// Writes a file atomically: readers see either its old or its new content, even after a crash or with a full
// disk. Creates missing folders. Files with secrets need the permissions 0600.
void ReplaceFile(const std::string& path, std::string_view content, unsigned permissions = 0666);
void AppendToFile(const std::string& path, std::string_view text);

// DeleteFile and DeleteFolder do nothing if the file or folder doesn't exist.
void DeleteFile(const std::string& path);
void DeleteFolder(const std::string& path);  // with its content

void MakeFolder(const std::string& path);  // and its missing parents
// Returns the sorted names of the files in a folder, or an empty list if there is no such folder.
std::vector<std::string> ListFiles(const std::string& folder);
// Returns the sorted relative paths of the files in a folder and its subfolders: "maps/harbour.json".
std::vector<std::string> ListFilesBelow(const std::string& folder);

// Searches the program's folder, then each folder above it, for a folder with this name. So a program in the
// build folder finds the project's `content`. Returns the name itself if no such folder is found.
std::string FolderNearProgram(const std::string& name);

// Returns the path of a file in a folder. The name may come from an untrusted source, such as a download:
// names that could lead out of the folder throw an error. These are "..", ".", an empty name, and names with
// a slash, a backslash or a zero byte.
std::string PathIn(std::string_view folder, std::string_view name);
// Like PathIn, for a file that may be in a subfolder: "maps/harbour.json". Each part of the relative path
// must be a valid name for PathIn.
std::string PathBelow(std::string_view folder, std::string_view relativePath);

}  // namespace Orvanta
