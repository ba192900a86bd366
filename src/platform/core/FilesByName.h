#pragma once

#include <string_view>

#include "core/Files.h"

namespace Orvanta {

// Returns the file name without its folder and extension: "Attic" for "maps/Attic.lm".
inline std::string_view NameOfFile(std::string_view path) {
    path.remove_prefix(path.rfind('/') + 1);  // without a slash, npos + 1 is 0
    return path.substr(0, path.rfind('.'));
}

// Deletes the files in a folder that have this name and any extension.
inline void DeleteFilesNamed(const std::string& folder, std::string_view name) {
    for (const std::string& file : ListFiles(folder))
        if (NameOfFile(file) == name) DeleteFile(PathBelow(folder, file));
}

}  // namespace Orvanta
