#pragma once

#include <string>

namespace Orvanta {

class GameWindow;

// Saves pictures of all runners, with the names that the tables of heroes and skins use, into a folder such
// as content/pictures.
void TakePortraits(GameWindow& window, const std::string& folder);

// Saves pictures of everything that players can place in the level editor, for its palettes.
void TakePieces(GameWindow& window, const std::string& folder);

}  // namespace Orvanta
