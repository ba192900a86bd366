/*
 * Computes in the constructor how far each cell of the area is from the target, so that From is a
 * mere lookup. It gives each cell a cost by what is solid and how high it lies above ground, then
 * spreads out from the target with Dijkstra's algorithm, following moves backwards from their end
 * to their start.
 */
#include "WayTo.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <queue>

#include "collision/Queries.h"

namespace Orvanta {

static Vector2 Center(Vector2Int cell) {
    return {float(cell.x) + 0.5f, float(cell.y) + 0.5f};
}

WayTo::WayTo(Vector2 target, Area area)
    : _area(area),
      _width(area.To.x - area.From.x + 1),
      _height(area.To.y - area.From.y + 1),
      _far(size_t(_width * _height), std::numeric_limits<float>::infinity()) {
    constexpr float solid = 2000, high = 4;  // hardly anybody gets through the one, or up into the other
    constexpr int jump = 7;
    std::vector<float> cost(_far.size(), 1);
    // Rows are scanned upwards. Starting above the limit makes open cells with nothing solid below
    // them in the area cost 4; over solid ground, the first seven cells cost 1 and the eighth
    // costs 4.
    std::vector<int> above(size_t(_width), jump + 1);  // the ground
    for (int i = 0; i < int(_far.size()); ++i) {
        // A slope fills the lower half of its cells, and who runs on it is in them.
        const Vector3 corner{float(area.From.x + i % _width), float(area.From.y + i / _width)};
        const bool isSolid = CheckBox(corner + Vector3{0.5f, 0.9f}, {0.05f, 0.05f}, "Ground");
        int& height = above[size_t(i % _width)];
        height = isSolid ? 0 : height + 1;
        cost[size_t(i)] = isSolid ? solid : height > jump ? high : 1;
    }

    using Reached = std::pair<float, int>;
    std::priority_queue<Reached, std::vector<Reached>, std::greater<>> next;
    _far[size_t(Index(target))] = 0;
    next.emplace(0.f, Index(target));
    const auto reach = [&](int from, float whole) {
        if (whole >= _far[size_t(from)]) return;
        _far[size_t(from)] = whole;
        next.emplace(whole, from);
    };
    while (!next.empty()) {
        const auto [far, at] = next.top();
        next.pop();
        // A shorter way was found after this entry was queued, so it is outdated.
        if (far > _far[size_t(at)]) continue;
        // Doors work one way: reaching the exit backwards leads to the entrance, for a cost of 1.
        for (const auto& [entrance, exit] : area.Doors)
            if (Index(Center(exit)) == at) reach(Index(Center(entrance)), far + 1);
        for (int dy = -1; dy <= 1; ++dy)
            for (int dx = -1; dx <= 1; ++dx) {
                const int x = at % _width + dx, y = at / _width + dy;
                if (x < 0 || x >= _width || y < 0 || y >= _height) continue;
                const int from = y * _width + x;
                const float climb = dy < 0 ? 1.5f : 1;  // seen from there it goes up
                // The cell that is left sets the price: a step straight up from an open cell near
                // the ground costs 1.5, down 1.
                reach(from, far + std::hypot(float(dx), float(dy) * climb) * cost[size_t(from)]);
            }
    }
}

int WayTo::Index(Vector2 place) const {
    const int x = std::clamp(int(std::floor(place.x)) - _area.From.x, 0, _width - 1);
    // A height just under a cell border counts as the cell above: 4.85 gives 5. Places outside the
    // area use its nearest edge cell.
    const int y = std::clamp(int(std::floor(place.y + 0.2f)) - _area.From.y, 0, _height - 1);
    return y * _width + x;
}

float WayTo::From(Vector2 place) const {
    return _far[size_t(Index(place))];
}

}  // namespace Orvanta
