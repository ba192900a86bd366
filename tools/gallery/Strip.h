#pragma once

#include <string>
#include <vector>

namespace Orvanta {

// A short level drawn by hand: '#' is ground, '/' and '\' are ramps.
class Strip {
public:
    Strip();

    int Width() const { return int(_rows.front().size()); }
    void Build() const;  // its tiles and what lies behind it

    // Where somebody who comes from above stands, at this place along the strip.
    float GroundAt(float x) const;

private:
    char At(int x, int y) const;  // y from the bottom row

    std::vector<std::string> _rows;
};

}  // namespace Orvanta
