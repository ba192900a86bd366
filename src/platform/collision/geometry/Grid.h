#pragma once

#include <algorithm>
#include <vector>

#include "collision/geometry/Shape.h"
#include "objects/Layer.h"

namespace Orvanta {
class Collider;
}

namespace Orvanta::Geometry {

// A spatial hash of all colliders. Its cells repeat every 256 columns and 64 rows; colliders that share a
// cell only because of that are excluded by their bounds.
class Grid {
public:
    struct alignas(64) Placed {  // the members that every visit reads lie in the first cache line
        Collider* collider = nullptr;
        uint8_t layer = 0;
        bool trigger = false;
        uint32_t seen = 0;  // the number of the last visit that reached it
        Shape shape;
    };

    Grid() : _cells(size_t(Columns) * Rows) {}

    uint32_t Add(const Placed& placed);
    void Change(uint32_t id, const Placed& to);
    void Remove(uint32_t id);
    const Placed& operator[](uint32_t id) const { return _placed[id]; }
    const std::vector<Placed>& All() const { return _placed; }  // unused ids have a null collider

    // Calls the visitor once for each collider on these layers whose bounds overlap the area, in no
    // particular order.
    template <class Visitor>
    void Visit(const Area& area, LayerMask layers, const Visitor& visit);

    // Calls the visitor for each collider that the start area may hit while it moves in the direction,
    // roughly from near to far. The visitor returns the distance up to which to search on. The length can be
    // infinite.
    template <class Visitor>
    void VisitAlong(Area start, Point direction, double length, LayerMask layers, const Visitor& visit);

private:
    static constexpr double CellSize = 2;
    static constexpr int Columns = 256, Rows = 64;
    static constexpr int64_t MostCells = 1024;  // colliders that cover more cells are in _vast instead
    // Colliders that only touch the edge of a cell aren't stored in it. Visits search twice as far beyond
    // their area, so that they find them nevertheless.
    static constexpr double Margin = 1e-3;

    static int64_t CellOf(double at) {
        constexpr double furthest = 1e15;  // a double can't represent all integers much beyond this
        const double cell = std::clamp(at * (1 / CellSize), -furthest, furthest);
        const int64_t whole = int64_t(cell);
        return whole - (cell < double(whole));
    }
    struct Cells {
        int64_t left, bottom, right, top;

        explicit Cells(const Area& bounds)
            : left(CellOf(bounds.min.x)),
              bottom(CellOf(bounds.min.y)),
              right(std::max(CellOf(bounds.max.x), left)),
              top(std::max(CellOf(bounds.max.y), bottom)) {}
        bool operator==(const Cells&) const = default;
        int64_t Columns() const { return right - left + 1; }
        int64_t Rows() const { return top - bottom + 1; }
    };
    static Cells CellsOf(const Placed& placed);
    std::vector<uint32_t>& CellAt(int64_t column, int64_t row) {
        return _cells[size_t(row & (Rows - 1)) * Columns + size_t(column & (Columns - 1))];
    }
    // Calls the visitor for each list in which a collider that covers these cells is stored.
    template <class Visitor>
    void ForLists(const Cells& cells, const Visitor& visit);
    void MeasureEverything();

    template <class Visitor>
    void VisitOne(Placed& placed, const Area& area, LayerMask layers, const Visitor& visit);
    template <class Visitor>
    void VisitList(
        const std::vector<uint32_t>& ids, const Area& area, LayerMask layers, const Visitor& visit);

    std::vector<Placed> _placed;
    std::vector<uint32_t> _free;
    std::vector<std::vector<uint32_t>> _cells;
    std::vector<uint32_t> _vast;
    Area _everything = Nowhere;  // contains all colliders; only MeasureEverything makes it smaller
    uint32_t _visit = 0;

    static constexpr Area Nowhere{{1e300, 1e300}, {-1e300, -1e300}};
};

// ---------------------------------------------------------------------------------------------------

template <class Visitor>
void Grid::VisitOne(Placed& placed, const Area& area, LayerMask layers, const Visitor& visit) {
    if (placed.seen == _visit || !(layers.Bits >> placed.layer & 1) || !placed.shape.Outer().Meets(area))
        return;
    placed.seen = _visit;
    visit(placed);
}

template <class Visitor>
void Grid::VisitList(
    const std::vector<uint32_t>& ids, const Area& area, LayerMask layers, const Visitor& visit) {
    for (const uint32_t id : ids) VisitOne(_placed[id], area, layers, visit);
}

template <class Visitor>
void Grid::Visit(const Area& area, LayerMask layers, const Visitor& visit) {
    ++_visit;
    VisitList(_vast, area, layers, visit);
    const Cells cells(area.Grown(2 * Margin));
    const int64_t right = std::min(cells.right, cells.left + Columns - 1);
    const int64_t top = std::min(cells.top, cells.bottom + Rows - 1);
    for (int64_t row = cells.bottom; row <= top; ++row)
        for (int64_t column = cells.left; column <= right; ++column)
            VisitList(CellAt(column, row), area, layers, visit);
}

template <class Visitor>
void Grid::VisitAlong(Area start, Point direction, double length, LayerMask layers, const Visitor& visit) {
    ++_visit;
    start = start.Grown(2 * Margin);
    if (length < CellSize) {  // the most frequent case
        Visit(start.Swept(direction * length), layers, [&](const Placed& placed) { visit(placed); });
        return;
    }
    // Clip the way to the part of the world that has colliders.
    double from = 0;
    const auto clip = [&](double min, double max, double speed, double least, double most) {
        if (speed == 0) return;
        from = std::max(from, (speed > 0 ? least - max : most - min) / speed);
        length = std::min(length, (speed > 0 ? most - min : least - max) / speed);
    };
    clip(start.min.x, start.max.x, direction.x, _everything.min.x, _everything.max.x);
    clip(start.min.y, start.max.y, direction.y, _everything.min.y, _everything.max.y);
    if (!(from <= length) || !std::isfinite(length)) return;

    const auto between = [&](double enter, double leave) {
        const Point moved = direction * enter;
        return Area{start.min + moved, start.max + moved}.Swept(direction * std::max(leave - enter, 0.));
    };
    const Area whole = between(from, length);
    const auto look = [&](const Placed& placed) { length = std::min(length, visit(placed)); };
    const Cells all(whole);
    if (all.Columns() > 8 * Columns || all.Rows() > 8 * Rows) {
        // The way crosses each cell several times, because a collider is far outside of the level. It is
        // faster to visit all colliders once.
        for (Placed& placed : _placed)
            if (placed.collider) VisitOne(placed, whole, layers, look);
        MeasureEverything();
        return;
    }

    VisitList(_vast, whole, layers, look);
    // Visit column by column, and in each only the rows that the way crosses there.
    for (int64_t i = 0; i < all.Columns(); ++i) {
        const int64_t column = direction.x < 0 ? all.right - i : all.left + i;
        double enter = from, leave = length;
        if (direction.x != 0) {
            const double left = double(column) * CellSize, right = left + CellSize;
            const double a = (left - start.max.x) / direction.x, b = (right - start.min.x) / direction.x;
            enter = std::max(enter, std::min(a, b));
            leave = std::min(leave, std::max(a, b));
        }
        if (enter > length) return;
        const Cells cells(between(enter, leave));
        for (int64_t j = 0; j < cells.Rows(); ++j) {
            const int64_t row = direction.y < 0 ? cells.top - j : cells.bottom + j;
            const double ahead = direction.y < 0 ? start.min.y - double(row + 1) * CellSize
                                                 : double(row) * CellSize - start.max.y;
            if (ahead > length * std::abs(direction.y)) break;
            VisitList(CellAt(column, row), whole, layers, look);
        }
    }
}

}  // namespace Orvanta::Geometry
