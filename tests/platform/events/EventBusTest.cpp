/*
 * Checks whom a posted event reaches when listeners start, stop or throw while it is being
 * delivered. The fixture enters a GameInstance for each test, and Post delivers to the listeners
 * of the instance that is current. A villager records an event and then runs `react`, which lets a
 * test interfere in the middle of a delivery.
 */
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
    std::vector<int> received;
    std::function<void()> react = [] {};

    void OnEvent(const Bell& bell) override {
        received.push_back(bell.Rings);
        react();
    }
};

class Events : public testing::Test {
protected:
    GameInstance instance;
    // Members are destroyed in reverse order: the villagers go while their instance is still
    // current, and the scope ends before the instance does.
    GameInstance::Scope scope{instance};
    Villager first, second;
};

TEST_F(Events, ReachAllListenersThatWereThereWhenTheyWerePosted) {
    first.StartListening();
    first.react = [&] {
        // The nested Post reaches this villager too. Without this check, each delivery would post
        // again without end.
        if (first.received.size() > 1) return;
        second.StartListening();  // the second listener misses the event that is being delivered
        Post(Bell{2});            // but receives an event that is posted now
    };
    Post(Bell{1});
    EXPECT_EQ(first.received, (std::vector{1, 2}));
    EXPECT_EQ(second.received, (std::vector{2}));
}

TEST_F(Events, DontReachListenersThatHaveStopped) {
    first.StartListening();
    second.StartListening();
    first.react = [&] { second.StopListening(); };
    Post(Bell{1});
    EXPECT_TRUE(second.received.empty());
}

TEST_F(Events, ReachOtherListenersAfterAnError) {
    const LogRedirection silence([](auto...) {});
    first.StartListening();
    second.StartListening();
    first.react = [] { throw std::runtime_error("deaf"); };
    Post(Bell{1});
    EXPECT_EQ(second.received, (std::vector{1}));
}

TEST_F(Events, StayWithinTheirGameInstance) {
    first.StartListening();
    GameInstance other;
    // Makes `other` current, so the post goes there, while the villager listens in the fixture's
    // instance.
    const GameInstance::Scope otherScope(other);
    Post(Bell{1});
    EXPECT_TRUE(first.received.empty());
}

TEST_F(Events, ReusedInstancesKeepTheFieldsThatArentSet) {
    ReusedEvent<Bell>().Tower = 7;
    ReusedEvent<Bell>().Rings = 1;
    EXPECT_EQ(ReusedEvent<Bell>().Tower, 7);
}

}  // namespace
}  // namespace Orvanta
