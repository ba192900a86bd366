#pragma once

#include <string>

namespace Orvanta {

// What the player's browser shows at the end: that the game goes on. In the player's language.
std::string SignInDonePage();

}  // namespace Orvanta
