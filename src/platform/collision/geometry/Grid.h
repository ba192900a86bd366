#pragma once

#include <algorithm>
#include <vector>

#include "collision/geometry/Shape.h"
#include "objects/Layer.h"

namespace Orvanta {
class Collider;
}

namespace Orvanta::Geometry {

// A spatial hash of all colliders. It has 256 columns and 64 rows of cells, which repeat in all directions,
// so one cell stands for many places of the level. A search must therefore also check the bounds of each
// collider in a cell.
class Grid {
public:
    struct alignas(64) Entry {  // the members that every visit reads lie in the first cache line
        Collider* collider = nullptr;
        uint8_t layer = 0;
        bool isTrigger = false;
        uint32_t lastVisit = 0;  // the number of the last visit that reached this collider
        Shape shape;
    };

    Grid() : _cells(size_t(Columns) * Rows) {}

    uint32_t Add(const Entry& entry);  // returns the id of the collider in this grid
    void Change(uint32_t id, const Entry& newEntry);
    void Remove(uint32_t id);
    const Entry& operator[](uint32_t id) const { return _entries[id]; }
    const std::vector<Entry>& All() const { return _entries; }  // unused ids have a null collider

    // Calls the visitor once for each collider on these layers whose bounds overlap the area, in no
    // particular order.
    template <class Visitor>
    void Visit(const Area& area, LayerMask layers, const Visitor& visit);

    // Calls the visitor for each collider that an area may hit while it moves from `start` in the direction,
    // roughly from near to far. The visitor returns the maximum distance for the rest of the search, so that
    // it can shorten the search after a hit. The length can be infinite.
    template <class Visitor>
    void VisitAlong(Area start, Point direction, double length, LayerMask layers, const Visitor& visit);

private:
    static constexpr double CellSize = 2;
    static constexpr int Columns = 256, Rows = 64;
    static constexpr int64_t MaxCells = 1024;  // colliders that cover more cells are in _largeEntries instead
    // A collider isn't stored in cells that it overlaps by less than this margin.
    static constexpr double Margin = 1e-3;
    // Visits enlarge their area by more than Margin, so that they also find colliders that only touch it.
    static constexpr double SearchMargin = 2 * Margin;

    // Returns the column that contains an x coordinate, or the row that contains a y coordinate.
    static int64_t CellOf(double coordinate) {
        constexpr double furthest = 1e15;  // a double can't represent all integers much beyond this
        const double cell = std::clamp(coordinate * (1 / CellSize), -furthest, furthest);
        // The conversion to an integer rounds towards zero, so it rounds negative numbers up.
        const int64_t truncated = int64_t(cell);
        const bool isRoundedUp = cell < double(truncated);
        return isRoundedUp ? truncated - 1 : truncated;
    }
    // A rectangle of cells.
    struct Cells {
        int64_t left, bottom, right, top;

        explicit Cells(const Area& bounds)
            : left(CellOf(bounds.min.x)),
              bottom(CellOf(bounds.min.y)),
              right(std::max(CellOf(bounds.max.x), left)),
              top(std::max(CellOf(bounds.max.y), bottom)) {}
        bool operator==(const Cells&) const = default;
        int64_t ColumnCount() const { return right - left + 1; }
        int64_t RowCount() const { return top - bottom + 1; }
    };
    static Cells CellsOf(const Entry& entry);

    // An area that moves in a direction. Only the part of the movement between `minDistance` and
    // `maxDistance` is searched.
    struct Sweep {
        Area start;
        Point direction;
        double minDistance, maxDistance;

        // Returns the bounding box of everything that the moving area covers on its way from the distance
        // `begin` to the distance `end`.
        Area AreaBetween(double begin, double end) const {
            const Point moved = direction * begin;
            return Area{start.min + moved, start.max + moved}.Swept(direction * std::max(end - begin, 0.));
        }
        // Limits the sweep to the distances at which the moving area overlaps the given one.
        void ClipTo(const Area& area);
        // Returns the part of the sweep in which the moving area overlaps a column of cells.
        Sweep WithinColumn(int64_t column) const;
        // Returns whether the area moves up or down as far as a row of cells.
        bool ReachesRow(int64_t row) const {
            const double distanceToRow = direction.y < 0 ? start.min.y - double(row + 1) * CellSize
                                                         : double(row) * CellSize - start.max.y;
            return distanceToRow <= maxDistance * std::abs(direction.y);
        }
    };

    std::vector<uint32_t>& CellAt(int64_t column, int64_t row) {
        return _cells[size_t(row & (Rows - 1)) * Columns + size_t(column & (Columns - 1))];
    }
    // Calls the visitor for the lists in which a collider that covers these cells is stored: the list of each
    // cell, or only _largeEntries if there are more than MaxCells cells.
    template <class Visitor>
    void ForEachIdList(const Cells& cells, const Visitor& visit);
    void ShrinkOccupiedArea();

    template <class Visitor>
    void VisitEntry(Entry& entry, const Area& area, LayerMask layers, const Visitor& visit);
    template <class Visitor>
    void VisitList(
        const std::vector<uint32_t>& ids, const Area& area, LayerMask layers, const Visitor& visit);
    // Visits the colliders along a sweep that can cross many cells.
    template <class Visitor>
    void VisitLongSweep(Sweep sweep, LayerMask layers, const Visitor& visit);
    // Visits the colliders in the cells that the sweep crosses, column by column, in the order in which the
    // sweep reaches them. `area` is the bounding box of the whole sweep, and `cells` are all cells in it. The
    // visitor may shorten the sweep.
    template <class Visitor>
    void VisitInOrder(
        const Cells& cells, const Sweep& sweep, const Area& area, LayerMask layers, const Visitor& visit);

    std::vector<Entry> _entries;
    std::vector<uint32_t> _freeIds;
    std::vector<std::vector<uint32_t>> _cells;  // the ids of the colliders in each cell
    std::vector<uint32_t> _largeEntries;        // the ids of colliders that cover more than MaxCells
    Area _occupiedArea = Nowhere;  // contains all colliders; only ShrinkOccupiedArea makes it smaller
    uint32_t _currentVisit = 0;    // visits are numbered, so that each reaches a collider only once

    static constexpr Area Nowhere{{1e300, 1e300}, {-1e300, -1e300}};
};

// ---------------------------------------------------------------------------------------------------

inline void Grid::Sweep::ClipTo(const Area& area) {
    // The moving area begins to overlap `area` when its front enters it, and stops when its back leaves it.
    const auto clipAlongAxis = [this](double startMin, double startMax, double directionOnAxis,
                                   double areaMin, double areaMax) {
        // Without a movement on this axis, there is nothing to limit. If the sweep passes beside the area, it
        // finds no colliders anyway.
        if (directionOnAxis == 0) return;
        const bool isForwards = directionOnAxis > 0;
        const double front = isForwards ? startMax : startMin, back = isForwards ? startMin : startMax;
        const double nearSide = isForwards ? areaMin : areaMax, farSide = isForwards ? areaMax : areaMin;
        const double distanceToEnter = (nearSide - front) / directionOnAxis;
        const double distanceToLeave = (farSide - back) / directionOnAxis;
        minDistance = std::max(minDistance, distanceToEnter);
        maxDistance = std::min(maxDistance, distanceToLeave);
    };
    clipAlongAxis(start.min.x, start.max.x, direction.x, area.min.x, area.max.x);
    clipAlongAxis(start.min.y, start.max.y, direction.y, area.min.y, area.max.y);
}

inline Grid::Sweep Grid::Sweep::WithinColumn(int64_t column) const {
    Sweep part = *this;
    if (direction.x == 0) return part;
    const double left = double(column) * CellSize, right = left + CellSize;
    const double distanceToLeft = (left - start.max.x) / direction.x;
    const double distanceToRight = (right - start.min.x) / direction.x;
    part.minDistance = std::max(minDistance, std::min(distanceToLeft, distanceToRight));
    part.maxDistance = std::min(maxDistance, std::max(distanceToLeft, distanceToRight));
    return part;
}

template <class Visitor>
void Grid::VisitEntry(Entry& entry, const Area& area, LayerMask layers, const Visitor& visit) {
    const bool isVisited = entry.lastVisit == _currentVisit;
    const bool isOnLayers = layers.Bits >> entry.layer & 1;
    if (isVisited || !isOnLayers || !entry.shape.BoundingBox().Overlaps(area)) return;
    entry.lastVisit = _currentVisit;
    visit(entry);
}

template <class Visitor>
void Grid::VisitList(
    const std::vector<uint32_t>& ids, const Area& area, LayerMask layers, const Visitor& visit) {
    for (const uint32_t id : ids) VisitEntry(_entries[id], area, layers, visit);
}

template <class Visitor>
void Grid::Visit(const Area& area, LayerMask layers, const Visitor& visit) {
    ++_currentVisit;  // VisitEntry skips the colliders that it has already reached in this visit
    VisitList(_largeEntries, area, layers, visit);
    const Cells cells(area.Grown(SearchMargin));  // finds colliders that only touch the area, too
    // Cells that are `Columns` columns or `Rows` rows apart share one list. Leave out the repetitions, so
    // that no list is visited twice for a large area.
    const int64_t right = std::min(cells.right, cells.left + Columns - 1);
    const int64_t top = std::min(cells.top, cells.bottom + Rows - 1);
    for (int64_t row = cells.bottom; row <= top; ++row)
        for (int64_t column = cells.left; column <= right; ++column)
            VisitList(CellAt(column, row), area, layers, visit);
}

template <class Visitor>
void Grid::VisitAlong(Area start, Point direction, double length, LayerMask layers, const Visitor& visit) {
    Sweep sweep{
        .start = start.Grown(SearchMargin), .direction = direction, .minDistance = 0, .maxDistance = length};
    const bool isShort = length < CellSize;
    if (isShort) {
        // Such a short sweep meets only a few colliders. It isn't worth the effort to visit them in order and
        // to shorten the search after a hit.
        Visit(sweep.AreaBetween(0, length), layers, visit);
        return;
    }
    sweep.ClipTo(_occupiedArea);
    const bool reachesOccupiedArea = sweep.minDistance <= sweep.maxDistance;
    // ClipTo limits an infinite `length`, but not if the direction is (0, 0).
    const bool isFinite = std::isfinite(sweep.maxDistance);
    if (reachesOccupiedArea && isFinite) VisitLongSweep(sweep, layers, visit);
}

template <class Visitor>
void Grid::VisitLongSweep(Sweep sweep, LayerMask layers, const Visitor& visit) {
    ++_currentVisit;
    const Area area = sweep.AreaBetween(sweep.minDistance, sweep.maxDistance);
    const auto visitAndShorten = [&](const Entry& entry) {
        const double newMaxDistance = visit(entry);
        sweep.maxDistance = std::min(sweep.maxDistance, newMaxDistance);
    };
    const Cells cells(area);
    // The grid repeats after `Columns` columns and `Rows` rows, so a very long sweep would visit the same
    // lists again and again. It is faster to visit all colliders once.
    constexpr int maxRepetitions = 8;
    const bool isVeryLong =
        cells.ColumnCount() > maxRepetitions * Columns || cells.RowCount() > maxRepetitions * Rows;
    if (isVeryLong) {
        for (Entry& entry : _entries)
            if (entry.collider) VisitEntry(entry, area, layers, visitAndShorten);
        // Sweeps end at the border of _occupiedArea, so a collider is or was far outside of the level. If it
        // is gone, later sweeps can be shorter.
        ShrinkOccupiedArea();
        return;
    }
    VisitList(_largeEntries, area, layers, visitAndShorten);
    VisitInOrder(cells, sweep, area, layers, visitAndShorten);
}

template <class Visitor>
void Grid::VisitInOrder(
    const Cells& cells, const Sweep& sweep, const Area& area, LayerMask layers, const Visitor& visit) {
    for (int64_t i = 0; i < cells.ColumnCount(); ++i) {
        const int64_t column = sweep.direction.x < 0 ? cells.right - i : cells.left + i;
        const Sweep inColumn = sweep.WithinColumn(column);
        const bool endsBeforeColumn = inColumn.minDistance > sweep.maxDistance;
        if (endsBeforeColumn) return;
        const Cells crossedCells(sweep.AreaBetween(inColumn.minDistance, inColumn.maxDistance));
        for (int64_t j = 0; j < crossedCells.RowCount(); ++j) {
            const int64_t row = sweep.direction.y < 0 ? crossedCells.top - j : crossedCells.bottom + j;
            if (!sweep.ReachesRow(row)) break;
            VisitList(CellAt(column, row), area, layers, visit);
        }
    }
}

}  // namespace Orvanta::Geometry
