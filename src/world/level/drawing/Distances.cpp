/*
 * Floods a drawn map once from the start cell, in the constructor, and keeps the step counts in a
 * flat grid, so later lookups only read a number.
 */
#include "level/drawing/Distances.h"

#include <algorithm>
#include <queue>

namespace Orvanta {

static constexpr int NotReached = -1;

Distances::Distances(
    const Drawing& drawing, Vector2Int start, const std::vector<Door>& doors, std::string_view obstacles) {
    constexpr int rowsAbove = 1;  // paths can lead over the top of the picture
    // If the highest cell has y = 4, the grid gets rows 0 to 5.
    for (const Drawing::Cell& cell : drawing.Cells())
        _size = {std::max(_size.x, cell.Position.x + 1), std::max(_size.y, cell.Position.y + 1 + rowsAbove)};
    _distances.resize(size_t(_size.x * _size.y), NotReached);

    // This is a breadth-first search, so the first path that reaches a cell is the shortest one.
    std::queue<Vector2Int> reachedCells;
    const auto reach = [&](Vector2Int cell, int distance) {
        // The bounds check must come first: in a grid 5 wide, (5, 0) would get the index of (0,
        // 1).
        if (!IsInside(cell) || _distances[IndexOf(cell)] != NotReached) return;
        const bool isObstacle = obstacles.find(drawing.At(cell)) != obstacles.npos;
        if (isObstacle) return;
        _distances[IndexOf(cell)] = distance;
        reachedCells.push(cell);
    };
    // A start on an obstacle or outside the grid queues nothing, so all cells stay unreached.
    reach(start, 0);
    while (!reachedCells.empty()) {
        const Vector2Int cell = reachedCells.front();
        reachedCells.pop();
        const int nextDistance = _distances[IndexOf(cell)] + 1;
        for (const Vector2Int direction : {Vector2Int{1, 0}, {-1, 0}, {0, 1}, {0, -1}})
            reach(cell + direction, nextDistance);
        // Doors work one way, unless the reversed pair is listed too.
        for (const auto& [entrance, exit] : doors)
            if (entrance == cell) reach(exit, nextDistance);
    }
}

std::optional<int> Distances::To(Vector2Int cell) const {
    const int distance = IsInside(cell) ? _distances[IndexOf(cell)] : NotReached;
    return distance == NotReached ? std::nullopt : std::optional(distance);
}

}  // namespace Orvanta
