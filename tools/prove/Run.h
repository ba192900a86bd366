#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Orvanta {

// The controls that a player holds for some frames. Jump, parry and item are pressed in the first frame, and
// the wire too, unless it is already held.
struct Step {
    int Frames = 0;  // 60 a second
    int Direction = 0;
    bool Jump = false, Parry = false, Item = false, Wire = false;
};

// The steps that finish a map. The text form is "48 right, 12 right jump, 30 right".
using Run = std::vector<Step>;

Run ReadRun(std::string_view text);
std::string WriteRun(const Run& run);

}  // namespace Orvanta
