#include "tasks/Routine.h"

#include "objects/GameObject.h"
#include "tasks/TaskTest.h"
#include "tasks/Waits.h"

namespace Orvanta {
namespace {

struct Lighthouse final : Component {
    static inline int count = 0;
    int flashes = 0;
    int turns = 0;

    Lighthouse() { ++count; }
    ~Lighthouse() override { --count; }

    Routine Flash() {
        for (;;) {
            ++flashes;
            co_await NextFrame();
        }
    }
    Routine Turn() {
        co_await Flash();
        ++turns;
    }
    Routine Collapse() {
        co_await NextFrame();
        Object().DestroyNow();
        ++turns;  // the component's memory is still valid here
        co_await NextFrame();
        ADD_FAILURE() << "went on without its component";
    }
};

class Routines : public TaskTest {
protected:
    GameObject& coast = GameObject::Create("Coast");
    Lighthouse& house = coast.Add<Lighthouse>();
};

TEST_F(Routines, EndWithTheirComponent) {
    const Task<> flash = house.Flash();
    house.Pin();
    Frames(3);
    EXPECT_EQ(house.flashes, 4);  // once when it was called, then once a frame
    coast.DestroyNow();
    EXPECT_TRUE(flash.Done());
    Frames(3);
    EXPECT_EQ(house.flashes, 4);
    house.Unpin();
    EXPECT_EQ(Lighthouse::count, 0);
}

TEST_F(Routines, MayEndTheirComponentThemselves) {
    const Task<> collapse = house.Collapse();
    Frames(1);
    EXPECT_TRUE(collapse.Done());
    EXPECT_EQ(Lighthouse::count, 0);
}

TEST_F(Routines, StopTogetherWithTheOneTheyRunNestedIn) {
    Routine turn = house.Turn();
    Frames(1);
    turn.Stop();
    turn.Stop();
    Frames(3);
    EXPECT_EQ(house.flashes, 2);
    EXPECT_EQ(house.turns, 0);

    house.Flash();
    house.Turn();
    StopRoutines(house);
    Frames(3);
    EXPECT_EQ(house.flashes, 4);
}

TEST_F(Routines, ATaskThatAwaitsOneLearnsOfItsEnd) {
    const auto watch = [](Lighthouse& house, std::string& end) -> Task<> {
        try {
            co_await Within(60, house.Turn());
        } catch (const Cancelled&) {
            end = "cancelled";
        }
    };
    std::string end;
    watch(house, end);
    Frames(1);
    coast.Destroy();
    Frames(1);
    EXPECT_EQ(end, "cancelled");
}

}  // namespace
}  // namespace Orvanta
