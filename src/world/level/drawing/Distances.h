#pragma once

#include <optional>
#include <utility>
#include <vector>

#include "level/drawing/Drawing.h"

namespace Orvanta {

// The lengths of the shortest paths from a start cell to the other cells of a map that is drawn with
// characters (see Drawing). Each step of a path leads to one of the four neighbours of a cell, or from the
// entrance of a door to its exit. Cells whose character is one of `obstacles` block the paths.
class Distances {
public:
    using Door = std::pair<Vector2Int, Vector2Int>;  // the cells of the entrance and the exit

    static constexpr std::string_view SolidGround = "#/\\|";  // blocks, slopes and climbable walls

    Distances(const Drawing& drawing, Vector2Int start, const std::vector<Door>& doors,
        std::string_view obstacles = SolidGround);
    std::optional<int> To(Vector2Int cell) const;  // empty if no path leads to the cell

private:
    size_t IndexOf(Vector2Int cell) const { return size_t(cell.y * _size.x + cell.x); }
    bool IsInside(Vector2Int cell) const {
        return cell.x >= 0 && cell.x < _size.x && cell.y >= 0 && cell.y < _size.y;
    }

    Vector2Int _size;
    std::vector<int> _distances;
};

}  // namespace Orvanta
