/*
 * Checks visuals, merged tiles and pooled effects without drawing anything. The fixture drives the
 * clock itself, so ages and life times depend only on the frame lengths that the tests pass to
 * RunFrame. The tests change objects and then read the results from the visuals, from the shared
 * list and tile version, or from the pool.
 */
#include <gtest/gtest.h>

#include "core/Clock.h"
#include "loop/Frame.h"
#include "objects/GameObject.h"
#include "show/InstancePool.h"
#include "show/LifeTime.h"
#include "show/TileVisual.h"
#include "show/Visual.h"

namespace Orvanta {
namespace {

class Visuals : public testing::Test {
protected:
    Visuals() { Time().Drive({}); }

    static Visual& CreateVisual(Vector3 position = {}) {
        Visual& visual = GameObject::Create("Thing").Add<Visual>();
        visual.Object().SetPosition(position);
        return visual;
    }

    // Must be declared before the scope that refers to it: members are built in this order and
    // destroyed in reverse, so the scope ends first.
    GameInstance instance;
    GameInstance::Scope scope{instance};
};

TEST_F(Visuals, AreListedWhileTheyAreActive) {
    Visual &first = CreateVisual(), &second = CreateVisual(), &third = CreateVisual();
    first.Object().SetActive(false);
    second.Object().DestroyNow();
    EXPECT_EQ(Visual::All(), std::vector<Visual*>{&third});
    first.Object().SetActive(true);
    EXPECT_EQ(Visual::All().size(), 2u);
}

TEST_F(Visuals, CountTheGameTimeSinceTheyWereActivated) {
    Visual& visual = CreateVisual();
    Time().Scale = 0.5f;
    RunFrame(1);
    // Age follows the scaled game time: one second at scale 0.5 gives 0.5.
    EXPECT_FLOAT_EQ(visual.Age(), 0.5f);
    visual.Object().SetActive(false);
    visual.Object().SetActive(true);
    EXPECT_FLOAT_EQ(visual.Age(), 0);
}

TEST_F(Visuals, HaveBoundsThatFollowTheirObject) {
    Visual& bridge = CreateVisual({10, 5, 0});
    bridge.SetBounds({{2, 0, 0}, {4, 1, 1}});
    bridge.Object().SetRotation(Quaternion::FromEuler({0, 0, 90}));
    bridge.Object().SetLocalScale({2, 1, 1});
    const Bounds bounds = bridge.WorldBounds();
    // Scale comes first, then rotation, then position. The centre (2, 0, 0) is doubled to (4, 0,
    // 0), turned to (0, 4, 0) and moved by (10, 5, 0) to (10, 9, 0). The size (4, 1, 1) becomes
    // (8, 1, 1), and the quarter turn swaps x and y.
    EXPECT_LT(Distance(bounds.Center, {10, 9, 0}), 0.001f);
    EXPECT_LT(Distance(bounds.Size, {1, 8, 1}), 0.001f);
}

TEST_F(Visuals, MergedTilesStayWhenTheirObjectsAreDestroyed) {
    TileVisual& merged = GameObject::Create("Combined").Add<TileVisual>();
    for (int x = 0; x < 3; ++x) {
        GameObject& object = GameObject::Create("Tile");
        object.SetPosition({float(x) + 0.5f, 0.5f});
        TileVisual& tile = object.Add<TileVisual>();
        tile.SetStyle("Ground");
        tile.SetShape(TileShape::RampLeft);
        // Must copy centre, style and shape, because the tile is destroyed right afterwards.
        merged.Merge(tile);
        object.DestroyNow();
    }
    EXPECT_EQ(merged.Style(), "Ground");
    ASSERT_EQ(merged.Tiles().size(), 3u);
    EXPECT_EQ(merged.Tiles()[2].Center, Vector3(2.5f, 0.5f));
    EXPECT_EQ(merged.Tiles()[2].Shape, TileShape::RampLeft);
    merged.Object().SetPosition({9, 9});
    // Merged tiles keep the place they had when merged, even if the object that holds them moves.
    EXPECT_EQ(merged.Tiles()[0].Center, Vector3(0.5f, 0.5f));
}

TEST_F(Visuals, TheVersionOfTilesChangesWheneverOneIsMovedOrHidden) {
    TileVisual& tile = GameObject::Create("Tile").Add<TileVisual>();
    int previousVersion = TileVisual::Version();
    const auto hasChanged = [&] {
        // exchange stores the current version and returns the previous one, so each call asks
        // about the time since the last call.
        return std::exchange(previousVersion, TileVisual::Version()) != TileVisual::Version();
    };
    RunFrame(1 / 60.);
    EXPECT_FALSE(hasChanged());
    tile.Object().SetPosition({3, 0});
    EXPECT_TRUE(hasChanged());
    tile.Object().SetActive(false);
    EXPECT_TRUE(hasChanged());
    tile.Object().SetPosition({4, 0});
    // A hidden tile is not shown anywhere, so moving it must not change the version.
    EXPECT_FALSE(hasChanged());
}

TEST_F(Visuals, EffectsReturnToTheirPoolAfterTheirLifeTime) {
    const AssetFile file{"effects/dust", "dust",
        R"({ "name": "Dust", "components": [{ "type": "Visual" }, { "type": "LifeTime", "seconds": 0.5 }] })"};
    InstancePool pool(std::make_shared<const Template>(Template::FromFile(file)), 1);
    GameObject& first = pool.Get();
    first.SetActive(true);
    GameObject& second = pool.Get();
    EXPECT_NE(&first, &second);
    second.SetActive(true);
    EXPECT_EQ(pool.InUse().size(), 2u);

    // 29 frames are about 0.483 seconds, just short of the life time of 0.5. The 30th reaches it,
    // and one more leaves room for rounding.
    for (int frame = 0; frame < 29; ++frame) RunFrame(1 / 60.);
    EXPECT_EQ(pool.InUse().size(), 2u);
    RunFrame(1 / 60.);
    RunFrame(1 / 60.);
    EXPECT_TRUE(pool.InUse().empty());
    // The pool hands out the returned object again instead of creating another.
    EXPECT_EQ(&pool.Get(), &first);
    pool.Clear();
    EXPECT_TRUE(Visual::All().empty());
}

}  // namespace
}  // namespace Orvanta
