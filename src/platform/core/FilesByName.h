#pragma once

#include <string_view>

#include "core/Files.h"

namespace Orvanta {

// "Attic" of "maps/Attic.lm".
inline std::string_view NameOfFile(std::string_view path) {
    path.remove_prefix(path.rfind('/') + 1);
    return path.substr(0, path.rfind('.'));
}

// Whatever their extension.
inline void DeleteFilesNamed(const std::string& folder, std::string_view name) {
    for (const std::string& file : ListFiles(folder))
        if (NameOfFile(file) == name) DeleteFile(PathBelow(folder, file));
}

}  // namespace Orvanta
