#pragma once

#include <string>
#include <vector>

namespace Orvanta {

class GameWindow;

// Takes pictures of runners in the maps with these names, or in all official maps, and saves them in a folder
// such as content/maps/photos.
void TakeMapPhotos(GameWindow& window, const std::string& folder, std::vector<std::string> maps);

}  // namespace Orvanta
