#pragma once

#include <string>

namespace Orvanta {

// Alike for two games whose tables, templates and official maps are alike: a race takes the same course in both.
std::string RulesChecksum();

}  // namespace Orvanta
