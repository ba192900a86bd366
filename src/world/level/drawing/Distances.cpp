#include "level/drawing/Distances.h"

#include <algorithm>
#include <queue>

namespace Orvanta {

static constexpr int NotReached = -1;

Distances::Distances(
    const Drawing& drawing, Vector2Int start, const std::vector<Door>& doors, std::string_view walls) {
    constexpr int rowsAbove = 1;  // paths can lead over the top of the picture
    for (const Drawing::Cell& cell : drawing.Cells())
        _size = {std::max(_size.x, cell.Position.x + 1), std::max(_size.y, cell.Position.y + 1 + rowsAbove)};
    _distances.resize(size_t(_size.x * _size.y), NotReached);

    std::queue<Vector2Int> queue;
    const auto reach = [&](Vector2Int cell, int distance) {
        if (!IsInside(cell) || _distances[IndexOf(cell)] != NotReached) return;
        if (walls.find(drawing.At(cell)) != walls.npos) return;
        _distances[IndexOf(cell)] = distance;
        queue.push(cell);
    };
    for (reach(start, 0); !queue.empty(); queue.pop()) {
        const Vector2Int cell = queue.front();
        const int nextDistance = _distances[IndexOf(cell)] + 1;
        for (const Vector2Int side : {Vector2Int{1, 0}, {-1, 0}, {0, 1}, {0, -1}})
            reach(cell + side, nextDistance);
        for (const auto& [entrance, exit] : doors)
            if (entrance == cell) reach(exit, nextDistance);
    }
}

std::optional<int> Distances::To(Vector2Int cell) const {
    const int distance = IsInside(cell) ? _distances[IndexOf(cell)] : NotReached;
    return distance == NotReached ? std::nullopt : std::optional(distance);
}

}  // namespace Orvanta
