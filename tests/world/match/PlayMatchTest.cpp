#include "match/launch/PlayMatch.h"

#include <gtest/gtest.h>

#include "core/Clock.h"
#include "core/Peer.h"
#include "core/Text.h"
#include "data/DataManager.h"
#include "loop/Frame.h"

namespace Orvanta {
namespace {

std::string Play(const MatchChoice& choice) {
    Peer peer;
    const Peer::Scope scope(peer);
    Time().Drive({});
    DataManager::Load();
    const auto match = PlayMatch(choice);
    while (!match.Done() && Time().UnscaledNow() < 900) RunFrame(1. / 60);
    if (!match.Done()) return "hangs";
    std::string places;
    for (const InactivePlayer& one : match.Result())
        places += Format("{0} {1} {2} {3:F2}\n", one.PlayerName, one.HeroID, one.Life, one.AliveTime);
    return places;
}

TEST(PlayMatch, IsTheSameAgainWithTheSameSeed) {
    const std::string first = Play({.Seed = 7, .Autoplay = true});
    EXPECT_EQ(std::ranges::count(first, '\n'), 4) << first;
    EXPECT_EQ(Play({.Seed = 7, .Autoplay = true}), first);
    EXPECT_NE(Play({.Seed = 8, .Autoplay = true}), first);
}

TEST(PlayMatch, SaysWhatItCantDo) {
    const struct {
        std::vector<std::string> arguments;
        const char* problem;
    } cases[] = {
        {{"--map", "Atlantis"}, "There is no map 'Atlantis', but"},
        {{"--mode", "Chess"}, "There is no map for the mode 'Chess', but for 'Main'"},
        {{"--hero", "Nobody"}, "There is no hero 'Nobody', but"},
        {{"--seed", "x"}, "'x' is no seed"},
        {{"--host", "many"}, "'many' is no port"},
        {{"--join", "localhost"}, "'localhost' has no port"},
    };
    Peer peer;
    const Peer::Scope scope(peer);
    DataManager::Load();
    for (auto c : cases) {
        try {
            PlayMatch(MatchChoice::TakeFrom(c.arguments)).Result();
            ADD_FAILURE() << c.problem;
        } catch (const std::runtime_error& error) {
            EXPECT_EQ(std::string(error.what()).find(c.problem), 0u) << error.what();
        }
    }
}

}  // namespace
}  // namespace Orvanta
