#pragma once

#include <string>

namespace Orvanta {

// Returns a new empty folder, which is deleted when the test program ends. The data folder of tests lies next
// to it, so that tests start without preferences and never touch the player's own.
std::string FreshFolder();

}  // namespace Orvanta
