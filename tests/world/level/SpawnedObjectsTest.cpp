#include <gtest/gtest.h>

#include "data/effects/EffectData.h"
#include "effects/OVNetworkEffect.h"
#include "effects/SpawnEffect.h"
#include "level/older/LevelData.h"
#include "world/level/Course.h"

namespace Orvanta {
namespace {

// Spawns objects that maps can't contain in the way of a client's runner.
struct Way : Course {
    Way() : Course(UserLevelData(), 1) {}
    void Spawn(const std::string& name, Vector3 at, const Older::InteractionSave& save = {}) {
        const auto setUp = [&save](NetworkObject& object) { Older::SetUp(object.Object(), save); };
        _thing = On(0, [&] {
            return Session().Host().Spawn("templates/level/spawned/" + name, at, {}, {}, setUp)->Id();
        });
        Run(20);
    }
    GameObject& Model() { return *Session().Runner(1).Find(_thing)->Object().Find("Model"); }
    bool IsSeen() {
        return On(1, [&] { return Model().Active(); });
    }
    bool IsThere() {
        return On(1, [&] { return Session().Runner(1).Find(_thing) != nullptr; });
    }
    void RunThrough() {
        Hold(1);
        RunSeconds(1);
        Hold(0);
    }

private:
    NetworkId _thing;
};

TEST(SpawnedObjects, GiveOnceAndComeBack) {
    Way way;
    way.Spawn("item_box", {-2, 0.5f});
    way.RunThrough();
    EXPECT_TRUE(way.Hero().FullItem());
    EXPECT_FALSE(way.IsSeen());
    way.RunSeconds(3);
    EXPECT_TRUE(way.IsSeen());
    way.Put({-5, 0});
    way.RunThrough();
    EXPECT_TRUE(way.IsSeen()) << "he has one";
}

TEST(SpawnedObjects, OrbsOfCreaturesWaitForWhoeverNeedsThem) {
    Way way;
    way.On(0, [&] { SpawnEffect(DataManager::EffectData[400211], {.Place = Vector3{-2, 0.5f}}); });
    const auto isThere = [&] {
        return way.On(1, [] { return TestSession::Get<OVNetworkEffect>() != nullptr; });
    };
    way.RunThrough();
    EXPECT_TRUE(isThere());
    way.On(0, [&] { way.Hero().CurrentHp = 10; });
    way.Put({-5, 0});
    way.RunThrough();
    EXPECT_GT(way.Hero().CurrentHp, 10);
    EXPECT_FALSE(isThere());
}

TEST(SpawnedObjects, MakeStumble) {
    Way way;
    way.Spawn("block_obstacle", {-2, 0.5f});
    bool stumbles = false;
    way.Hold(1);
    for (int tick = 0; tick < 60; ++tick) way.Run(), stumbles |= way.Hero().HasStatusEffect(1001);
    EXPECT_TRUE(stumbles);
    EXPECT_FALSE(way.IsSeen());
}

TEST(SpawnedObjects, HurtTheFirstWhoTouchesThemAndAreGone) {
    Way way;
    way.Spawn("damage_on_touch", {-2, 0.5f});
    way.On(0, [&] { way.Hero().CurrentHp = 50; });
    way.RunThrough();
    EXPECT_LT(way.Hero().CurrentHp, 50);
    EXPECT_FALSE(way.IsThere());

    way.Spawn("damage_on_touch", {30, 0.5f});
    EXPECT_TRUE(way.IsThere());
    way.RunSeconds(21);
    EXPECT_FALSE(way.IsThere()) << "nobody came";
}

TEST(SpawnedObjects, SpeedUpOnlyTheFirst) {
    Way way;
    way.Spawn("buff_boost_area", {-2, 0.5f});
    const auto topSpeed = [&way] {
        way.Put({-5, 0});
        way.RunSeconds(8);  // earlier boosts have ended
        float fastest = 0;
        way.Hold(1);
        for (int tick = 0; tick < 90; ++tick) way.Run(), fastest = std::max(fastest, way.Hero().Velocity().x);
        way.Hold(0);
        return fastest;
    };
    const float first = topSpeed();
    EXPECT_GT(first, topSpeed() + 1);
}

TEST(SpawnedObjects, ArmARunnerUntilHeLands) {
    Way way;
    way.Spawn("timing_boost_area", {-2, 0.5f});
    way.RunThrough();
    EXPECT_TRUE(way.Hero().MovementStateChangedAction);
    EXPECT_FALSE(way.IsSeen()) << "it is gone while its obstacle is";
    way.RunSeconds(3);
    EXPECT_TRUE(way.IsSeen());
}

TEST(SpawnedObjects, CarryForSomeTime) {
    Way way;
    way.Spawn("timing_drop_block", {-5, 3.5f});
    way.Enter(GamePhase::Countdown);
    way.Enter(GamePhase::Running);
    way.Put({-5, 4.1f});
    way.RunSeconds(29);
    EXPECT_NEAR(way.Place().y, 4, 0.1f);
    way.RunSeconds(2);
    EXPECT_NEAR(way.Place().y, 0, 0.1f);
    EXPECT_FALSE(way.IsSeen());
}

TEST(SpawnedObjects, ShootTheWireOfWhoeverRunsTheirWay) {
    using enum Older::WirePointDirection;
    Older::WirePointSave toTheLeft, toTheRight;
    toTheRight.Direction = Right;
    const struct {
        const Older::WirePointSave& save;
        float direction;
        bool shoots;
    } cases[] = {
        {toTheRight, 1, true}, {toTheRight, -1, false}, {toTheLeft, 1, false}, {toTheLeft, -1, true}};
    for (const auto& [save, direction, shoots] : cases) {
        Way way;
        way.Spawn("wire_point", {0, 1}, save);
        EXPECT_EQ(way.On(1, [&] { return way.Model().LocalScale().x; }), save.Direction == Left ? -1 : 1);
        way.Put({-4 * direction, 0});
        way.Hold(direction);
        int shots = 0;
        bool was = false;
        for (int tick = 0; tick < 60; ++tick) {
            way.Run();
            const bool is = way.Hero().MovementState == MovementStates::ShootingWire;
            shots += is && !std::exchange(was, is);
            was = is;
        }
        EXPECT_EQ(shots, shoots) << direction;
    }
}

}  // namespace
}  // namespace Orvanta
