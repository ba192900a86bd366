#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Orvanta {

// What a player holds for a while. Jump, parry and item are pressed at its beginning, the wire when it isn't held yet.
struct Step {
    int Frames = 0;  // 60 a second
    int Direction = 0;
    bool Jump = false, Parry = false, Item = false, Wire = false;
};

// How somebody finishes a map, as "48 right, 12 right jump, 30 right".
using Run = std::vector<Step>;

Run ReadRun(std::string_view text);
std::string WriteRun(const Run& run);

}  // namespace Orvanta
