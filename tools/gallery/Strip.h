#pragma once

#include <string>
#include <vector>

#include "objects/Component.h"

namespace Orvanta {

// A short level drawn by hand: '#' is ground, '/' and '\' are ramps.
class Strip final : public Component {
public:
    Strip();

    int Width() const { return int(_rows.front().size()); }

    // Returns the height of the ground at this position.
    float GroundAt(float x) const;

private:
    void OnCreated() override;    // creates the tiles and the background
    char At(int x, int y) const;  // y from the bottom row

    std::vector<std::string> _rows;
};

}  // namespace Orvanta
