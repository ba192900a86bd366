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
    static constexpr int Reach = 7;        // number of cells below a tile whose look depends on the tile
    using Shapes = std::unordered_map<Vector2Int, TileShape>;

    TileMesher(const Shapes& shapes, const TileStyle& style) : _shapes(shapes), _style(style) {}

    void Add(Mesh& mesh, Vector2Int cell) const;

private:
    enum Side { North = 1, East = 2, South = 4, West = 8 };  // can be combined
    // A corner of a tile's outline, and the next edge, which leads from this corner to the next one. The
    // outline runs counter-clockwise.
    struct Corner {
        Vector2Int GridPoint;
        bool IsNextEdgeOpen;       // no other tile covers the edge
        QVector2D Position;        // on the stage
        QVector2D NextEdgeNormal;  // points outwards
        QVector2D FrontCorner;     // of the flat front, which leaves room for the rounding of open edges
        QColor Color;
    };
    // The upper edge of a tile that has a cover.
    struct Top {
        int LeftHeight = 0, RightHeight = 0;  // in cells
        QVector2D Direction() const { return QVector2D(1, float(RightHeight - LeftHeight)).normalized(); }
    };

    static int FullSides(TileShape shape);          // the Sides that the shape covers fully, combined
    bool IsOpen(Vector2Int cell, Side side) const;  // true if no other tile covers this side fully
    int DepthBelowTop(Vector2Int cell) const;       // how many tiles are above, up to MaxDepth
    // Returns how dark the ground is at a corner of the grid: 0 at the surface, 1 deep inside.
    float ShadeAt(Vector2Int gridPoint) const;

    std::vector<Corner> OutlineOf(Vector2Int cell, TileShape shape) const;
    // Returns the corners of a tile's outline, but only sets their GridPoint and IsNextEdgeOpen. OutlineOf
    // sets their other members.
    std::vector<Corner> GridOutlineOf(Vector2Int cell, TileShape shape) const;
    void MoveTopCornersIntoCover(std::vector<Corner>& outline, Vector2Int cell) const;
    static void SetEdgeNormals(std::vector<Corner>& outline);
    static void SetFrontCorners(std::vector<Corner>& outline);
    void AddBody(Mesh& mesh, Vector2Int cell, TileShape shape) const;
    void AddSide(Mesh& mesh, const Corner& from, const Corner& to) const;

    std::optional<Top> CoveredTopOf(Vector2Int cell) const;
    std::optional<Top> AdjoiningTop(Vector2Int cell, const Top& top, Side side) const;
    void AddCover(Mesh& mesh, Vector2Int cell, const Top& top) const;
    void AddDrops(Mesh& mesh, Vector2Int cell, const Top& top) const;
    void AddStone(Mesh& mesh, Vector2Int cell) const;

    const Shapes& _shapes;
    const TileStyle& _style;
};

}  // namespace Orvanta
