#pragma once

#include <nlohmann/json.hpp>
#include <string>

#include "core/Json.h"

namespace Orvanta {

// A parsed file that still knows where in its text a value stands. For sources only: it brings all of JSON.
struct TemplateFile {
    std::string Name;
    std::string Text;
    Json Root;

    int LineOf(const Json& value) const;  // 0 if it has no text
};

}  // namespace Orvanta
