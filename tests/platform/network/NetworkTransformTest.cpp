/*
 * Measures how a client draws an object that the host moves at a constant speed. The sprinter
 * moves only where it has state authority, so what the client draws comes from received states.
 * One test compares the drawn steps with the true speed on good and bad connections; the other
 * makes sure that a teleport is drawn as a jump.
 */
#include "network/NetworkTransform.h"

#include <gtest/gtest.h>

#include "support/TestSession.h"

namespace Orvanta {
namespace {

class Sprinter final : public NetworkTransform {
public:
    // 12 cells a second at 60 ticks a second, which is 0.2 cells a tick.
    static constexpr float CellsPerTick = 12 / 60.f;

private:
    void Tick() override {
        if (HasStateAuthority()) Object().Translate({CellsPerTick, 0});
    }
};

void JoinAndSpawnSprinter(TestSession& session) {
    session.AddTemplate("Sprinter", [](GameObject& object) {
        object.Add<Sprinter>();
        GameObject::Create("InterpolationRoot", &object);
    });
    session.Join();
    session.OnHost([&] { session.Host().Spawn("Sprinter"); });
}

struct Smoothness {
    float LongestStep = 0;
    int Stops = 0;
    float DelayInTicks = 0;  // on average
};

// Measures how evenly a client sees another player's sprinter move, frame by frame.
Smoothness MeasureSmoothness(ConnectionQuality quality) {
    TestSession session(1, quality);
    JoinAndSpawnSprinter(session);
    // Two seconds for the client to settle, so that the start doesn't count.
    session.RunTicks(120);
    constexpr int frameCount = 60 * 60;
    Smoothness result;
    float previousX = 0;
    // Runs once more than `frameCount`, because the first frame only provides `previousX`. That
    // leaves 3600 steps, a minute.
    for (int frame = 0; frame <= frameCount; ++frame) {
        session.RunTicks(1);
        const float x =
            session.OnClient(0, [] { return TestSession::Get<Sprinter>()->DrawnObject()->Position().x; });
        const float xOnHost =
            session.OnHost([] { return TestSession::Get<Sprinter>()->Object().Position().x; });
        if (frame > 0) {
            result.LongestStep = std::max(result.LongestStep, x - previousX);
            // Adds 1 if the object moved less than 0.1 cells, half of its usual step; moving
            // backwards counts too.
            result.Stops += x - previousX < Sprinter::CellsPerTick / 2;
            // Turns cells into ticks and sums up an average: a client that is always 1 cell behind
            // gets 5 ticks.
            result.DelayInTicks += (xOnHost - x) / Sprinter::CellsPerTick / frameCount;
        }
        previousX = x;
    }
    return result;
}

TEST(NetworkTransform, MovesEvenlyOnABadConnection) {
    const Smoothness good = MeasureSmoothness({});
    EXPECT_LT(good.LongestStep, Sprinter::CellsPerTick * 1.05f);
    EXPECT_EQ(good.Stops, 0);
    EXPECT_LT(good.DelayInTicks, 2.5f);
    const Smoothness bad = MeasureSmoothness({.Delay = 0.1, .Jitter = 0.02, .Loss = 0.1});
    EXPECT_LT(bad.LongestStep, Sprinter::CellsPerTick * 1.1f);
    EXPECT_LT(bad.Stops, 20);  // in a minute; each lasts one frame
    // The delay of 0.1 seconds is 6 ticks. The client may add less than 7 of its own.
    constexpr int connectionDelay = 6;
    EXPECT_LT(bad.DelayInTicks, connectionDelay + 7);
}

// A teleported object must not be interpolated between its old and its new position.
TEST(NetworkTransform, DoesntInterpolateTeleports) {
    TestSession session(1);
    JoinAndSpawnSprinter(session);
    session.RunTicks(60);
    session.OnHost([] { TestSession::Get<Sprinter>()->Teleport({100, 0}); });
    for (int frame = 0; frame < 20; ++frame) {
        session.RunTicks(1);
        session.OnAll([&] {
            const float x = TestSession::Get<Sprinter>()->DrawnObject()->Position().x;
            // The sprinter is near 12 cells when it is teleported, and 20 more ticks would bring
            // it only to about 16. A position from 20 to 100 can thus only come from
            // interpolation.
            EXPECT_TRUE(x < 20 || x >= 100) << x;
        });
    }
    session.OnClient(0, [] { EXPECT_GT(TestSession::Get<Sprinter>()->DrawnObject()->Position().x, 100); });
}

}  // namespace
}  // namespace Orvanta
