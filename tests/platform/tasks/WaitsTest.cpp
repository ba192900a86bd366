#include "tasks/Waits.h"

#include <cmath>

#include "objects/GameObject.h"
#include "tasks/TaskLoop.h"
#include "tasks/TaskTest.h"

namespace Orvanta {
namespace {

using Diary = std::vector<std::string>;

Task<> Note(Task<> wait, std::string entry, Diary& diary) {
    co_await std::move(wait);
    diary.push_back(entry);
}

int FramesUntilDone(const Task<>& wait) {
    int frames = 0;
    for (; !wait.Done() && frames < 1000; ++frames) RunFrame(1.0 / 60);
    return frames;
}

class Waits : public TaskTest {};

TEST_F(Waits, LastWholeFrames) {
    const struct {
        const char* name;
        float timeScale;
        Task<> (*wait)();
        int frames;
    } cases[] = {
        {"the next frame", 1, [] { return NextFrame(); }, 1},
        {"no time at all", 1, [] { return Delay(0); }, 1},
        {"half a second", 1, [] { return Delay(0.5); }, 30},
        {"a tenth, as a 32-bit number", 1, [] { return Delay(0.1f); }, 6},
        {"a hair more than a frame", 1, [] { return Delay(0.018); }, 2},
        {"ten seconds", 1, [] { return Delay(10); }, 600},
        {"a second of slow motion", 0.5, [] { return Delay(1); }, 120},
        {"a real second in slow motion", 0.5, [] { return UnscaledDelay(1); }, 60},
        {"what is true already", 1, [] { return Until([] { return true; }); }, 1},
        {"the tenth frame", 1,
            [] { return Until([start = Time().FrameCount()] { return Time().FrameCount() == start + 10; }); },
            10},
        {"the longer of two", 1, [] { return All(Delay(0.5), NextFrame()); }, 30},
        {"none of none", 1, [] { return All(std::vector<Task<int>>()); }, 0},
    };
    for (const auto& c : cases) {
        Time().Scale = c.timeScale;
        EXPECT_EQ(FramesUntilDone(c.wait()), c.frames) << c.name;
    }
    for (const double seconds : {-0.5, double(NAN)})
        EXPECT_THROW((void)Delay(seconds), std::invalid_argument);
}

TEST_F(Waits, ThrowTheErrorsOfTheirPredicates) {
    const auto ask = []() -> Task<> { co_await Until([]() -> bool { throw std::runtime_error("moon"); }); };
    const Task<> asked = ask();
    Frames(1);
    EXPECT_THROW(asked.Result(), std::runtime_error);
}

TEST_F(Waits, EndInTheOrderInWhichTheyBegan) {
    Diary diary;
    bool open = false;
    Note(Until([&] { return open; }), "until", diary);
    Note(Delay(1.0 / 30), "delay", diary);
    Frames(1);
    open = true;
    Note(NextFrame(), "frame", diary);
    Note(Delay(0), "no delay", diary);
    Frames(1);
    EXPECT_EQ(diary, (Diary{"until", "delay", "frame", "no delay"}));
}

struct Clerk final : Component {
    Diary* diary = nullptr;
    void OnUpdate() override {
        diary->push_back("update");
        if (diary->size() > 1) return;
        Note(NextFrame(), "next frame", *diary);
        Note(EndOfFrame(), "end of frame", *diary);
    }
    void OnLateUpdate() override { diary->push_back("late update"); }
};

TEST_F(Waits, EndAtTheirPlaceInTheFrame) {
    Diary diary;
    GameObject::Create("Clerk").Add<Clerk>().diary = &diary;
    Frames(2);
    EXPECT_EQ(diary, (Diary{"update", "late update", "end of frame", "update", "next frame", "late update"}));
}

TEST_F(Waits, ForAGroupFailWithItsFirstError) {
    Diary diary;
    const auto fail = [](Task<> when, const char* what) -> Task<> {
        co_await std::move(when);
        throw std::runtime_error(what);
    };
    const Task<> all =
        All(Note(Delay(0.5), "slow", diary), fail(Delay(0.2), "second"), fail(Delay(0.1), "first"));
    Frames(6);
    ASSERT_TRUE(all.Failed());
    try {
        all.Result();
    } catch (const std::exception& error) {
        EXPECT_STREQ(error.what(), "first");
    }
    Frames(30);
    EXPECT_EQ(diary, (Diary{"slow"}));
}

TEST_F(Waits, ForTheFirstOfAGroupReturnItsIndex) {
    const Task<size_t> first = FirstOf(Delay(0.5), Delay(0.1), Delay(0.2));
    const Task<size_t> already = FirstOf(Delay(0.5), Task<>(), Task<>());
    EXPECT_EQ(already.Result(), 1u);
    Frames(6);
    EXPECT_EQ(first.Result(), 1u);
}

TEST_F(Waits, TimeOutWhileTheirTaskRunsOn) {
    Diary diary;
    const auto answer = [](double seconds) -> Task<int> {
        co_await Delay(seconds);
        co_return 42;
    };
    const Task<int> quick = Within(10, answer(5));
    const Task<> slow = Within(10, Note(Delay(11), "late", diary));
    Frames(600);
    EXPECT_EQ(quick.Result(), 42);
    EXPECT_THROW(slow.Result(), TimedOut);
    Frames(60);
    EXPECT_EQ(diary, (Diary{"late"}));
}

TEST_F(Waits, CallTheirPredicateOnlyWhileTheyLast) {
    const auto watch = [](int& asked) -> Task<> {
        int local =
            0;  // destroyed with the coroutine; the address sanitizer detects later calls of the predicate
        co_await FirstOf(Until([&] { return ++asked, ++local == 100; }), Delay(0.1));
    };
    int asked = 0;
    watch(asked);
    Frames(60);
    EXPECT_EQ(asked, 6);
}

}  // namespace
}  // namespace Orvanta
