/*
 * Checks that a new TestMatch has a living runner for each bot, on the host as well as on a client
 * with a slow connection.
 */
#include "match/TestMatch.h"

#include <gtest/gtest.h>

namespace Orvanta {
namespace {

TEST(MatchStart, PutsTheRunnersOfAllBotsAtTheStartOnAllPeers) {
    TestMatch match({.Bots = 3, .Clients = 1, .Quality = {.Delay = 0.05}});
    match.RunSeconds(1);
    const auto runners = [] { return AgentManager::AgentsAlive(); };
    EXPECT_EQ(match.OnHost(runners), 3);
    EXPECT_EQ(match.OnClient(0, runners), 3);
}

}  // namespace
}  // namespace Orvanta
