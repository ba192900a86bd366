#include "dedicated/ServeMatch.h"

#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "core/Clock.h"
#include "core/Peer.h"
#include "data/DataManager.h"
#include "loop/Frame.h"
#include "matches/GameServers.h"

namespace Orvanta {
namespace {

// Its game was closed before it could ask what to hold. Nobody else would end it.
TEST(ServedMatch, IsGivenUpWhenTheBackendStaysAway) {
    Peer peer;
    const Peer::Scope scope(peer);
    Time().Drive({});
    DataManager::Load();
    const std::vector<std::string> arguments{
        "-server-id", Backend::GameServers::OfBackend->NewName(), "-orchestrator-address", "https://127.0.0.1:1"};
    const Task<DedicatedServerLifecycle> served = ServeMatch(arguments);
    const auto playUntil = [&](double time) {
        while (!served.Done() && Time().UnscaledNow() < time) {
            RunFrame(0.1);
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
        }
    };
    playUntil(30);
    EXPECT_FALSE(served.Done()) << "it may only be starting again";
    playUntil(3600);  // a busy machine takes its time to say that nobody is there
    ASSERT_TRUE(served.Done());
    EXPECT_EQ(served.Result(), DedicatedServerLifecycle::Failed);
}

}  // namespace
}  // namespace Orvanta
