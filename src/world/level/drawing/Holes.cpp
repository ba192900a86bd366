#include "level/drawing/Holes.h"

#include <algorithm>

#include "core/Text.h"
#include "level/drawing/Distances.h"

namespace Orvanta {

// Returns the characters that stop a fall: solid ground and death blocks.
static std::string CharactersThatStopFalls(const Drawing& drawing) {
    std::string characters(Distances::Ground);
    for (const auto& [character, entry] : drawing.Legend())
        if (entry.Text.starts_with("DeathBlock")) characters += character;
    return characters;
}

std::vector<std::string> FindHoles(const Drawing& drawing) {
    const std::string stopsFall = CharactersThatStopFalls(drawing);
    const auto isOpen = [&](int x) { return stopsFall.find(drawing.At({x, 0})) == stopsFall.npos; };
    // True if a path through the air connects this cell of the lowest row with any object of the map.
    // Otherwise the ground above separates the cell from the runners, so it doesn't belong to a hole.
    const auto isConnectedToMap = [&](int x) {
        const Distances distances(drawing, {x, 0}, {}, stopsFall);
        return std::ranges::any_of(drawing.Cells(),
            [&](const Drawing::Cell& cell) { return distances.To(cell.Position).has_value(); });
    };

    std::vector<std::string> holes;
    for (int x = 0; x < drawing.Width(); ++x) {
        if (!isOpen(x)) continue;
        const int begin = x;
        while (x < drawing.Width() && isOpen(x)) ++x;
        if (isConnectedToMap(begin))
            holes.push_back(Format("{0}: the hole {1} cells from the left, {2} wide, has no DeathBlock below",
                drawing.File(), begin, x - begin));
    }
    return holes;
}

}  // namespace Orvanta
