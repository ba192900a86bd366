#pragma once

#include <string>

namespace Orvanta {

class GameWindow;

// Photographs the runners as the tables of heroes and skins want them, into a folder such as content/pictures.
void TakePortraits(GameWindow& window, const std::string& folder);

}  // namespace Orvanta
