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

    // Where somebody who comes from above stands, at this place along the strip.
    float GroundAt(float x) const;

private:
    void OnCreated() override;    // its tiles and what lies behind it
    char At(int x, int y) const;  // y from the bottom row

    std::vector<std::string> _rows;
};

}  // namespace Orvanta
