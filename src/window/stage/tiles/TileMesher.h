#pragma once

#include <optional>
#include <unordered_map>
#include <vector>

#include "show/TileVisual.h"
#include "stage/mesh/Mesh.h"

namespace Orvanta {

class TileStyle;

// Builds the mesh of tiles on the level's grid. Sides that other tiles cover are left out.
class TileMesher {
public:
    static constexpr int RegionSize = 16;  // width and height of a region, whose tiles share a mesh
    static constexpr int Reach = 7;        // a tile changes the look of others up to this many cells below
    using Shapes = std::unordered_map<Vector2Int, TileShape>;

    TileMesher(const Shapes& shapes, const TileStyle& style) : _shapes(shapes), _style(style) {}

    void Add(Mesh& mesh, Vector2Int cell) const;

private:
    enum Side { North = 1, East = 2, South = 4, West = 8 };
    static int FullSides(TileShape shape);
    bool IsOpen(Vector2Int cell, Side side) const;  // no other tile covers this side fully
    int DepthBelowTop(Vector2Int cell) const;
    float ShadeAt(Vector2Int corner) const;  // 0 at the surface, 1 deep inside

    // The upper edge of a tile that has a cover.
    struct Top {
        float Left = 0, Right = 0;  // heights in cells
        QVector2D Direction() const { return QVector2D(1, Right - Left).normalized(); }
    };
    std::optional<Top> CoverOf(Vector2Int cell) const;
    // Returns the upper edge in this column that continues another one, which ends at `height`.
    std::optional<Top> CoverFrom(int column, float height, bool leftwards) const;

    void AddBody(Mesh& mesh, Vector2Int cell, TileShape shape) const;
    void AddCover(Mesh& mesh, Vector2Int cell) const;
    void AddDrops(Mesh& mesh, Vector2Int cell) const;
    void AddStone(Mesh& mesh, Vector2Int cell) const;

    const Shapes& _shapes;
    const TileStyle& _style;
};

}  // namespace Orvanta
