/*
 * Plugs a counting receiver into the metrics of a bot match and checks what 30 seconds of play
 * report.
 */
#include "interfaces/Metrics.h"

#include <map>

#include "match/GameModeManager.h"
#include "match/TestMatch.h"

namespace Orvanta {
namespace {

TEST(Metrics, CountWhatRunnersDo) {
    struct Counter final : MetricsInterface {
        std::map<std::string, int, std::less<>> All;
        double Leading = 0;
        void Count(PlayerRef, std::string_view what) override { ++All[std::string(what)]; }
        void AddTime(PlayerRef, std::string_view what, double seconds) override {
            // Adds up all players: with one leader at a time, 30 seconds of match give about 30.
            if (what == "holding_first") Leading += seconds;
        }
    } counter;
    TestMatch match({.Map = "Harbour"});
    match.OnHost([&] {
        Metrics.Plug(counter);
        GameModeManager::Instance().InGameSceneReady();
    });
    match.RunSeconds(30);
    match.OnHost([] { Metrics.Unplug(); });
    EXPECT_GT(counter.All["jump_use"], 4) << "expected jumps over the steps of this map";
    // The map's operator[] yields 0 for a name that was never counted.
    EXPECT_EQ(counter.All["wire_use"], 0) << "expected no wire, because bots don't use it";
    EXPECT_NEAR(counter.Leading, 30, 3) << "expected a leader all the time";
}

}  // namespace
}  // namespace Orvanta
