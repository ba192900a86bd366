#pragma once

#include <vector>

#include "stage/mesh/Mesh.h"

namespace Orvanta {

class TileStyle;

// Builds the cover of a tile, such as grass: a slab with rounded edges on top of the ground. Add its left
// end, its right end, and then the surface between them.
class TileCoverMesher {
public:
    // `direction` leads along the top of the tile, from the left to the right.
    TileCoverMesher(Mesh& mesh, const TileStyle& style, QVector2D direction);

    // Adds an end that meets the cover of a neighbouring tile. The slopes of the two covers may differ.
    void AddJoint(QVector2D position, QVector2D neighbourDirection);
    // AddLeftEnd and AddRightEnd add a rounded end, for a tile without a neighbour on that side.
    void AddLeftEnd(QVector2D position);
    void AddRightEnd(QVector2D position);
    void JoinEnds();

private:
    struct RimPoint {
        QVector2D Position, Normal;  // x is the depth, y the height above the ground
    };
    enum class Side { Left, Right };

    void AddRoundedCorner(QVector2D center, float startAngle);
    void AddSection(QVector2D position, QVector2D up, float inset = 0, float lean = 0);
    void AddRoundedSection(QVector2D endPosition, int step, Side side);
    void AddCap(uint32_t firstVertex, Side side);

    Mesh& _mesh;
    const uint32_t _firstVertex;
    const QVector2D _direction;
    const float _rounding;       // the radius of the edges
    std::vector<RimPoint> _rim;  // the cross-section, from the bottom of the front over the top to the back
};

}  // namespace Orvanta
