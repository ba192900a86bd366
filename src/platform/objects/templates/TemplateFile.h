#pragma once

#include <nlohmann/json.hpp>
#include <string>

#include "core/Json.h"

namespace Orvanta {

// A parsed file that can tell the line of each value. Include this only in .cpp files, because it includes
// the whole JSON library.
struct TemplateFile {
    std::string Name;
    std::string Text;
    Json Root;

    // `value` must be a part of Root, not a copy. Returns 0 if Text is empty.
    int LineOf(const Json& value) const;
};

}  // namespace Orvanta
