/*
 * Runs tweens inside a routine and checks where they put their object, frame by frame, and that
 * they stop when it is destroyed.
 */
#include "animation/Tween.h"

#include <gtest/gtest.h>

#include "core/GameInstance.h"
#include "loop/Frame.h"
#include "objects/GameObject.h"
#include "tasks/Routine.h"

namespace Orvanta {
namespace {

class Marker final : public Component {
public:
    Routine MoveTo(Vector3 to) {
        const Vector3 from = Object().Position();
        co_await Tween(0.5f, Ease::InQuad, [this, from, to](float progress) {
            Object().SetPosition(Lerp(from, to, progress));
            ++moves;
        });
        arrived = true;
    }
    int moves = 0;
    bool arrived = false;
};

TEST(Tweens, FollowTheirEasingAndEndExactlyAtTheTarget) {
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    Time().Drive({});
    Marker& marker = GameObject::Create("Marker").Add<Marker>();
    marker.MoveTo({8, 0});
    RunFrame(0.25);
    // 0.25 s is half of the tween; InQuad makes that 0.25, and 0.25 of 8 is 2.
    EXPECT_FLOAT_EQ(marker.Object().Position().x, 2);
    RunFrame(0.3);
    // 0.55 s is past the end, so progress is held at 1.
    EXPECT_EQ(marker.Object().Position().x, 8);
    EXPECT_TRUE(marker.arrived);
}

TEST(Tweens, EndWithTheirObject) {
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    Time().Drive({});
    Marker& marker = GameObject::Create("Marker").Add<Marker>();
    marker.MoveTo({8, 0});
    RunFrame(0.1);
    // The pin lets the test read moves after the object has been destroyed, and Unpin gives the
    // marker up again.
    marker.Pin();
    marker.Object().Destroy();
    RunFrame(0.1);
    RunFrame(0.1);
    EXPECT_EQ(marker.moves, 2);
    marker.Unpin();
}

}  // namespace
}  // namespace Orvanta
