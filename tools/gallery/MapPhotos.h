#pragma once

#include <string>
#include <vector>

namespace Orvanta {

class GameWindow;

// Photographs runners on their way through maps, all that come with the game or those with these names, into a folder such as
// content/maps/photos.
void TakeMapPhotos(GameWindow& window, const std::string& folder, std::vector<std::string> maps);

}  // namespace Orvanta
