#pragma once

#include <string>

namespace Orvanta {

// A runner from near, in all its clips, and as small as a thumbnail.
void ShowRunner(const std::string& asset);
// A model as large as fits, over its size in cells.
void ShowModel(const std::string& asset, float width, float height);
void ShowLines();
void ShowTiles(const std::string& style);

}  // namespace Orvanta
