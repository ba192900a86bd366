#include "stage/mesh/Forms.h"

#include <algorithm>
#include <array>
#include <limits>
#include <numbers>
#include <numeric>

namespace Orvanta::Forms {

namespace {

constexpr float Pi = std::numbers::pi_v<float>;

// Returns the number of segments in a quarter of a circle. Larger circles get more segments, so that they
// look as smooth as small ones.
int SegmentsPerQuarter(const Mesh& mesh, float radius) {
    constexpr float maxSegments = 8;
    constexpr int minSegments = 2;
    const float segments = std::min(std::sqrt(radius) * 0.85f, maxSegments) * mesh.Detail;
    return std::max(minSegments, int(std::lround(segments)));
}

enum class Curve { Open, Closed };

// Returns a point on the Catmull-Rom spline that leads from b, at t = 0, to c, at t = 1. The points before
// and after them, a and d, determine the direction of the spline at b and c.
template <class Point>
Point CatmullRom(const Point& a, const Point& b, const Point& c, const Point& d, float t) {
    return 0.5f *
           (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t);
}

// Returns points on a smooth curve through the given points.
template <class Point>
std::vector<Point> Smooth(const std::vector<Point>& points, int pointsPerSection, Curve curve) {
    const int count = int(points.size());
    if (count < 3) return points;
    const bool isClosed = curve == Curve::Closed;
    const auto pointAt = [&](int i) {
        return points[size_t(isClosed ? (i + count) % count : std::clamp(i, 0, count - 1))];
    };
    const int sections = isClosed ? count : count - 1;
    std::vector<Point> smoothPoints;
    for (int i = 0; i < sections; ++i)
        for (int step = 0; step < pointsPerSection; ++step) {
            const float t = float(step) / float(pointsPerSection);
            smoothPoints.push_back(CatmullRom(pointAt(i - 1), pointAt(i), pointAt(i + 1), pointAt(i + 2), t));
        }
    if (!isClosed) smoothPoints.push_back(points.back());
    return smoothPoints;
}

using Triangle = std::array<uint32_t, 3>;  // indices of points

// Divides a polygon, whose points run counter-clockwise, into triangles by ear clipping: convex corners that
// contain no other point of the polygon are cut off one after the other. The corner with the shortest cut
// comes first, which avoids very narrow triangles.
std::vector<Triangle> Triangulate(const std::vector<QVector2D>& outline) {
    const auto isLeftOf = [&](uint32_t from, uint32_t to, uint32_t point) {
        const QVector2D edge = outline[to] - outline[from], toPoint = outline[point] - outline[from];
        return edge.x() * toPoint.y() - edge.y() * toPoint.x() > 0;
    };
    std::vector<uint32_t> remaining(outline.size());
    std::iota(remaining.begin(), remaining.end(), 0);
    const auto cornerAt = [&](size_t i) {
        const size_t count = remaining.size();
        return Triangle{remaining[(i + count - 1) % count], remaining[i], remaining[(i + 1) % count]};
    };
    const auto isEar = [&](const Triangle& corner) {
        const uint32_t a = corner[0], b = corner[1], c = corner[2];
        const auto contains = [&](uint32_t point) {
            return isLeftOf(a, b, point) && isLeftOf(b, c, point) && isLeftOf(c, a, point);
        };
        return isLeftOf(a, b, c) && std::ranges::none_of(remaining, contains);
    };

    std::vector<Triangle> triangles;
    while (remaining.size() > 2) {
        // If no corner is an ear, for example because the remaining points lie on a line, the first corner is
        // cut off.
        size_t cornerToCut = 0;
        float shortestCut = std::numeric_limits<float>::max();
        for (size_t i = 0; i < remaining.size(); ++i) {
            const Triangle corner = cornerAt(i);
            const float cut = (outline[corner[2]] - outline[corner[0]]).length();
            if (cut >= shortestCut || !isEar(corner)) continue;
            cornerToCut = i;
            shortestCut = cut;
        }
        triangles.push_back(cornerAt(cornerToCut));
        remaining.erase(remaining.begin() + std::ptrdiff_t(cornerToCut));
    }
    return triangles;
}

}  // namespace

// --- boxes and balls

namespace {

// A box with round edges is a ball that is cut into eight octants, which are then moved apart. The vertices
// form a grid: each row has one latitude of the ball, and each column one longitude. A row or column at a cut
// exists twice, once for each side of the cut.
struct Row {
    float latitude;
    float ySign;  // 1 in the upper octants, which are moved up; -1 in the lower ones, which are moved down
};
struct Column {
    float longitude;     // 0 is right, Pi / 2 is back, and Pi is left
    float xSign, zSign;  // in the same way, 1 in the right and in the front octants, otherwise -1
};

std::vector<Row> RowsOfRoundBox(int segmentsPerQuarter) {
    std::vector<Row> rows;
    for (const float ySign : {1.f, -1.f})
        for (int i = 0; i <= segmentsPerQuarter; ++i) {
            const float quartersFromTop = (ySign > 0 ? 0.f : 1.f) + float(i) / float(segmentsPerQuarter);
            rows.push_back({.latitude = Pi / 2 - Pi / 2 * quartersFromTop, .ySign = ySign});
        }
    return rows;
}

// Returns the columns around the box. They form its four upright edges, each of which is rounded by a quarter
// of a circle. The flat sides of the box lie between the last column of an edge and the first of the next.
std::vector<Column> ColumnsOfRoundBox(int segmentsPerQuarter) {
    constexpr float right = 1, left = -1, front = 1, back = -1;
    constexpr struct {
        float xSign, zSign;
    } edges[] = {{right, back}, {left, back}, {left, front}, {right, front}};
    std::vector<Column> columns;
    for (int edge = 0; edge < 4; ++edge)
        for (int i = 0; i <= segmentsPerQuarter; ++i) {
            const float quarterTurns = float(edge) + float(i) / float(segmentsPerQuarter);
            const auto [xSign, zSign] = edges[edge];
            columns.push_back({.longitude = Pi / 2 * quarterTurns, .xSign = xSign, .zSign = zSign});
        }
    columns.push_back(columns.front());  // closes the surface
    return columns;
}

// Adds the flat top and bottom of the box, which have a corner at each of the four upright edges. The corners
// of the top are vertices of the first row, and the corners of the bottom are vertices of the last row.
void AddTopAndBottom(Mesh& mesh, uint32_t firstAtTop, uint32_t firstAtBottom, uint32_t columnsPerEdge) {
    const auto top = [&](uint32_t edge) { return firstAtTop + edge * columnsPerEdge; };
    const auto bottom = [&](uint32_t edge) { return firstAtBottom + edge * columnsPerEdge; };
    mesh.AddQuad(top(0), top(1), top(2), top(3));
    mesh.AddQuad(bottom(3), bottom(2), bottom(1), bottom(0));
}

}  // namespace

void AddRoundBox(Mesh& mesh, QVector3D size, float edgeRadius) {
    const QVector3D half = size / 2;
    edgeRadius = std::clamp(edgeRadius, 0.f, std::min({half.x(), half.y(), half.z()}));
    // The centre of the rounding at the upper right front corner. The other corners are mirror images.
    const QVector3D roundingCenter = half - QVector3D(edgeRadius, edgeRadius, edgeRadius);
    // A sharp edge is built like a rounded one, with a single segment that has no width. So the vertices on
    // both sides of the segment are at the same place, but have the normals of different sides of the box.
    const int segments = edgeRadius > 0 ? SegmentsPerQuarter(mesh, edgeRadius) : 1;

    const std::vector<Row> rows = RowsOfRoundBox(segments);
    const std::vector<Column> columns = ColumnsOfRoundBox(segments);

    const auto first = uint32_t(mesh.VertexCount());
    for (const auto& [latitude, ySign] : rows)
        for (const auto& [longitude, xSign, zSign] : columns) {
            const QVector3D normal(std::cos(latitude) * std::cos(longitude), std::sin(latitude),
                -std::cos(latitude) * std::sin(longitude));
            mesh.Add(roundingCenter * QVector3D(xSign, ySign, zSign) + normal * edgeRadius, normal);
        }
    const auto columnCount = uint32_t(columns.size()), rowCount = uint32_t(rows.size());
    mesh.AddGrid(first, rowCount, columnCount, Mesh::RowDirection::RightSeenFromOutside);
    const uint32_t firstAtBottom = first + (rowCount - 1) * columnCount;
    const auto columnsPerEdge = uint32_t(segments + 1);
    AddTopAndBottom(mesh, first, firstAtBottom, columnsPerEdge);
}

void AddBall(Mesh& mesh, QVector3D size) {
    const size_t firstVertex = mesh.VertexCount(), firstIndex = mesh.IndexCount();
    const float longestSide = std::max({size.x(), size.y(), size.z()});
    AddRoundBox(mesh, {longestSide, longestSide, longestSide}, longestSide / 2);
    QMatrix4x4 squeeze;
    squeeze.scale(size / longestSide);
    mesh.Transform(firstVertex, firstIndex, squeeze);
}

// Builds the upper half of a ball at a fixed size and with full detail, and then scales it. So a dome of any
// size is smooth, which matters because its outline is seen against the sky.
void AddDome(Mesh& mesh, QVector3D wholeBallSize) {
    constexpr float radius = 100;
    constexpr int segments = 14;
    std::vector<QVector2D> profile;
    for (int i = 0; i <= segments; ++i) {
        const float angle = Pi / 2 * float(i) / segments;
        profile.emplace_back(radius * std::sin(angle), radius * std::cos(angle));
    }
    const size_t firstVertex = mesh.VertexCount(), firstIndex = mesh.IndexCount();
    const float previousDetail = mesh.Detail;
    mesh.Detail = 1;
    AddSurfaceOfRevolution(mesh, profile);
    mesh.Detail = previousDetail;
    QMatrix4x4 stretch;
    stretch.scale(wholeBallSize / (2 * radius));
    mesh.Transform(firstVertex, firstIndex, stretch);
}

// --- surfaces of revolution

void AddSurfaceOfRevolution(Mesh& mesh, const std::vector<QVector2D>& profileFromTop) {
    const size_t pointCount = profileFromTop.size();
    if (pointCount < 2) return;
    float maxRadius = 0;
    for (const QVector2D& point : profileFromTop) maxRadius = std::max(maxRadius, point.x());
    const int segments = 4 * SegmentsPerQuarter(mesh, maxRadius);

    const auto first = uint32_t(mesh.VertexCount());
    for (size_t i = 0; i < pointCount; ++i) {
        const QVector2D point = profileFromTop[i], previous = profileFromTop[i == 0 ? 0 : i - 1],
                        next = profileFromTop[std::min(i + 1, pointCount - 1)];
        const QVector2D along = next - previous;
        const QVector2D normal = QVector2D(-along.y(), along.x()).normalized();  // out of the shape
        const float radius = point.x(), height = point.y();
        for (int segment = 0; segment <= segments; ++segment) {
            const float angle = 2 * Pi * float(segment) / float(segments);
            const QVector3D fromAxis(std::cos(angle), 0, std::sin(angle));
            mesh.Add(fromAxis * radius + QVector3D(0, height, 0),
                fromAxis * normal.x() + QVector3D(0, normal.y(), 0));
        }
    }
    mesh.AddGrid(
        first, uint32_t(pointCount), uint32_t(segments + 1), Mesh::RowDirection::LeftSeenFromOutside);
}

// --- plates

namespace {

// Returns the normals at the corners of a plate's outline. They point away from the plate.
std::vector<QVector2D> NormalsOf(const std::vector<QVector2D>& outline) {
    const size_t count = outline.size();
    std::vector<QVector2D> normals(count);
    for (size_t i = 0; i < count; ++i) {
        const QVector2D previous = outline[(i + count - 1) % count], next = outline[(i + 1) % count];
        const QVector2D along = (next - outline[i]).normalized() + (outline[i] - previous).normalized();
        normals[i] = QVector2D(along.y(), -along.x()).normalized();
    }
    return normals;
}

// A row of vertices around the whole plate.
struct PlateEdgeRow {
    // The direction of the normals: 0 is forwards, Pi / 2 is sideways out of the plate, and Pi is backwards.
    float normalAngle;
    float roundingCenterZ;  // the z of the centre of the quarter circle to which the row belongs
};

// Returns the rows that form the edge of a plate, from the front to the back. A rounded edge consists of two
// quarter circles: from the front of the plate to its side, and from there to its back.
std::vector<PlateEdgeRow> RowsOfPlateEdge(const Mesh& mesh, float thickness, float edgeRadius) {
    constexpr float forwards = 0, outwards = Pi / 2;
    const float frontZ = thickness / 2, backZ = -frontZ;
    const bool isSharp = edgeRadius <= 0;
    // A sharp edge is only a flat side between two rows. Its roundings have no size, so each row lies at the
    // centre of its rounding.
    if (isSharp)
        return {{.normalAngle = outwards, .roundingCenterZ = frontZ},
            {.normalAngle = outwards, .roundingCenterZ = backZ}};

    std::vector<PlateEdgeRow> rows;
    // The edges of plates have about half as many segments as those of boxes.
    const int segments = std::max(2, SegmentsPerQuarter(mesh, edgeRadius) / 2);
    const auto addQuarterCircle = [&](float startAngle, float centerZ) {
        for (int i = 0; i <= segments; ++i) {
            const float angle = startAngle + Pi / 2 * float(i) / float(segments);
            rows.push_back({.normalAngle = angle, .roundingCenterZ = centerZ});
        }
    };
    addQuarterCircle(forwards, frontZ - edgeRadius);
    addQuarterCircle(outwards, backZ + edgeRadius);
    return rows;
}

void AddPlateEdge(Mesh& mesh, const std::vector<QVector2D>& outline, const std::vector<QVector2D>& normals,
    float thickness, float edgeRadius) {
    const std::vector<PlateEdgeRow> rows = RowsOfPlateEdge(mesh, thickness, edgeRadius);
    const size_t count = outline.size();
    const auto first = uint32_t(mesh.VertexCount());
    for (const auto& [normalAngle, centerZ] : rows) {
        // How far the normals of this row point out of the plate, and how far forwards.
        const float outwards = std::sin(normalAngle), forwards = std::cos(normalAngle);
        // The inset is 0 in the middle rows, where the plate is widest.
        const float inset = edgeRadius * (1 - outwards);
        for (size_t i = 0; i <= count; ++i) {
            const QVector2D normal = normals[i % count];
            const QVector2D position = outline[i % count] - normal * inset;
            mesh.Add(
                QVector3D(position, centerZ + edgeRadius * forwards), QVector3D(normal * outwards, forwards));
        }
    }
    mesh.AddGrid(first, uint32_t(rows.size()), uint32_t(count + 1), Mesh::RowDirection::RightSeenFromOutside);
}

}  // namespace

void AddPlate(Mesh& mesh, const std::vector<QVector2D>& outline, float thickness, float edgeRadius) {
    if (outline.size() < 3) return;
    edgeRadius = std::min(edgeRadius, thickness / 2);
    const std::vector<QVector2D> normals = NormalsOf(outline);
    AddPlateEdge(mesh, outline, normals, thickness, edgeRadius);

    const std::vector<Triangle> triangles = Triangulate(outline);
    for (const float zSign : {1.f, -1.f}) {  // the front and the back
        const auto first = uint32_t(mesh.VertexCount());
        for (size_t i = 0; i < outline.size(); ++i) {
            const QVector2D position = outline[i] - normals[i] * edgeRadius;
            mesh.Add(QVector3D(position, zSign * thickness / 2), {0, 0, zSign});
        }
        for (const auto& [a, b, c] : triangles) {
            const bool isFront = zSign > 0;
            if (isFront)
                mesh.AddTriangle(first + a, first + b, first + c);
            else
                mesh.AddTriangle(first + a, first + c, first + b);  // reversed, to face backwards
        }
    }
}

// --- tubes

namespace {

struct TubeRing {
    QVector3D center;
    QVector3D along;  // the direction of the tube
    float radius;
    // The angle of the normals: 0 faces away from the tube, -Pi / 2 to its start, and Pi / 2 to its end.
    float normalAngle;
};

// Returns the radius at a position from 0, the start of the tube, to 1, its end.
float RadiusAt(float position, const std::vector<float>& radii) {
    const size_t lastIndex = radii.size() - 1;
    const float positionInRadii = position * float(lastIndex);
    const size_t index = std::min(size_t(positionInRadii), lastIndex),
                 nextIndex = std::min(index + 1, lastIndex);
    return radii[index] + (radii[nextIndex] - radii[index]) * (positionInRadii - float(index));
}

// Returns a ring of the half ball that closes a tube. `end` is the first or the last ring of the tube. The
// latitude is 0 where the half ball meets the tube. At the tip, it is -Pi / 2 for the start of the tube, and
// Pi / 2 for its end.
TubeRing RingOfHalfBall(const TubeRing& end, float latitude) {
    // At the tip of the half ball, the rounded cosine is slightly below 0. With a radius of exactly 0, the
    // vertices of that ring lie at the same place, and AddGrid adds no triangles between them.
    const float relativeRadius = std::max(std::cos(latitude), 0.f);
    return {.center = end.center + end.along * end.radius * std::sin(latitude),
        .along = end.along,
        .radius = end.radius * relativeRadius,
        .normalAngle = latitude};
}

// Returns the rings of vertices that a tube consists of. Half a ball closes each end.
std::vector<TubeRing> RingsOf(const std::vector<QVector3D>& path, const std::vector<float>& radii) {
    constexpr float awayFromPath = 0;
    const size_t last = path.size() - 1;
    std::vector<TubeRing> ringsAlongPath;
    for (size_t i = 0; i <= last; ++i) {
        const QVector3D previous = path[i == 0 ? 0 : i - 1], next = path[std::min(i + 1, last)];
        ringsAlongPath.push_back({.center = path[i],
            .along = (next - previous).normalized(),
            .radius = RadiusAt(float(i) / float(last), radii),
            .normalAngle = awayFromPath});
    }

    std::vector<TubeRing> rings;
    for (const float latitude : {-Pi / 2, -Pi / 3, -Pi / 6})
        rings.push_back(RingOfHalfBall(ringsAlongPath.front(), latitude));
    rings.insert(rings.end(), ringsAlongPath.begin(), ringsAlongPath.end());
    for (const float latitude : {Pi / 6, Pi / 3, Pi / 2})
        rings.push_back(RingOfHalfBall(ringsAlongPath.back(), latitude));
    return rings;
}

}  // namespace

void AddTube(Mesh& mesh, const std::vector<QVector3D>& path, const std::vector<float>& radii) {
    if (path.size() < 2 || radii.empty()) return;
    const std::vector<TubeRing> rings = RingsOf(path, radii);
    const int segments = 4 * SegmentsPerQuarter(mesh, *std::ranges::max_element(radii));

    // The first axis of the plane in which a ring lies. It leads from the centre to the first vertex.
    QVector3D firstAxis = QVector3D::crossProduct(rings.front().along, {0, 0, 1});
    if (firstAxis.lengthSquared() < 1e-4f) firstAxis = {1, 0, 0};  // the tube leads along z
    const auto first = uint32_t(mesh.VertexCount());
    for (const TubeRing& ring : rings) {
        // The tube may have changed its direction, so the axis is made perpendicular to it again. The axis
        // changes as little as possible from ring to ring, so that the surface doesn't twist.
        firstAxis = (firstAxis - ring.along * QVector3D::dotProduct(firstAxis, ring.along)).normalized();
        const QVector3D secondAxis = QVector3D::crossProduct(ring.along, firstAxis);
        for (int segment = 0; segment <= segments; ++segment) {
            const float angle = 2 * Pi * float(segment) / float(segments);
            const QVector3D outwards = firstAxis * std::cos(angle) + secondAxis * std::sin(angle);
            mesh.Add(ring.center + outwards * ring.radius,
                outwards * std::cos(ring.normalAngle) + ring.along * std::sin(ring.normalAngle));
        }
    }
    mesh.AddGrid(
        first, uint32_t(rings.size()), uint32_t(segments + 1), Mesh::RowDirection::LeftSeenFromOutside);
}

// --- smooth curves

std::vector<QVector2D> SmoothPath(const std::vector<QVector2D>& points, int pointsPerSection) {
    return Smooth(points, pointsPerSection, Curve::Open);
}
std::vector<QVector3D> SmoothPath(const std::vector<QVector3D>& points, int pointsPerSection) {
    return Smooth(points, pointsPerSection, Curve::Open);
}
std::vector<QVector2D> SmoothOutline(const std::vector<QVector2D>& points, int pointsPerSection) {
    return Smooth(points, pointsPerSection, Curve::Closed);
}

}  // namespace Orvanta::Forms
