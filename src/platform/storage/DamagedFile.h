#pragma once

#include <string>

namespace Orvanta {

// Out of the way of a new one, but still there for whoever can mend it. Answers where, also if that has failed.
std::string PutAside(const std::string& damagedFile);

}  // namespace Orvanta
