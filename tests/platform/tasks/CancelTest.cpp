/*
 * Checks how cancellation reaches waiting tasks: through Cancel, through replacing or destroying
 * the source, and through a token that was cancelled earlier. Watch turns the fate of a wait into
 * a string, which the tests read right after the triggering call. As no frame runs in between,
 * this also shows that waiters are resumed inside that call.
 */
#include "tasks/TaskSource.h"
#include "tasks/TaskTest.h"
#include "tasks/Waits.h"

namespace Orvanta {
namespace {

// Stores in `outcome` how the wait ended.
Task<> Watch(Task<> wait, std::string& outcome) {
    // Set before the first suspension, so it is visible as soon as Watch returns to its caller,
    // unless the wait has ended by then.
    outcome = "waits";
    try {
        co_await std::move(wait);
        outcome = "over";
    } catch (const Cancelled&) {
        outcome = "cancelled";
        // Passes the cancellation on, so that the watching task fails as well and the tests can
        // check Failed.
        throw;
    }
}

class Cancelling : public TaskTest {};

TEST_F(Cancelling, EndsEveryKindOfWaitAtOnce) {
    const struct {
        const char* name;
        // The lambdas capture nothing, so they convert to plain function pointers. Each one
        // creates its wait when called, which lets a case be run once with a fresh token and once
        // with a cancelled one.
        Task<> (*wait)(const CancelToken& cancel);
    } cases[] = {
        {"next frame", [](const CancelToken& cancel) { return NextFrame(cancel); }},
        {"end of frame", [](const CancelToken& cancel) { return EndOfFrame(cancel); }},
        {"delay", [](const CancelToken& cancel) { return Delay(1, cancel); }},
        {"unscaled delay", [](const CancelToken& cancel) { return UnscaledDelay(1, cancel); }},
        {"until", [](const CancelToken& cancel) { return Until([] { return false; }, cancel); }},
        {"all", [](const CancelToken& cancel) { return All(Delay(1), Delay(2), cancel); }},
        {"task source", [](const CancelToken& cancel) -> Task<> { return TaskSource<>(cancel); }},
        {"within", [](const CancelToken& cancel) { return Within(1, Delay(2), cancel); }},
    };
    for (const auto& c : cases) {
        std::string outcome, lateOutcome;
        CancelSource source;
        const Task<> task = Watch(c.wait(source.Token()), outcome);
        EXPECT_EQ(outcome, "waits") << c.name;
        source.Cancel();
        EXPECT_EQ(outcome, "cancelled") << c.name;
        EXPECT_TRUE(task.Failed()) << c.name;
        // Cancelling twice must have no further effect.
        source.Cancel();
        Watch(c.wait(source.Token()), lateOutcome);  // the token is cancelled already
        EXPECT_EQ(lateOutcome, "cancelled") << c.name;
    }
    // Three seconds are more than the longest delay above, so inner waits that were started
    // without the token get time to end too.
    RunFrames(180);
    EXPECT_TRUE(logged.empty());  // these tasks failed without being awaited, but a cancellation is no error
}

TEST_F(Cancelling, EndsARunningTaskAtItsNextWaitAndDropsLateResults) {
    CancelSource source;
    const TaskSource<int> result(source.Token());
    int steps = 0;
    // The source and the counter are parameters and not captures, because a coroutine keeps its
    // parameters but not the lambda object it was called on.
    const auto work = [](CancelSource& source, int& steps) -> Task<> {
        co_await NextFrame(source.Token());
        // The task cancels itself while it runs. It isn't interrupted here: the first increment
        // still happens, and the next wait throws before the second.
        source.Cancel();
        ++steps;
        co_await NextFrame(source.Token());
        ++steps;
    };
    const Task<> task = work(source, steps);
    RunFrames(1);
    EXPECT_EQ(steps, 1);
    EXPECT_TRUE(task.Failed());
    // The source was cancelled along with the token, so this value comes too late and is dropped.
    result.Complete(1);
    EXPECT_THROW(result.Result(), Cancelled);
}

TEST_F(Cancelling, HappensWhenItsSourceIsDestroyedUnlessDetached) {
    std::string ofReplaced, ofDetached, ofDestroyed;
    {
        CancelSource source;
        Watch(Delay(0.5, source.Token()), ofReplaced);
        // Assigning a new source cancels the waits of the old one, while tokens taken afterwards
        // belong to the new one.
        source = {};
        EXPECT_EQ(ofReplaced, "cancelled");
        Watch(Delay(0.5, source.Token()), ofDetached);
        // Releases the waits begun so far from this source. The next wait is tied to it again and
        // is cancelled at the end of the block.
        source.Detach();
        Watch(Delay(0.5, source.Token()), ofDestroyed);
    }
    EXPECT_EQ(ofDestroyed, "cancelled");
    EXPECT_EQ(ofDetached, "waits");
    RunFrames(30);
    EXPECT_EQ(ofDetached, "over");
}

TEST_F(Cancelling, MayStartAndCancelOtherTasks) {
    CancelSource source;
    std::string first, second;
    const auto retryAfterCancellation = [](CancelSource& source, std::string& outcome) -> Task<> {
        bool isCancelled = false;
        try {
            co_await Delay(1, source.Token());
        } catch (const Cancelled&) {
            // A handler can't contain co_await, so it only notes the cancellation and the retry
            // follows after it.
            isCancelled = true;
        }
        // This runs inside source.Cancel(), so the source is replaced in the middle of its own
        // cancellation. The remaining old waiter must still be cancelled, but the new wait below
        // must not be.
        source = {};
        if (isCancelled) co_await Watch(Delay(1, source.Token()), outcome);
    };
    retryAfterCancellation(source, first);
    Watch(Delay(1, source.Token()), second);
    source.Cancel();
    EXPECT_EQ(first, "waits");
    EXPECT_EQ(second, "cancelled");
}

}  // namespace
}  // namespace Orvanta
