/*
 * Checks the life of a runner on the host: his state after spawning, how he handles input and
 * turns, and how he dies and comes back. Most tests run on a MeadowTrack without clients, so the
 * host is also the peer of the runner's player, and changes to his fields take effect at the next
 * tick. Tests that involve lives or respawning also spawn player objects and set the game mode
 * before the runner dies, because the outcome depends on both.
 */
#include "interfaces/Controls.h"
#include "match/GameModeManager.h"
#include "match/players/AgentManager.h"
#include "match/players/Player.h"
#include "match/players/PlayerManager.h"
#include "match/spawning/OVHeroSpawner.h"
#include "simulation/Track.h"
#include "simulation/stats/StatsStorage.h"

namespace Orvanta {
namespace {

struct MeadowTrack : Track {
    MeadowTrack() {
        AddGround({-100, -1}, {100, 0});
        SpawnRunner({0, 0});
        // Gives the runner time to settle on the ground before a test begins.
        RunTicks(10);
    }
};

TEST(Hero, IsReadyToRunWhenSpawned) {
    MeadowTrack track;
    const OVHeroController& hero = track.Hero();
    EXPECT_EQ(hero.State, NetState::Active);
    EXPECT_EQ(hero.CurrentHp, hero.Stats().GetValue(StatType::MaxHp));
    EXPECT_TRUE(hero.Controllable);  // in a test room at once, in a match when it begins
    EXPECT_EQ(hero.CheckPointIndex, -1);
    track.OnHost([&] {
        EXPECT_EQ(AgentManager::Get(hero.GetPlayerRef()), &hero);
        EXPECT_EQ(*OVHeroController::Local, &hero);
    });
}

TEST(Hero, HandlesAPressOnceAndOnlyIfControllable) {
    MeadowTrack track;
    track.Hero().Controllable = false;
    track.HoldDirection(1);
    track.RunTicks(10);
    EXPECT_EQ(track.Place().x, 0);
    track.Hero().Controllable = true;
    track.Jump();
    // The press stays in the input for all 40 ticks. If it were handled more than once, the second
    // jump would be used too and the count would be 2.
    track.RunTicks(40);
    EXPECT_EQ(track.Mover().JumpedCount, 1);
}

TEST(Hero, SwitchesDirectionAtMostEverySecondTick) {
    MeadowTrack track;
    // Presses the button in a new tick each time. The runner faces right at first, so the first
    // press turns him left, the second comes one tick later and is ignored, and the third turns
    // him right again.
    const auto direction = [&] {
        track.Press(&GameplayInput::SwitchDirection);
        track.RunTicks();
        return track.Mover().Fields.AutoRunDirection.x;
    };
    EXPECT_EQ(direction(), -1);
    EXPECT_EQ(direction(), -1);
    EXPECT_EQ(direction(), 1);
}

// If the next input is lost, the last one is applied again.
TEST(Hero, RemembersTheNewDirectionAsInput) {
    MeadowTrack track;
    track.Press(&GameplayInput::SwitchDirection);
    track.RunTicks();
    // The test itself holds no direction, so the -1 can only come from the switch.
    EXPECT_EQ(track.Hero().Inputs->MoveDirection.x, -1);
}

TEST(Hero, IsNoFasterWithForgedInput) {
    const struct {
        const char* what;
        float direction;
    } cases[] = {{"a thousand", 1000}, {"infinity", INFINITY}, {"no number", NAN}};
    for (const auto& c : cases) {
        MeadowTrack track;
        track.HoldDirection(c.direction);
        track.RunTicks(90);
        // The speed limit is 12, which takes him 18 units in 90 ticks. Comparisons with NaN are
        // false, so a speed or place that is no number fails here as well.
        EXPECT_LE(track.Hero().Velocity().Length(), 12.01f) << c.what;
        EXPECT_LE(track.Place().x, 20) << c.what;
    }
}

TEST(Hero, TurnsUntilHisSpeedHasTurned) {
    MeadowTrack track;
    track.HoldDirection(1);
    track.RunSeconds(1);
    track.HoldDirection(-1);
    track.RunTicks(2);
    EXPECT_EQ(track.Hero().MovementState, MovementStates::Turning);
    while (track.Mover().Velocity->x > 0) track.RunTicks();
    // The state is set during a tick, so it may follow the change of speed a little later.
    track.RunTicks(2);
    EXPECT_EQ(track.Hero().MovementState, MovementStates::Running);
}

TEST(Hero, CanJumpWhileTurning) {
    MeadowTrack track;
    track.HoldDirection(1);
    track.RunSeconds(1);
    track.HoldDirection(-1);
    track.Jump();
    track.RunTicks(10);
    EXPECT_GT(track.Place().y, 1);
}

TEST(Hero, DiesOnceAndCountsALife) {
    MeadowTrack track;
    OVHeroController* hero = &track.Hero();
    track.OnHost([&] {
        track.Session().Host().Spawn("templates/player", {}, {}, hero->GetPlayerRef());
        const Participant* player = PlayerManager::Get(hero->GetPlayerRef());
        track.Session().Host().Spawn("templates/player", {}, {}, PlayerRef::FromId(7));  // or the race ends
        EXPECT_EQ(player->Life, 2);
        GameModeManager::Instance().SetModeType(ModeType::FallingSky);
        constexpr bool showText = false;
        // Far more damage than a runner has health, so one hit kills him.
        hero->ApplyDamage(PlayerRef::FromId(7), 1e6f, showText);
        track.RunTicks(3);
        EXPECT_EQ(player->Life, 1);
        // The player is asked for the reference, not the hero, who may no longer exist after his
        // death.
        EXPECT_EQ(AgentManager::Get(player->GetPlayerRef()), nullptr);
    });
}

TEST(Hero, LetsItsPlayerFeelEachDeathOnce) {
    struct : ControlInterface {
        std::vector<std::string> Felt;
        void Haptic(std::string_view feedback) override { Felt.emplace_back(feedback); }
    } controls;
    // Declared after the controls and thus destroyed before them, so the track can't use controls
    // that are already gone.
    MeadowTrack track;
    const Ref<OVHeroController> other = track.AddIdleRunner({-5, 0});
    track.OnHost([&] {
        Controls.Plug(controls);
        GameModeManager::Instance().SetModeType(ModeType::FallingSky);
        for (const OVHeroController* hero : {&track.Hero(), &*other})
            track.Session().Host().Spawn("templates/player", {}, {}, hero->GetPlayerRef());
        track.RunTicks(3);
        other->OnDead();
        track.RunTicks(3);
        // The whole list is compared, so a second signal for the same death would fail the test.
        EXPECT_EQ(controls.Felt, std::vector<std::string>{"TargetDead"});
        track.Hero().OnDead();
        track.RunTicks(3);
        EXPECT_EQ(controls.Felt, (std::vector<std::string>{"TargetDead", "OwnerDead"}));
    });
}

TEST(Hero, RespawnsInATimeAttackAfterASecond) {
    MeadowTrack track;
    track.OnHost([&] {
        const PlayerRef player = track.Hero().GetPlayerRef();
        GameModeManager::Instance().SetModeType(ModeType::TimeAttack);
        GameObject& start = GameObject::Create("Start");
        start.SetPosition({-5, 0});
        *OVHeroSpawner::GetSpawnPoint = [&start](PlayerRef) { return &start; };
        track.Session().Host().Spawn("templates/hero_spawner");
        track.Session().Host().Spawn("templates/player", {}, {}, player);
        // The dead runner was hero 1. The 3 shows that the new one is made from the player's
        // choice and not copied from the old one.
        TestSession::Get<Player>()->HeroID = 3;

        track.Hero().RPC_OnDead(true);
        // The delay is 60 ticks: after 50 the player has no runner yet, and after 70 he must have
        // one.
        track.RunTicks(50);
        EXPECT_EQ(AgentManager::Get(player), nullptr);
        track.RunTicks(20);
        const OVHeroController* back = AgentManager::Get(player);
        ASSERT_TRUE(back);
        EXPECT_NEAR(back->Object().Position().x, -5, 0.1f);
        EXPECT_TRUE(back->Controllable);
        EXPECT_EQ(back->DataID, 3);
    });
}

}  // namespace
}  // namespace Orvanta
