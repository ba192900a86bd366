#include "match/launch/PlayMatch.h"

#include <gtest/gtest.h>

#include "core/Clock.h"
#include "core/Peer.h"
#include "core/Text.h"
#include "data/DataManager.h"
#include "loop/Frame.h"

namespace Orvanta {
namespace {

// None if it hangs.
std::vector<InactivePlayer> Places(std::vector<std::string> options) {
    Time().Drive({});
    DataManager::Load();
    const auto match = PlayMatch(MatchChoice::TakeFrom(options));
    while (!match.Done() && Time().UnscaledNow() < 900) RunFrame(1. / 60);
    return match.Done() ? match.Result() : std::vector<InactivePlayer>();
}

std::string Play(const char* seed) {
    Peer peer;
    const Peer::Scope scope(peer);
    std::string text;
    for (const InactivePlayer& one : Places({"--seed", seed, "--autoplay"}))
        text += Format("{0} {1} {2} {3:F2}\n", one.PlayerName, one.HeroID, one.Life, one.AliveTime);
    return text;
}

TEST(PlayMatch, IsTheSameAgainWithTheSameSeed) {
    const std::string first = Play("7");
    EXPECT_EQ(std::ranges::count(first, '\n'), 4) << first;
    EXPECT_EQ(Play("7"), first);
    EXPECT_NE(Play("8"), first);
}

TEST(PlayMatch, EndsInEveryModeAsItsRulesSay) {
    const struct {
        const char* mode;
        std::function<bool(const InactivePlayer&, const InactivePlayer&)> isBetter;
    } cases[] = {
        {"Main", [](const auto& first, const auto& next) { return first.Life > next.Life; }},
        {"FallingSky", [](const auto& first, const auto& next) { return first.Life > next.Life; }},
        {"TimeAttack", [](const auto& first, const auto& next) { return first.WinCount > next.WinCount; }},
        {"Goal", [](const auto& first, const auto& next) { return first.WinCount > next.WinCount; }},
        {"CrownChaser", [](const auto& first, const auto& next) { return first.Score > next.Score; }},
    };
    for (const auto& c : cases)
        for (const char* seed : {"1", "2", "3"}) {
            Peer peer;
            const Peer::Scope scope(peer);
            const std::vector<InactivePlayer> places =
                Places({"--mode", c.mode, "--seed", seed, "--autoplay"});
            ASSERT_EQ(places.size(), 4u) << c.mode << " hangs with the seed " << seed;
            EXPECT_TRUE(c.isBetter(places[0], places[1])) << c.mode << " with the seed " << seed;
        }
}

TEST(PlayMatch, SaysWhatItCantDo) {
    const struct {
        std::vector<std::string> arguments;
        const char* problem;
    } cases[] = {
        {{"--map", "Atlantis"}, "There is no map 'Atlantis', but"},
        {{"--mode", "Chess"}, "There is no map for the mode 'Chess', but for 'Main' 'TimeAttack'"},
        {{"--hero", "Nobody"}, "There is no hero 'Nobody', but"},
        {{"--seed", "x"}, "'x' is no seed"},
        {{"--host", "many"}, "'many' is no port"},
        {{"--join", "localhost"}, "'localhost' has no port"},
        {{"--join", "localhost:70x"}, "'localhost:70x' has no port"},
        {{"--join", "localhost:7000", "--host", "7000"}, "--host and --join don't go together"},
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
