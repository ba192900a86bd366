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

// Returns points on a Catmull-Rom spline through the given points.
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
            // The spline leads from b to c. The points before and after them determine its direction there.
            const Point a = pointAt(i - 1), b = pointAt(i), c = pointAt(i + 1), d = pointAt(i + 2);
            smoothPoints.push_back(0.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t +
                                              (3 * b - a - 3 * c + d) * t * t * t));
        }
    if (!isClosed) smoothPoints.push_back(points.back());
    return smoothPoints;
}

using Triangle = std::array<uint32_t, 3>;  // indices of points

// Divides a polygon into triangles by ear clipping: convex corners that contain no other point of the polygon
// are cut off one after the other. The corner with the shortest cut comes first, which avoids very narrow
// triangles.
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
        size_t bestEar = 0;
        float shortestCut = std::numeric_limits<float>::max();
        for (size_t i = 0; i < remaining.size(); ++i) {
            const Triangle corner = cornerAt(i);
            const float cut = (outline[corner[2]] - outline[corner[0]]).length();
            if (cut >= shortestCut || !isEar(corner)) continue;
            bestEar = i;
            shortestCut = cut;
        }
        triangles.push_back(cornerAt(bestEar));
        remaining.erase(remaining.begin() + std::ptrdiff_t(bestEar));
    }
    return triangles;
}

}  // namespace

// --- boxes and balls

namespace {

// A box with round edges is a ball that is cut into eight octants, which are then moved apart. The vertices
// form a grid: a row has one latitude of the ball, and a column one longitude. At each cut, the row or column
// exists twice, once for each side. The signs say in which direction a row or column is moved along each
// axis.
struct Row {
    float latitude, ySign;
};
struct Column {
    float longitude, xSign, zSign;
};

std::vector<Row> RowsOfRoundBox(int segmentsPerQuarter) {
    std::vector<Row> rows;
    for (const float ySign : {1.f, -1.f})
        for (int i = 0; i <= segmentsPerQuarter; ++i) {
            const float quarters = (ySign > 0 ? 0.f : 1.f) + float(i) / float(segmentsPerQuarter);
            rows.push_back({.latitude = Pi / 2 - Pi / 2 * quarters, .ySign = ySign});
        }
    return rows;
}

std::vector<Column> ColumnsOfRoundBox(int segmentsPerQuarter) {
    std::vector<Column> columns;
    for (int quarter = 0; quarter < 4; ++quarter)  // from the right over the back, the left and the front
        for (int i = 0; i <= segmentsPerQuarter; ++i) {
            const float longitude = -Pi / 2 * (float(quarter) + float(i) / float(segmentsPerQuarter));
            const bool isRight = quarter == 0 || quarter == 3, isBehind = quarter < 2;
            columns.push_back(
                {.longitude = longitude, .xSign = isRight ? 1.f : -1.f, .zSign = isBehind ? -1.f : 1.f});
        }
    columns.push_back(columns.front());  // closes the surface
    return columns;
}

}  // namespace

void AddRoundBox(Mesh& mesh, QVector3D size, float round) {
    const QVector3D half = size / 2;
    round = std::clamp(round, 0.f, std::min({half.x(), half.y(), half.z()}));
    const QVector3D octantCenter = half - QVector3D(round, round, round);
    const int segments = round > 0 ? SegmentsPerQuarter(mesh, round) : 1;

    const std::vector<Row> rows = RowsOfRoundBox(segments);
    const std::vector<Column> columns = ColumnsOfRoundBox(segments);

    const auto first = uint32_t(mesh.VertexCount());
    for (const auto& [latitude, ySign] : rows)
        for (const auto& [longitude, xSign, zSign] : columns) {
            const QVector3D normal(std::cos(latitude) * std::cos(longitude), std::sin(latitude),
                std::cos(latitude) * std::sin(longitude));
            mesh.Add(octantCenter * QVector3D(xSign, ySign, zSign) + normal * round, normal);
        }
    const auto columnCount = uint32_t(columns.size()), rowCount = uint32_t(rows.size());
    mesh.AddGrid(first, rowCount, columnCount, Mesh::RowDirection::Clockwise);

    // The grid leaves the flat top and bottom of the box open. Their corners are the first vertices of the
    // four quarters in the first row and in the last one.
    const uint32_t firstAtBottom = first + (rowCount - 1) * columnCount;
    const auto columnsPerQuarter = uint32_t(segments + 1);
    const auto top = [&](uint32_t quarter) { return first + quarter * columnsPerQuarter; };
    const auto bottom = [&](uint32_t quarter) { return firstAtBottom + quarter * columnsPerQuarter; };
    mesh.AddQuad(top(0), top(1), top(2), top(3));
    mesh.AddQuad(bottom(3), bottom(2), bottom(1), bottom(0));
}

void AddBall(Mesh& mesh, QVector3D size) {
    const size_t firstVertex = mesh.VertexCount(), firstIndex = mesh.IndexCount();
    const float longestSide = std::max({size.x(), size.y(), size.z()});
    AddRoundBox(mesh, {longestSide, longestSide, longestSide}, longestSide / 2);
    QMatrix4x4 squeeze;
    squeeze.scale(size / longestSide);
    mesh.Transform(firstVertex, firstIndex, squeeze);
}

// Builds the dome at a fixed size and with full detail, and then scales it. So a dome of any size is smooth,
// which matters because its outline is seen against the sky.
void AddDome(Mesh& mesh, QVector3D size) {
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
    stretch.scale(size / (2 * radius));
    mesh.Transform(firstVertex, firstIndex, stretch);
}

// --- surfaces of revolution

void AddSurfaceOfRevolution(Mesh& mesh, const std::vector<QVector2D>& profile) {
    if (profile.size() < 2) return;
    float maxRadius = 0;
    for (const QVector2D& point : profile) maxRadius = std::max(maxRadius, point.x());
    const int segments = 4 * SegmentsPerQuarter(mesh, maxRadius);

    const auto first = uint32_t(mesh.VertexCount());
    for (size_t i = 0; i < profile.size(); ++i) {
        const QVector2D previous = profile[i == 0 ? 0 : i - 1],
                        next = profile[std::min(i + 1, profile.size() - 1)];
        const QVector2D along = next - previous;
        const QVector2D normal = QVector2D(-along.y(), along.x()).normalized();  // away from the axis
        for (int segment = 0; segment <= segments; ++segment) {
            const float angle = 2 * Pi * float(segment) / float(segments);
            const QVector3D fromAxis(std::cos(angle), 0, std::sin(angle));
            mesh.Add(fromAxis * profile[i].x() + QVector3D(0, profile[i].y(), 0),
                fromAxis * normal.x() + QVector3D(0, normal.y(), 0));
        }
    }
    mesh.AddGrid(
        first, uint32_t(profile.size()), uint32_t(segments + 1), Mesh::RowDirection::CounterClockwise);
}

// --- plates

// Returns the direction out of the plate at each corner.
static std::vector<QVector2D> NormalsOf(const std::vector<QVector2D>& outline) {
    const size_t count = outline.size();
    std::vector<QVector2D> normals(count);
    for (size_t i = 0; i < count; ++i) {
        const QVector2D previous = outline[(i + count - 1) % count], next = outline[(i + 1) % count];
        const QVector2D along = (next - outline[i]).normalized() + (outline[i] - previous).normalized();
        normals[i] = QVector2D(along.y(), -along.x()).normalized();
    }
    return normals;
}

static void AddPlateEdge(Mesh& mesh, const std::vector<QVector2D>& outline,
    const std::vector<QVector2D>& normals, float thickness, float round) {
    // A row of vertices around the whole plate.
    struct EdgeRow {
        float angle;    // of its normals: 0 faces forwards, Pi / 2 away from the plate, and Pi backwards
        float centerZ;  // the z around which the edge is rounded
    };
    std::vector<EdgeRow> rows;  // from the front to the back
    const float frontCenter = thickness / 2 - round, backCenter = -frontCenter;
    constexpr float forwards = 0, outwards = Pi / 2;
    if (round > 0) {
        const int segments = std::max(2, SegmentsPerQuarter(mesh, round) / 2);
        const auto addRoundedEdge = [&](float startAngle, float centerZ) {
            for (int i = 0; i <= segments; ++i)
                rows.push_back(
                    {.angle = startAngle + Pi / 2 * float(i) / float(segments), .centerZ = centerZ});
        };
        addRoundedEdge(forwards, frontCenter);
        addRoundedEdge(outwards, backCenter);
    } else {
        rows = {{.angle = outwards, .centerZ = frontCenter}, {.angle = outwards, .centerZ = backCenter}};
    }

    const size_t count = outline.size();
    const auto first = uint32_t(mesh.VertexCount());
    for (const auto& [angle, centerZ] : rows)
        for (size_t i = 0; i <= count; ++i) {
            const QVector2D normal = normals[i % count];
            const QVector2D position = outline[i % count] + normal * (round * (std::sin(angle) - 1));
            mesh.Add(QVector3D(position, centerZ + round * std::cos(angle)),
                QVector3D(normal * std::sin(angle), std::cos(angle)));
        }
    mesh.AddGrid(first, uint32_t(rows.size()), uint32_t(count + 1), Mesh::RowDirection::Clockwise);
}

void AddPlate(Mesh& mesh, const std::vector<QVector2D>& outline, float thickness, float round) {
    if (outline.size() < 3) return;
    round = std::min(round, thickness / 2);
    const std::vector<QVector2D> normals = NormalsOf(outline);
    AddPlateEdge(mesh, outline, normals, thickness, round);

    const std::vector<Triangle> triangles = Triangulate(outline);
    for (const float zSign : {1.f, -1.f}) {  // the front and the back
        const auto first = uint32_t(mesh.VertexCount());
        for (size_t i = 0; i < outline.size(); ++i) {
            const QVector2D position = outline[i] - normals[i] * round;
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
    float lean;  // of the normals: from -1, to the start of the tube, to 1, to its end
};

// Returns the rings of vertices that a tube consists of. Half a ball closes each end.
std::vector<TubeRing> RingsOf(const std::vector<QVector3D>& path, const std::vector<float>& radii) {
    const size_t last = path.size() - 1;
    const auto radiusAt = [&](size_t i) {
        const float positionInRadii = float(i) / float(last) * float(radii.size() - 1);
        const auto index = std::min(size_t(positionInRadii), radii.size() - 1);
        const float nextRadius = radii[std::min(index + 1, radii.size() - 1)];
        return radii[index] + (nextRadius - radii[index]) * (positionInRadii - float(index));
    };
    const auto directionAt = [&](size_t i) {
        return (path[std::min(i + 1, last)] - path[i == 0 ? 0 : i - 1]).normalized();
    };
    std::vector<TubeRing> rings;
    // Adds a ring of the half ball at path[end]. On a ball, the lean of a ring is also its distance from the
    // centre, relative to the radius of the ball.
    const auto addBallRing = [&](size_t end, float relativeRadius, float lean) {
        rings.push_back({.center = path[end] + directionAt(end) * radiusAt(end) * lean,
            .along = directionAt(end),
            .radius = radiusAt(end) * relativeRadius,
            .lean = lean});
    };
    constexpr int segments = 3;  // of a half ball, from its tip to the tube
    const auto angleAt = [](int segment) { return Pi / 2 * float(segment) / float(segments); };

    for (int i = 0; i < segments; ++i) addBallRing(0, std::sin(angleAt(i)), -std::cos(angleAt(i)));
    for (size_t i = 0; i <= last; ++i)
        rings.push_back({.center = path[i], .along = directionAt(i), .radius = radiusAt(i), .lean = 0});
    for (int i = 1; i <= segments; ++i) addBallRing(last, std::cos(angleAt(i)), std::sin(angleAt(i)));
    return rings;
}

}  // namespace

void AddTube(Mesh& mesh, const std::vector<QVector3D>& path, const std::vector<float>& radii) {
    if (path.size() < 2 || radii.empty()) return;
    const std::vector<TubeRing> rings = RingsOf(path, radii);
    const int segments = 4 * SegmentsPerQuarter(mesh, radii.front());

    QVector3D side = QVector3D::crossProduct(rings.front().along, {0, 0, 1});
    if (side.lengthSquared() < 1e-4f) side = {1, 0, 0};  // the tube leads along z
    const auto first = uint32_t(mesh.VertexCount());
    for (const TubeRing& ring : rings) {
        // Each ring continues the direction of the previous one, so that the surface doesn't twist.
        side = (side - ring.along * QVector3D::dotProduct(side, ring.along)).normalized();
        const QVector3D otherSide = QVector3D::crossProduct(ring.along, side);
        for (int segment = 0; segment <= segments; ++segment) {
            const float angle = 2 * Pi * float(segment) / float(segments);
            const QVector3D outwards = side * std::cos(angle) + otherSide * std::sin(angle);
            const QVector3D normal = outwards * std::sqrt(1 - ring.lean * ring.lean) + ring.along * ring.lean;
            mesh.Add(ring.center + outwards * ring.radius, normal);
        }
    }
    mesh.AddGrid(first, uint32_t(rings.size()), uint32_t(segments + 1), Mesh::RowDirection::CounterClockwise);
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
