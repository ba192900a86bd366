/*
 * Stores each collider's id in the lists of the cells that its bounds cover. Removal recomputes
 * these cells from the stored entry, so a stored shape must change only through Change.
 */
#include "collision/geometry/Grid.h"

namespace Orvanta::Geometry {

Grid::Cells Grid::CellsOf(const Entry& entry) {
    // Bounds from 0 to 2 shrink to 0.001 to 1.999, so they take one cell, not two.
    return Cells(entry.shape.BoundingBox().Shrunk(Margin));
}

template <class Visitor>
void Grid::ForEachIdList(const Cells& cells, const Visitor& visit) {
    // Checking both counts first keeps their product from overflowing.
    if (cells.ColumnCount() > MaxCells || cells.RowCount() > MaxCells ||
        cells.ColumnCount() * cells.RowCount() > MaxCells)
        return visit(_largeEntries);
    for (int64_t row = cells.bottom; row <= cells.top; ++row)
        for (int64_t column = cells.left; column <= cells.right; ++column) visit(CellAt(column, row));
}

uint32_t Grid::Add(const Entry& entry) {
    uint32_t id;
    if (_freeIds.empty()) {
        id = uint32_t(_entries.size());
        _entries.push_back(entry);
    } else {
        id = _freeIds.back();
        _freeIds.pop_back();
        _entries[id] = entry;
    }
    _occupiedArea = _occupiedArea.Union(entry.shape.BoundingBox());
    ForEachIdList(CellsOf(entry), [id](std::vector<uint32_t>& ids) { ids.push_back(id); });
    return id;
}

void Grid::Remove(uint32_t id) {
    // Needs the old shape, so this runs before the entry is cleared. A list that repeats within
    // the cells holds the id repeatedly, and each call removes one.
    ForEachIdList(CellsOf(_entries[id]), [id](std::vector<uint32_t>& ids) {
        *std::find(ids.begin(), ids.end(), id) = ids.back();
        ids.pop_back();
    });
    _entries[id] = {};
    _freeIds.push_back(id);
}

void Grid::Change(uint32_t id, const Entry& newEntry) {
    // The lists hold only ids, so they stay valid if the cells are equal.
    const bool staysInCells = CellsOf(_entries[id]) == CellsOf(newEntry);
    if (staysInCells) {
        _entries[id] = newEntry;
        _occupiedArea = _occupiedArea.Union(newEntry.shape.BoundingBox());
        return;
    }
    Remove(id);
    Add(newEntry);  // reuses the same id, the last one that became free
}

void Grid::ShrinkOccupiedArea() {
    _occupiedArea = Nowhere;
    for (const Entry& entry : _entries)
        if (entry.collider) _occupiedArea = _occupiedArea.Union(entry.shape.BoundingBox());
}

}  // namespace Orvanta::Geometry
