#pragma once

#include <string>

namespace Orvanta {

// By which the local backend knows this player: whoever has it, has the account. Drawn once, and kept in a file of its
// own, since the preferences are wiped when the game starts over.
std::string AccountSecret();

}  // namespace Orvanta
