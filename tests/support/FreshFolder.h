#pragma once

#include <string>

namespace Orvanta {

// An empty folder, gone when the tests end. The data folder of tests lies next to it: they start without
// preferences and never touch the player's own.
std::string FreshFolder();

}  // namespace Orvanta
