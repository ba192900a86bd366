#include "stage/tiles/TileCoverMesher.h"

#include <cmath>
#include <numbers>

#include "stage/tiles/TileStyle.h"

namespace Orvanta {

namespace {

constexpr float Overhang = 9;         // how far the cover sticks out beyond the ground on all four sides
constexpr float HeightAboveTile = 1;  // how far the cover sticks out above the top of the tile
constexpr int RoundingSteps = 3;

float Radians(float degrees) {
    return degrees * std::numbers::pi_v<float> / 180;
}

QVector2D TurnedLeft(QVector2D direction) {
    return {-direction.y(), direction.x()};
}

}  // namespace

TileCoverMesher::TileCoverMesher(Mesh& mesh, const TileStyle& style, QVector2D direction)
    : _mesh(mesh),
      _firstVertex(uint32_t(mesh.VertexCount())),
      _direction(direction),
      _edgeRadius(style.CoverHeight * 0.45f) {  // so large that the front of the cover is almost round
    // Sets the colour of the vertices that the other functions add.
    mesh.UseColor(style.Cover);

    // The profile is the cross-section of the cover: x is the depth, and y is the height. It consists of
    // three rounded edges: the lower front, the upper front and the upper back one. The lower back edge is
    // left out, since the ground hides it from the camera.
    const float front = style.Depth / 2 + Overhang, back = -front;
    const float top = HeightAboveTile, bottom = -style.CoverHeight;  // relative to the top of the tile
    // The directions in which the surface faces at the ends of an edge, in degrees.
    constexpr float down = -90, forwards = 0, up = 90, backwards = 180;
    AddArcToProfile({front - _edgeRadius, bottom + _edgeRadius}, down, forwards);
    AddArcToProfile({front - _edgeRadius, top - _edgeRadius}, forwards, up);
    AddArcToProfile({back + _edgeRadius, top - _edgeRadius}, up, backwards);
}

// Adds a rounded corner to the cross-section of the cover. The surface faces in the direction `startAngle` at
// the first point of the corner, and `endAngle` at its last one.
void TileCoverMesher::AddArcToProfile(QVector2D center, float startAngle, float endAngle) {
    for (int step = 0; step <= RoundingSteps; ++step) {
        const float angle = Radians(std::lerp(startAngle, endAngle, float(step) / RoundingSteps));
        const QVector2D normal(std::cos(angle), std::sin(angle));
        _profile.push_back({center + normal * _edgeRadius, normal});
    }
}

void TileCoverMesher::AddEndAtNeighbour(QVector2D position, QVector2D neighbourDirection) {
    // The cross-section between two covers is turned by half the angle between them, and stretched to fit
    // both.
    const QVector2D averageDirection = (_direction + neighbourDirection).normalized();
    const float cosineOfHalfAngle = QVector2D::dotProduct(averageDirection, _direction);
    AddSection(position, TurnedLeft(averageDirection) / cosineOfHalfAngle);
}

void TileCoverMesher::AddRoundedLeftEnd(QVector2D position) {
    const auto outermost = uint32_t(_mesh.VertexCount());
    for (int step = RoundingSteps; step >= 0; --step) AddRoundedSection(position, step, Side::Left);
    AddCap(outermost, Side::Left);
}

void TileCoverMesher::AddRoundedRightEnd(QVector2D position) {
    for (int step = 0; step <= RoundingSteps; ++step) AddRoundedSection(position, step, Side::Right);
    const auto outermost = uint32_t(_mesh.VertexCount() - _profile.size());
    AddCap(outermost, Side::Right);
}

// Adds one of the cross-sections that round off an end of the cover. From step 0 to RoundingSteps, they lie
// further and further outwards and get smaller.
void TileCoverMesher::AddRoundedSection(QVector2D endPosition, int step, Side side) {
    const float angle = Radians(90 * float(step) / RoundingSteps);
    const float outwards = side == Side::Right ? 1 : -1;
    const float distance = Overhang - _edgeRadius + _edgeRadius * std::sin(angle);
    const float inset = _edgeRadius * (1 - std::cos(angle));
    const float normalAlong = std::sin(angle) * 0.999f;  // below 1, so that the normal keeps a direction
    AddSection(endPosition + _direction * distance * outwards, TurnedLeft(_direction), inset,
        normalAlong * outwards);
}

// Adds the vertices of a cross-section of the cover. `up` is the direction of its height, which is multiplied
// by the length of `up`: the slanted section between two covers must be higher to fit both. `inset` is how
// far the outline of the section is moved inwards, as at a rounded end. `normalAlong` is how far the normals
// point along the cover: from -1, to the left, to 1, to the right.
void TileCoverMesher::AddSection(QVector2D position, QVector2D up, float inset, float normalAlong) {
    const QVector2D straightUp = TurnedLeft(_direction);
    for (const ProfilePoint& point : _profile) {
        const QVector2D depthAndHeight = point.Position - point.Normal * inset;
        const QVector3D normal(straightUp * point.Normal.y(), point.Normal.x());
        _mesh.Add(QVector3D(position + up * depthAndHeight.y(), depthAndHeight.x()),
            normal * std::sqrt(1 - normalAlong * normalAlong) + QVector3D(_direction * normalAlong, 0));
    }
}

// Closes an end of the cover with triangles. `firstVertex` is the first vertex of the outermost
// cross-section.
void TileCoverMesher::AddCap(uint32_t firstVertex, Side side) {
    for (uint32_t i = 1; i + 1 < _profile.size(); ++i) {
        const uint32_t a = firstVertex + i, b = a + 1;
        if (side == Side::Left)
            _mesh.AddTriangle(firstVertex, a, b);
        else
            _mesh.AddTriangle(firstVertex, b, a);
    }
}

void TileCoverMesher::AddSurfaceBetweenEnds() {
    const auto sectionSize = uint32_t(_profile.size());
    const uint32_t sectionCount = (uint32_t(_mesh.VertexCount()) - _firstVertex) / sectionSize;
    _mesh.AddGrid(_firstVertex, sectionCount, sectionSize, Mesh::RowDirection::RightSeenFromOutside);
}

}  // namespace Orvanta
