/*
 * Plays a whole match between three games over a simulated network that delays and loses packets,
 * and checks that those who stay agree on the end. A case runs the match until one game reaches a
 * phase, lets that game leave, runs the others to the end and compares their results as text.
 * Whatever is done for a side happens while its peer is the current one.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <optional>

#include "core/Clock.h"
#include "core/Text.h"
#include "data/DataManager.h"
#include "loop/Frame.h"
#include "match/launch/PlayMatch.h"
#include "simulation/OV.h"
#include "support/LoopbackTransport.h"

namespace Orvanta {
namespace {

// A host and two others, each with a game of his own, from the way in to the result.
class SharedMatch {
public:
    static constexpr int Host = 0;

    // The host has the number 0, so it already listens when the others connect.
    SharedMatch() {
        for (int who = 0; who < 3; ++who) {
            const Peer::Scope scope(*_sides[who].peer);
            Time().Drive({});
            DataManager::Load();
            _sides[who].match = PlayMatch({.Seed = 1, .Autoplay = true},
                who == Host ? SessionMode::Host : SessionMode::Client,
                who == Host ? _network.Listen() : _network.Connect());
        }
    }

    void RunUntil(int who, GamePhase phase) {
        Run([&] {
            const Peer::Scope scope(*_sides[who].peer);
            // There is no phase manager until the game has got that far, so its absence just means
            // that the phase isn't reached yet.
            const IGamePhaseManager* phases = OV::GamePhaseManager->Get();
            return phases && phases->IsValid() && phases->CurrentPhase() == phase;
        });
    }
    void RunToTheEnd() {
        Run([&] {
            // The order matters: a side that said good-bye no longer has a match that could be
            // asked.
            return std::ranges::all_of(
                _sides, [](const Side& side) { return side.isGone || side.match->Done(); });
        });
    }

    // With a good-bye or without; then the others find out by his silence.
    void Leave(int who, bool silently) {
        // From now on Run skips this side. If it leaves silently, its peer and match still exist,
        // but without frames they send nothing more.
        _sides[who].isGone = true;
        if (silently) return;
        // The match goes first, while the peer it runs in still exists.
        _sides[who].match.reset();
        _sides[who].peer.reset();
    }

    std::string PlacesAt(int who) {
        const Peer::Scope scope(*_sides[who].peer);
        // A hanging match and a failed one become texts too, so that the test can compare any
        // outcome and print it.
        if (!_sides[who].match->Done()) return "it hangs";
        std::string places;
        try {
            for (const InactivePlayer& one : _sides[who].match->Result())
                places += Format("{0} lives {1} time {2:F2}\n", one.PlayerRef, one.Life, one.AliveTime);
        } catch (const std::runtime_error& error) {
            return error.what();
        }
        return places;
    }

private:
    struct Side {
        std::unique_ptr<Peer> peer = std::make_unique<Peer>();
        std::optional<Task<std::vector<InactivePlayer>>> match;
        bool isGone = false;
    };

    template <class Condition>
    void Run(const Condition& isReached) {
        // The limit is 1000 seconds of game time. If it is reached, the loop just ends, and
        // PlacesAt then reports the match that hangs.
        for (int tick = 0; tick < 60 * 1000 && !isReached(); ++tick) {
            // Network and games advance by the same step, so a delay of 0.1 s lasts six rounds,
            // however fast the test runs.
            _network.Advance(1. / 60);
            for (Side& side : _sides) {
                if (side.isGone) continue;
                const Peer::Scope scope(*side.peer);
                RunFrame(1. / 60);
            }
        }
    }

    // Declared before the sides, so that it is destroyed after the games that use its transports.
    LoopbackNetwork _network{{.Delay = 0.1, .Jitter = 0.02, .Loss = 0.1}};
    Side _sides[3];
};

TEST(SharedMatch, EndsTheSameForAllWhoStayWheneverAnotherLeaves) {
    // Each case names who leaves, in which phase and how, and a piece of the text that the others
    // must then get. "lives 0" comes from a ranking, the longer text from a match that failed.
    const struct {
        const char* what;
        int who;
        GamePhase in;
        bool silently;
        const char* end;
    } cases[] = {
        {"one who falls silent while all load", 1, GamePhase::Loading, true, "lives 0"},
        {"one who leaves the race", 1, GamePhase::Running, false, "lives 0"},
        {"one who leaves before the result", 1, GamePhase::POTG, false, "lives 0"},
        {"the host of a race", 0, GamePhase::Running, false, "The session has ended before the match"},
        {"the host when all is over", 0, GamePhase::GameResult, false, "lives 0"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        SharedMatch match;
        match.RunUntil(c.who, c.in);
        match.Leave(c.who, c.silently);
        match.RunToTheEnd();
        // Side 2 doesn't leave in any of the cases, so its result can be compared with that of the
        // other one who stayed: side 1 if the host left, else the host.
        const std::string places = match.PlacesAt(2);
        EXPECT_NE(places.find(c.end), places.npos) << places;
        EXPECT_EQ(match.PlacesAt(c.who == SharedMatch::Host ? 1 : SharedMatch::Host), places);
    }
}

}  // namespace
}  // namespace Orvanta
