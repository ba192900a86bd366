#pragma once

#include <vector>

#include "level/format/UserLevelData.h"

namespace Orvanta {

// The cost of passing each cell of a map. The map must be loaded as a level.
class Landscape {
public:
    explicit Landscape(const UserLevelData& map);

    // Returns the distance from each cell to a position. Whether a runner can really jump that way isn't
    // checked.
    using Distances = std::vector<float>;
    Distances DistancesTo(Vector2 position) const;

    int CellAt(Vector2 position) const;

private:
    void Include(Vector2Int cell);
    Vector2Int PositionOf(int cell) const { return _lowerLeft + Vector2Int{cell % _width, cell / _width}; }

    Vector2Int _lowerLeft, _upperRight;
    int _width = 0;
    std::vector<float> _cost;
    std::vector<std::pair<int, int>> _doors;  // cells of an entrance and its exit
};

}  // namespace Orvanta
