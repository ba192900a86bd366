#include "stage/mesh/Forms.h"

#include <algorithm>
#include <array>
#include <limits>
#include <numbers>
#include <numeric>

namespace Orvanta::Forms {

namespace {

constexpr float Pi = std::numbers::pi_v<float>;

// Returns into how many segments a quarter of a circle is divided. A larger one gets more, so that it looks
// as smooth as a small one.
int StepsOfQuarter(const Mesh& mesh, float radius) {
    return std::max(2, int(std::lround(std::min(std::sqrt(radius) * 0.85f, 8.f) * mesh.Detail)));
}

template <class Point>
std::vector<Point> SmoothPoints(const std::vector<Point>& points, bool closed, int steps) {
    const int count = int(points.size());
    if (count < 3) return points;
    const auto at = [&](int i) {
        return points[size_t(closed ? (i + count) % count : std::clamp(i, 0, count - 1))];
    };
    std::vector<Point> smooth;
    for (int i = 0; i < (closed ? count : count - 1); ++i)
        for (int step = 0; step < steps; ++step) {
            const float t = float(step) / float(steps);
            const Point a = at(i - 1), b = at(i), c = at(i + 1), d = at(i + 2);
            smooth.push_back(0.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t +
                                        (3 * b - a - 3 * c + d) * t * t * t));
        }
    if (!closed) smooth.push_back(points.back());
    return smooth;
}

using Triangle = std::array<uint32_t, 3>;

// Divides a polygon into triangles by ear clipping: it cuts off convex corners that contain no other point of
// the polygon. The shortest cut comes first, which avoids very narrow triangles.
std::vector<Triangle> Fill(const std::vector<QVector2D>& outline) {
    const auto isLeft = [&](uint32_t from, uint32_t to, uint32_t point) {
        const QVector2D way = outline[to] - outline[from], there = outline[point] - outline[from];
        return way.x() * there.y() - way.y() * there.x() > 0;
    };
    std::vector<uint32_t> left(outline.size());
    std::iota(left.begin(), left.end(), 0);
    std::vector<Triangle> all;
    while (left.size() > 2) {
        const size_t count = left.size();
        size_t ear = 0;
        float shortest = std::numeric_limits<float>::max();
        for (size_t i = 0; i < count; ++i) {
            const uint32_t a = left[(i + count - 1) % count], b = left[i], c = left[(i + 1) % count];
            const float cut = (outline[c] - outline[a]).length();
            const auto isInside = [&](uint32_t point) {
                return isLeft(a, b, point) && isLeft(b, c, point) && isLeft(c, a, point);
            };
            if (cut < shortest && isLeft(a, b, c) && std::ranges::none_of(left, isInside))
                ear = i, shortest = cut;
        }
        all.push_back({left[(ear + count - 1) % count], left[ear], left[(ear + 1) % count]});
        left.erase(left.begin() + std::ptrdiff_t(ear));
    }
    return all;
}

}  // namespace

void AddRoundBox(Mesh& mesh, QVector3D size, float round) {
    const QVector3D half = size / 2;
    round = std::clamp(round, 0.f, std::min({half.x(), half.y(), half.z()}));
    const QVector3D inner = half - QVector3D(round, round, round);
    const int steps = round > 0 ? StepsOfQuarter(mesh, round) : 1;

    // The box is a ball whose eight octants are moved apart. At each seam, two rows or columns of vertices
    // have the same normals.
    struct Cut {
        float angle, side;
    };
    std::vector<Cut> rows, columns;
    for (int side = 0; side < 2; ++side)
        for (int i = 0; i <= steps; ++i)
            rows.push_back({Pi / 2 - Pi / 2 * (float(side) + float(i) / float(steps)), side ? -1.f : 1.f});
    for (int quarter = 0; quarter < 4; ++quarter)
        for (int i = 0; i <= steps; ++i)
            columns.push_back({-Pi / 2 * (float(quarter) + float(i) / float(steps)), float(quarter)});
    columns.push_back(columns.front());

    const auto first = uint32_t(mesh.VertexCount());
    for (const Cut& row : rows)
        for (const Cut& column : columns) {
            const QVector3D normal(std::cos(row.angle) * std::cos(column.angle), std::sin(row.angle),
                std::cos(row.angle) * std::sin(column.angle));
            const int quarter = int(column.side);
            const QVector3D corner(quarter == 0 || quarter == 3 ? inner.x() : -inner.x(),
                inner.y() * row.side, quarter < 2 ? -inner.z() : inner.z());
            mesh.Add(corner + normal * round, normal);
        }
    const auto width = uint32_t(columns.size()), height = uint32_t(rows.size());
    mesh.AddGrid(first, height, width, Mesh::Around::Clockwise);
    const auto quarter = uint32_t(steps + 1);
    mesh.AddQuad(first, first + quarter, first + 2 * quarter, first + 3 * quarter);
    const uint32_t last = first + (height - 1) * width;
    mesh.AddQuad(last + 3 * quarter, last + 2 * quarter, last + quarter, last);
}

void AddBall(Mesh& mesh, QVector3D size) {
    const size_t firstVertex = mesh.VertexCount(), firstIndex = mesh.IndexCount();
    const float longest = std::max({size.x(), size.y(), size.z()});
    AddRoundBox(mesh, {longest, longest, longest}, longest / 2);
    QMatrix4x4 squeeze;
    squeeze.scale(size / longest);
    mesh.Transform(firstVertex, firstIndex, squeeze);
}

void AddDome(Mesh& mesh, QVector3D size) {
    constexpr float radius = 100;
    constexpr int steps = 14;  // its outline is seen against the sky
    std::vector<QVector2D> profile;
    for (int i = 0; i <= steps; ++i) {
        const float angle = Pi / 2 * float(i) / steps;
        profile.emplace_back(radius * std::sin(angle), radius * std::cos(angle));
    }
    const size_t firstVertex = mesh.VertexCount(), firstIndex = mesh.IndexCount();
    const float detail = std::exchange(mesh.Detail, 1);
    AddTurned(mesh, profile);
    mesh.Detail = detail;
    QMatrix4x4 stretch;
    stretch.scale(size / (2 * radius));
    mesh.Transform(firstVertex, firstIndex, stretch);
}

void AddTurned(Mesh& mesh, const std::vector<QVector2D>& profile) {
    if (profile.size() < 2) return;
    float widest = 0;
    for (const QVector2D& point : profile) widest = std::max(widest, point.x());
    const int around = 4 * StepsOfQuarter(mesh, widest);

    const auto first = uint32_t(mesh.VertexCount());
    for (size_t i = 0; i < profile.size(); ++i) {
        const QVector2D along = profile[std::min(i + 1, profile.size() - 1)] - profile[i == 0 ? 0 : i - 1];
        const QVector2D out = QVector2D(-along.y(), along.x()).normalized();
        for (int step = 0; step <= around; ++step) {
            const float angle = 2 * Pi * float(step) / float(around);
            const QVector3D direction(std::cos(angle), 0, std::sin(angle));
            mesh.Add(direction * profile[i].x() + QVector3D(0, profile[i].y(), 0),
                direction * out.x() + QVector3D(0, out.y(), 0));
        }
    }
    mesh.AddGrid(first, uint32_t(profile.size()), uint32_t(around + 1), Mesh::Around::CounterClockwise);
}

void AddPlate(Mesh& mesh, const std::vector<QVector2D>& outline, float thickness, float round) {
    const size_t count = outline.size();
    if (count < 3) return;
    std::vector<QVector2D> out(count);
    for (size_t i = 0; i < count; ++i) {
        const QVector2D along = (outline[(i + 1) % count] - outline[i]).normalized() +
                                (outline[i] - outline[(i + count - 1) % count]).normalized();
        out[i] = QVector2D(along.y(), -along.x()).normalized();
    }
    round = std::min(round, thickness / 2);
    const int steps = round > 0 ? std::max(2, StepsOfQuarter(mesh, round) / 2) : 0;

    // The cross-section of the edge, from the front to the back: the angle between the normal and the front,
    // and the z of the centre of the rounding.
    std::vector<std::pair<float, float>> ring;
    for (int i = 0; i <= steps; ++i)
        ring.emplace_back(steps ? Pi / 2 * float(i) / float(steps) : Pi / 2, thickness / 2 - round);
    for (int i = 0; i <= steps; ++i)
        ring.emplace_back(steps ? Pi / 2 + Pi / 2 * float(i) / float(steps) : Pi / 2, round - thickness / 2);

    const auto first = uint32_t(mesh.VertexCount());
    for (const auto& [angle, depth] : ring)
        for (size_t i = 0; i <= count; ++i) {
            const QVector2D side = out[i % count];
            const QVector2D place = outline[i % count] + side * (round * (std::sin(angle) - 1));
            mesh.Add({place.x(), place.y(), depth + round * std::cos(angle)},
                {side.x() * std::sin(angle), side.y() * std::sin(angle), std::cos(angle)});
        }
    mesh.AddGrid(first, uint32_t(ring.size()), uint32_t(count + 1), Mesh::Around::Clockwise);
    const std::vector<Triangle> faces = Fill(outline);
    for (const float face : {1.f, -1.f}) {
        const auto corner = uint32_t(mesh.VertexCount());
        for (size_t i = 0; i < count; ++i) {
            const QVector2D place = outline[i] - out[i] * round;
            mesh.Add({place.x(), place.y(), face * thickness / 2}, {0, 0, face});
        }
        for (const auto& [a, b, c] : faces)
            face > 0 ? mesh.AddTriangle(corner + a, corner + b, corner + c)
                     : mesh.AddTriangle(corner + a, corner + c, corner + b);
    }
}

void AddTube(Mesh& mesh, const std::vector<QVector3D>& path, const std::vector<float>& radii) {
    if (path.size() < 2 || radii.empty()) return;
    const auto radiusAt = [&](size_t i) {
        const float place = float(i) / float(path.size() - 1) * float(radii.size() - 1);
        const auto from = std::min(size_t(place), radii.size() - 1);
        const float to = radii[std::min(from + 1, radii.size() - 1)];
        return radii[from] + (to - radii[from]) * (place - float(from));
    };
    const int around = 4 * StepsOfQuarter(mesh, radii.front()), cap = 3;

    // Half a ball closes each end.
    struct Ring {
        QVector3D centre, along;
        float radius, lean;
    };
    std::vector<Ring> rings;
    for (int i = 0; i < cap; ++i) {
        const float angle = Pi / 2 * float(i) / float(cap);
        const QVector3D along = (path[1] - path[0]).normalized();
        rings.push_back({path[0] - along * radiusAt(0) * std::cos(angle), along,
            radiusAt(0) * std::sin(angle), -std::cos(angle)});
    }
    for (size_t i = 0; i < path.size(); ++i) {
        const QVector3D along =
            (path[std::min(i + 1, path.size() - 1)] - path[i == 0 ? 0 : i - 1]).normalized();
        rings.push_back({path[i], along, radiusAt(i), 0});
    }
    for (int i = 1; i <= cap; ++i) {
        const float angle = Pi / 2 * float(i) / float(cap);
        const Ring end = rings[cap + path.size() - 1];
        rings.push_back({end.centre + end.along * end.radius * std::sin(angle), end.along,
            end.radius * std::cos(angle), std::sin(angle)});
    }

    QVector3D side = QVector3D::crossProduct(rings.front().along, {0, 0, 1});
    if (side.lengthSquared() < 1e-4f) side = {1, 0, 0};
    const auto first = uint32_t(mesh.VertexCount());
    for (const Ring& ring : rings) {
        // Each ring continues the direction of the previous one, so that the surface doesn't twist.
        side = (side - ring.along * QVector3D::dotProduct(side, ring.along)).normalized();
        const QVector3D other = QVector3D::crossProduct(ring.along, side);
        for (int step = 0; step <= around; ++step) {
            const float angle = 2 * Pi * float(step) / float(around);
            const QVector3D out = side * std::cos(angle) + other * std::sin(angle);
            mesh.Add(ring.centre + out * ring.radius,
                out * std::sqrt(1 - ring.lean * ring.lean) + ring.along * ring.lean);
        }
    }
    mesh.AddGrid(first, uint32_t(rings.size()), uint32_t(around + 1), Mesh::Around::CounterClockwise);
}

std::vector<QVector2D> Smooth(const std::vector<QVector2D>& points, bool closed, int steps) {
    return SmoothPoints(points, closed, steps);
}
std::vector<QVector3D> Smooth(const std::vector<QVector3D>& points, bool closed, int steps) {
    return SmoothPoints(points, closed, steps);
}

}  // namespace Orvanta::Forms
