#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

// Paths are texts with "/". What fails throws an error that names the path and the system's reason.

namespace Orvanta {

std::string ReadFile(const std::string& path);
bool FileExists(const std::string& path);
// When it was saved, in the file system's own count; 0 if it isn't there.
int64_t FileTime(const std::string& path);

// The whole file or nothing: readers, a crash and a full disk find the old content or the new, never a part.
// Missing folders are made. Secrets want the permissions 0600.
void ReplaceFile(const std::string& path, std::string_view content, unsigned permissions = 0666);
void AppendToFile(const std::string& path, std::string_view text);

// These are content with a file or folder that isn't there.
void DeleteFile(const std::string& path);
void DeleteFolder(const std::string& path);  // with all that is in it

void MakeFolder(const std::string& path);  // with its parents
// The names of the files in a folder in alphabetical order; no folder, no files.
std::vector<std::string> ListFiles(const std::string& folder);
// The same with sub-folders: "maps/harbour.json".
std::vector<std::string> ListFilesBelow(const std::string& folder);

// The folder of this name beside the program or above it, where a game that runs from its sources finds what
// belongs to it; otherwise the name itself.
std::string FolderNearProgram(const std::string& name);

// Names that come from strangers (maps, creators, downloads) reach the disk only through these. They throw
// for a name that would lead elsewhere: "..", "", or one with a slash, a backslash or a zero in it.
std::string PathIn(std::string_view folder, std::string_view name);
std::string PathBelow(std::string_view folder, std::string_view names);  // "names" may have slashes between

}  // namespace Orvanta
