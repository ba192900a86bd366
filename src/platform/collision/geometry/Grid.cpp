#include "collision/geometry/Grid.h"

namespace Orvanta::Geometry {

Grid::Cells Grid::CellsOf(const Placed& placed) {
    return Cells(placed.shape.Outer().Grown(-Margin));
}

template <class Visitor>
void Grid::ForLists(const Cells& cells, const Visitor& visit) {
    if (cells.Columns() > MostCells || cells.Rows() > MostCells || cells.Columns() * cells.Rows() > MostCells)
        return visit(_vast);
    for (int64_t row = cells.bottom; row <= cells.top; ++row)
        for (int64_t column = cells.left; column <= cells.right; ++column) visit(CellAt(column, row));
}

uint32_t Grid::Add(const Placed& placed) {
    if (_free.empty()) {
        _free.push_back(uint32_t(_placed.size()));
        _placed.emplace_back();
    }
    const uint32_t id = _free.back();
    _free.pop_back();
    _placed[id] = placed;
    _everything = _everything.With(placed.shape.Outer());
    ForLists(CellsOf(placed), [id](std::vector<uint32_t>& list) { list.push_back(id); });
    return id;
}

void Grid::Remove(uint32_t id) {
    ForLists(CellsOf(_placed[id]), [id](std::vector<uint32_t>& list) {
        *std::find(list.begin(), list.end(), id) = list.back();
        list.pop_back();
    });
    _placed[id] = {};
    _free.push_back(id);
}

void Grid::Change(uint32_t id, const Placed& to) {
    if (CellsOf(_placed[id]) == CellsOf(to)) {
        _placed[id] = to;
        _everything = _everything.With(to.shape.Outer());
        return;
    }
    Remove(id);
    Add(to);  // reuses the same id, the last one that became free
}

void Grid::MeasureEverything() {
    _everything = Nowhere;
    for (const Placed& placed : _placed)
        if (placed.collider) _everything = _everything.With(placed.shape.Outer());
}

}  // namespace Orvanta::Geometry
