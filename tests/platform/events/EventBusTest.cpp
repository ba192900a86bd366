#include "events/EventBus.h"

#include <gtest/gtest.h>

#include "core/Log.h"

namespace Orvanta {
namespace {

struct Bell {
    int Rings = 0;
    int Tower = 0;
};

struct Villager final : Listener<Bell> {
    std::vector<int> heard;
    std::function<void()> then = [] {};

    void OnEvent(const Bell& bell) override {
        heard.push_back(bell.Rings);
        then();
    }
};

class Events : public testing::Test {
protected:
    GameInstance instance;
    GameInstance::Scope scope{instance};
    Villager first, second;
};

TEST_F(Events, ReachThePresentListeners) {
    first.StartListening();
    first.then = [&] {
        if (first.heard.size() > 1) return;
        second.StartListening();  // the second listener misses the event that is being delivered
        Post(Bell{2});            // but receives an event that is posted now
    };
    Post(Bell{1});
    EXPECT_EQ(first.heard, (std::vector{1, 2}));
    EXPECT_EQ(second.heard, (std::vector{2}));
}

TEST_F(Events, DontReachListenersThatHaveStopped) {
    first.StartListening();
    second.StartListening();
    first.then = [&] { second.StopListening(); };
    Post(Bell{1});
    EXPECT_TRUE(second.heard.empty());
}

TEST_F(Events, ReachOtherListenersAfterAnError) {
    const LogSink before = ReplaceConsoleLog([](auto...) {});
    first.StartListening();
    second.StartListening();
    first.then = [] { throw std::runtime_error("deaf"); };
    Post(Bell{1});
    ReplaceConsoleLog(before);
    EXPECT_EQ(second.heard, (std::vector{1}));
}

TEST_F(Events, StayWithinTheirGameInstance) {
    first.StartListening();
    GameInstance other;
    const GameInstance::Scope otherScope(other);
    Post(Bell{1});
    EXPECT_TRUE(first.heard.empty());
}

TEST_F(Events, AReusedInstanceKeepsWhatAShortTriggerLeavesOut) {
    ReusedEvent<Bell>().Tower = 7;
    ReusedEvent<Bell>().Rings = 1;
    EXPECT_EQ(ReusedEvent<Bell>().Tower, 7);
}

}  // namespace
}  // namespace Orvanta
