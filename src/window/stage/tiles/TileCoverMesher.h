#pragma once

#include <vector>

#include "stage/mesh/Mesh.h"

namespace Orvanta {

class TileStyle;

// Builds the cover of a tile, such as grass: a slab with rounded edges on top of the ground. Add its parts in
// this order: the left end, the right end, and the surface between them.
class TileCoverMesher {
public:
    // `direction` leads along the top of the tile, from the left to the right.
    TileCoverMesher(Mesh& mesh, const TileStyle& style, QVector2D direction);

    // Adds an end that meets the cover of a neighbouring tile. The slopes of the two covers may differ.
    void AddEndAtNeighbour(QVector2D position, QVector2D neighbourDirection);
    // These functions add an end at which no neighbouring tile continues the cover.
    void AddRoundedLeftEnd(QVector2D position);
    void AddRoundedRightEnd(QVector2D position);
    void AddSurfaceBetweenEnds();

private:
    struct ProfilePoint {
        QVector2D Position, Normal;  // x is the depth, y the height above the ground
    };
    enum class Side { Left, Right };

    void AddArcToProfile(QVector2D center, float startAngle, float endAngle);
    void AddSection(QVector2D position, QVector2D up, float inset = 0, float normalAlong = 0);
    void AddRoundedSection(QVector2D endPosition, int step, Side side);
    void AddCap(uint32_t firstVertex, Side side);

    Mesh& _mesh;
    const uint32_t _firstVertex;
    const QVector2D _direction;
    const float _edgeRadius;
    // The cross-section of the cover, from the bottom of the front over the top to the back.
    std::vector<ProfilePoint> _profile;
};

}  // namespace Orvanta
