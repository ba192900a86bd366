#include "level/drawing/Holes.h"

#include <algorithm>

#include "core/Text.h"
#include "level/drawing/Distances.h"

namespace Orvanta {

// Returns the characters that stop a fall: solid ground and death blocks.
static std::string CharactersThatStopFalls(const Drawing& drawing) {
    std::string characters(Distances::SolidGround);
    for (const auto& [character, entry] : drawing.Legend())
        if (entry.Text.starts_with("DeathBlock")) characters += character;
    return characters;
}

// True if a path through the air connects the cell with any object of the map. Ground encloses all other
// cells, so that runners can't get there.
static bool CanRunnersReach(const Drawing& drawing, Vector2Int cell, std::string_view obstacles) {
    const std::vector<Distances::Door> noDoors;
    const Distances distances(drawing, cell, noDoors, obstacles);
    return std::ranges::any_of(drawing.Cells(),
        [&](const Drawing::Cell& object) { return distances.To(object.Position).has_value(); });
}

std::vector<std::string> WarningsAboutHoles(const Drawing& drawing) {
    constexpr int lowestRow = 0;
    const std::string fallStoppers = CharactersThatStopFalls(drawing);
    const auto isOpen = [&](int column) {
        return fallStoppers.find(drawing.At({column, lowestRow})) == fallStoppers.npos;
    };

    std::vector<std::string> warnings;
    int column = 0;
    while (column < drawing.Width()) {
        const int firstColumn = column;
        while (column < drawing.Width() && isOpen(column)) ++column;
        const int holeWidth = column - firstColumn;
        // Runners who reach one cell of the hole can reach all of them, so it is enough to test the first.
        if (holeWidth > 0 && CanRunnersReach(drawing, {firstColumn, lowestRow}, fallStoppers))
            warnings.push_back(
                Format("{0}: the hole {1} cells from the left, {2} wide, has no DeathBlock below",
                    drawing.File(), firstColumn, holeWidth));
        ++column;  // the column that ended the hole isn't open
    }
    return warnings;
}

}  // namespace Orvanta
