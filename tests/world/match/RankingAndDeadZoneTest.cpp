/*
 * Checks how runners are ranked along the checkpoints and how the dead zone treats those who fall
 * behind. Three bots race on a real map; the tests enter the running phase, put runners where they
 * need them, run some ticks and then read ranks, health and zone size on the host. The one client
 * shows whether the leader becomes known to others.
 */
#include <gtest/gtest.h>

#include "data/constants/GamePlayConsts.h"
#include "match/TestMatch.h"
#include "match/ranking/CheckPoint.h"
#include "match/ranking/CheckPointManager.h"
#include "match/zone/DeadZoneController.h"
#include "objects/Scenes.h"

namespace Orvanta {
namespace {

class BotMatch : public testing::Test {
protected:
    TestMatch match{{.Map = "Harbour", .Bots = 3, .Clients = 1}};

    // Gives access to the host's copy of a runner, also outside of OnHost. The bot must have a
    // runner at that moment.
    OVHeroController& Runner(int bot) {
        return *match.OnHost([&] { return AgentManager::Get(TestMatch::BotRef(bot)); });
    }
    void Put(int bot, Vector3 at) {
        match.OnHost([&] { Runner(bot).Object().SetPosition(at); });
    }
};

// The empty classes give each subject a suite name of its own, while both share the fixture.
class RaceRanking : public BotMatch {};
class DeadZone : public BotMatch {};

TEST_F(RaceRanking, CountsCheckpointsAndThenTheDistanceToTheNextOne) {
    match.EnterPhase(GamePhase::Running);
    const auto points = match.OnHost([] { return LoadedScenes().GetAll<CheckPoint>(); });
    // Checkpoint 1 is used below and the fastest runner goes on to number 2, so there must be at
    // least three.
    ASSERT_GE(points.size(), 3u);
    const Vector3 first = points[1]->Center();
    match.OnHost([&] {
        for (int bot = 0; bot < 3; ++bot) {
            // The index names the checkpoint to reach next. All start with equal counts, so that
            // between runners 0 and 1 nothing but the distance decides.
            Runner(bot).CheckPointIndex = 1;
            Runner(bot).TotalCheckPointIndex = 0;
        }
    });
    // Runner 0 is 30 cells away and runner 1 is 20, so runner 1 ranks higher. Runner 2 stands on
    // the checkpoint, which moves its index from 1 to 2 and puts it ahead of both.
    Put(0, first + Vector3{30, 0});
    Put(1, first + Vector3{20, 0});
    Put(2, first);  // this runner reaches the checkpoint
    match.Session().RunTicks(1);
    EXPECT_EQ(Runner(2).Rank, 1);
    EXPECT_EQ(Runner(2).CheckPointIndex, 2);
    EXPECT_EQ(Runner(1).Rank, 2);
    EXPECT_EQ(Runner(0).Rank, 3);
    match.OnHost([&] {
        EXPECT_EQ(AgentManager::GetFirstAliveAgent(), &Runner(2));
        EXPECT_EQ((*CheckPointManager::Instance)->FirstAgent, TestMatch::BotRef(2));
        EXPECT_EQ(PlayerManager::Get(TestMatch::BotRef(0))->LastRank, 3);
    });
    // Half a second, or 30 ticks, for the new ranking to travel to the client.
    match.RunSeconds(0.5f);
    const auto leader = [] { return AgentManager::GetFirstAliveAgent()->GetPlayerRef(); };
    EXPECT_EQ(match.OnClient(0, leader), TestMatch::BotRef(2)) << "expected the client to know the leader";
}

TEST_F(DeadZone, HurtsRunnersOutsideButNeverTheLeader) {
    match.EnterPhase(GamePhase::Running);
    match.OnHost([&] {
        // The runners must neither run nor fight.
        for (OVHeroController* runner : AgentManager::AllAgents()) runner->Controllable = false;
        const DeadZoneController& zone = **DeadZoneController::Instance;
        // A failed ASSERT leaves just this lambda, not the test around it.
        ASSERT_TRUE(zone.IsDangerous());
        const float beyond = zone.SafeDistance().x * 2;
        // Both runners are looked up once, before anything moves, so that the names keep meaning
        // the same runners if ranks change.
        OVHeroController& leader = *AgentManager::GetAgentFromRank(1);
        leader.TotalCheckPointIndex = 9;  // stays first even if another runner slides past
        OVHeroController& last = *AgentManager::GetAgentFromRank(3);
        const float full = last.CurrentHp;
        const float leaderHp = leader.CurrentHp;
        // Sixty ticks are one second, in which the zone takes its share of full health. With a
        // share of 0.1 and 100 health, 90 would be expected, give or take 2. The runner is put
        // back before each tick, so that it stays outside even if it falls or the leader moves.
        for (int tick = 0; tick < 60; ++tick) {
            last.Object().SetPosition(leader.Object().Position() - Vector3{beyond, 0});
            match.Session().RunTicks(1);
        }
        EXPECT_NEAR(
            last.CurrentHp, full * (1 - DataManager::GamePlay->DeadZoneDamageHpPercent), full * 0.02f);
        EXPECT_EQ(leader.CurrentHp, leaderHp);

        // More shrinking than needed must end at a size of exactly zero and not go below it.
        for (int i = 0; i < 20; ++i) DeadZoneEvent::Trigger(DeadZoneEvent::E::Shrink);
        match.Session().RunTicks(30);
        EXPECT_EQ(zone.Size(), Vector2());
        EXPECT_EQ(leader.CurrentHp, leaderHp) << "expected no damage for the leader in a closed zone";
    });
}

TEST_F(DeadZone, ShrinksAfterItsFirstVictim) {
    match.EnterPhase(GamePhase::Running);
    match.OnHost([&] {
        const DeadZoneController& zone = **DeadZoneController::Instance;
        const float full = zone.Size().y;
        // A second without a victim must leave the size exactly as it was. Otherwise the
        // comparison at the end would prove nothing.
        match.Session().RunTicks(60);
        EXPECT_EQ(zone.Size().y, full);
        OVHeroController& last = *AgentManager::GetAgentFromRank(3);
        // With so little health left, the first damage is enough to kill, so one placement outside
        // the zone will do.
        last.CurrentHp = 0.01f;
        last.Object().SetPosition(zone.Center() - Vector3{zone.SafeDistance().x * 3, 0});
        match.Session().RunTicks(60);
        EXPECT_EQ(AgentManager::AgentsAlive(), 2);
        EXPECT_LT(zone.Size().y, full);
    });
}

}  // namespace
}  // namespace Orvanta
