#include "stage/tiles/TileMesher.h"

#include <numbers>
#include <utility>

#include "stage/StageSpace.h"
#include "stage/mesh/Forms.h"
#include "stage/tiles/TileCoverMesher.h"
#include "stage/tiles/TileStyle.h"

namespace Orvanta {

namespace {

constexpr float CellSize = StageUnits;
constexpr float Rounding = 9;  // the radius of the ground's edges
constexpr int MaxDepth = 5;    // in tiles; from there on, the ground gets no darker

// The traits of a tile that look random. RandomFraction computes the value of a trait from its number here
// and from the cell of the tile.
enum Trait : uint32_t {
    HasStone = 1,
    LeftDropWidth = 4,
    RightDropWidth,
    LeftDropLength = 8,
    RightDropLength,
    StoneWidth = 12,
    StoneHeight,
    StoneX,
    StoneY
};

// Returns a pseudo-random number from 0 to 1 that depends only on the cell and the trait. So a tile looks the
// same on every device and after every change of the level.
float RandomFraction(Vector2Int cell, Trait trait) {
    uint32_t hash = uint32_t(cell.x) * 73856093u ^ uint32_t(cell.y) * 19349663u ^ trait * 83492791u;
    hash = (hash ^ hash >> 13) * 0x5bd1e995u;
    return float((hash ^ hash >> 15) & 0xffff) / 65536;
}

// Mixes two colours: returns `from` if `shareOfTo` is 0, and `to` if it is 1.
QColor Mix(const QColor& from, const QColor& to, float shareOfTo) {
    const auto mix = [shareOfTo](float a, float b) { return std::clamp(a + (b - a) * shareOfTo, 0.f, 1.f); };
    return QColor::fromRgbF(
        mix(from.redF(), to.redF()), mix(from.greenF(), to.greenF()), mix(from.blueF(), to.blueF()));
}

}  // namespace

// A ramp is highest at the side that its name says. It fully covers this side and the bottom of its cell.
// An eave is the mirror image of a ramp: it covers the top instead of the bottom.
int TileMesher::FullSides(TileShape shape) {
    switch (shape) {
        case TileShape::Block:
            return North | East | South | West;
        case TileShape::RampLeft:
            return South | West;
        case TileShape::RampRight:
            return South | East;
        case TileShape::EaveLeft:
            return North | West;
        case TileShape::EaveRight:
            return North | East;
    }
    return 0;
}

bool TileMesher::IsOpen(Vector2Int cell, Side side) const {
    const auto isFree = [&](Vector2Int offset, Side touchingSide) {
        const auto neighbour = _shapes.find(cell + offset);
        if (neighbour == _shapes.end()) return true;
        const int coveredSides = FullSides(neighbour->second);
        return (coveredSides & touchingSide) == 0;
    };
    switch (side) {
        case North:
            return isFree({0, 1}, South);
        case East:
            return isFree({1, 0}, West);
        case South:
            return isFree({0, -1}, North);
        default:  // West
            return isFree({-1, 0}, East);
    }
}

int TileMesher::DepthBelowTop(Vector2Int cell) const {
    int depth = 0;
    while (depth < MaxDepth && !IsOpen({cell.x, cell.y + depth}, North)) ++depth;
    return depth;
}

// The shade is the average of the tiles that touch the point, so that it changes gradually between tiles.
float TileMesher::ShadeAt(Vector2Int gridPoint) const {
    float sumOfShades = 0;
    int tileCount = 0;
    for (const Vector2Int offset : {Vector2Int{0, 0}, Vector2Int{1, 0}, Vector2Int{0, 1}, Vector2Int{1, 1}}) {
        const Vector2Int cell = gridPoint - offset;
        if (!_shapes.contains(cell)) continue;
        sumOfShades += float(DepthBelowTop(cell)) / MaxDepth;
        ++tileCount;
    }
    return tileCount > 0 ? sumOfShades / float(tileCount) : 0;
}

void TileMesher::Add(Mesh& mesh, Vector2Int cell) const {
    const TileShape shape = _shapes.at(cell);
    AddBody(mesh, cell, shape);
    if (const std::optional<Top> top = CoveredTopOf(cell)) {
        AddCover(mesh, cell, *top);
        AddDrops(mesh, cell, *top);
    }
    const bool canHaveStone = shape == TileShape::Block && DepthBelowTop(cell) > 0;
    if (canHaveStone && RandomFraction(cell, HasStone) < _style.StoneShare) AddStone(mesh, cell);
}

// --- body

std::vector<TileMesher::Corner> TileMesher::GridOutlineOf(Vector2Int cell, TileShape shape) const {
    const Vector2Int lowLeft = cell, lowRight = cell + Vector2Int{1, 0}, highRight = cell + Vector2Int{1, 1},
                     highLeft = cell + Vector2Int{0, 1};
    const auto isOpen = [&](Side side) { return IsOpen(cell, side); };
    constexpr bool slopeIsOpen = true;
    // The second value of a corner is true if the edge from this corner to the next one is open.
    switch (shape) {
        case TileShape::Block:
            return {{lowLeft, isOpen(South)}, {lowRight, isOpen(East)}, {highRight, isOpen(North)},
                {highLeft, isOpen(West)}};
        case TileShape::RampLeft:
            return {{lowLeft, isOpen(South)}, {lowRight, slopeIsOpen}, {highLeft, isOpen(West)}};
        case TileShape::RampRight:
            return {{lowLeft, isOpen(South)}, {lowRight, isOpen(East)}, {highRight, slopeIsOpen}};
        case TileShape::EaveLeft:
            return {{lowLeft, slopeIsOpen}, {highRight, isOpen(North)}, {highLeft, isOpen(West)}};
        case TileShape::EaveRight:
            return {{lowRight, isOpen(East)}, {highRight, isOpen(North)}, {highLeft, slopeIsOpen}};
    }
    return {};
}

std::vector<TileMesher::Corner> TileMesher::OutlineOf(Vector2Int cell, TileShape shape) const {
    const QColor &surfaceColor = _style.Body, &deepColor = _style.Depths;
    std::vector<Corner> corners = GridOutlineOf(cell, shape);
    for (Corner& corner : corners) {
        const Vector2Int point = corner.GridPoint;
        corner.Color = Mix(surfaceColor, deepColor, ShadeAt(point));
        corner.Position = QVector2D(float(point.x), float(point.y)) * CellSize;
    }
    MoveTopCornersIntoCover(corners, cell);
    SetEdgeNormals(corners);
    SetFrontCorners(corners);
    return corners;
}

// Lowers the corners at the covered top of a tile, so that the tile's body ends inside the cover.
void TileMesher::MoveTopCornersIntoCover(std::vector<Corner>& outline, Vector2Int cell) const {
    const std::optional<Top> top = CoveredTopOf(cell);
    if (!top) return;
    for (Corner& corner : outline) {
        const int heightOfTop = corner.GridPoint.x == cell.x ? top->LeftHeight : top->RightHeight;
        const bool isCovered = corner.GridPoint.y == heightOfTop;
        if (isCovered) corner.Position -= QVector2D(0, _style.CoverHeight / 2);
    }
}

void TileMesher::SetEdgeNormals(std::vector<Corner>& outline) {
    const size_t count = outline.size();
    for (size_t i = 0; i < count; ++i) {
        const QVector2D along = (outline[(i + 1) % count].Position - outline[i].Position).normalized();
        outline[i].NextEdgeNormal = QVector2D(along.y(), -along.x());
    }
}

// The flat front of a tile is smaller than its outline, because each open edge needs room for its rounding.
// The front corners are the points in which the edges would meet if the open ones were moved inwards.
void TileMesher::SetFrontCorners(std::vector<Corner>& outline) {
    const size_t count = outline.size();
    for (size_t i = 0; i < count; ++i) {
        Corner& corner = outline[i];
        const Corner& previous = outline[(i + count - 1) % count];
        // The normals `a` and `b` of the edges before and after the corner, and how far these edges are moved
        // inwards.
        const QVector2D a = previous.NextEdgeNormal, b = corner.NextEdgeNormal;
        const float insetA = previous.IsNextEdgeOpen ? Rounding : 0,
                    insetB = corner.IsNextEdgeOpen ? Rounding : 0;
        // `offset` leads from the front corner outwards to the corner of the outline. Cramer's rule solves
        // dot(a, offset) = insetA and dot(b, offset) = insetB.
        const float determinant = a.x() * b.y() - a.y() * b.x();
        const QVector2D offset =
            QVector2D(insetA * b.y() - insetB * a.y(), insetB * a.x() - insetA * b.x()) / determinant;
        corner.FrontCorner = corner.Position - offset;
    }
}

void TileMesher::AddBody(Mesh& mesh, Vector2Int cell, TileShape shape) const {
    const std::vector<Corner> corners = OutlineOf(cell, shape);
    const auto first = uint32_t(mesh.VertexCount());
    for (const Corner& corner : corners) {
        mesh.UseColor(corner.Color);
        mesh.Add(QVector3D(corner.FrontCorner, _style.Depth / 2), {0, 0, 1});
    }
    const size_t count = corners.size();
    for (uint32_t i = 1; i + 1 < count; ++i) mesh.AddTriangle(first, first + i, first + i + 1);

    for (size_t i = 0; i < count; ++i)
        if (corners[i].IsNextEdgeOpen) AddSide(mesh, corners[i], corners[(i + 1) % count]);
}

// Adds the side at an open edge, with a rounded transition to the front.
void TileMesher::AddSide(Mesh& mesh, const Corner& from, const Corner& to) const {
    const float front = _style.Depth / 2, back = -front;
    const QVector3D outwards(from.NextEdgeNormal, 0), forwards(0, 0, 1);
    // Each of the two corners has three vertices: at the front, behind the rounding, and at the back.
    const auto first = uint32_t(mesh.VertexCount());
    for (const Corner* corner : {&from, &to}) {
        mesh.UseColor(corner->Color);
        mesh.Add(QVector3D(corner->FrontCorner, front), forwards);
        mesh.Add(QVector3D(corner->Position, front - Rounding), outwards);
        mesh.Add(QVector3D(corner->Position, back), outwards);
    }
    mesh.AddQuad(first, first + 1, first + 4, first + 3);      // the rounding
    mesh.AddQuad(first + 1, first + 2, first + 5, first + 4);  // the flat side
}

// --- cover

std::optional<TileMesher::Top> TileMesher::CoveredTopOf(Vector2Int cell) const {
    const auto tile = _shapes.find(cell);
    if (tile == _shapes.end() || _style.CoverHeight <= 0) return {};
    const TileShape shape = tile->second;
    const int low = cell.y, high = low + 1;
    if (shape == TileShape::RampRight) return Top{.LeftHeight = low, .RightHeight = high};
    if (shape == TileShape::RampLeft) return Top{.LeftHeight = high, .RightHeight = low};
    if (!IsOpen(cell, North)) return {};
    return Top{.LeftHeight = high, .RightHeight = high};
}

// Returns the covered top of the tile to the West or East if it continues `top`, the top of this tile, at the
// same height. Otherwise, returns nothing.
std::optional<TileMesher::Top> TileMesher::AdjoiningTop(Vector2Int cell, const Top& top, Side side) const {
    const int column = side == West ? cell.x - 1 : cell.x + 1;
    const int height = side == West ? top.LeftHeight : top.RightHeight;
    const int rowOfRisingRamp = height;     // if the neighbour is a ramp that rises from this height
    const int rowOfTileBelow = height - 1;  // if the neighbour reaches up to this height
    for (const int row : {rowOfRisingRamp, rowOfTileBelow}) {
        const std::optional<Top> neighbour = CoveredTopOf({column, row});
        if (!neighbour) continue;
        const int neighbourHeight = side == West ? neighbour->RightHeight : neighbour->LeftHeight;
        if (neighbourHeight == height) return neighbour;
    }
    return {};
}

void TileMesher::AddCover(Mesh& mesh, Vector2Int cell, const Top& top) const {
    const std::optional<Top> leftNeighbour = AdjoiningTop(cell, top, West),
                             rightNeighbour = AdjoiningTop(cell, top, East);
    const QVector2D left(float(cell.x) * CellSize, float(top.LeftHeight) * CellSize),
        right(float(cell.x) * CellSize + CellSize, float(top.RightHeight) * CellSize);

    TileCoverMesher cover(mesh, _style, top.Direction());
    if (leftNeighbour)
        cover.AddEndAtNeighbour(left, leftNeighbour->Direction());
    else
        cover.AddRoundedLeftEnd(left);
    if (rightNeighbour)
        cover.AddEndAtNeighbour(right, rightNeighbour->Direction());
    else
        cover.AddRoundedRightEnd(right);
    cover.AddSurfaceBetweenEnds();
}

// Returns the corners of a polygon that looks like an ellipse around the origin.
static std::vector<QVector2D> EllipseOf(float halfWidth, float halfHeight) {
    constexpr int cornerCount = 12;
    std::vector<QVector2D> ellipse;
    for (int corner = 0; corner < cornerCount; ++corner) {
        const float angle = 2 * std::numbers::pi_v<float> * float(corner) / cornerCount;
        ellipse.emplace_back(halfWidth * std::cos(angle), halfHeight * std::sin(angle));
    }
    return ellipse;
}

// Adds two round drops of the cover, which hang down in front of the tile.
void TileMesher::AddDrops(Mesh& mesh, Vector2Int cell, const Top& top) const {
    constexpr float thickness = 15, rounding = 6, maxExtraLength = 14;
    const QVector2D direction = top.Direction();
    const float topLength = CellSize / direction.x();
    const auto slopeAngle = float(std::atan2(direction.y(), direction.x()) * 180 / std::numbers::pi);
    // One drop hangs in the middle of the left half of the tile's top, the other in the middle of the right
    // half.
    const struct {
        float positionOnTop;              // from 0, the left end, to 1, the right end
        float randomWidth, randomLength;  // from 0 to 1
    } drops[] = {{0.25f, RandomFraction(cell, LeftDropWidth), RandomFraction(cell, LeftDropLength)},
        {0.75f, RandomFraction(cell, RightDropWidth), RandomFraction(cell, RightDropLength)}};
    mesh.UseColor(_style.Cover);
    for (const auto& drop : drops) {
        // Each drop covers about half of the top.
        const float halfWidth = topLength / 4 * (0.86f + 0.2f * drop.randomWidth);
        const float halfHeight = halfWidth * 0.5f + maxExtraLength * drop.randomLength;
        const size_t firstVertex = mesh.VertexCount(), firstIndex = mesh.IndexCount();
        Forms::AddPlate(mesh, EllipseOf(halfWidth, halfHeight), thickness, rounding);
        QMatrix4x4 transform;
        // Move the drop to the left end of the top, from there along the slope, and down to the lower edge of
        // the cover, where it hangs out.
        transform.translate(float(cell.x) * CellSize, float(top.LeftHeight) * CellSize, _style.Depth / 2);
        transform.rotate(slopeAngle, 0, 0, 1);
        transform.translate(topLength * drop.positionOnTop, -_style.CoverHeight, 0);
        mesh.Transform(firstVertex, firstIndex, transform);
    }
}

// --- stones

// Adds a flat stone to the front of the tile.
void TileMesher::AddStone(Mesh& mesh, Vector2Int cell) const {
    const size_t firstVertex = mesh.VertexCount(), firstIndex = mesh.IndexCount();
    constexpr int depthOfFullShade = MaxDepth + 2;  // so that stones are darkened less than the ground
    const float shade = float(DepthBelowTop(cell)) / depthOfFullShade;
    mesh.UseColor(Mix(_style.Stones, _style.Depths, shade));
    const float width = 28 + 34 * RandomFraction(cell, StoneWidth),
                height = 20 + 16 * RandomFraction(cell, StoneHeight);
    constexpr float thickness = 16, coarseDetail = 0.6f;
    const float previousDetail = std::exchange(mesh.Detail, coarseDetail);
    Forms::AddBall(mesh, {width, height, thickness});
    mesh.Detail = previousDetail;
    // The centre of the stone is near the middle of the tile, and slightly behind its front.
    const float xInCells = float(cell.x) + 0.35f + 0.3f * RandomFraction(cell, StoneX);
    const float yInCells = float(cell.y) + 0.3f + 0.4f * RandomFraction(cell, StoneY);
    QMatrix4x4 transform;
    transform.translate(xInCells * CellSize, yInCells * CellSize, _style.Depth / 2 - 1);
    mesh.Transform(firstVertex, firstIndex, transform);
}

}  // namespace Orvanta
