/*
 * Runs lasers and projectile shooters in simulated network sessions and checks what they do to
 * runners and what clients see of them. Most tests put one turret into a level, hand it to a
 * Course and advance it tick by tick, 60 ticks to a second, collecting statuses, speeds or
 * projectile ids to compare after the loop. Each peer has scenes of its own, so a laser is looked
 * up by passing FirstLaser to OnHost, OnPeer or OnClient. The test of late clients drives a
 * TestSession itself, because it decides when each peer loads.
 */
#include <gtest/gtest.h>

#include <set>

#include "assets/Assets.h"
#include "data/DataManager.h"
#include "effects/OVNetworkEffect.h"
#include "level/objects/turrets/LaserEffect.h"
#include "match/players/AgentManager.h"
#include "objects/Scenes.h"
#include "objects/templates/Template.h"
#include "world/level/Course.h"

namespace Orvanta {
namespace {

// Has to run on the peer whose laser is wanted, and only once that peer's active scene contains
// one, since front() of an empty list is undefined.
const Turret* FirstLaser() {
    return LoadedScenes().Active().GetAll<LaserEffect>().front();
}
LaserStatusType StatusOf(const Turret* laser) {
    return LaserStatusType(laser->CurrentStep().Status);
}

UserLevelData LevelWithLaser(const UserLaserSave& laser) {
    UserLevelData level;
    level.LaserSaves.push_back(laser);
    return level;
}

// The laser stands to the right of the runner and points at him.
TEST(Turrets, LasersHurtRunnersInTheirLine) {
    using enum LaserStatusType;
    // The lengths 3 and 6 lie on either side of the distance to the runner. The wall fills x -3.5
    // to -3, between him and the laser at x -2, so the third laser is long enough but blocked.
    const struct {
        const char* what;
        float length;
        bool hasWall, isHurt;
    } cases[] = {
        {"in its line", 6, false, true},
        {"too far away", 3, false, false},
        {"behind a wall", 6, true, false},
    };
    for (const auto& c : cases) {
        Course track(LevelWithLaser({{{-2, 0}}, 0.5f, c.length, 0, 270}), 1);
        if (c.hasWall) track.AddGround({-3.5f, 0}, {-3, 3});
        const Turret *laser = track.OnHost(FirstLaser), *clientsLaser = track.OnPeer(1, FirstLaser);
        const float hp = track.Hero().CurrentHp;
        std::set<LaserStatusType> steps;
        for (int tick = 0; tick < 60 * 3; ++tick) {
            track.RunTicks();
            // Collected on the client, so finding Launch in the set also proves that the status
            // travelled there from the host.
            steps.insert(StatusOf(clientsLaser));
            // Relies on the order of the enum. Since hp is the value from before the loop, a hurt
            // runner requires a status after BeforeLaunch in each of the remaining ticks, not just
            // in the tick of the hit.
            EXPECT_TRUE(StatusOf(laser) > BeforeLaunch || track.Hero().CurrentHp == hp)
                << "expected a warning before the laser hurts";
        }
        EXPECT_EQ(track.Hero().CurrentHp < hp, c.isHurt) << c.what;
        EXPECT_EQ(steps.contains(Launch), c.isHurt) << c.what;
        track.EnterPhase(GamePhase::RoundResult);
        track.RunTicks(20);
        EXPECT_EQ(StatusOf(clientsLaser), WaitingStart) << c.what;
    }
}

TEST(Turrets, LasersTurnFasterUpToALimit) {
    Course track(LevelWithLaser({{{5, 9}}, 0, 1, 2, 0, 1, 30}));
    std::vector<float> speeds;
    for (int tick = 0; tick < 60 * 6; ++tick) {
        track.RunTicks();
        const float speed = track.OnHost(FirstLaser)->CurrentStep().RotateSpeed;
        // Stores a speed only when it differs from the last one, so a fall back to an earlier
        // speed would add an entry and fail the test. The expected values are 2 + 30, 2 + 60 and 2
        // + 90, from the 2 and the 30 in the save; nothing may follow 92.
        if (speeds.empty() || speeds.back() != speed) speeds.push_back(speed);
    }
    EXPECT_EQ(speeds, (std::vector<float>{32, 62, 92}));
}

TEST(Turrets, PhaseLasersKillAndAlsoFireWithoutATarget) {
    using enum LaserStatusType;
    UserLevelData level;
    level.ModeType = ModeType::FallingSky;  // a mode that doesn't end when only one runner is left
    Course track(level);
    // Taken while the runner still exists, because the last check looks him up after the laser
    // should have killed him.
    const PlayerRef player = track.Hero().GetPlayerRef();
    track.OnHost([&] {
        UserLaserSave save;
        save.LaserLength = 9;
        save.LineOfSightRotateSpeed = 40;
        GameObject& laser = Assets().Load<Template>("templates/level/phase_laser")->Create({-5, 4.5f});
        IInteractionObject& placed = *laser.Get<IInteractionObject>();
        laser.Get<IFromInteractionSave<UserLaserSave>>()->SetUserData(save);
        placed.OnPlaced(*LoadedScenes().Active().GetAll<LevelSpawner>().front(), {});
    });
    track.EnterPhase(GamePhase::Countdown);
    track.EnterPhase(GamePhase::Running);
    std::set<LaserStatusType> steps;
    for (int tick = 0; tick < 60 * 10; ++tick) {
        track.RunTicks();
        steps.insert(StatusOf(track.OnHost(FirstLaser)));
    }
    EXPECT_TRUE(steps.contains(Launch)) << "expected it to fire without a target";
    track.RunSeconds(5);
    track.OnHost(
        [&] { EXPECT_FALSE(AgentManager::Get(player)) << "expected it to kill him once it points at him"; });
}

// As in the game, each peer builds the level before it registers the scene's network objects.
TEST(Turrets, LateClientsSeeTheCurrentStepOfLasers) {
    using enum LaserStatusType;
    TestSession session(1);
    session.OnAll([] { DataManager::Load(); });
    session.Join();
    const auto load = [&](int peer) {
        // Peer 0 is the host and peer 1 the first client, which OnClient counts as 0. Both build
        // the same level on their own, so the client has a laser before it hears anything from the
        // host.
        session.OnPeer(peer, [&] {
            NetworkObject& managers = GameObject::Create("Managers").Add<NetworkObject>();
            managers.Object().Add<TurretManager>();
            UserLevelData level = LevelWithLaser({{{0, 0}}, 0, 5, 40, 90});
            level.ThemeID = 1;
            LevelSpawner::Build(level);
            NetworkObject* placed[] = {&managers};
            session.Runner(peer).SceneLoadStart();
            session.Runner(peer).RegisterSceneObjects(LoadedScenes().Active(), placed);
            session.Runner(peer).SceneLoadDone();
        });
    };
    load(0);
    session.OnHost([] { GamePhaseChangedEvent::Trigger(GamePhase::Running); });
    session.RunTicks(100);
    load(1);
    session.RunTicks(30);
    const Turret::Step hostsStep = session.OnHost(FirstLaser)->CurrentStep(),
                       clientsStep = session.OnClient(0, FirstLaser)->CurrentStep();
    EXPECT_EQ(hostsStep.Status, int(FindTarget));
    // The client loads 100 ticks after the phase began, so an equal StartTick shows that it took
    // over the host's step instead of beginning one of its own.
    EXPECT_EQ(std::tie(clientsStep.Status, clientsStep.StartTick, clientsStep.Angle, clientsStep.RotateSpeed),
        std::tie(hostsStep.Status, hostsStep.StartTick, hostsStep.Angle, hostsStep.RotateSpeed));
}

// ------------------------------------------------------------------------------------------------ shooters

// The projectiles that a cannon fires within ten seconds.
struct Shots {
    std::set<uint32_t> ids;
    Vector3 direction;  // from the cannon to the first projectile
};
Shots RecordShots(const UserProjectileShooterSave& cannon, Vector3 runner = {-5, 0}) {
    UserLevelData level;
    level.ProjectileShooterSaves.push_back(cannon);
    Course track(level);
    // Gives the runners that are put at {80, 0} something to stand on.
    track.AddGround({60, -1}, {90, 0});
    track.PutRunner(runner);
    Shots shots;
    for (int tick = 0; tick < 60 * 10; ++tick) {
        track.RunTicks();
        for (const NetworkObject* object : track.Session().Host().Objects()) {
            if (!object->Object().Get<OVNetworkEffect>()) continue;
            // A projectile is seen in many ticks, but the set counts its id once.
            shots.ids.insert(object->Id().Raw);
            // {0.5, 9.5} is the middle of cell {0, 9}, so the direction is meaningful only for
            // cannons there. It is updated until a second projectile appears.
            if (shots.ids.size() == 1) shots.direction = object->Object().Position() - Vector3{0.5f, 9.5f};
        }
    }
    return shots;
}

TEST(Turrets, ShootersFireWhereTheyPoint) {
    // Angle 0 points left and larger angles turn counterclockwise, unlike for the laser above,
    // which points left at 270.
    const struct {
        float angle;
        Vector3 direction;
    } cases[] = {{0, {-1, 0}}, {90, {0, -1}}, {180, {1, 0}}, {270, {0, 1}}};
    for (const auto& c : cases) {
        const Vector3 direction = RecordShots({{{0, 9}}, 1, 2, c.angle, 1, true}).direction.Normalized();
        EXPECT_NEAR(direction.x, c.direction.x, 0.01f) << c.angle;
        EXPECT_NEAR(direction.y, c.direction.y, 0.01f) << c.angle;
    }
}

TEST(Turrets, ShootersFireAtTheIntervalOfTheirMapWithinLimits) {
    // Counts are for ten seconds: an interval of two seconds gives 5 shots, and 10 shots mean that
    // the interval was raised to one second. The runner is moved only after the Course exists, so
    // a cannon at x 0 goes on firing after he has left, while one at x 300 never starts.
    const struct {
        const char* what;
        UserProjectileShooterSave cannon;
        Vector3 runner;
        size_t count;
    } cases[] = {
        {"every two seconds", {{{0, 9}}, 1, 2, 0, 1, false}, {-5, 0}, 5},
        {"no runner is near any more", {{{0, 9}}, 1, 2, 0, 1, false}, {80, 0}, 5},
        {"no runner was ever near", {{{300, 9}}, 1, 2, 0, 1, false}, {-5, 0}, 0},
        {"no runner is near, but it is always on", {{{0, 9}}, 1, 2, 0, 1, true}, {80, 0}, 5},
        {"an interval below the minimum", {{{0, 9}}, 1, 0, 0, -5, true}, {-5, 0}, 10},
        {"no such shooter", {{{0, 9}}, 77, 2, 0, 1, true}, {-5, 0}, 0},
    };
    for (const auto& c : cases) EXPECT_EQ(RecordShots(c.cannon, c.runner).ids.size(), c.count) << c.what;
}

}  // namespace
}  // namespace Orvanta
