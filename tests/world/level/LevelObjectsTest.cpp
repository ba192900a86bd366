#include <gtest/gtest.h>

#include "level/spawner/LevelSpawner.h"
#include "match/phases/GamePhase.h"
#include "match/players/AgentManager.h"
#include "simulation/OV.h"
#include "world/simulation/Track.h"

namespace Orvanta {
namespace {

// Flat ground with things on it; the runner starts on the left of them.
class Objects : public testing::Test {
protected:
    Track track;

    void Place(const UserLevelData& objects) {
        track.On(0, [&] {
            UserLevelData level = objects;
            level.ThemeID = 1;
            LevelSpawner::Build(level);
            track.Session().Host().Spawn("templates/game_phase_manager");
            OV::GamePhaseManager->Get()->ChangeState(GamePhase::Running);
        });
        track.Box({-20, -1}, {20, 0});
        track.Start({-5, 0});
        track.Run(20);
    }
};

TEST_F(Objects, SpringsThrowWhoeverRunsOverThem) {
    UserLevelData level;
    level.JumpSpringSaves.push_back({{{0, 0}}, 3, 24});
    Place(level);
    track.Hold(1);
    float highest = 0;
    for (int tick = 0; tick < 90; ++tick) track.Run(), highest = std::max(highest, track.Place().y);
    EXPECT_GT(highest, 4.5f);
    EXPECT_LT(highest, 6.5f);
}

TEST_F(Objects, PlanksLetRunnersThroughFromBelowAndCarryThem) {
    UserLevelData level;
    level.OneWayPlatformSaves.push_back({{{-8, 2}}, 7, 0});
    Place(level);
    track.Jump();
    track.RunSeconds(1.5f);
    EXPECT_NEAR(track.Place().y, 3, 0.1f);
}

TEST_F(Objects, ThornsKill) {
    UserLevelData level;
    level.ModeType = ModeType::FallingSky;  // where nobody wins by being alone
    level.DeathBlockSaves.push_back({{{-2, 0}}});
    Place(level);
    const PlayerRef player = track.Hero().GetPlayerRef();
    track.Hold(1);
    track.RunSeconds(1.5f);
    track.On(0, [&] { EXPECT_FALSE(AgentManager::Get(player)); });
}

}  // namespace
}  // namespace Orvanta
