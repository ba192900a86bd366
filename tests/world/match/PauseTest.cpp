/*
 * Checks that a pause keeps the simulation ticking but shrinks its time step to 0.001 seconds, and
 * that resuming restores the former step.
 */
#include "match/NetPause.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"
#include "platform/tasks/TaskTest.h"

namespace Orvanta {
namespace {

class Pausing : public TaskTest {
protected:
    NetworkRunner& Start(SessionMode mode) {
        NetworkRunner& runner = GameObject::Create("Launcher").Add<NetworkRunner>();
        StartGameArgs args;
        args.Mode = mode;
        runner.StartGame(std::move(args));
        return runner;
    }
};

TEST_F(Pausing, IsOnlyPossibleWithASinglePlayer) {
    NetPause(1);
    NetResume();  // without a session neither does anything

    NetworkRunner& runner = Start(SessionMode::Single);
    const float step = runner.DeltaTime();
    NetResume();
    EXPECT_EQ(runner.DeltaTime(), step) << "expected no change, because nothing was paused";
    NetPause(2);
    EXPECT_EQ(runner.DeltaTime(), step) << "expected no pause with two players";

    // The second pause must not remember 0.001 as the step to restore.
    NetPause(1);
    NetPause(1);
    EXPECT_EQ(runner.DeltaTime(), 0.001f);
    const int tick = runner.Tick();
    RunFrames(60);
    // These 60 ticks advance the simulation by only 0.06 seconds in total.
    EXPECT_EQ(runner.Tick(), tick + 60) << "expected ticks to go on";
    NetResume();
    EXPECT_EQ(runner.DeltaTime(), step);
}

}  // namespace
}  // namespace Orvanta
