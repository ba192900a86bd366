#pragma once

#include <string>
#include <string_view>

namespace Orvanta::MapUtils {

// Throws unless it is the name of one file or folder.
void CheckName(std::string_view name);

std::string WithExtension(std::string path, std::string_view extension);

}  // namespace Orvanta::MapUtils
