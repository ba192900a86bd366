/*
 * Checks that a Routine, a coroutine started by a component, ends when it is stopped or its
 * component is destroyed, and what happens to whatever awaits it. Lighthouse counts its living
 * instances and the progress of its routines, so the tests can tell whether code ran on after the
 * end and whether the memory was freed.
 */
#include "tasks/Routine.h"

#include "objects/GameObject.h"
#include "tasks/TaskTest.h"
#include "tasks/Waits.h"

namespace Orvanta {
namespace {

struct Lighthouse final : Component {
    static inline int count = 0;  // of existing lighthouses
    int flashes = 0;
    int turns = 0;

    Lighthouse() { ++count; }
    ~Lighthouse() override { --count; }

    Routine Flash() {
        // Never ends by itself, so the increment in Turn is reached only if stopping Flash wrongly
        // resumes its awaiter.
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
        // Destroys the component whose routine is running. The memory has to last until the
        // routine suspends again, which is where it ends.
        Object().DestroyNow();
        ++turns;  // the component's memory is still valid here
        co_await NextFrame();
        ADD_FAILURE() << "a routine must stop with its component";
    }
};

class Routines : public TaskTest {
protected:
    GameObject& coast = GameObject::Create("Coast");
    Lighthouse& house = coast.Add<Lighthouse>();
};

TEST_F(Routines, EndWithTheirComponent) {
    const Task<> flash = house.Flash();
    // Keeps the memory after DestroyNow, so that `flashes` can still be read. The count drops to 0
    // only after Unpin.
    house.Pin();
    RunFrames(3);
    EXPECT_EQ(house.flashes, 4);  // once when it was called, then once a frame
    coast.DestroyNow();
    EXPECT_TRUE(flash.Done());
    RunFrames(3);
    EXPECT_EQ(house.flashes, 4);
    house.Unpin();
    EXPECT_EQ(Lighthouse::count, 0);
}

TEST_F(Routines, MayDestroyTheirOwnComponent) {
    const Task<> collapse = house.Collapse();
    RunFrames(1);
    EXPECT_TRUE(collapse.Done());
    EXPECT_EQ(Lighthouse::count, 0);
}

TEST_F(Routines, StopTogetherWithTheRoutineThatAwaitsThem) {
    Routine turn = house.Turn();
    RunFrames(1);
    turn.Stop();
    // Stopping a stopped routine must do nothing.
    turn.Stop();
    RunFrames(3);
    EXPECT_EQ(house.flashes, 2);
    EXPECT_EQ(house.turns, 0);

    house.Flash();
    house.Turn();
    StopRoutines(house);
    RunFrames(3);
    // Both calls flash once before they are stopped, which takes the total from 2 to 4.
    EXPECT_EQ(house.flashes, 4);
}

TEST_F(Routines, CancelTheTaskThatAwaitsThemIfTheirComponentIsDestroyed) {
    const auto watch = [](Lighthouse& house, std::string& outcome) -> Task<> {
        try {
            // The limit of 60 seconds is far beyond the single frame before the destruction, so
            // the outcome can't come from a timeout.
            co_await Within(60, house.Turn());
        } catch (const Cancelled&) {
            outcome = "cancelled";
        }
    };
    std::string outcome;
    watch(house, outcome);
    RunFrames(1);
    coast.Destroy();
    RunFrames(1);
    EXPECT_EQ(outcome, "cancelled");
}

}  // namespace
}  // namespace Orvanta
