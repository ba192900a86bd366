/*
 * Checks the life of a Task: it runs at once on its caller's stack, suspends at a wait that isn't
 * over, and resumes from a frame or from a TaskSource. Further tests cover where results and
 * errors go, and what is destroyed when. Crumb and Baker count their instances, which shows
 * whether the locals of a coroutine or the memory of a component still exist.
 */
#include "tasks/TaskTest.h"

#include "objects/GameObject.h"
#include "tasks/TaskSource.h"
#include "tasks/Waits.h"

namespace Orvanta {
namespace {

using Log = std::vector<std::string>;

struct NoBread final : std::runtime_error {
    NoBread() : std::runtime_error("no bread") {}
};

// Counts its instances, to show whether a coroutine has destroyed its locals.
struct Crumb {
    static inline int count = 0;
    Crumb() { ++count; }
    // Copies have to be counted too, because their destructors also lower the count.
    Crumb(const Crumb&) { ++count; }
    ~Crumb() { --count; }
};

// With 0 frames it ends without suspending, so the caller gets a finished or failed task.
Task<int> Bake(int loaves, int frames) {
    const Crumb crumb;
    for (int i = 0; i < frames; ++i) co_await NextFrame();
    if (loaves == 0) throw NoBread();
    co_return loaves;
}

class Coroutines : public TaskTest {};

TEST_F(Coroutines, RunOnTheirCallersStackUntilTheFirstUnfinishedWait) {
    Log log;
    const auto morning = [](Log& log) -> Task<> {
        // This task is already done, so `morning` goes on without suspending and logs before its
        // caller does. NextFrame is the first wait that returns control.
        const int loaves = co_await Bake(3, 0);
        log.push_back(std::to_string(loaves) + " baked");
        co_await NextFrame();
        log.push_back("sold");
    };
    const Task<> task = morning(log);
    log.push_back("caller goes on");
    EXPECT_FALSE(task.Done());
    RunFrames(1);
    EXPECT_EQ(log, (Log{"3 baked", "caller goes on", "sold"}));
    EXPECT_TRUE(task.Done());
}

TEST_F(Coroutines, ThrowTheirErrorWhereTheyAreAwaitedOrLogIt) {
    const auto shop = [](int frames) -> Task<std::string> {
        try {
            co_await Bake(0, frames);
        } catch (const NoBread& error) {
            co_return error.what();
        }
        co_return "bread";
    };
    // The first shop fails on this stack and the second two frames later. Both must catch the
    // error at their co_await.
    const Task<std::string> now = shop(0), later = shop(2);
    const Task<int> polled = Bake(0, 2);
    RunFrames(2);
    EXPECT_EQ(now.Result(), "no bread");
    EXPECT_EQ(later.Result(), "no bread");
    EXPECT_TRUE(polled.Failed());
    EXPECT_THROW(polled.Result(), NoBread);
    // Two errors were caught by awaiting coroutines and the third was read from its task, so none
    // is left to log.
    EXPECT_TRUE(logged.empty());

    // Nobody keeps these tasks. One fails before the call returns, the other in the next frame,
    // and both errors must reach the log.
    Bake(0, 0);
    Bake(0, 1);
    RunFrames(1);
    ASSERT_EQ(logged.size(), 2u);
    EXPECT_TRUE(logged[1].starts_with("the task at TaskTest.cpp:")) << logged[1];
    EXPECT_TRUE(logged[1].ends_with(" failed: no bread")) << logged[1];
}

TEST_F(Coroutines, ShareTheirResultOrMoveItToTheOnlyAwaiter) {
    const auto load = []() -> Task<std::vector<int>> {
        co_await NextFrame();
        co_return std::vector{1, 2, 3};
    };
    const auto count = [](Task<std::vector<int>> shared) -> Task<size_t> {
        co_return (co_await std::move(shared)).size();
    };
    const Task<std::vector<int>> shared = load();
    // Three handles share one task here. Although `count` awaits an rvalue, the vector must not be
    // moved out, or the second count would not find its three elements.
    const Task<size_t> first = count(shared), second = count(shared);

    const auto wrap = []() -> Task<std::unique_ptr<int>> {
        co_await NextFrame();
        co_return std::make_unique<int>(7);
    };
    const auto unwrap = [](Task<std::unique_ptr<int>> gift) -> Task<int> {
        co_return *co_await std::move(gift);
    };
    // The temporary is handed over, so `gift` is the only handle and the pointer, which can't be
    // copied, may be moved out.
    const Task<int> unwrapped = unwrap(wrap());

    RunFrames(1);
    EXPECT_EQ(first.Result(), 3u);
    EXPECT_EQ(second.Result(), 3u);
    EXPECT_EQ(unwrapped.Result(), 7);
}

class Baker final : public Component {
public:
    static inline int count = 0;
    int baked = 0;

    Baker() { ++count; }
    ~Baker() override { --count; }

    Task<> Work(bool& isAliveAtEnd) {
        // Turns false when the component is destroyed, even while its memory is kept for this
        // coroutine.
        const Ref<Baker> self(this);
        // The predicate uses `this` in later frames, so it relies on that memory. It is true on
        // its third call.
        co_await Until([this] { return ++baked == 3; });
        isAliveAtEnd = bool(self);
    }
};

TEST_F(Coroutines, KeepTheMemoryOfTheirDestroyedComponent) {
    GameObject& bakery = GameObject::Create("Bakery");
    Ref<Baker> baker = &bakery.Add<Baker>();
    bool isAliveAtEnd = true;
    baker->Work(isAliveAtEnd);
    RunFrames(1);
    bakery.DestroyNow();
    EXPECT_FALSE(baker);
    // The object is gone, but the coroutine is suspended after its first predicate call and keeps
    // the memory. Two more frames let it finish and release the component.
    EXPECT_EQ(Baker::count, 1);
    RunFrames(2);
    EXPECT_FALSE(isAliveAtEnd);
    EXPECT_EQ(Baker::count, 0);
}

TEST_F(Coroutines, AreDestroyedWithTheirGameInstance) {
    static bool hasResumed;
    hasResumed = false;
    const auto wait = [](Task<> task) -> Task<> {
        const Crumb crumb;
        // Catches whatever might be thrown into the coroutine, so `hasResumed` stays false only if
        // the coroutine is destroyed without being resumed.
        try {
            co_await std::move(task);
        } catch (...) {
        }
        hasResumed = true;
    };
    // The source and the cancel source outlive the game instance, so they are left with waiters
    // that no longer exist.
    const TaskSource<> source;
    const CancelSource cancel;
    wait(Delay(10, cancel.Token()));
    wait(source);
    wait(wait(EndOfFrame()));
    wait(All(wait(Delay(10)), NextFrame()));
    bool isAliveAtEnd = false;
    GameObject::Create("Bakery").Add<Baker>().Work(isAliveAtEnd);
    // A handle that is still held must not keep the coroutine's locals alive after the instance
    // has gone.
    const Task<int> held = Bake(1, 10);
    EXPECT_GT(Crumb::count, 0);
    instance.reset();
    EXPECT_EQ(Crumb::count, 0);
    EXPECT_EQ(Baker::count, 0);
    EXPECT_FALSE(hasResumed);
}

TEST_F(Coroutines, GetOnlyTheFirstResultOfATaskSource) {
    const TaskSource<std::string> succeeding, failing;
    const auto await = [](Task<std::string> source) -> Task<std::string> {
        try {
            co_return co_await std::move(source);
        } catch (const NoBread&) {
            co_return "failed";
        }
    };
    const Task<std::string> success = await(succeeding), failure = await(failing);
    succeeding.Complete("yes");
    EXPECT_EQ(success.Result(), "yes");  // the coroutine resumes at once, not in the next frame
    // The first result stands: later values and errors are ignored without an exception.
    succeeding.Complete("no");
    succeeding.Fail(NoBread());
    EXPECT_EQ(succeeding.Result(), "yes");
    failing.Fail(NoBread());
    EXPECT_EQ(failure.Result(), "failed");
    EXPECT_THROW(TaskSource<int>().Result(), std::logic_error);
}

TEST_F(Coroutines, ResumeInTheirOwnGameInstance) {
    const auto frameAfter = [](Task<> source) -> Task<int64_t> {
        co_await std::move(source);
        co_return Time().FrameCount();
    };
    const TaskSource<> source;
    const Task<int64_t> frame = frameAfter(source);
    RunFrames(3);
    // The source is completed while another instance is current. The waiting coroutine must still
    // see the clock of its own instance, which has run 3 frames, and not that of `other`, which
    // has run none.
    GameInstance other;
    const GameInstance::Scope scope(other);
    source.Complete();
    EXPECT_EQ(frame.Result(), 3);
}

}  // namespace
}  // namespace Orvanta
