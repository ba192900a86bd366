#pragma once

#include <string>

namespace Orvanta {

// Returns a checksum of the content that affects the course of a race, such as tables, templates and official
// maps. A network session without a name of its own gets this checksum as its name, so that only games with
// the same rules find each other.
std::string RulesChecksum();

}  // namespace Orvanta
