#pragma once

#include <nlohmann/json.hpp>
#include <string>

namespace Orvanta {

// A parsed file that still knows where in its text a value stands. For sources only: it brings all of JSON.
struct TemplateFile {
    std::string Name;
    std::string Text;
    nlohmann::ordered_json Root;

    int LineOf(const nlohmann::ordered_json& value) const;
};

}  // namespace Orvanta
