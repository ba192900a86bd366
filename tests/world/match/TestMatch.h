#pragma once

#include "agents/bots/Bot.h"
#include "match/GameManager.h"
#include "match/phases/GamePhase.h"
#include "match/players/AgentManager.h"
#include "match/players/PlayerManager.h"
#include "simulation/hero/OVHeroController.h"
#include "support/TestSession.h"

namespace Orvanta {

// A match of bots on one of the game's maps, without lobby, loading and screens. All peers have the level,
// and each bot has a runner at the start. The test changes the phases.
//
//     TestMatch match({.Map = "Training", .Bots = 2});
//     match.EnterPhase(GamePhase::Running);
//     match.RunSeconds(10);
//     match.OnHost([] { EXPECT_EQ(AgentManager::AgentsAlive(), 2); });
class TestMatch {
public:
    struct Setup {
        std::string Map = "Training";
        std::string Drawing = {};  // replaces Map if it isn't empty; written like the files in content/maps
        int Bots = 4;
        int Clients = 0;  // clients without a runner
        ConnectionQuality Quality = {};
        std::function<void(Bot&)> PrepareBot = {};  // changes a bot before it is spawned
    };
    explicit TestMatch(const Setup& setup);

    void EnterPhase(GamePhase phase);
    void RunSeconds(float seconds) { _session.RunTicks(int(seconds * 60)); }
    template <class Code>
    auto OnHost(const Code& code) {
        return _session.OnHost(code);
    }
    template <class Code>
    auto OnClient(int client, const Code& code) {
        return _session.OnClient(client, code);
    }
    TestSession& Session() { return _session; }
    // Returns the player of a bot. The first bot has the number 0.
    static PlayerRef BotRef(int number) { return PlayerRef::FromId(10 + number); }

private:
    void LoadLevel(const Setup& setup);
    void AddBot(PlayerRef player, const std::function<void(Bot&)>& prepare);

    TestSession _session;
};

}  // namespace Orvanta
