/*
 * Checks the tree of GameObjects: how world poses follow from the local poses of an object and its
 * parents, what a change of parent keeps, and how objects and components are found, ordered and
 * removed. Each test gets a game instance of its own from TestWorld, so objects of one test can't
 * turn up in the searches of another.
 */
#include "objects/GameObject.h"

#include <gtest/gtest.h>

#include "objects/CallbackRecorder.h"
#include "objects/Scenes.h"

namespace Orvanta {
namespace {

class GameObjects : public testing::Test, protected TestWorld {};

void ExpectNear(Vector3 actual, Vector3 expected, const char* what) {
    EXPECT_NEAR(Distance(actual, expected), 0, 1e-4)
        << what << ": " << actual.x << ", " << actual.y << ", " << actual.z;
}

TEST_F(GameObjects, ArePositionedRelativeToTheirParents) {
    // Scale applies before rotation, and rotation before the move. In "scaled and turned" the
    // grandchild is 2 + 1 = 3 along the parent's x axis; doubled this is 6, turned by 90 degrees
    // it points along y, and from (3, 1) it ends at (3, 7).
    const struct {
        const char* what;
        Vector3 position, degrees, scale;  // of the parent
        Vector3 childPosition, childDegrees;
        Vector3 grandchildAt;  // one unit along the child's x axis
    } cases[] = {
        {"moved", {3, 1}, {}, {1, 1, 1}, {2, 0}, {}, {6, 1}},
        {"turned", {3, 1}, {0, 0, 90}, {1, 1, 1}, {2, 0}, {}, {3, 4}},
        {"scaled", {3, 1}, {}, {2, 2, 2}, {2, 0}, {}, {9, 1}},
        {"scaled and turned", {3, 1}, {0, 0, 90}, {2, 1, 1}, {2, 0}, {}, {3, 7}},
        {"a turned child of a wide parent", {}, {}, {2, 1, 1}, {2, 0}, {0, 0, 90}, {4, 1}},
        {"mirrored", {}, {}, {-1, 1, 1}, {2, 0}, {0, 0, 90}, {-2, 1}},
    };
    for (const auto& c : cases) {
        GameObject& parent = GameObject::Create("parent");
        GameObject& child = GameObject::Create("child", &parent);
        GameObject& grandchild = GameObject::Create("grandchild", &child);
        grandchild.SetLocalPosition({1, 0});
        child.SetLocalPosition(c.childPosition);
        child.SetLocalRotation(Quaternion::FromEuler(c.childDegrees));
        // The parent moves after its descendants were placed, so their world poses must follow it.
        parent.SetPose(c.position, Quaternion::FromEuler(c.degrees));
        parent.SetLocalScale(c.scale);

        ExpectNear(grandchild.Position(), c.grandchildAt, c.what);
        ExpectNear(child.ToLocal(c.grandchildAt), {1, 0}, c.what);
        // Setting the world pose to its present value must change nothing.
        const Vector3 position = grandchild.Position();
        const Quaternion rotation = child.Rotation();
        child.SetRotation(rotation);
        grandchild.SetPosition(position);
        ExpectNear(grandchild.LocalPosition(), {1, 0}, c.what);
        EXPECT_NEAR(AngleBetween(child.LocalRotation(), Quaternion::FromEuler(c.childDegrees)), 0, 0.1)
            << c.what;
    }
}

TEST_F(GameObjects, KeepTheirWorldOrLocalPoseWhenTheyChangeParents) {
    GameObject& old = GameObject::Create("old");
    old.SetPose({10, 0}, Quaternion::FromEuler({0, 0, 90}));
    old.SetLocalScale({2, 2, 2});
    GameObject& next = GameObject::Create("next");
    next.SetPose({0, 5}, Quaternion::FromEuler({0, 180, 0}));
    // Mirrored and stretched unevenly, so that keeping the world pose takes more than a new
    // position.
    next.SetLocalScale({-1, 4, 1});
    GameObject& ball = GameObject::Create("ball", &old);
    ball.SetLocalPosition({1, 1});

    // A point away from the ball's origin also reveals a wrong rotation or scale, which the
    // position alone would hide.
    const Vector3 corner = ball.ToWorld({1, 2, 3});
    ball.SetParent(&next);
    ExpectNear(ball.ToWorld({1, 2, 3}), corner, "after the move");
    ExpectNear(ball.Scale(), {2, 2, 2}, "its size");
    ball.SetParent(nullptr);
    ExpectNear(ball.ToWorld({1, 2, 3}), corner, "without a parent");

    ball.SetLocalPosition({1, 1});
    ball.SetParent(&old, Keep::LocalPose);
    ExpectNear(ball.LocalPosition(), {1, 1}, "the local position");
    // (1, 1) doubled is (2, 2), turned by 90 degrees (-2, 2), and from (10, 0) this gives (8, 2).
    ExpectNear(ball.Position(), {8, 2}, "the world position");
}

TEST_F(GameObjects, SurviveAParentOfSizeZero) {
    GameObject& point = GameObject::Create("point");
    point.SetLocalScale({0, 0, 0});
    GameObject& ball = GameObject::Create("ball");
    // Keeping the world pose would mean dividing by the parent's scale of 0.
    ball.SetParent(&point);
    ball.SetPosition({3, 3});
    point.SetLocalScale({1, 1, 1});
    ExpectNear(ball.Position(), {0, 0}, "the ball must not get lost in a division by 0");
}

TEST_F(GameObjects, NotifyPoseWatchersWhenAParentMoves) {
    struct Watcher final : Component {
        Watcher() { WatchPose(); }
        void OnPoseChanged() override { seen = Object().Position(); }
        Vector3 seen;
    };
    GameObject& parent = GameObject::Create("parent");
    Watcher& watcher = GameObject::Create("child", &parent).Add<Watcher>();
    // Only the parent is moved. The child sits at its origin, so it must see the same position.
    parent.SetPosition({2, 3});
    EXPECT_EQ(watcher.seen, Vector3(2, 3));
}

TEST_F(GameObjects, AreFoundByPathAndClass) {
    GameObject& robot = GameObject::Create("robot");
    // Created inactive, which hides the components below it from searches without
    // Inactive::Include.
    GameObject& arm = GameObject::Create("arm", &robot, false);
    GameObject& hand = GameObject::Create("hand", &arm);
    CallbackRecorder& recorder = hand.Add<CallbackRecorder>();

    EXPECT_EQ(robot.Find("arm/hand"), &hand);
    // A path names each step from the object down, so a deeper object isn't found by its name
    // alone.
    EXPECT_EQ(robot.Find("hand"), nullptr);
    EXPECT_EQ(LoadedScenes().Active().Find("robot/arm"), &arm);

    // This second hand is nearer to the robot but comes after the arm, so a breadth-first search
    // would return it.
    GameObject::Create("hand", &robot);
    EXPECT_EQ(robot.FindBelow("hand"), &hand) << "the search must be depth-first";
    EXPECT_EQ(robot.FindBelow("robot"), nullptr);

    EXPECT_EQ(robot.GetInChildren<CallbackRecorder>(), nullptr);
    EXPECT_EQ(hand.GetInChildren<CallbackRecorder>(), nullptr)
        << "components below an inactive parent must be skipped";
    EXPECT_EQ(robot.GetInChildren<CallbackRecorder>(Inactive::Include), &recorder);
    EXPECT_EQ(LoadedScenes().Get<CallbackRecorder>(Inactive::Include), &recorder);
    arm.SetActive(true);
    EXPECT_EQ(LoadedScenes().Get<CallbackRecorder>(), &recorder);
    EXPECT_EQ(hand.GetInParents<CallbackRecorder>(), &recorder);
    EXPECT_EQ(robot.GetAll<Component>(), std::vector<Component*>{&recorder});

    EXPECT_EQ(&hand.GetOrAdd<CallbackRecorder>(), &recorder);
    // The recorder on the hand doesn't count: the robot itself has none yet, so one is added.
    CallbackRecorder& added = robot.GetOrAdd<CallbackRecorder>();
    EXPECT_EQ(robot.Get<CallbackRecorder>(), &added);
}

TEST_F(GameObjects, KeepTheOrderOfTheirChildren) {
    GameObject& row = GameObject::Create("row");
    GameObject& a = GameObject::Create("a", &row);
    GameObject& b = GameObject::Create("b", &row);
    GameObject& c = GameObject::Create("c", &row);
    c.SetSiblingIndex(0);
    EXPECT_EQ(row.Children(), (std::vector{&c, &a, &b}));
    // An index beyond the end puts the child last.
    a.SetSiblingIndex(9);
    EXPECT_EQ(row.Children(), (std::vector{&c, &b, &a}));
    b.DestroyNow();
    EXPECT_EQ(row.Children(), (std::vector{&c, &a}));
    // The children after a destroyed one move up: a goes from index 2 to 1.
    EXPECT_EQ(a.SiblingIndex(), 1u);
}

}  // namespace
}  // namespace Orvanta
