#pragma once

#include <string>
#include <vector>

namespace Orvanta {

// Shows a runner close up, in all clips, and as small as a thumbnail.
void ShowRunner(const std::string& asset);
// Shows all skins at the size that they have in a race, with a column for each hero.
void ShowAllRunners();
// Shows a runner at a moment of a clip, as large as possible.
void ShowPose(const std::string& runner, const std::string& clip, float time);
// Shows a model of this size in cells as large as possible, and four moments of each of its clips.
void ShowModel(
    const std::string& asset, float width, float height, const std::vector<std::string>& clips, float yaw);
// As in a race; landmarks are shown with the hills of their theme.
void ShowBackdrop(const std::string& asset);
void ShowLines();
void ShowTiles(const std::string& style);

}  // namespace Orvanta
