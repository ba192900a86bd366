/*
 * Checks how long each kind of wait lasts, where in a frame it ends, and how waits combine. The
 * driven clock moves exactly 1/60 second a frame, so durations can be stated as frame counts.
 * LogAfter records the order in which waits end, and FramesUntilDone measures a single wait by
 * running frames until it is done.
 */
#include "tasks/Waits.h"

#include <cmath>

#include "objects/GameObject.h"
#include "tasks/TaskLoop.h"
#include "tasks/TaskTest.h"

namespace Orvanta {
namespace {

using Log = std::vector<std::string>;

// Writes the entry to the log when the wait is over.
Task<> LogAfter(Task<> wait, std::string entry, Log& log) {
    co_await std::move(wait);
    log.push_back(entry);
}

int FramesUntilDone(const Task<>& wait) {
    int frames = 0;
    // A finished wait takes 0 frames. The limit makes a wait that never ends fail its comparison
    // instead of hanging the test; the longest case needs 600.
    for (; !wait.Done() && frames < 1000; ++frames) RunFrame(1.0 / 60);
    return frames;
}

class Waits : public TaskTest {};

TEST_F(Waits, LastWholeFrames) {
    const struct {
        const char* name;
        float timeScale;
        Task<> (*wait)();
        // Durations are rounded up to whole frames: 0.018 seconds are 1.08 frames and take 2. The
        // float 0.1f is slightly more than 0.1, yet it must take 6 frames and not 7, so a tiny
        // excess may not cost a frame.
        int frames;
    } cases[] = {
        {"the next frame", 1, [] { return NextFrame(); }, 1},
        {"no time at all", 1, [] { return Delay(0); }, 1},
        {"half a second", 1, [] { return Delay(0.5); }, 30},
        {"a tenth, as a 32-bit number", 1, [] { return Delay(0.1f); }, 6},
        {"a little more than a frame", 1, [] { return Delay(0.018); }, 2},
        {"ten seconds", 1, [] { return Delay(10); }, 600},
        {"a second of slow motion", 0.5, [] { return Delay(1); }, 120},
        {"a real second in slow motion", 0.5, [] { return UnscaledDelay(1); }, 60},
        {"a condition that is true already", 1, [] { return Until([] { return true; }); }, 1},
        {"the tenth frame", 1,
            [] { return Until([start = Time().FrameCount()] { return Time().FrameCount() == start + 10; }); },
            10},
        {"the longer of two", 1, [] { return All(Delay(0.5), NextFrame()); }, 30},
        {"all of no tasks", 1, [] { return All(std::vector<Task<int>>()); }, 0},
    };
    for (const auto& c : cases) {
        // Set before the wait is created. At half speed a scaled second takes 120 frames, an
        // unscaled one 60.
        Time().Scale = c.timeScale;
        EXPECT_EQ(FramesUntilDone(c.wait()), c.frames) << c.name;
    }
    // NaN is neither below nor above 0, so a plain test for negative numbers would let it pass.
    // The exception must come from the call itself, as the task is discarded.
    for (const double seconds : {-0.5, double(NAN)})
        EXPECT_THROW((void)Delay(seconds), std::invalid_argument);
}

TEST_F(Waits, ThrowTheErrorsOfTheirPredicates) {
    const auto wait = []() -> Task<> { co_await Until([]() -> bool { throw std::runtime_error("moon"); }); };
    const Task<> task = wait();
    // The predicate is first called in a frame, not when Until is called, so the error needs one
    // frame to arrive.
    RunFrames(1);
    EXPECT_THROW(task.Result(), std::runtime_error);
}

TEST_F(Waits, EndInTheOrderInWhichTheyBegan) {
    Log log;
    bool open = false;
    LogAfter(Until([&] { return open; }), "until", log);
    // Lasts two frames, so it ends in the same frame as the three other waits, including the
    // condition that becomes true only after the first frame. Just the order of the calls can then
    // decide the order in the log.
    LogAfter(Delay(1.0 / 30), "delay", log);
    RunFrames(1);
    open = true;
    LogAfter(NextFrame(), "frame", log);
    LogAfter(Delay(0), "no delay", log);
    RunFrames(1);
    EXPECT_EQ(log, (Log{"until", "delay", "frame", "no delay"}));
}

struct Clerk final : Component {
    Log* log = nullptr;
    void OnUpdate() override {
        log->push_back("update");
        // The log has one entry only in the first update, so the two waits are started once.
        if (log->size() > 1) return;
        LogAfter(NextFrame(), "next frame", *log);
        LogAfter(EndOfFrame(), "end of frame", *log);
    }
    void OnLateUpdate() override { log->push_back("late update"); }
};

TEST_F(Waits, EndAtTheirPlaceInTheFrame) {
    Log log;
    GameObject::Create("Clerk").Add<Clerk>().log = &log;
    RunFrames(2);
    // The end of the frame comes after the late update of the same frame. The next frame's waits
    // resume between its update and its late update.
    EXPECT_EQ(log, (Log{"update", "late update", "end of frame", "update", "next frame", "late update"}));
}

TEST_F(Waits, ForAGroupFailWithItsFirstError) {
    Log log;
    const auto fail = [](Task<> when, const char* what) -> Task<> {
        co_await std::move(when);
        throw std::runtime_error(what);
    };
    const Task<> all =
        All(LogAfter(Delay(0.5), "slow", log), fail(Delay(0.2), "second"), fail(Delay(0.1), "first"));
    // After 0.1 seconds the third task fails, and the group fails with it without waiting for the
    // other two.
    RunFrames(6);
    ASSERT_TRUE(all.Failed());
    try {
        all.Result();
    } catch (const std::exception& error) {
        EXPECT_STREQ(error.what(), "first");
    }
    // The other tasks aren't stopped by the failure: "slow" still ends at 0.5 seconds, and the
    // later error doesn't replace the first.
    RunFrames(30);
    EXPECT_EQ(log, (Log{"slow"}));
}

TEST_F(Waits, ForTheFirstOfAGroupReturnItsIndex) {
    const Task<size_t> first = FirstOf(Delay(0.5), Delay(0.1), Delay(0.2));
    // A default-constructed task counts as done, so the result is there without a frame. Of the
    // two finished tasks the lower index wins.
    const Task<size_t> already = FirstOf(Delay(0.5), Task<>(), Task<>());
    EXPECT_EQ(already.Result(), 1u);
    RunFrames(6);
    EXPECT_EQ(first.Result(), 1u);
}

TEST_F(Waits, TimeOutWhileTheirTaskRunsOn) {
    Log log;
    const auto compute = [](double seconds) -> Task<int> {
        co_await Delay(seconds);
        co_return 42;
    };
    const Task<int> quick = Within(10, compute(5));
    // The limit ends the wait after 600 frames but not the task, which logs its entry a second
    // later, at frame 660.
    const Task<> slow = Within(10, LogAfter(Delay(11), "late", log));
    RunFrames(600);
    EXPECT_EQ(quick.Result(), 42);
    EXPECT_THROW(slow.Result(), TimedOut);
    RunFrames(60);
    EXPECT_EQ(log, (Log{"late"}));
}

TEST_F(Waits, CallTheirPredicateOnlyWhileTheyLast) {
    const auto wait = [](int& predicateCalls) -> Task<> {
        // Destroyed with the coroutine, so the address sanitizer detects later calls of the predicate.
        int local = 0;
        co_await FirstOf(Until([&] { return ++predicateCalls, ++local == 100; }), Delay(0.1));
    };
    int predicateCalls = 0;
    wait(predicateCalls);
    RunFrames(60);
    // The delay ends in the sixth frame, after the predicate's call, because Until began first.
    // The 54 frames that follow must not call it again.
    EXPECT_EQ(predicateCalls, 6);
}

}  // namespace
}  // namespace Orvanta
