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

// Assumes that runners can reach all objects of the map. Then they can also reach the cell if a path through
// the air connects it with any object. Otherwise, ground or death blocks enclose the cell.
static bool CanRunnersReach(const Drawing& drawing, Vector2Int cell, std::string_view obstacles) {
    const std::vector<Distances::Door> noDoors;
    const Distances distances(drawing, cell, noDoors, obstacles);
    return std::ranges::any_of(drawing.Cells(),
        [&](const Drawing::Cell& object) { return distances.To(object.Position).has_value(); });
}

// A gap in the lowest row, through which runners fall out of the map.
struct Hole {
    Vector2Int FirstCell;
    int Width = 0;
};

static std::vector<Hole> FindHolesInLowestRow(
    const Drawing& drawing, std::string_view charactersThatStopFalls) {
    std::vector<Hole> holes;
    bool isInHole = false;
    for (int x = 0; x < drawing.Width(); ++x) {
        constexpr int lowestRow = 0;
        const Vector2Int cell{x, lowestRow};
        const bool wasInHole = isInHole;
        const bool stopsFalls = charactersThatStopFalls.find(drawing.At(cell)) != std::string_view::npos;
        isInHole = !stopsFalls;
        if (isInHole && !wasInHole) holes.push_back({.FirstCell = cell});
        if (isInHole) ++holes.back().Width;
    }
    return holes;
}

std::vector<std::string> WarningsAboutHoles(const Drawing& drawing) {
    const std::string charactersThatStopFalls = CharactersThatStopFalls(drawing);
    std::vector<std::string> warnings;
    for (const auto& [firstCell, width] : FindHolesInLowestRow(drawing, charactersThatStopFalls)) {
        // Runners who reach one cell of the hole can reach all of them, so it is enough to test the first.
        if (!CanRunnersReach(drawing, firstCell, charactersThatStopFalls)) continue;
        warnings.push_back(Format("{0}: the hole {1} cells from the left, {2} wide, has no DeathBlock below",
            drawing.File(), firstCell.x, width));
    }
    return warnings;
}

}  // namespace Orvanta
