#include "level/drawing/Distances.h"

#include <algorithm>
#include <queue>

namespace Orvanta {

static constexpr int Unknown = -1;

Distances::Distances(
    const Drawing& drawing, Vector2Int start, const std::vector<Door>& doors, std::string_view walls) {
    for (const Drawing::Cell& cell : drawing.Cells())
        _size = {std::max(_size.x, cell.At.x + 1), std::max(_size.y, cell.At.y + 2)};
    _cells.resize(size_t(_size.x * _size.y), Unknown);

    std::queue<Vector2Int> next;
    const auto reach = [&](Vector2Int cell, int distance) {
        if (!IsInside(cell) || _cells[IndexOf(cell)] != Unknown) return;
        if (walls.find(drawing.At(cell)) != walls.npos) return;
        _cells[IndexOf(cell)] = distance;
        next.push(cell);
    };
    for (reach(start, 0); !next.empty(); next.pop()) {
        const Vector2Int cell = next.front();
        const int further = _cells[IndexOf(cell)] + 1;
        for (const Vector2Int side : {Vector2Int{1, 0}, {-1, 0}, {0, 1}, {0, -1}})
            reach(cell + side, further);
        for (const auto& [entrance, exit] : doors)
            if (entrance == cell) reach(exit, further);
    }
}

std::optional<int> Distances::To(Vector2Int cell) const {
    const int distance = IsInside(cell) ? _cells[IndexOf(cell)] : Unknown;
    return distance == Unknown ? std::nullopt : std::optional(distance);
}

}  // namespace Orvanta
