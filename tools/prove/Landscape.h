#pragma once

#include <vector>

#include "level/format/UserLevelData.h"

namespace Orvanta {

// How hard it is to get through each cell of a map that stands here as a level.
class Landscape {
public:
    explicit Landscape(const UserLevelData& map);

    // How far it is from each cell to one place. Whether somebody can jump that way is for them to find out.
    using Distances = std::vector<float>;
    Distances To(Vector2 place) const;

    int CellAt(Vector2 place) const;

private:
    void Include(Vector2Int cell);
    Vector2Int PlaceOf(int cell) const { return _from + Vector2Int{cell % _width, cell / _width}; }

    Vector2Int _from, _to;
    int _width = 0;
    std::vector<float> _cost;
    std::vector<std::pair<int, int>> _doors;  // who enters the first is in the second
};

}  // namespace Orvanta
