#include "WayTo.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <queue>

#include "collision/Queries.h"

namespace Orvanta {

WayTo::WayTo(Vector2 target, Area area)
    : _area(area),
      _width(area.To.x - area.From.x + 1),
      _height(area.To.y - area.From.y + 1),
      _far(size_t(_width * _height), std::numeric_limits<float>::infinity()) {
    // A slope fills the lower half of its cells, and who runs on it is in them.
    std::vector<bool> isSolid(_far.size());
    for (int i = 0; i < int(_far.size()); ++i) {
        const Vector3 corner{float(area.From.x + i % _width), float(area.From.y + i / _width)};
        isSolid[size_t(i)] = CheckBox(corner + Vector3{0.5f, 0.9f}, {0.05f, 0.05f}, "Ground");
    }

    using Reached = std::pair<float, int>;
    std::priority_queue<Reached, std::vector<Reached>, std::greater<>> next;
    _far[size_t(Index(target))] = 0;
    next.emplace(0.f, Index(target));
    while (!next.empty()) {
        const auto [far, at] = next.top();
        next.pop();
        if (far > _far[size_t(at)]) continue;
        for (int dy = -1; dy <= 1; ++dy)
            for (int dx = -1; dx <= 1; ++dx) {
                const int x = at % _width + dx, y = at / _width + dy;
                if (x < 0 || x >= _width || y < 0 || y >= _height) continue;
                const int from = y * _width + x;
                const float climb = dy < 0 ? 1.5f : 1;  // seen from there it goes up
                const float wall = isSolid[size_t(from)] ? 15 : 1;
                const float whole = far + std::hypot(float(dx), float(dy) * climb) * wall;
                if (whole >= _far[size_t(from)]) continue;
                _far[size_t(from)] = whole;
                next.emplace(whole, from);
            }
    }
}

int WayTo::Index(Vector2 place) const {
    const int x = std::clamp(int(std::floor(place.x)) - _area.From.x, 0, _width - 1);
    const int y = std::clamp(int(std::floor(place.y + 0.2f)) - _area.From.y, 0, _height - 1);
    return y * _width + x;
}

float WayTo::From(Vector2 place) const {
    return _far[size_t(Index(place))];
}

}  // namespace Orvanta
