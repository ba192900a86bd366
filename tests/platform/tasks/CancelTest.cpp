#include "tasks/TaskSource.h"
#include "tasks/TaskTest.h"
#include "tasks/Waits.h"

namespace Orvanta {
namespace {

// Stores in `end` how the wait ended.
Task<> Watch(Task<> wait, std::string& end) {
    end = "waits";
    try {
        co_await std::move(wait);
        end = "over";
    } catch (const Cancelled&) {
        end = "cancelled";
        throw;
    }
}

class Cancelling : public TaskTest {};

TEST_F(Cancelling, EndsEveryKindOfWaitAtOnce) {
    const struct {
        const char* name;
        Task<> (*wait)(const CancelToken& cancel);
    } cases[] = {
        {"next frame", [](const CancelToken& cancel) { return NextFrame(cancel); }},
        {"end of frame", [](const CancelToken& cancel) { return EndOfFrame(cancel); }},
        {"delay", [](const CancelToken& cancel) { return Delay(1, cancel); }},
        {"unscaled delay", [](const CancelToken& cancel) { return UnscaledDelay(1, cancel); }},
        {"until", [](const CancelToken& cancel) { return Until([] { return false; }, cancel); }},
        {"all", [](const CancelToken& cancel) { return All(Delay(1), Delay(2), cancel); }},
        {"answer", [](const CancelToken& cancel) -> Task<> { return TaskSource<>(cancel); }},
        {"within", [](const CancelToken& cancel) { return Within(1, Delay(2), cancel); }},
    };
    for (const auto& c : cases) {
        std::string end, late;
        CancelSource source;
        const Task<> body = Watch(c.wait(source.Token()), end);
        EXPECT_EQ(end, "waits") << c.name;
        source.Cancel();
        EXPECT_EQ(end, "cancelled") << c.name;
        EXPECT_TRUE(body.Failed()) << c.name;
        source.Cancel();
        Watch(c.wait(source.Token()), late);  // the token is cancelled already
        EXPECT_EQ(late, "cancelled") << c.name;
    }
    Frames(180);
    EXPECT_TRUE(logged.empty());  // these tasks failed without being awaited, but a cancellation is no error
}

TEST_F(Cancelling, EndsARunningTaskAtItsNextWaitAndDropsLateResults) {
    CancelSource source;
    const TaskSource<int> answer(source.Token());
    int steps = 0;
    const auto work = [](CancelSource& source, int& steps) -> Task<> {
        co_await NextFrame(source.Token());
        source.Cancel();
        ++steps;
        co_await NextFrame(source.Token());
        ++steps;
    };
    const Task<> body = work(source, steps);
    Frames(1);
    EXPECT_EQ(steps, 1);
    EXPECT_TRUE(body.Failed());
    answer.Set(1);
    EXPECT_THROW(answer.Result(), Cancelled);
}

TEST_F(Cancelling, HappensWhenItsSourceIsDestroyedUnlessDetached) {
    std::string replaced, forgotten, gone;
    {
        CancelSource source;
        Watch(Delay(0.5, source.Token()), replaced);
        source = {};
        EXPECT_EQ(replaced, "cancelled");
        Watch(Delay(0.5, source.Token()), forgotten);
        source.Detach();
        Watch(Delay(0.5, source.Token()), gone);
    }
    EXPECT_EQ(gone, "cancelled");
    EXPECT_EQ(forgotten, "waits");
    Frames(30);
    EXPECT_EQ(forgotten, "over");
}

TEST_F(Cancelling, MayStartAndCancelOtherTasks) {
    CancelSource source;
    std::string first, second;
    const auto retry = [](CancelSource& source, std::string& end) -> Task<> {
        bool again = false;
        try {
            co_await Delay(1, source.Token());
        } catch (const Cancelled&) {
            again = true;
        }
        source = {};
        if (again) co_await Watch(Delay(1, source.Token()), end);
    };
    retry(source, first);
    Watch(Delay(1, source.Token()), second);
    source.Cancel();
    EXPECT_EQ(first, "waits");
    EXPECT_EQ(second, "cancelled");
}

}  // namespace
}  // namespace Orvanta
