#pragma once

#include <string>
#include <string_view>

namespace Orvanta::MapUtils {

// Throws if `name` isn't the name of a single file or folder, for example because it contains a slash.
void RequireFileName(std::string_view name);

std::string WithExtension(std::string path, std::string_view extension);

}  // namespace Orvanta::MapUtils
