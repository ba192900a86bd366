/*
 * Checks that functions posted from another thread wait for the main loop's next frame and then
 * run there in the order of posting, even after one that throws.
 */
#include "tasks/TaskLoop.h"

#include <thread>

#include "tasks/TaskSource.h"
#include "tasks/TaskTest.h"

namespace Orvanta {
namespace {

class MainLoop : public TaskTest {};

TEST_F(MainLoop, RunsFunctionsOfOtherThreadsInOrder) {
    struct Mailbox {
        TaskSource<int> last;
        std::vector<int> letters;
    } mailbox;
    // Tasks() is evaluated here on the main thread, and the new thread gets a reference to its
    // loop.
    std::thread postman([&loop = Tasks(), &mailbox] {
        loop.PostFromAnyThread([] { throw std::runtime_error("lost"); });
        for (int i = 1; i <= 3; ++i) loop.PostFromAnyThread([&mailbox, i] { mailbox.letters.push_back(i); });
        loop.PostFromAnyThread([&mailbox] { mailbox.last.Complete(mailbox.letters.back()); });
    });
    postman.join();
    // Everything is posted after the join, but nothing may run before a frame does.
    EXPECT_TRUE(mailbox.letters.empty());
    RunFrames(1);
    EXPECT_EQ(mailbox.letters, (std::vector{1, 2, 3}));
    EXPECT_EQ(mailbox.last.Result(), 3);
    EXPECT_EQ(logged, std::vector<std::string>{"a function posted to the main loop failed: lost"});
}

}  // namespace
}  // namespace Orvanta
