#pragma once

#include <string>

namespace Orvanta {

class GameWindow;

// Photographs the runners as the tables of heroes and skins want them, into a folder such as content/pictures.
void TakePortraits(GameWindow& window, const std::string& folder);

// All that one can build with in the level editor, for its palettes.
void TakePieces(GameWindow& window, const std::string& folder);

}  // namespace Orvanta
