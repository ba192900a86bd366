/*
 * Compares the grid's search along a path with a plain loop over its entries. The grid is filled
 * with random boxes, some of which are then changed or removed, and 400 random casts follow. The
 * grid may visit colliders that aren't hit, but it must not miss one that is.
 */
#include "collision/geometry/Grid.h"

#include <gtest/gtest.h>

#include <random>
#include <set>

#include "collision/geometry/Obstacle.h"

namespace Orvanta::Geometry {
namespace {

class Grids : public testing::Test {
protected:
    double Between(double min, double max) {
        return min + (max - min) * double(random()) / double(std::mt19937::max());
    }
    Point RandomPoint() { return {Between(-700, 700), Between(-200, 200)}; }
    // The grid never dereferences its colliders, so any address will do.
    Grid::Entry RandomEntry(size_t number) {
        Grid::Entry entry;
        // Adding 1 keeps the address of entry 0 from being null, because the exhaustive search
        // skips entries without a collider.
        entry.collider = reinterpret_cast<Collider*>(number + 1);
        entry.layer = number % 2;
        const double size = number % 50 == 0 ? 300 : 3;
        entry.shape = Shape::Box(RandomPoint(), {Between(0, size), Between(0, size)});
        return entry;
    }

    std::mt19937 random{1};
};

// The grid's cells repeat. The shapes are spread over several repetitions, some are taller than one, and some
// move.
TEST_F(Grids, FindAllCollidersThatAnExhaustiveSearchFinds) {
    Grid grid;
    std::vector<uint32_t> ids;
    for (size_t i = 0; i < 2000; ++i) ids.push_back(grid.Add(RandomEntry(i)));
    // The same number gives the same collider and layer again, so only the shape changes.
    for (size_t i = 0; i < 2000; i += 3) grid.Change(ids[i], RandomEntry(i));
    for (size_t i = 0; i < 2000; i += 7) grid.Remove(ids[i]);

    const LayerMask layer1 = [] {
        LayerMask mask;
        // Bit 1 selects layer 1, which is the layer of the odd entries.
        mask.Bits = 2;
        return mask;
    }();
    size_t hitCount = 0;
    for (int i = 0; i < 400; ++i) {
        // The remainders mix in special cases: boxes instead of points, exactly horizontal or
        // downward casts, and a practically endless length. Cast 0 combines a box, the downward
        // direction and the endless length.
        const Shape start = Shape::Box(RandomPoint(), i % 3 ? Point{} : Point{Between(0, 4), Between(0, 4)});
        const double angle = i % 5 ? Between(0, 6.3) : 0, length = i % 7 ? Between(0, 900) : 1e300;
        const Point direction = i % 11 ? Point{std::cos(angle), std::sin(angle)} : Point{0, -1};

        std::set<Collider*> found, expected;
        grid.VisitAlong(start.coreBounds, direction, length, layer1, [&](const Grid::Entry& entry) {
            EXPECT_TRUE(found.insert(entry.collider).second) << "a collider must be visited only once";
            return length;
        });
        for (const Grid::Entry& entry : grid.All())
            if (entry.collider && entry.layer == 1 &&
                Obstacle(entry.shape, start).FindImpact({}, direction, 0, length))
                expected.insert(entry.collider);
        hitCount += expected.size();
        // Both sets are sorted, as std::includes needs. Extra colliders in found are accepted.
        EXPECT_TRUE(std::includes(found.begin(), found.end(), expected.begin(), expected.end())) << i;
    }
    // Keeps the test from passing merely because the casts hit next to nothing.
    EXPECT_GT(hitCount, 500u);
}

}  // namespace
}  // namespace Orvanta::Geometry
