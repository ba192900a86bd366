#pragma once

#include <string>
#include <vector>

namespace Orvanta {

// A runner from near, in all its clips, and as small as a thumbnail.
void ShowRunner(const std::string& asset);
// Everybody in all his skins, as large as a race shows them; a column for each hero.
void ShowAllRunners();
// A moment of one of its clips, as large as fits.
void ShowPose(const std::string& runner, const std::string& clip, float time);
// A model of this size, in cells, as large as fits, and four moments of each of its clips.
void ShowModel(
    const std::string& asset, float width, float height, const std::vector<std::string>& clips, float yaw);
void ShowBackdrop(const std::string& asset);  // as a race sees it; a landmark among the hills of its theme
void ShowLines();
void ShowTiles(const std::string& style);

}  // namespace Orvanta
