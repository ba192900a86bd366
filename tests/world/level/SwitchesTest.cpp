/*
 * Tests how switches, plates, buttons and coloured blocks change the state of a group, and how
 * barriers of that group open or close with it. Most tests build a level with Barrier, press
 * something, and send the runner against x = 0 with Passes or cast a ray there. Switches spring
 * back after a time, so the seconds spent between the steps are part of each test. Further tests
 * cover the sounds on each peer, clients that join late, and areas that post events when a runner
 * enters.
 */
#include <gtest/gtest.h>

#include "collision/Queries.h"
#include "data/DataManager.h"
#include "interfaces/Sounds.h"
#include "level/objects/TriggerEvents.h"
#include "world/level/Course.h"

namespace Orvanta {
namespace {

constexpr ConnectionQuality SlowConnection{.Delay = 0.05};

// Returns a level with a barrier across the track, at x = 0.
UserLevelData Barrier(SignalType type, int group = 3) {
    // A Positive barrier is closed until its group is pressed, a Negative one is open until then.
    UserLevelData level;
    level.PathBlockerSaves = {{{{0, 0}}, group, type}, {{{0, 6}}, group, type}};
    // A connection names its two ends by their cells, so these must match the cells of the saves
    // above.
    level.PathBlockerConnections = {{{0, 0}, {0, 6}}};
    return level;
}

// Returns whether the runner gets past x = 0 within some seconds.
bool Passes(Course& course, float seconds = 1.2f) {
    // Each call moves him back to x = -2, so calls don't depend on where he was. He has passed
    // when he is beyond x = 1, clear of the barrier.
    course.PutRunner({-2, 0});
    course.HoldDirection(1);
    course.RunSeconds(seconds);
    course.HoldDirection(0);
    // The index of the last player, whose view is compared with that of peer 0. With two players
    // it is 1. With a single one it is 0, and the check compares a value with itself.
    const int player = int(course.Session().Runner(0).Players().size()) - 1;
    EXPECT_EQ(course.Place(0).x > 1, course.Place(player).x > 1);
    return course.Place().x > 1;
}

TEST(Switches, OpenAndCloseTheBarriersOfTheirGroup) {
    const struct {
        const char* what;
        SignalType type;
        int group;
        bool openBefore, openWhilePressed;
    } cases[] = {
        {"the barrier of its group", SignalType::Positive, 3, false, true},
        {"the barrier of another group", SignalType::Positive, 4, false, false},
        {"a barrier that closes instead", SignalType::Negative, 3, true, false},
    };
    for (const auto& c : cases) {
        UserLevelData level = Barrier(c.type, c.group);
        // The runner presses the switch at x = -8, whose time is 5, and yet the barrier must
        // return after the 3 seconds of the other one. The shortest time in the group counts.
        level.SwitchSaves = {{{{-8, 0}}, 3, 5}, {{{-12, 0}}, 3, 3}};
        Course course(level, 1, SlowConnection);
        EXPECT_EQ(Passes(course), c.openBefore) << c.what;
        course.PutRunner({-7.5f, 0});
        course.RunSeconds(0.5f);
        // This run ends about 0.5 + 1.2 = 1.7 seconds after the press, before the 3 seconds are
        // over.
        EXPECT_EQ(Passes(course), c.openWhilePressed) << c.what;
        course.RunSeconds(2);
        // Begins about 3.7 seconds after the press and ends at 4.9. That is past 3 but still short
        // of 5, so a group that waited for the slower switch would fail.
        EXPECT_EQ(Passes(course), c.openBefore) << c.what << ", once the quicker switch has sprung back";
    }
}

TEST(Switches, BarriersCanLeadFromOnePointToSeveral) {
    UserLevelData level = Barrier(SignalType::Positive);
    level.PathBlockerSaves.push_back({{{6, 0}}, 3, SignalType::Positive});
    level.PathBlockerConnections.push_back({{0, 0}, {6, 0}});
    Course course(level);
    const auto isClosed = [&] {
        return course.OnHost([] {
            // The first ray crosses the upright part at height 3. The second goes down through the
            // part that leads to x = 6 and ends at y = 0.3, so it can't hit the floor.
            return std::pair(bool(Raycast({-0.5f, 3}, {1, 0}, 2, "Ground")),
                bool(Raycast({3.5f, 2}, {0, -1}, 1.7f, "Ground")));
        });
    };
    EXPECT_EQ(isClosed(), std::pair(true, true));
    // Presses the group directly, since this test needs no switch. One press has to open both
    // parts.
    course.OnHost([] { (*GroupInteractionManager::Instance)->Press({Group::E::Switches, 3}); });
    course.RunTicks(3);
    EXPECT_EQ(isClosed(), std::pair(false, false));
}

TEST(Switches, SpawnedButtonsOpenBarriers) {
    // The button is spawned without a save that could name a group, so the barrier is given group
    // 1, the one the button presses.
    Course course(Barrier(SignalType::Positive, 1), 1, SlowConnection);
    EXPECT_FALSE(Passes(course));
    course.OnHost([&] {
        course.Session().Host().Spawn("templates/level/spawned/button_trigger", {-7.5f, 0.5f});
    });
    course.PutRunner({-7.5f, 0});
    course.RunSeconds(0.5f);
    EXPECT_TRUE(Passes(course));
    course.RunSeconds(2);
    EXPECT_FALSE(Passes(course)) << "expected the button to spring back";
}

TEST(Switches, BarriersStayOpenWhileOneOfTwoPlatesIsPressed) {
    UserLevelData level = Barrier(SignalType::Positive);
    level.PressurePlateSaves = {{{{-8, 0}}, 3}, {{{-12, 0}}, 3}};
    Course course(level);
    const auto isOpen = [&] {
        return course.OnHost([] { return !Raycast({-0.5f, 1}, {1, 0}, 2, "Ground"); });
    };
    // He stands on the plate at x = -8 and not on the one at -12. The plate that isn't pressed
    // must not close the barrier.
    course.PutRunner({-7.5f, 0});
    course.RunTicks(3);
    for (int tick = 0; tick < 120; ++tick) {
        course.RunTicks();
        // Checked on each tick for two seconds, so that a barrier that closes for just a moment is
        // noticed too.
        ASSERT_TRUE(isOpen()) << "tick " << tick;
    }
    course.PutRunner({-5, 0});
    course.RunTicks(5);
    EXPECT_FALSE(isOpen());
}

TEST(Switches, RunnersCanLeaveABarrierThatClosesOnThem) {
    UserLevelData level = Barrier(SignalType::Negative);
    // These blocks aren't solid at first, so a runner can stand at x = 4.5 inside them, just as he
    // can at 0.5 inside the open barrier.
    level.TwoStateBlockSaves = {{{{4, 0}}, TwoStateType::Red}, {{{4, 1}}, TwoStateType::Red}};
    for (const float x : {0.5f, 4.5f}) {
        Course course(level, 1, SlowConnection);
        course.PutRunner({x, 0});
        course.RunTicks(10);
        // Closes the barrier and makes the red blocks solid at once, whichever of the two he
        // stands in.
        course.OnHost([] {
            (*GroupInteractionManager::Instance)->Press({Group::E::Switches, 3});
            (*GroupInteractionManager::Instance)->Press({Group::E::Colors, 0});
        });
        course.RunTicks(20);
        const float startX = course.Place().x;
        // Becoming solid may have shifted him already, so he goes on to the side he was moved to.
        // If he wasn't moved, he goes right.
        course.HoldDirection(startX < x ? -1 : 1);
        course.RunSeconds(0.5f);
        EXPECT_GT(std::abs(course.Place().x - startX), 1) << x;
        // Peer 0 must see him on the ground, neither lifted onto the obstacle nor pressed into the
        // floor.
        EXPECT_NEAR(course.Place(0).y, 0, 0.1f) << x;
    }
}

TEST(Switches, AreResetAfterEachRound) {
    UserLevelData level = Barrier(SignalType::Positive);
    // With a time of 100 the switch can't spring back during this test, so a closed barrier at the
    // end is due to the change of phase.
    level.SwitchSaves = {{{{-8, 0}}, 3, 100}};
    Course course(level);
    course.PutRunner({-7.5f, 0});
    course.RunSeconds(0.2f);
    EXPECT_TRUE(Passes(course));
    course.EnterPhase(GamePhase::RoundResult);
    course.RunTicks(10);
    EXPECT_FALSE(Passes(course, 0.7f));
}

TEST(Switches, TwoStateBlocksAreSolidWhileTheLevelHasTheirColor) {
    UserLevelData level;
    level.TwoStateBlockSaves = {{{{0, 0}}, TwoStateType::Red}};
    level.TwoStateSwitchSaves = {{{{-8, 0}}}, {{{-9, 0}}}};
    Course course(level, 1, SlowConnection);
    EXPECT_TRUE(Passes(course, 0.7f));
    // The two presses together must change the colour once. If each switch changed it, the blocks
    // would be back in their first state and he would pass below.
    course.PutRunner({-8.5f, 0});  // on both switches
    course.RunSeconds(0.3f);
    EXPECT_FALSE(Passes(course, 0.7f));
    // Touches one switch now, which changes the colour back.
    course.PutRunner({-7.5f, 0});
    course.RunSeconds(0.3f);
    EXPECT_TRUE(Passes(course, 0.7f));
}

// A client may receive the group's new state before it sees the runner at the switch.
TEST(Switches, AreAudibleOnAllPeers) {
    struct SoundRecorder : SoundInterface {
        // Returns a new number greater than 0 for each sound, so no two sounds share one.
        int Play(SoundId, Vector3, SameClipPlayType) override { return ++Played; }
        int Played = 0;
    };
    const struct {
        const char* what;
        UserLevelData level;
    } cases[] = {
        {"a switch", {.SwitchSaves = {{{{-8, 0}}, 3, 0.3f}}}},
        {"a pressure plate", {.PressurePlateSaves = {{{{-8, 0}}, 3}}}},
    };
    for (const auto& c : cases)
        for (const float delay : {0.f, 0.05f, 0.15f}) {
            Course course(c.level, 2, {.Delay = delay});
            SoundRecorder recorders[3];
            for (int peer = 0; peer < 3; ++peer) course.OnPeer(peer, [&] { Sounds.Plug(recorders[peer]); });
            for (int time = 1; time <= 5; ++time) {
                course.PutRunner({-11, 0});
                course.RunSeconds(0.5f);
                course.HoldDirection(1);
                course.RunSeconds(1.5f);
                course.HoldDirection(0);
                // One crossing makes two sounds, for pressing and for release. The counters aren't
                // reset, so they must read 2, 4, 6, 8 and 10, and a missing or doubled sound shows
                // in the round where it happens.
                for (const SoundRecorder& each : recorders)
                    EXPECT_EQ(each.Played, 2 * time)
                        << c.what << ", " << delay << " s, peer " << &each - recorders;
            }
            // The recorders are declared after the course and so destroyed before it. Unplugging
            // them keeps the course from playing sounds on them while it ends.
            for (int peer = 0; peer < 3; ++peer) course.OnPeer(peer, [&] { Sounds.Unplug(); });
        }
}

// A client that joins late receives the state of the groups first, and builds the level later.
TEST(Switches, ArePressedForClientsThatJoinLater) {
    TestSession session(1);
    session.AddTemplate("Level", [](GameObject& object) { object.Add<GroupInteractionManager>(); });
    // The group is pressed on the host as part of the join, before the client builds its level
    // below. The barrier then has to take over a state that was there before it.
    session.Join([&] {
        session.Host().Spawn("Level");
        (*GroupInteractionManager::Instance)->Press({Group::E::Switches, 3});
    });
    session.OnClient(0, [] {
        DataManager::Load();
        UserLevelData level = Barrier(SignalType::Positive);
        level.ThemeID = 1;
        LevelSpawner::Build(level);
        // The barrier is Positive, so a free path on the client shows that it knows of the press.
        EXPECT_FALSE(Raycast({-0.5f, 1}, {1, 0}, 2, "Ground"));
    });
}

TEST(TriggerAreas, PostTheirEventWhenARunnerEnters) {
    struct EventRecorder : Listeners<TriggerEvent, TutorialTriggerEvent> {
        void OnEvent(const TriggerEvent& event) override { Triggers.push_back(event.TriggerID); }
        void OnEvent(const TutorialTriggerEvent& event) override { Steps.push_back(event.TriggerNumber); }
        std::vector<int> Triggers, Steps;
    };
    UserLevelData level;
    level.TriggerAreaSaves = {{{{0, 0}}, 7, 3, 2, 2}};
    level.TutorialTriggerSaves = {{{{-1, 3}}, 1, 5, 2, 4}};
    Course course(level);
    EventRecorder recorded;
    // Listens on the host, so the recorded events are those posted there.
    course.OnHost([&] { recorded.StartListening(); });
    // Two ticks inside are enough to be noticed. The place at x = -8 lies outside both areas, so
    // that the next call is a new entry.
    const auto enterAndLeave = [&](Vector3 place) {
        course.PutRunner(place);
        course.RunTicks(2);
        course.PutRunner({-8, 0});
        course.RunTicks(2);
    };
    enterAndLeave({2.5f, 0});
    // Comes back after a few ticks, which must not post again. After the two seconds below,
    // entering counts once more.
    enterAndLeave({2.5f, 0});
    EXPECT_EQ(recorded.Triggers, std::vector{7}) << "expected no second event at once";
    course.RunSeconds(2);
    enterAndLeave({2.5f, 0});
    EXPECT_EQ(recorded.Triggers, (std::vector{7, 7}));
    enterAndLeave({3.5f, 3.5f});
    // Unlike the area above, the tutorial trigger posts again at once, hence two entries without a
    // wait.
    enterAndLeave({3.5f, 3.5f});
    EXPECT_EQ(recorded.Steps, (std::vector{4, 4}));
}

}  // namespace
}  // namespace Orvanta
