/*
 * Tests the queries on colliders: rays and boxes cast in a direction, and overlaps of boxes and
 * circles. The levels are small enough to work out the expected distances by hand, and colliders
 * are one unit wide unless a size is given. Queries with several results write them to a buffer of
 * the caller, whose size limits their number. No contact pass runs here, so a changed object must
 * be seen by the next query at once.
 */
#include "collision/Queries.h"

#include <gtest/gtest.h>

#include "TestLevel.h"
#include "objects/templates/Template.h"

namespace Orvanta {
namespace {

const Vector3 Down = -Vector3::Up(), Right = Vector3::Right();

TEST(Raycast, FindsTheFirstSurfaceInItsDirection) {
    TestLevel level({
        "   /#\\   ",
        "    #     ",
        "#########",
    });
    level.Add<CircleCollider>({0.5f, 3}, "Ball");
    GameObject& turned = level.Add<BoxCollider>({7.5f, 3}, "Turned").Object();
    turned.SetRotation(Quaternion::About(Vector3::Forward(), 45));
    GameObject& leaning = level.Add<CapsuleCollider>({12, 3}, "Leaning").Object();
    leaning.SetRotation(Quaternion::About(Vector3::Forward(), -45));
    level.Add<BoxCollider>({20.5f, 3}, "Trigger").SetTrigger(true);

    // Half the diagonal of a unit box, and also the length of both parts of a unit vector at 45
    // degrees.
    const float diagonal = std::sqrt(0.5f);
    // The turned box has its top corner at x = 7.5 and y = 3.7071, so 0.25 beside it the surface
    // is at 3.4571. The upper end of the leaning capsule has its centre 0.5 along the axis, at
    // (12.3536, 3.3536), and the ray meets it 0.5 above that.
    const struct {
        const char* name;
        Vector3 from, direction;
        float length;
        Vector3 point, normal;
    } cases[] = {
        {"the floor", {1.5f, 2}, Down, Unlimited, {1.5f, 1}, Vector3::Up()},
        {"the seam of two tiles", {2, 2}, Down, 1.1f, {2, 1}, Vector3::Up()},
        {"a wall", {2, 1.5f}, {3, 0}, 2.1f, {4, 1.5f}, -Right},
        {"a ramp", {3.25f, 5}, Down, 10, {3.25f, 2.25f}, {-diagonal, diagonal}},
        {"a ramp from below", {3.75f, 1.5f}, Vector3::Up(), 10, {3.75f, 2}, Down},
        {"a circle", {0.5f, 9}, Down, 10, {0.5f, 3.5f}, Vector3::Up()},
        {"a turned box", {7.25f, 9}, Down, 10, {7.25f, 3 + diagonal - 0.25f}, {-diagonal, diagonal}},
        {"the end of a leaning capsule", {12 + diagonal / 2, 9}, Down, 10,
            {12 + diagonal / 2, 3.5f + diagonal / 2}, Vector3::Up()},
        {"a trigger far off", {400, 3}, -Right, Unlimited, {21, 3}, Right},
    };
    for (const auto& c : cases) {
        const CastHit hit = Raycast(c.from, c.direction, c.length);
        ASSERT_TRUE(hit) << c.name;
        EXPECT_LT(Distance(hit.Point, c.point), 1e-5f) << c.name;
        EXPECT_LT(Distance(hit.Normal, c.normal), 1e-5f) << c.name;
        // Distances are in units and not in lengths of the direction: the wall is 2 away although
        // its direction is 3 long.
        EXPECT_NEAR(hit.Distance, Distance(c.from, c.point), 1e-5f) << c.name;
    }
    EXPECT_FALSE(Raycast({1.5f, 2}, Down, 0.9f)) << "the floor is out of reach";
    EXPECT_FALSE(Raycast({1.5f, 2}, Down, 10, "Player")) << "colliders of other layers must be ignored";
    EXPECT_FALSE(Raycast({1.5f, 2}, Vector3::Up())) << "there is no collider above";
    EXPECT_FALSE(Raycast({1.5f, 2}, {})) << "a ray without a direction must hit nothing";
}

TEST(Raycast, IgnoresCollidersThatContainItsOriginButNotThoseThatTouchIt) {
    TestLevel level({"#", " ", "#"});
    // The ray starts inside the upper tile, leaves it and hits the floor at y = 1. From y = 3, on
    // the surface of the upper tile, that tile itself is hit at distance 0.
    EXPECT_NEAR(Raycast({0.5f, 2.5f}, Down, 10).Distance, 1.5f, 1e-6f);
    EXPECT_EQ(Raycast({0.5f, 3}, Down, 10).Distance, 0);
}

TEST(Casts, SeeChangesOfCollidersAtOnce) {
    TestLevel level;
    GameObject& parent = GameObject::Create("Rail");
    BoxCollider& box = level.Add<BoxCollider>({5, 0});
    box.Object().SetParent(&parent);
    // The top of the box is its centre plus half its height: 3 + 0.5 after the parent has moved, 3
    // + 1 with the new size and 3 + 2 with the scale.
    const auto height = [] { return Raycast({5, 10}, Down).Point.y; };
    EXPECT_EQ(height(), 0.5f);
    parent.SetPosition({0, 3});
    EXPECT_EQ(height(), 3.5f);
    box.SetSize({1, 2});
    EXPECT_EQ(height(), 4);
    box.Object().SetLocalScale({1, 2, 1});
    EXPECT_EQ(height(), 5);
    parent.SetActive(false);
    EXPECT_FALSE(Raycast({5, 10}, Down));
    parent.SetActive(true);
    EXPECT_TRUE(Raycast({5, 10}, Down));
    box.Object().SetPosition({1e9f, 1e9f});
    EXPECT_FALSE(Raycast({5, 10}, Down));
    box.Object().SetPosition({NAN, 0});
    EXPECT_FALSE(Raycast({5, 10}, Down));
}

// A runner turns about the vertical axis, together with its children. The outline of a turned box is as wide
// as the box looks from the front.
TEST(Colliders, HaveTheOutlineOfTheirTurnedObject) {
    TestLevel level;
    BoxCollider& box = level.Add<BoxCollider>({0, 0});
    box.SetSize({4, 1, 2});
    box.SetOffset({1, 0});
    // Unturned, the box reaches from 1 - 2 = -1 to 1 + 2 = 3. By 180 degrees it is mirrored; by 90
    // degrees its offset points into the depth, and its depth of 2 becomes the width.
    for (const auto& [yaw, left, right] :
        {std::tuple{0.f, -1.f, 3.f}, {180.f, -3.f, 1.f}, {90.f, -1.f, 1.f}}) {
        box.Object().SetRotation(Quaternion::FromEuler({0, yaw, 0}));
        EXPECT_NEAR(box.WorldBounds().Min().x, left, 1e-5f) << yaw;
        EXPECT_NEAR(box.WorldBounds().Max().x, right, 1e-5f) << yaw;
        EXPECT_NEAR(box.WorldBounds().Size.y, 1, 1e-5f) << yaw;
    }
    // The box is still turned by 90 degrees from the loop. Without any height it must keep its
    // width of 2.
    constexpr float noHeight = 0;
    box.SetSize({4, noHeight, 2});
    EXPECT_NEAR(box.WorldBounds().Size.x, 2, 1e-5f);
}

TEST(Colliders, CanBeSetUpInTemplates) {
    TestLevel level;
    const Template pad = Template::FromFile({"pad", "pad.template.json", R"({
        "name": "Pad", "layer": "TriggerBlock",
        "components": [ { "type": "BoxCollider", "size": [4, 1], "offset": [1, 0], "trigger": true } ],
        "children": [ { "name": "Roller", "components": [
            { "type": "CapsuleCollider", "height": 3, "radius": 1 } ] } ]
    })"});
    pad.Create(Vector3(10, 5));
    const CastHit side = Raycast({0, 5}, Right, 20, "TriggerBlock");
    // The pad's centre is at 10 + 1, so its left side is at 11 - 2 = 9. The roller's side is at x
    // = 9 too, and the trigger flag shows that the ray hit the pad.
    EXPECT_NEAR(side.Distance, 9, 1e-5f);
    EXPECT_TRUE(side.Other->IsTrigger());
    // The roller is 3 high around y = 5, so its top at 6.5 is met before the pad's at 5.5.
    EXPECT_NEAR(Raycast({10, 9}, Down, 20).Distance, 2.5f, 1e-5f);
}

// This is how a pushing block on the floor beside a wall looks for free space.
TEST(BoxCast, IgnoresWhatItTouchesAtTheStartUnlikeBoxCastAll) {
    TestLevel level({"   #", "####"});
    BoxCollider& block = level.Add<BoxCollider>({1.5f, 1.5f});
    std::array<CastHit, 10> buffer;

    // The second argument is half the size of the box. Its right side starts at 1.95, so the wall
    // at x = 3 is 1.05 away. Its lower side is at 1.05, just above the floor, which is therefore
    // not among the hits.
    const auto sideways = BoxCastAll({1.5f, 1.5f}, {0.45f, 0.45f}, Right, 2, "Ground", buffer);
    ASSERT_EQ(sideways.size(), 2);
    EXPECT_EQ(sideways[0].Other, &block);
    EXPECT_EQ(sideways[0].Distance, 0);
    EXPECT_NEAR(sideways[1].Distance, 1.05f, 1e-5f);
    EXPECT_EQ(sideways[1].Normal, -Right);

    // Cast from one unit higher, the box only touches the block from which the cast starts, and the floor is
    // one unit below.
    const CastHit ground = BoxCast({1.5f, 2.5f}, {0.4f, 0.5f}, Down, 4, "Ground");
    EXPECT_NEAR(ground.Distance, 1, 1e-5f);
    EXPECT_NEAR(ground.Point.y, 1, 1e-5f);
}

TEST(Casts, ReturnTheNearestHitsInAStableOrder) {
    TestLevel level;
    // Two boxes share x = 2, and the farthest one is created first. The buffer takes three of the
    // five hits, which must be the nearest, at 1.5, 1.5 and 2.5, and not the oldest.
    for (const float x : {5.f, 2.f, 4.f, 3.f, 2.f}) level.Add<BoxCollider>({x, 0});
    std::array<CastHit, 3> buffer;
    const auto hits = BoxCastAll({0, 0}, {}, Right, 10, LayerMask::All(), buffer);
    ASSERT_EQ(hits.size(), 3);
    EXPECT_NEAR(hits[0].Distance, 1.5f, 1e-6f);
    EXPECT_NEAR(hits[2].Distance, 2.5f, 1e-6f);
    EXPECT_LT(hits[0].Other->CreationNumber(), hits[1].Other->CreationNumber())
        << "of two colliders at the same distance, the older one must come first";
    EXPECT_EQ(Raycast({0, 0}, Right).Other, hits[0].Other);
}

TEST(Overlaps, IgnoreCollidersThatOnlyTouchTheEdge) {
    TestLevel level({"#  ", "## "});
    // Over the corner, the box covers 0.1 by 0.1 of the tile that ends at x = 2 and y = 1. The
    // circle misses it, since the corner is 0.4 * 1.4142 = 0.566 away and the radius is 0.5.
    const struct {
        const char* name;
        Vector3 centre;
        size_t inBox, inCircle;
    } cases[] = {
        {"in its own cell", {2.5f, 0.5f}, 0, 0},
        {"over an edge", {1.5f, 1.2f}, 1, 1},
        {"over a corner that a circle misses", {2.4f, 1.4f}, 1, 0},
        {"between all", {1, 1}, 3, 3},
    };
    std::array<Ref<Collider>, 10> buffer;
    for (const auto& c : cases) {
        EXPECT_EQ(OverlapBox(c.centre, {0.5f, 0.5f}, "Ground", buffer).size(), c.inBox) << c.name;
        EXPECT_EQ(OverlapCircle(c.centre, 0.5f, "Ground", buffer).size(), c.inCircle) << c.name;
        EXPECT_EQ(CheckBox(c.centre, {0.5f, 0.5f}), c.inBox > 0) << c.name;
        EXPECT_EQ(CheckCircle(c.centre, 0.5f), c.inCircle > 0) << c.name;
    }
    // Three tiles overlap the circle, but the buffer has room for two, so the result is cut off
    // there.
    EXPECT_EQ(OverlapCircle({1, 1}, 1, "Ground", std::span(buffer).first(2)).size(), 2);
}

}  // namespace
}  // namespace Orvanta
