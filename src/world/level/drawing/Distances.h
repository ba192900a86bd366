#pragma once

#include <optional>
#include <utility>
#include <vector>

#include "level/drawing/Drawing.h"

namespace Orvanta {

// How many cells it is through the air of a drawing from its start to each place, and through its doors.
class Distances {
public:
    using Door = std::pair<Vector2Int, Vector2Int>;  // entrance and exit

    static constexpr std::string_view Ground = "#/\\|";

    Distances(const Drawing& drawing, Vector2Int start, const std::vector<Door>& doors,
        std::string_view walls = Ground);
    std::optional<int> To(Vector2Int cell) const;  // none if no way leads there

private:
    size_t IndexOf(Vector2Int cell) const { return size_t(cell.y * _size.x + cell.x); }
    bool IsInside(Vector2Int cell) const {
        return cell.x >= 0 && cell.x < _size.x && cell.y >= 0 && cell.y < _size.y;
    }

    Vector2Int _size;
    std::vector<int> _cells;
};

}  // namespace Orvanta
