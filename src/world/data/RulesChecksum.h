#pragma once

#include <string>

namespace Orvanta {

// Returns a checksum of the content that affects races, such as tables, templates and official maps. If a
// match has no room name, its network session has the checksum as name, so that only players whose game has
// the same rules can join.
std::string RulesChecksum();

}  // namespace Orvanta
