#include "network/NetworkTransform.h"

#include <gtest/gtest.h>

#include "support/TestSession.h"

namespace Orvanta {
namespace {

class Sprinter final : public NetworkTransform {
public:
    static constexpr float CellsATick = 12 / 60.f;

private:
    void Tick() override {
        if (HasStateAuthority()) Object().Translate({CellsATick, 0});
    }
};

void Begin(TestSession& session) {
    session.AddTemplate("Sprinter", [](GameObject& object) {
        object.Add<Sprinter>();
        GameObject::Create("InterpolationRoot", &object);
    });
    session.Join();
    session.OnHost([&] { session.Host().Spawn("Sprinter"); });
}

struct View {
    float LongestStep = 0;
    int Stops = 0;
    float TicksLate = 0;  // on average
};

// Measures how evenly a client sees another player's sprinter move, frame by frame.
View Watch(ConnectionQuality line) {
    TestSession session(1, line);
    Begin(session);
    session.RunTicks(120);
    constexpr int pictures = 60 * 60;
    View view;
    float before = 0;
    for (int picture = 0; picture <= pictures; ++picture) {
        session.RunTicks(1);
        const float now =
            session.OnClient(0, [] { return TestSession::Get<Sprinter>()->Drawn()->Position().x; });
        const float there =
            session.OnHost([] { return TestSession::Get<Sprinter>()->Object().Position().x; });
        if (picture > 0) {
            view.LongestStep = std::max(view.LongestStep, now - before);
            view.Stops += now - before < Sprinter::CellsATick / 2;
            view.TicksLate += (there - now) / Sprinter::CellsATick / pictures;
        }
        before = now;
    }
    return view;
}

TEST(NetworkTransform, MovesEvenlyOnABadConnection) {
    const View good = Watch({});
    EXPECT_LT(good.LongestStep, Sprinter::CellsATick * 1.05f);
    EXPECT_EQ(good.Stops, 0);
    EXPECT_LT(good.TicksLate, 2.5f);
    const View bad = Watch({.Delay = 0.1, .Jitter = 0.02, .Loss = 0.1});
    EXPECT_LT(bad.LongestStep, Sprinter::CellsATick * 1.1f);
    EXPECT_LT(bad.Stops, 20);  // in a minute; each lasts one frame
    EXPECT_LT(bad.TicksLate, 6 + 7);
}

// A teleported object must not be interpolated between its old and its new position.
TEST(NetworkTransform, DoesntInterpolateTeleports) {
    TestSession session(1);
    Begin(session);
    session.RunTicks(60);
    session.OnHost([] { TestSession::Get<Sprinter>()->Teleport({100, 0}); });
    for (int picture = 0; picture < 20; ++picture) {
        session.RunTicks(1);
        session.OnAll([&] {
            const float x = TestSession::Get<Sprinter>()->Drawn()->Position().x;
            EXPECT_TRUE(x < 20 || x >= 100) << x;
        });
    }
    session.OnClient(0, [] { EXPECT_GT(TestSession::Get<Sprinter>()->Drawn()->Position().x, 100); });
}

}  // namespace
}  // namespace Orvanta
