#pragma once

#include <string>

namespace Orvanta {

// Returns a checksum of the content that affects races, such as tables, templates and official maps. Network
// sessions whose room has no name use the checksum as their name, so that only games with the same rules find
// each other.
std::string RulesChecksum();

}  // namespace Orvanta
