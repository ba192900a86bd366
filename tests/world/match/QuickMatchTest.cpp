/*
 * Checks quick matches from their options to the first runners. Two sides, each with a peer and a
 * match of its own, take turns in one thread and talk through real sockets until each sees both
 * runners. A second test gives bad arguments and compares the errors. What belongs to a side has
 * to be used through Side::In, which makes its peer the current one.
 */
#include "match/quick/QuickMatch.h"

#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "core/Clock.h"
#include "core/Peer.h"
#include "data/DataManager.h"
#include "loop/Frame.h"
#include "match/players/AgentManager.h"
#include "network/transport/EnetTransport.h"
#include "simulation/hero/OVHeroController.h"

namespace Orvanta {
namespace {

// Somebody's game, in one process with the others'.
struct Side {
    Peer peer;
    // Optional, so that the match can be made and destroyed inside In and not together with the
    // other members.
    std::optional<QuickMatch> match;

    template <class Code>
    auto In(const Code& code) {
        // Lasts until the code has returned, so that the next call for the other side starts
        // without this peer.
        const Peer::Scope scope(peer);
        return code();
    }

    explicit Side(const QuickMatchChoice& choice) {
        In([&] {
            Time().Drive({});
            DataManager::Load();
            match.emplace(choice);
        });
    }
    ~Side() {
        In([&] { match.reset(); });
    }
    size_t Runners() {
        return In([] { return AgentManager::AllAgents().size(); });
    }
};

TEST(QuickMatch, BringsRunnersOfTwoGamesTogetherOverTheNetwork) {
    const int port = EnetTransport::Listen(0)->Port();  // one that is free
    Side host({.Map = "Training", .HostPort = port});
    Side guest({.Map = "Training", .Join = "localhost:" + std::to_string(port)});
    // Gives up after 3000 rounds, which are 50 seconds of game time. The short sleep gives packets
    // real time to arrive, as the frames themselves don't wait for the network.
    for (int i = 0; i < 3000 && guest.Runners() < 2; ++i) {
        host.In([] { RunFrame(1. / 60); });
        guest.In([] { RunFrame(1. / 60); });
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_EQ(host.Runners(), 2u);
    EXPECT_EQ(guest.Runners(), 2u);
    // Local depends on the current peer, so the same code yields player 0 on the host and player 1
    // on the guest.
    const auto own = [] { return (**OVHeroController::Local).GetPlayerRef().Id(); };
    EXPECT_EQ(host.In(own), 0);
    EXPECT_EQ(guest.In(own), 1);
}

TEST(QuickMatch, SaysWhatItCantDo) {
    const struct {
        std::vector<std::string> arguments;
        const char* problem;
    } cases[] = {
        {{"--map", "Atlantis"}, "There is no map 'Atlantis', but '"},
        {{"--hero", "Nobody"}, "There is no hero 'Nobody', but"},
        {{"--host", "many"}, "'many' is no port"},
        {{"--join", "localhost"}, "'localhost' has no port"},
    };
    Peer peer;
    const Peer::Scope scope(peer);
    DataManager::Load();
    for (auto c : cases) {
        // Both reading the arguments and starting the match are inside the try block, since either
        // step may be the one that finds the problem.
        try {
            const QuickMatch match(QuickMatchChoice::TakeFrom(c.arguments));
            ADD_FAILURE() << c.problem;
        } catch (const std::runtime_error& error) {
            // Position 0 means that the message starts with the expected text. What follows, such
            // as the names that do exist, may change without breaking the test.
            EXPECT_EQ(std::string(error.what()).find(c.problem), 0u) << error.what();
        }
    }
}

}  // namespace
}  // namespace Orvanta
