/*
 * Runs RaceLoop through starts, failed joins, a lost host and an early exit, and checks how inputs
 * reach the runner. The helpers read the local runner and the phase from the current game
 * instance, so a test with two games has to enter the right GameInstance::Scope first. Waits are
 * loops with a frame limit, followed by a check that the awaited state was reached.
 */
#include "program/RaceLoop.h"

#include "controls/InputDevice.h"
#include "controls/InputSystem.h"
#include "core/Log.h"
#include "core/Text.h"
#include "data/DataManager.h"
#include "data/localization/LocalizationManager.h"
#include "loop/Frame.h"
#include "loop/MainLoop.h"
#include "match/GameManager.h"
#include "match/launch/GameLauncher.h"
#include "match/players/PlayerManager.h"
#include "network/NetworkRunner.h"
#include "network/transport/EnetTransport.h"
#include "objects/GameObject.h"
#include "presentation/popups/AnnouncementUI.h"
#include "scenes/SceneLoadingEvents.h"
#include "screens/SimulatedInput.h"
#include "simulation/OV.h"
#include "simulation/hero/OVHeroController.h"
#include "stage/Stage.h"
#include "support/TestWindow.h"
#include "view/CameraRig.h"

namespace Orvanta {
namespace {

// Needs an existing local runner, since nothing is checked here. Call it after IsCountdownOver()
// has returned true.
const OVHeroController& OwnRunner() {
    return **OVHeroController::Local;
}

bool CountsDown() {
    return OV::CurrentPhase() == GamePhase::Countdown;
}

// Whether the countdown is over.
bool IsCountdownOver() {
    // Copes with an absent runner, so it can be polled from the first frame on.
    const OVHeroController* own = OVHeroController::Local->Get();
    return own && own->Controllable;
}

Vector3 RunnerPosition() {
    return OwnRunner().Object().Position();
}

// Moves the runner away from the bots, whose skills would throw the runner about.
void MoveAwayFromBots() {
    // Goes 12 units towards negative x, which is opposite to the direction of the D key.
    OwnRunner().Object().SetPosition(RunnerPosition() - Vector3{12, 0});
}

using RaceInAWindow = TestWindow;

// Runs what the game program runs, without a display.
TEST_F(RaceInAWindow, StartsWithThePlayerInALevel) {
    std::string errors;
    // Set up before the data, stage and race, so that errors while they load count, too. The
    // string is declared earlier because the redirection writes to it until it is destroyed.
    const LogRedirection capture([&](LogLevel level, std::string_view text) {
        if (level == LogLevel::Error) errors += Format("{0}\n", text);
    });
    DataManager::Load();
    const Stage stage(Window());
    const RaceLoop races({});
    for (int i = 0; i < 600 && !IsCountdownOver(); ++i) RunFrames(1);
    ASSERT_TRUE(IsCountdownOver());
    MoveAwayFromBots();
    // The runner was placed directly, so it gets a few frames to come to rest before its state is
    // checked.
    RunFrames(5);
    EXPECT_EQ(OwnRunner().MovementState, MovementStates::Idle);
    EXPECT_TRUE(OwnRunner().IsGrounded());

    InputDevice hands;
    const float start = RunnerPosition().x;
    hands.Press("<Keyboard>/d");
    RunFrames(30);
    EXPECT_GT(RunnerPosition().x, start + 2);
    const Vector3 seen = MainCamera().ToViewport(RunnerPosition());
    // Viewport coordinates run from 0 to 1, so x may lie between 0.15 and 0.85, and y between 0.3
    // and 0.7.
    EXPECT_NEAR(seen.x, 0.5f, 0.35f);  // not in the middle, because the camera shows more of what is ahead
    EXPECT_NEAR(seen.y, 0.5f, 0.2f);
    EXPECT_EQ(errors, "");
}

TEST_F(RaceInAWindow, ExplainsAFailedJoinBeforeItQuits) {
    DataManager::Load();
    const RaceLoop races({.Join = "localhost:9"});
    const auto isMessageOpen = [] { return UIManager::Instance().IsOpenedUI<AnnouncementUI>(); };
    // Waits for up to 1800 frames instead of the usual 600, which leaves time for the connection
    // attempt to be given up.
    for (int i = 0; i < 60 * 30 && !isMessageOpen(); ++i) RunFrames(1);
    ASSERT_TRUE(isMessageOpen());
    // The message must stay open without quitting the game. The wait also outlasts the time in
    // which the close button is disabled.
    RunFrames(70);
    EXPECT_TRUE(isMessageOpen());
    EXPECT_FALSE(IsQuitRequested());
    SimulatedFinger().Click(
        Button(*UIManager::Instance().GetUI<AnnouncementUI>()->Object().FindBelow("_closeBtn")));
    EXPECT_TRUE(IsQuitRequested());
}

TEST_F(RaceInAWindow, IsntCalledAFailedJoinIfItsLevelCantBeLoaded) {
    DataManager::Load();
    const RaceLoop races({.Map = "Meadow Dash"});
    for (int i = 0; i < 600 && !CountsDown(); ++i) RunFrames(1);
    ASSERT_TRUE(CountsDown());
    Post(SceneFailedEvent{});  // as if the level had failed to load, which also ends the session
    // Comes after the failure event, so that the end of the session can be put down to the level
    // and not to the connection.
    NetworkRunner::Current()->Shutdown(GameManager::ShutdownReason_ForSkip);
    const auto isMessageOpen = [] { return UIManager::Instance().IsOpenedUI<AnnouncementUI>(); };
    for (int i = 0; i < 300 && !isMessageOpen(); ++i) RunFrames(1);
    ASSERT_TRUE(isMessageOpen());
    const GameObject& message = UIManager::Instance().GetUI<AnnouncementUI>()->Object();
    EXPECT_EQ(Text(*message.FindBelow("_messageTxt")).Get(), LocalizationManager::Get("error_start_race"));
}

// The host closes the session while players still wait for others.
TEST_F(RaceInAWindow, IsReplacedByALocalOneIfTheSessionEndsBeforeIt) {
    DataManager::Load();
    GameInstance hostInstance;
    // While this scope exists, global calls such as NetworkRunner::Current() reach the host's
    // game. It is optional so that the test can leave the host's game and enter it again later.
    std::optional<GameInstance::Scope> hostScope(hostInstance);
    Time().Drive({});
    // Loads the data a second time, because the host is a game instance of its own.
    DataManager::Load();
    // Port 0 lets the system pick a free port. The address must be built from it before the
    // transport is moved into the launcher.
    auto transport = EnetTransport::Listen(0);
    const std::string address = Format("localhost:{0}", transport->Port());
    GameLauncher::Instance().OnEnterRoom(
        {.MapCreatorId = "Orvanta", .MapName = "Harbour"}, SessionMode::Host, std::move(transport));
    hostScope.reset();

    const RaceLoop races({.Join = address});
    // Alternates one frame of the joining game with one of the host, as they need each other to
    // make progress. The inner scope ends with each round, so `until` is evaluated in the joining
    // game.
    const auto runBoth = [&](auto&& until) {
        for (int i = 0; i < 600 && !until(); ++i) {
            RunFrames(1);
            const GameInstance::Scope scope(hostInstance);
            RunFrame(1. / 60);
        }
        return until();
    };
    ASSERT_TRUE(runBoth([] { return PlayerManager::ActivePlayerCount() == 2; }));
    // Without this scope, the next line would shut down the session of the joining game.
    hostScope.emplace(hostInstance);
    NetworkRunner::Current()->Shutdown();
    hostScope.reset();
    ASSERT_TRUE(runBoth(CountsDown));
    RunFrames(70);  // the close button is disabled at first
    SimulatedFinger::Mouse().Click(
        Button(*UIManager::Instance().GetUI<AnnouncementUI>()->Object().FindBelow("_closeBtn")));
    EXPECT_TRUE(runBoth(IsCountdownOver)) << "the race should start after the message is closed";
    // The joined session had two players, so four show that a different race has replaced it.
    EXPECT_EQ(PlayerManager::ActivePlayerCount(), 4);
}

// The camera and the countdown continue for a moment after the race has been left. This must cause no error.
TEST_F(RaceInAWindow, CanBeLeftDuringTheCountdown) {
    DataManager::Load();
    std::string errors;
    const LogRedirection capture([&errors](LogLevel level, std::string_view text) {
        if (level == LogLevel::Error) errors += Format("{0}\n", text);
    });
    const RaceLoop races({.Map = "Meadow Dash"});
    for (int i = 0; i < 600 && !CountsDown(); ++i) RunFrames(1);
    EXPECT_TRUE(CountsDown());
    // Leaves the race well into the countdown. The 60 frames after the restart give late callbacks
    // the time to log an error.
    RunFrames(160);
    GameManager::Restart(GameManager::ShutdownReason_ReturnToLobby);
    RunFrames(60);
    EXPECT_EQ(errors, "");
}

// Inputs control the runner in the next tick.
TEST(RaceInput, ControlsTheRunnerInTheNextTick) {
    using enum MovementStates;
    // Each case pushes one control and lists what must hold a single tick later. A stick at 0.9
    // moves the runner, while the slight tilt of 0.03 in "stick straight up" must not.
    const struct {
        const char* what;
        Control control;
        Vector2 value;
        MovementStates state;
        int direction;  // the direction in which the runner moves: -1 is left, 1 is right
    } cases[] = {
        {"D", "<Keyboard>/d", {1, 0}, Idle, 1},  // the state is Idle until the runner has some speed
        {"left arrow", "<Keyboard>/leftArrow", {1, 0}, Turning, -1},
        {"stick", "<Gamepad>/leftStick", {0.9f, 0.1f}, Idle, 1},
        {"stick straight up", "<Gamepad>/leftStick", {0.03f, 0.95f}, Idle, 0},
        {"space", "<Keyboard>/space", {1, 0}, Jumping, 0},
        {"lower button", "<Gamepad>/buttonSouth", {1, 0}, Jumping, 0},
        {"C", "<Keyboard>/c", {1, 0}, ShootingWire, 0},
    };
    for (const auto& c : cases) {
        // A new game for each case keeps a jump or a wire of the previous case from affecting this
        // one.
        GameInstance instance;
        const GameInstance::Scope scope(instance);
        Time().Drive({});
        DataManager::Load();
        const RaceLoop races({});
        // Without a window, the test has to update the input itself. Doing so before the frame
        // makes a pushed control count in that same tick.
        const auto run = [](int ticks) {
            for (int tick = 0; tick < ticks; ++tick) {
                PlayerInput().Update();
                RunFrame(1. / 60);
            }
        };
        for (int i = 0; i < 600 && !IsCountdownOver(); ++i) run(1);
        MoveAwayFromBots();
        run(5);
        InputDevice hands;
        hands.Push(c.control, c.value);
        run(1);
        EXPECT_EQ(OwnRunner().MovementState, c.state) << c.what;
        // Reduces the velocity to its sign: -0.4 gives 0 - 1 = -1, and exactly 0 gives 0.
        EXPECT_EQ((OwnRunner().Velocity().x > 0) - (OwnRunner().Velocity().x < 0), c.direction) << c.what;
    }
}

}  // namespace
}  // namespace Orvanta
