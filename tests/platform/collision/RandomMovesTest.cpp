/*
 * Drives a runner through random levels and checks after each tick that it overlaps no solid and
 * wasn't displaced farther than its request allows. The test builds one level per seed; for each
 * start, StartSomewhere must find a free place before Tick is called. Tick leaves the requested
 * and the actual displacement in two public fields, which the assertions compare. The draws come
 * from one seeded generator, so the seed, start and tick of a failure are enough to find it again.
 */
#include <gtest/gtest.h>

#include <random>

#include "TestLevel.h"
#include "collision/Queries.h"

namespace Orvanta {
namespace {

// Moves a runner at random (running, jumping, turning) through levels of random tiles and colliders.
class RandomMoves {
public:
    RandomMoves(uint32_t seed, float stepHeight) : _random(seed) {
        std::vector<std::string> rows(24, std::string(40, ' '));
        // One inner cell in five is filled on average. Four of the eight characters are '#', so
        // half of the filled cells are full tiles and the rest are split among the four ramps.
        for (std::string& row : rows)
            for (char& cell : row)
                if (Chance(5)) cell = "####/\\\"`"[_random() % 8];
        // The border is drawn after the random fill so that it has no gaps through which the
        // runner could leave the level.
        rows.front() = rows.back() = std::string(40, '#');
        for (std::string& row : rows) row.front() = row.back() = '#';
        _level.Build(rows);
        for (int i = 0; i < 12; ++i) {
            BoxCollider& box = _level.Add<BoxCollider>({Between(5, 35), Between(4, 20)});
            box.SetSize({Between(0.3f, 3), Between(0.3f, 1)});
            box.Object().SetRotation(Quaternion::About(Vector3::Forward(), Between(0, 360)));
            _level.Add<CircleCollider>({Between(5, 35), Between(4, 20)}).SetRadius(Between(0.2f, 1));
        }
        // This position is only a placeholder, inside the corner tile.
        _runner = &_level.AddRunner({});
        _runner->SetStepHeight(stepHeight);
    }

    // Puts the runner at a random place where it touches no solid.
    void StartSomewhere() {
        // Draws again until the place is free. The margin of 0.02 leaves a small gap around the
        // runner, so that no run starts in contact.
        do _runner->Object().SetPosition({Between(2, 38), Between(2, 20)});
        while (IsInsideASolid(0.02f));
        _velocity = {};
    }

    void Tick() {
        if (Chance(40)) _velocity.x = Between(-30, 30);
        if (Chance(40)) _velocity.y = Between(0, 25);
        // Gravity adds 20/60 per tick. The cap of 30 limits a fall to half a unit per tick.
        _velocity.y = std::max(_velocity.y - 20.f / 60, -30.f);
        // On the ground the runner is pushed down as fast as it runs, so that it can follow ramps
        // downwards: a speed of 12 requests (0.2, -0.2). Standing still requests nothing, and no
        // falling speed builds up.
        if (_runner->IsGrounded() && _velocity.y < 0) _velocity.y = -std::abs(_velocity.x);
        const Vector3 start = _runner->Object().Position();
        requested = _velocity * (1.f / 60);
        const CollisionFlags flags = _runner->Move(requested);
        moved = _runner->Object().Position() - start;
        // Without this the runner would keep pressing against the ceiling until gravity had used
        // up its upward speed.
        if (flags & CollisionFlags::Above && _velocity.y > 0) _velocity.y = 0;
    }

    // Rebuilds the runner's outline from two circles and a box between them. The circle centres
    // are one radius from each end: 0.35 and 1.6 - 0.35 = 1.25. These heights must match the size
    // set in TestLevel::AddRunner.
    bool IsInsideASolid(float margin = 0) {
        const Vector3 feet = _runner->Object().Position();
        const float radius = _runner->Radius() + margin;
        return CheckCircle(feet + Vector3(0, 0.35f), radius, "Ground") ||
               CheckCircle(feet + Vector3(0, 1.25f), radius, "Ground") ||
               CheckBox(feet + Vector3(0, 0.8f), {radius, 0.45f}, "Ground");
    }

    // Distances per tick, not speeds per second.
    Vector3 requested, moved;

private:
    bool Chance(uint32_t oneIn) { return _random() % oneIn == 0; }
    float Between(float min, float max) { return min + (max - min) * float(_random() % 10000) / 10000; }

    std::mt19937 _random;
    TestLevel _level;
    CapsuleMover* _runner;
    Vector3 _velocity;
};

TEST(CapsuleMover, NeverEndsInsideASolidOrMovesFartherThanRequested) {
    for (uint32_t seed = 1; seed <= 12; ++seed) {
        // Odd seeds run without climbing steps, even seeds with it; the limits below widen
        // accordingly.
        const float stepHeight = seed % 2 ? 0 : 0.35f, maxClimb = seed % 2 ? 0 : 0.11f;
        RandomMoves moves(seed, stepHeight);
        for (int start = 0; start < 10; ++start) {
            moves.StartSomewhere();
            for (int tick = 0; tick < 300; ++tick) {
                moves.Tick();
                ASSERT_FALSE(moves.IsInsideASolid())
                    << "seed " << seed << ", start " << start << ", tick " << tick;
                // On slopes of up to 50 degrees the runner keeps its horizontal speed, so it covers a longer
                // distance.
                const float horizontal = std::abs(moves.requested.x), slopeFactor = 1.56f;
                ASSERT_LE(std::abs(moves.moved.x), moves.requested.Length() + maxClimb + 1e-4f)
                    << "seed " << seed;
                // The factor is just above 1 / cos 50° = 1.5557. A horizontal request of 0.3 may
                // thus cover 0.468 along a slope, before the step height and tolerance are added.
                ASSERT_LE(moves.moved.Length(),
                    std::max(moves.requested.Length(), horizontal * slopeFactor) + stepHeight + 0.011f)
                    << "seed " << seed << ", start " << start << ", tick " << tick;
            }
        }
    }
}

}  // namespace
}  // namespace Orvanta
