#include <gtest/gtest.h>

#include "match/phases/GamePhaseChangedEvent.h"
#include "match/phases/GamePhaseManager.h"
#include "simulation/OV.h"
#include "support/TestSession.h"

namespace Orvanta {
namespace {

struct Heard final : Listener<GamePhaseChangedEvent> {
    std::vector<GamePhase> Phases;
    void OnEvent(const GamePhaseChangedEvent& event) override { Phases.push_back(event.Phase); }
};

TEST(GamePhases, BeginOnEveryPeerWhenTheyAreDue) {
    TestSession session(1, {.Delay = 0.05});
    session.Join();
    session.OnHost([&] { session.Host().Spawn("templates/game_phase_manager"); });
    session.RunTicks(60);
    Heard heard[2];
    for (const int peer : {0, 1}) session.OnPeer(peer, [&] { heard[peer].StartListening(); });

    session.OnClient(
        0, [] { OV::GamePhaseManager->Get()->ChangeState(GamePhase::Running); });  // not his to say
    session.OnHost([] { OV::GamePhaseManager->Get()->ChangeState(GamePhase::Running, 1.f); });
    session.RunTicks(50);
    const auto phase = [] { return OV::GamePhaseManager->Get()->CurrentPhase(); };
    EXPECT_EQ(session.OnHost(phase), GamePhase::Introduction);
    session.RunTicks(30);
    for (const int peer : {0, 1}) {
        EXPECT_EQ(session.OnPeer(peer, phase), GamePhase::Running);
        EXPECT_EQ(heard[peer].Phases, std::vector{GamePhase::Running});
        session.OnPeer(peer, [&] { heard[peer].StopListening(); });
    }
}

}  // namespace
}  // namespace Orvanta
