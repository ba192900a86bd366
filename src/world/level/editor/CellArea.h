#pragma once

#include <algorithm>
#include <optional>
#include <vector>

#include "core/Vector.h"

namespace Orvanta {

// A rectangle of cells. `Start` is the lower left one.
struct CellArea {
    Vector2Int Start;
    Vector2Int Size{1, 1};

    // Returns the area between two opposite corners, which belong to it.
    static CellArea Between(Vector2Int a, Vector2Int b) {
        const Vector2Int low{std::min(a.x, b.x), std::min(a.y, b.y)};
        return {low, Vector2Int{std::max(a.x, b.x), std::max(a.y, b.y)} - low + Vector2Int{1, 1}};
    }
    // Returns the smallest area that contains both areas, or `b` if `a` is empty.
    static CellArea Around(const std::optional<CellArea>& a, const CellArea& b) {
        if (!a) return b;
        const Vector2Int low{std::min(a->Start.x, b.Start.x), std::min(a->Start.y, b.Start.y)};
        const Vector2Int high{std::max(a->Last().x, b.Last().x), std::max(a->Last().y, b.Last().y)};
        return Between(low, high);
    }
    Vector2Int Last() const { return Start + Size - Vector2Int{1, 1}; }  // the upper right cell
    bool Has(Vector2Int cell) const {
        const Vector2Int offset = cell - Start;
        return offset.x >= 0 && offset.y >= 0 && offset.x < Size.x && offset.y < Size.y;
    }
    bool HasAll(const CellArea& other) const { return Has(other.Start) && Has(other.Last()); }
    bool Overlaps(const CellArea& other) const {
        return Start.x < other.Start.x + other.Size.x && other.Start.x < Start.x + Size.x &&
               Start.y < other.Start.y + other.Size.y && other.Start.y < Start.y + Size.y;
    }
    bool OverlapsAny(const std::vector<CellArea>& others) const {
        return std::ranges::any_of(others, [this](const CellArea& other) { return Overlaps(other); });
    }
    // Returns the area with this many more cells on each side.
    CellArea Grown(int cells) const {
        return {Start - Vector2Int{cells, cells}, Size + Vector2Int{2 * cells, 2 * cells}};
    }
    int Count() const { return Size.x * Size.y; }
    Vector2 Middle() const {
        return {float(Start.x) + float(Size.x) / 2, float(Start.y) + float(Size.y) / 2};
    }

    template <class Action>
    void ForEach(Action&& action) const {
        for (int y = 0; y < Size.y; ++y)
            for (int x = 0; x < Size.x; ++x) action(Start + Vector2Int{x, y});
    }
};

}  // namespace Orvanta
