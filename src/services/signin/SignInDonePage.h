#pragma once

#include <string>

namespace Orvanta {

// Returns the page that the player's browser shows after the sign-in, in the player's language. It says that
// the game continues.
std::string SignInDonePage();

}  // namespace Orvanta
