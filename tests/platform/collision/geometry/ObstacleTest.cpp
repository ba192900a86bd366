/*
 * Checks distances and impact times between random shapes against slower, independent
 * calculations. Distances are compared with a scan over many directions, which needs only how far
 * each shape reaches. Impacts are checked by sampling the gap along the path up to the reported
 * time, and once more at that time.
 */
#include "collision/geometry/Obstacle.h"

#include <gtest/gtest.h>

#include <numbers>
#include <random>

namespace Orvanta::Geometry {
namespace {

std::mt19937 random{1};

double Between(double min, double max) {
    return min + (max - min) * double(random()) / double(std::mt19937::max());
}

Shape RandomShape() {
    const Point centre{Between(-3, 3), Between(-3, 3)};
    const double angle = Between(0, 7), width = Between(0, 1.5), height = Between(0, 1.5);
    // The second axis is the first one turned by 90 degrees, so boxes keep right angles at any
    // rotation.
    const Point along{std::cos(angle), std::sin(angle)}, up{-along.y, along.x};
    switch (random() % 5) {
        case 0:
            return Shape::Circle(centre, width);
        case 1:
            return Shape::Box(centre, {width, height});
        case 2:
            return Shape::Box(centre, along * width, up * height);
        case 3:
            return Shape::Capsule(centre, along * width, height);
        default:
            return Shape::Triangle(centre, centre + along * width, centre + up * height);
    }
}

TEST(Boxes, SeenFromTheirEdgeAreLinesOfTheirFullLength) {
    constexpr Point centre, toSide{1, 1};
    // Both axes are parallel, so the box is flat. Its reach is the sum 1 + 2 = 3, also when the
    // second axis points the opposite way and a signed sum would give -1.
    for (const Point toNextSide : {Point{2, 2}, Point{-2, -2}})
        EXPECT_EQ(Shape::Box(centre, toSide, toNextSide).BoundingBox().max, (Point{3, 3}));
}

// Returns how far a shape extends in a direction.
double Reach(const Shape& shape, Point direction) {
    const auto& [min, max] = shape.coreBounds;
    double furthest = std::max(min.x * direction.x, max.x * direction.x) +
                      std::max(min.y * direction.y, max.y * direction.y);
    // Corners take precedence over the bounds, which would reach too far for a rotated shape.
    if (shape.cornerCount > 0) furthest = Dot(shape.corners[0], direction);
    for (int i = 1; i < shape.cornerCount; ++i)
        furthest = std::max(furthest, Dot(shape.corners[i], direction));
    // The radius rounds the core equally on all sides. This holds only for directions of length 1.
    return furthest + shape.radius;
}

// The distance between two convex shapes is the widest gap between their projections, over all directions.
double WidestGap(const Shape& a, const Shape& b) {
    double widest = -1e9;
    // The scan can miss the best direction by up to 0.0025 radians and then finds slightly too
    // little, hence the tolerance of 0.01 in the test.
    for (double angle = 0; angle < 2 * std::numbers::pi; angle += 0.005) {
        const Point direction{std::cos(angle), std::sin(angle)};
        // For circles of radius 1 at (0, 0) and (3, 0), the direction (1, 0) gives -1 - (-3 + 1) =
        // 1. Overlapping shapes give a negative result.
        widest = std::max(widest, -Reach(a, direction) - Reach(b, -direction));
    }
    return widest;
}

TEST(Obstacles, FindTheDistancesAndImpactsOfAllShapes) {
    for (int i = 0; i < 3000; ++i) {
        const Shape target = RandomShape(), mover = RandomShape();
        const Obstacle obstacle(target, mover);
        const Point moved{Between(-3, 3), Between(-3, 3)};
        const double gap = obstacle.GapAt(moved).distance;
        ASSERT_NEAR(gap, WidestGap(target, mover.Moved(moved)), 0.01) << i;

        // Up to the time of impact the gap must stay wider than the skin of 0.1.
        const Point path{Between(-6, 6), Between(-6, 6)};
        // Time is a fraction of the path, so 1 is its end.
        const Obstacle::Impact impact = obstacle.FindImpact(moved, path, 0.1, 1);
        // Pairs that start within the skin are checked for their distance only.
        if (gap < 0.1) continue;
        // Samples stop at the end of the path even if the time of impact lies beyond it.
        for (double time = 0; time < std::min(impact.time, 1.); time += 0.05)
            ASSERT_GT(obstacle.GapAt(moved + path * time).distance, 0.1 - 1e-6) << i;
        if (!impact) continue;
        ASSERT_NEAR(obstacle.GapAt(moved + path * impact.time).distance, 0.1, 1e-6) << i;
    }
}

}  // namespace
}  // namespace Orvanta::Geometry
