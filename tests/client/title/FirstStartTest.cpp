/*
 * Plays the start of the game through TestClient, from the intro film through the tutorial and its
 * race to the name question and the lobby, and checks what happens when a player leaves, restarts
 * or loses the backend on the way. Lambdas given to TestClient::On read or change the game's
 * state, while Press, RunFrames and RunUntil let the game go on. SkipTo teleports the runner from
 * stop to stop to reach a lesson quickly, whereas TutorialPlayer really plays. A second client on
 * the same folder stands for a restart of the game. The TitleScreen tests replace single backend
 * calls with handlers of their own.
 */
#include <QtQuick/QQuickWindow>
#include <algorithm>
#include <atomic>
#include <filesystem>

#include "BackendServer.h"
#include "assets/Assets.h"
#include "calls/Map.h"
#include "core/Files.h"
#include "films/Film.h"
#include "hud/results/ResultUI.h"
#include "match/GameManager.h"
#include "match/players/AgentManager.h"
#include "match/players/PlayerManager.h"
#include "objects/Scenes.h"
#include "objects/templates/Template.h"
#include "online/GroupRunnerManager.h"
#include "show/WorldText.h"
#include "simulation/OV.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/movement/OVNetworkCharacterController.h"
#include "sound/AudioClip.h"
#include "support/FreshFolder.h"
#include "title/TestClient.h"
#include "tutorial/TutorialInvoker.h"

namespace Orvanta {
namespace {

// Runs one frame. While the tutorial pauses the race, presses one of the keys that it can ask for; all others
// are ignored.
void PressHighlightedControl(TestClient& player, int frame) {
    // One key is tried per call, so a caller that passes a growing frame number reaches each of
    // the five within five calls. Frames 0 to 4 press Z, X, Space, C and V, and frame 5 starts
    // again with Z. The number only selects the key, so callers can start at 0 whenever they like.
    constexpr const char* keys[] = {
        "<Keyboard>/z", "<Keyboard>/x", "<Keyboard>/space", "<Keyboard>/c", "<Keyboard>/v"};
    if (player.On([] { return Time().IsPaused; }))
        player.Press(Control::Find(keys[frame % 5]));
    else
        player.RunFrames(1);
}

// The second condition matters because PutRunnerAt, PositionOf and TutorialPlayer dereference the
// local controller without a check. Wait for this before calling them.
bool IsRunning() {
    return OV::CurrentPhase() == GamePhase::Running && *OVHeroController::Local;
}

// The position of the drawn map's lower left corner in the level.
constexpr Vector2 Corner{-240.5f, -14.9f};

// Takes a position on the drawn map and adds Corner to get the one in the level: {34, 6} becomes
// (-206.5, -8.9). PositionOf subtracts Corner again, so both work with the same coordinates.
void PutRunnerAt(TestClient& player, Vector2 position) {
    player.On([&] { (*OVHeroController::Local)->NetworkCC().Teleport(position + Corner); });
}

// Use this to compare with numbers from the drawn map. Positions read directly from the object are
// in the level and differ by Corner.
Vector2 PositionOf(TestClient& player) {
    return player.On([] { return (*OVHeroController::Local)->Object().Position().xy(); }) - Corner;
}

// The positions at which the lessons begin or ask for a control, in cells of the drawn map.
const struct {
    // The entries are in the order of the course, and a lesson can have several. SkipTo stops at
    // the first entry with the wanted number, so lesson 3 means column 67 and not 91.
    int Lesson;
    Vector2 Position;
    // Counts calls of PressHighlightedControl, not seconds. Entries without a third value get 30;
    // the second stop of lesson 7 stays for 300 calls before the runner is moved on.
    int Frames = 30;  // until the next position
} stops[] = {{1, {34, 6}}, {2, {57, 8}}, {3, {67, 12}}, {3, {91, 14}}, {4, {98, 20}}, {4, {113, 20}},
    {4, {120, 20}}, {5, {138, 20}}, {5, {155, 20}}, {6, {169, 20}}, {6, {189, 20}}, {7, {202, 20}},
    {7, {220, 20}, 300}, {8, {241, 15}}};

// Skips to this lesson by moving the runner. Lessons 1 to 8 are followed by a fight with a rival (9) and a
// race (10).
void SkipTo(TestClient& player, int lesson) {
    // The film or a countdown may still be in progress here, and the runner must exist before it
    // can be moved.
    ASSERT_TRUE(player.RunUntil(IsRunning));
    // Starts at the first stop even if the runner is already further on, so a second SkipTo in a
    // test passes the earlier stops again.
    for (const auto& stop : stops) {
        // Lesson 0 only waits for the race to run and leaves the runner where it is.
        if (lesson == 0) return;
        PutRunnerAt(player, stop.Position);
        player.RunFrames(10);
        // Returns before any control is pressed at this stop, so a highlight that starts here is
        // still waiting for the caller. For lesson 5, the runner is left near column 138.
        if (stop.Lesson == lesson) return;
        // At the stops before the wanted lesson, the keys answer whatever the tutorial asks, since
        // a race that is still paused would hold up the next stop.
        for (int frame = 0; frame < stop.Frames; ++frame) PressHighlightedControl(player, frame);
    }
    // The rival is the player with id 1. It is looked up anew on each call, because it only
    // appears after the last stop.
    const auto rival = [] { return AgentManager::Get(PlayerRef::FromId(1)); };
    ASSERT_TRUE(player.RunUntil(rival, 5));
    for (int frame = 0; frame < 10; ++frame) PressHighlightedControl(player, frame);
    // Ends the fight without fighting. The dialog that follows is where lesson 9 leaves the
    // caller.
    player.On([&] { rival()->OnDead(); });
    ASSERT_TRUE(player.WaitsFor("_dialogBox", 5));
    if (lesson < 10) return;
    player.RunFrames(60);
    // Confirms the dialog, which starts the race. Waiting for the countdown first makes sure that
    // the next wait sees the new race running and not the old one, which may still be in its
    // running phase.
    player.Press("<Keyboard>/enter");
    ASSERT_TRUE(player.RunUntil([] { return OV::CurrentPhase() == GamePhase::Countdown; }, 10));
    ASSERT_TRUE(player.RunUntil(IsRunning));
}

// Plays the tutorial: runs to the right, jumps over obstacles, and presses the highlighted controls.
class TutorialPlayer final {
public:
    // Holds D from the start, so creating the object already makes the runner move. The keys stay
    // down when the object is gone; the caller has to release them.
    explicit TutorialPlayer(TestClient& player) : _player(player) { SetPressed("<Keyboard>/d", true); }

    // Call this once per step of the game. The keys are set first and PressHighlightedControl
    // comes last, as it is the part that lets the game go on with them.
    void RunFrame() {
        const Vector3 position = _player.On([] { return (*OVHeroController::Local)->Object().Position(); });
        // Less than 0.02 of movement since the last call counts as standing still. One call with
        // more movement sets the count back to 0, so short stops don't add up.
        _stuckFrames = std::abs(position.x - _lastX) < 0.02f ? _stuckFrames + 1 : 0;
        _lastX = position.x;
        const float column = position.x - Corner.x;  // in the drawn map
        // The range covers the stops of lesson 4 at columns 113 and 120 and ends before lesson 5
        // at 138.
        const bool isAtWire = column > 113 && column < 131;
        // Here the runner has to jump again and again, even while it still moves sideways, so this
        // doesn't wait for the stuck count.
        const bool isAtWall = column > 88 && column < 97;
        // Jumps at most once in 16 calls, which leaves time for each jump to have an effect. A
        // runner that stands in front of an obstacle jumps at the next multiple of 16 after 13
        // calls without progress.
        if (_frame % 16 == 0 && (_stuckFrames > 12 || isAtWall || (isAtWire && !_holdsWire)))
            Press("<Keyboard>/space");
        // The wire key follows the jump by 12 calls. If the runner is at column 114 when _frame is
        // 32, Space is pressed at 32 and C at 44, and C then stays down. Past column 131 it is
        // released at once, whatever the frame.
        if (isAtWire != _holdsWire && (_frame % 16 == 12 || !isAtWire))
            SetPressed("<Keyboard>/c", _holdsWire = isAtWire);
        PressHighlightedControl(_player, _frame++);
    }
    // Turns the runner towards the rival and attacks.
    void Fight() {
        // The signed distance to the rival, positive if it is to the right. Without a rival it is
        // 0, which releases both direction keys in the next two lines.
        const float ahead = _player.On([] {
            const OVHeroController* dummy = AgentManager::Get(PlayerRef::FromId(1));
            return dummy ? dummy->Object().Position().x - (*OVHeroController::Local)->Object().Position().x
                         : 0;
        });
        SetPressed("<Keyboard>/d", ahead > 0);
        SetPressed("<Keyboard>/a", ahead < 0);
        // X and Z take turns, 10 calls apart. With the rival 3 to the right, D is held, X is
        // pressed at frame 20 and Z at 30. At a distance of 0.5 only X is left, and at 8 only Z.
        if (std::abs(ahead) < 6 && _frame % 20 == 0) Press("<Keyboard>/x");
        if (std::abs(ahead) > 1 && _frame % 20 == 10) Press("<Keyboard>/z");
        PressHighlightedControl(_player, _frame++);
    }

private:
    // Changes the key without running frames, so several keys can change before the game sees
    // them.
    void SetPressed(Control key, bool isPressed) {
        _player.On([&] { isPressed ? _player.Hands().Press(key) : _player.Hands().Release(key); });
    }
    // Releases the key first because it is still down from the previous Press; pressing a held key
    // again wouldn't be a new press. It stays down until the next Press or until the caller
    // releases all keys.
    void Press(Control key) {
        SetPressed(key, false);
        SetPressed(key, true);
    }

    TestClient& _player;
    // _frame sets the rhythm of both RunFrame and Fight and continues when one follows the other.
    // _stuckFrames counts the calls without progress in a row.
    int _frame = 0, _stuckFrames = 0;
    float _lastX = 0;
    // Whether C is down. Only RunFrame changes it, so it must not be pressed or released elsewhere
    // through this object.
    bool _holdsWire = false;
};

// The complete way of a new player, without SkipTo beyond the first lesson. The inner block closes
// the first client, so that the second one at the end starts from what was saved in the folder.
TEST(FirstStart, LeadsThroughTheFirstRaceToTheLobby) {
    const BackendServer backend({.Folder = FreshFolder()});
    const std::string folder = FreshFolder();
    {
        TestClient player(backend.Address(), backend.Certificate(), folder);
        ASSERT_TRUE(player.WaitsFor("_btnSkip"));
        player.Press("<Keyboard>/space", 90);
        EXPECT_TRUE(player.Sees("_btnSkip")) << "holding the key should speed up the film, not skip it";
        player.Press("<Keyboard>/space");
        ASSERT_TRUE(player.RunUntil([] { return OV::CurrentPhase() == GamePhase::Running; }));
        EXPECT_TRUE(player.On([] { return GameManager::IsTraining(); }));

        // Compares the whole text of each sign in the loaded scenes, so part of a sentence isn't
        // found.
        const auto isWritten = [&](std::string_view words) {
            return player.On([words] {
                return std::ranges::count(LoadedScenes().GetAll<WorldText>(), words, &WorldText::Text) > 0;
            });
        };
        // Using a gamepad button makes the gamepad the current device, and the Z key below
        // switches back to the keyboard. The signs have to follow both changes.
        player.Press("<Gamepad>/buttonWest", 20);
        EXPECT_TRUE(isWritten("This way! Push the left stick!"))
            << "the sign ahead should name the control of the device in use";
        player.Press("<Keyboard>/z", 20);
        EXPECT_TRUE(isWritten("This way! Hold D!"));

        SkipTo(player, 1);
        // The first lesson asks for a jump, so X must not end the pause, although another lesson
        // could ask for it.
        player.Press("<Keyboard>/x", 30);
        EXPECT_TRUE(player.On([] { return Time().IsPaused; }))
            << "other keys should be ignored during a highlight";
        player.Press("<Gamepad>/select", 30);
        EXPECT_TRUE(player.Sees("_btnClose")) << "the menu should open during a highlight";
        player.Press("<Gamepad>/select", 30);
        EXPECT_FALSE(player.Sees("_btnClose"));
        EXPECT_TRUE(player.On([] { return Time().IsPaused; }))
            << "the highlight should continue after the menu";

        TutorialPlayer tutorialPlayer(player);
        // Shared by the two loops below: running and fighting together have 120 * 60 = 7200 steps,
        // which is two minutes at 60 frames per second.
        int frames = 0;
        // The rival joins as the second player, so the end of being alone marks the change from
        // running to fighting.
        const auto isAlone = [&] {
            return player.On([] { return PlayerManager::ActivePlayerCount() == 1; });
        };
        for (; isAlone() && frames < 120 * 60; ++frames) tutorialPlayer.RunFrame();
        ASSERT_FALSE(isAlone()) << "the runner got stuck at " << player.On([] {
            return (*OVHeroController::Local)->Object().Position().x;
        });
        for (; !player.Sees("_dialogBox") && frames < 120 * 60; ++frames) tutorialPlayer.Fight();
        EXPECT_LT(frames, 120 * 60) << "the tutorial should take less than two minutes";
        // TutorialPlayer leaves its keys down. They are released here so that they don't reach the
        // dialog or the next race.
        player.On([&] { player.Hands().ReleaseAll(); });
        player.RunFrames(60);
        player.Press("<Keyboard>/enter");

        ASSERT_TRUE(player.RunUntil([] { return OV::CurrentPhase() == GamePhase::Running; }));
        EXPECT_EQ(player.On([] { return PlayerManager::ActivePlayerCount(); }), 4);
        // A new object presses D again after ReleaseAll and starts with fresh counters and without
        // the wire.
        TutorialPlayer racer(player);
        // This loop also ends after 7200 steps. The wait for the exit button below then tells
        // whether the race was really finished.
        for (frames = 0; player.On(OV::CurrentPhase) == GamePhase::Running && frames < 120 * 60; ++frames)
            racer.RunFrame();
        player.On([&] { player.Hands().ReleaseAll(); });
        ASSERT_TRUE(player.WaitsFor("_btnExit"));
        EXPECT_EQ(player.Reads("_rankTxt"), "1");
        player.RunFrames(60);
        player.Touch("_btnExit");

        ASSERT_TRUE(player.WaitsFor("_playerName"));
        player.Press("<Keyboard>/escape");
        EXPECT_TRUE(player.Sees("_playerName")) << "the player shouldn't be able to skip the name";
        // The line break confirms the name. The space and the exclamation mark must not get into
        // it, as the tag has to continue with # directly after Kim.
        player.Type("Kim !\n");
        const auto isKim = [] { return UserDataManager::Instance().UserData.RunnerTag.starts_with("Kim#"); };
        EXPECT_TRUE(player.RunUntil(isKim, 5));
        EXPECT_FALSE(player.Sees("_playerName"));
    }
    TestClient player(backend.Address(), backend.Certificate(), folder);
    EXPECT_TRUE(player.WaitsFor(SceneType::LOBBY, 3));
    EXPECT_FALSE(player.Sees("_playerName"));
}

// Skips the film, goes to this lesson, and keeps running to the right.
void SkipFilmAndRunInto(TestClient& player, int lesson) {
    ASSERT_TRUE(player.WaitsFor("_btnSkip"));
    player.Press("<Gamepad>/buttonEast");
    SkipTo(player, lesson);
    player.On([&] { player.Hands().Press("<Keyboard>/d"); });
}

// The player only presses what the tutorial asks for.
TEST(FirstStart, RepeatsTheHintForPlayersWhoSlipDownTheWall) {
    const BackendServer backend({.Folder = FreshFolder()});
    TestClient player(backend.Address(), backend.Certificate(), FreshFolder());
    SkipFilmAndRunInto(player, 3);
    const auto isPaused = [] { return Time().IsPaused; };
    // Three rounds of two hints. Times 0, 2 and 4 answer the first jump and go on to the next
    // hint; times 1, 3 and 5 answer the second one but let go of D, so that the runner slips down
    // and the first hint has to come again.
    for (int time = 0; time < 6; ++time) {
        ASSERT_TRUE(player.RunUntil(isPaused, 10)) << "a hint should ask for a jump, time " << time;
        player.Press("<Keyboard>/space");
        if (time % 2 == 0) continue;  // the second jump would bring the runner up the wall
        player.On([&] { player.Hands().Release("<Keyboard>/d"); });
        // For 20 frames nothing pushes the runner towards the wall, which spoils the second jump.
        // D must be held again afterwards, or the runner wouldn't come back to the wall.
        player.RunFrames(20);
        player.On([&] { player.Hands().Press("<Keyboard>/d"); });
    }
    // Now each hint is answered properly. Column 98 is where the next lesson begins; the limit of
    // 1800 steps keeps a stuck runner from blocking the test.
    for (int frame = 0; PositionOf(player).x < 98 && frame < 30 * 60; ++frame)
        PressHighlightedControl(player, frame);
    EXPECT_GE(PositionOf(player).x, 98) << "the runner should get up the wall";
}

TEST(FirstStart, ShowsTheHintBeforeTheRunnerHasSlippedDownTheWall) {
    const BackendServer backend({.Folder = FreshFolder()});
    TestClient player(backend.Address(), backend.Certificate(), FreshFolder());
    SkipFilmAndRunInto(player, 3);
    const auto isPaused = [] { return Time().IsPaused; };
    for (int jump = 0; jump < 2; ++jump) {
        ASSERT_TRUE(player.RunUntil(isPaused, 10));
        player.Press("<Keyboard>/space");
    }
    // Puts the runner high beside the wall after both hints have been answered, as if it had
    // started to slip. The height at the next pause shows how far it fell before the hint.
    PutRunnerAt(player, {91.4f, 18});
    ASSERT_TRUE(player.RunUntil(isPaused, 5));
    EXPECT_GT(PositionOf(player).y, 15) << "the hint should appear before the runner reaches the ground";
}

// Below the wire, a spring throws the runner back to where the wire is needed.
TEST(FirstStart, RepeatsTheHintForPlayersWhoFallOffTheWire) {
    const BackendServer backend({.Folder = FreshFolder()});
    TestClient player(backend.Address(), backend.Certificate(), FreshFolder());
    SkipFilmAndRunInto(player, 4);
    // The player releases the wire at once.
    for (int frame = 0; PositionOf(player).x < 122 && frame < 10 * 60; ++frame)
        PressHighlightedControl(player, frame);
    // All keys are released first, since D is still held from SkipFilmAndRunInto and would work
    // against A.
    const auto turnTo = [&player](Control key) {
        player.On([&] { player.Hands().ReleaseAll(); });
        player.On([&] { player.Hands().Press(key); });
    };
    turnTo("<Keyboard>/a");
    const auto isPaused = [] { return Time().IsPaused; };
    ASSERT_TRUE(player.RunUntil(isPaused, 10)) << "a hint should ask for a jump";
    EXPECT_LT(PositionOf(player).x, 115);
    turnTo("<Keyboard>/d");
    // Answers the jump hint and runs back to the edge. The loop ends at column 115 so that the
    // hint for the wire isn't answered before it has been checked.
    for (int frame = 0; PositionOf(player).x < 115 && frame < 10 * 60; ++frame)
        PressHighlightedControl(player, frame);
    ASSERT_TRUE(player.RunUntil(isPaused, 10)) << "a hint should ask for the wire";
    EXPECT_GT(PositionOf(player).y, 15)
        << "the hint should appear above the pit, where the wire can reach something";
    player.Press("<Keyboard>/c");
    EXPECT_FALSE(player.On(isPaused));
}

// The runner reaches one area while the tutorial isn't waiting for it, and falls past another one.
TEST(FirstStart, ContinuesIfTheRunnerHasMissedAnArea) {
    const BackendServer backend({.Folder = FreshFolder()});
    TestClient player(backend.Address(), backend.Certificate(), FreshFolder());
    SkipFilmAndRunInto(player, 3);
    // Waits for a pause, checks its column with a tolerance of 2, and answers with Space. A hint
    // expected at 102 may thus come anywhere from 100 to 104.
    const auto expectHintAt = [&player](float x) {
        ASSERT_TRUE(player.RunUntil([] { return Time().IsPaused; }, 10)) << x;
        EXPECT_NEAR(PositionOf(player).x, x, 2);
        player.Press("<Keyboard>/space");
    };
    expectHintAt(92);
    PutRunnerAt(player, {98, 20});  // the end of this lesson, before its second hint
    // Two frames are enough for the area to notice the runner but keep it from running on before
    // the next teleport.
    player.RunFrames(2);
    PutRunnerAt(player, {104, 20});
    expectHintAt(102);
    expectHintAt(113);
    PutRunnerAt(player, {130, 12});  // in the pit, below the area in which the wire is needed
    player.RunFrames(10);
    PutRunnerAt(player, {138, 20});
    expectHintAt(155);
}

// The runner passes the area that ends a lesson, and reaches one of the next lessons.
TEST(FirstStart, ContinuesIfTheRunnerHasMissedTheEndOfALesson) {
    const BackendServer backend({.Folder = FreshFolder()});
    TestClient player(backend.Address(), backend.Certificate(), FreshFolder());
    SkipFilmAndRunInto(player, 2);
    for (int frame = 0; frame < 60; ++frame) PressHighlightedControl(player, frame);
    // Lesson 3 begins at column 67. The runner must not have reached it yet, otherwise the
    // teleport to 98 wouldn't pass over the end of lesson 2.
    ASSERT_LT(PositionOf(player).x, 67);
    PutRunnerAt(player, {98, 20});
    EXPECT_TRUE(player.RunUntil([] { return Time().IsPaused; }, 10));
}

// A pause left over from a highlight would stop the screens that follow, so leaving the tutorial
// has to end both.
bool IsFree(TestClient& player) {
    return player.On([] { return !TutorialInvoker::IsPlayingTutorial() && !Time().IsPaused; });
}

// Both ways lead to the same question, which has to be confirmed. The button isn't there in all
// situations, so the gamepad's Start is used when it can't be seen.
void Skip(TestClient& player) {
    if (player.Sees("_skipButton"))
        player.Touch("_skipButton");
    else
        player.Press("<Gamepad>/start");
    ASSERT_TRUE(player.WaitsFor("_btnConfirm", 3));
    player.Touch("_btnConfirm");
}

// Needs no client: a GameInstance made current by its Scope and the loaded data are enough to
// create the film from its template.
TEST(FirstStart, EndsItsFilmAndMusicTogether) {
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    DataManager::Load();
    float seconds = 0;
    const GameObject& film = Assets().Load<Template>("templates/films/intro")->Create();
    // Shots that aren't showing yet are inactive, and without Inactive::Include their seconds
    // would be missing from the sum.
    for (const FilmShot* shot : film.GetAll<FilmShot>(Inactive::Include)) seconds += shot->Seconds;
    EXPECT_NEAR(Assets().Load<AudioClip>("music/intro")->Length(), seconds, 1.5);
}

// The tutorial is left with its Skip button or through the menu, and isn't offered again.
TEST(FirstStart, CanBeLeftInEachLesson) {
    const BackendServer backend({.Folder = FreshFolder()});
    for (const int lesson : {1, 8, 9, 10}) {
        SCOPED_TRACE(lesson);
        const std::string folder = FreshFolder();
        auto player = std::make_unique<TestClient>(backend.Address(), backend.Certificate(), folder);
        ASSERT_TRUE(player->WaitsFor("_btnSkip"));
        player->Press("<Keyboard>/escape");
        SkipTo(*player, lesson);
        // Lessons 8 and 10 are left through Skip, lessons 1 and 9 by going to the lobby directly.
        if (lesson % 2 == 0)
            Skip(*player);
        else
            player->On([] { ResultUI::GoToLobby(); });
        ASSERT_TRUE(player->WaitsFor("_playerName"));
        EXPECT_TRUE(IsFree(*player));
        // The restart is only checked for lesson 1. It uses the same folder, so the name question
        // must come back without the film or the tutorial.
        if (lesson > 1) continue;
        player = nullptr;
        player = std::make_unique<TestClient>(backend.Address(), backend.Certificate(), folder);
        EXPECT_TRUE(player->WaitsFor("_playerName"));
    }
}

// The player closes the game during the tutorial and starts it again.
TEST(FirstStart, ContinuesWithTheLessonInWhichTheGameWasClosed) {
    const BackendServer backend({.Folder = FreshFolder()});
    const std::string folder = FreshFolder();
    auto player = std::make_unique<TestClient>(backend.Address(), backend.Certificate(), folder);
    const auto restart = [&] {
        // The old client must be gone before the new one opens the folder. With make_unique alone,
        // the new client would be created before the assignment destroys the old one.
        player = nullptr;
        player = std::make_unique<TestClient>(backend.Address(), backend.Certificate(), folder);
    };
    const auto comeBack = [&] {
        restart();
        ASSERT_TRUE(player->RunUntil(IsRunning));
        player->RunFrames(30);
    };
    ASSERT_TRUE(player->WaitsFor("_btnSkip"));
    player->Press("<Keyboard>/escape");
    SkipTo(*player, 5);
    // The second round shows that restarting neither loses the lesson nor moves it on. Each round
    // restarts twice, once here and once in comeBack.
    for (int time = 0; time < 2; ++time) {
        restart();  // the player closes the game again while the race is loading
        ASSERT_TRUE(player->RunUntil([] { return TutorialInvoker::IsPlayingTutorial(); }));
        comeBack();
        const float position = player->On([] { return (*OVHeroController::Local)->Object().Position().x; });
        // This position is in the level, so Corner is added to the map's column: 138 - 240.5 =
        // -102.5.
        EXPECT_NEAR(position, 138 + Corner.x, 2);
    }
    SkipTo(*player, 9);
    comeBack();
    EXPECT_TRUE(player->WaitsFor("_dialogBox", 5)) << "the tutorial should continue just before the race";
    Skip(*player);
    EXPECT_TRUE(player->WaitsFor("_playerName"));
}

TEST(FirstStart, ContinuesWithTheLessonInWhichTheGameWasKilled) {
    const BackendServer backend({.Folder = FreshFolder()});
    std::string folder = FreshFolder();
    auto player = std::make_unique<TestClient>(backend.Address(), backend.Certificate(), folder);
    const auto closeAndRestart = [&] {
        player = nullptr;
        player = std::make_unique<TestClient>(backend.Address(), backend.Certificate(), folder);
    };
    // The copy is made while the client still runs. Only then does folder change and the client
    // close, so whatever it saves on closing goes to the old folder, which the next client never
    // reads.
    const auto killAndRestart = [&] {
        // A killed game only leaves what is on the disk at that moment.
        const std::string copy = FreshFolder();
        std::filesystem::copy(folder, copy, std::filesystem::copy_options::recursive);
        folder = copy;
        closeAndRestart();
    };
    const auto expectContinuesAt = [&](float x) {
        ASSERT_TRUE(player->RunUntil(IsRunning));
        player->RunFrames(30);
        EXPECT_NEAR(PositionOf(*player).x, x, 2);
    };
    ASSERT_TRUE(player->WaitsFor("_btnSkip"));
    player->Press("<Keyboard>/escape");
    SkipTo(*player, 5);
    killAndRestart();
    expectContinuesAt(138);
    // Kill and normal exit alternate at the same lesson, which shows that a restarted game keeps
    // the saved lesson even if it is killed again without any progress.
    closeAndRestart();
    expectContinuesAt(138);
    killAndRestart();
    expectContinuesAt(138);
    SkipTo(*player, 6);
    killAndRestart();
    expectContinuesAt(169);
    SkipTo(*player, 10);
    // Ends the race at once instead of running it. The 30 frames after it give the game time to
    // save that the tutorial is over before the folder is copied.
    player->On([] { OV::GamePhaseManager->Get()->ChangeState(GamePhase::GameResult); });
    player->RunFrames(30);
    killAndRestart();
    EXPECT_TRUE(player->WaitsFor("_playerName", 60)) << "the tutorial shouldn't come again after its race";
}

// Resizes the window, changes the language and sends an invitation, both during a highlight and during a
// dialog.
TEST(FirstStart, ContinuesWhenTheWindowOrTheLanguageChanges) {
    const BackendServer backend({.Folder = FreshFolder()});
    TestClient player(backend.Address(), backend.Certificate(), FreshFolder());
    ASSERT_TRUE(player.WaitsFor("_btnSkip"));
    player.Press("<Keyboard>/escape");
    const auto changeWindow = [&player](int width, int height, LocaleType language) {
        // The three changes happen in one call, so the game meets them together in the same frame.
        player.On([=] {
            Window().QuickWindow().resize(width, height);
            LocalizationManager::SelectLocale(language);
            Post(InviteOrRequestEvent{
                {.RunnerType = GroupRunnerType::Invite, .RunnerTag = "Lee#0001", .RunnerRoom = "ABCD"}});
        });
        player.RunFrames(30);
        EXPECT_FALSE(player.Sees("_groupConfirm")) << "invitations shouldn't be shown during the tutorial";
    };
    ASSERT_TRUE(player.RunUntil(IsRunning));
    player.RunFrames(30);
    SkipTo(player, 1);
    const auto isPaused = [] { return Time().IsPaused; };
    ASSERT_TRUE(player.RunUntil(isPaused, 5));
    // A narrow, upright window, unlike the wide one used for the dialog below.
    changeWindow(500, 1000, LocaleType::KO_KR);
    EXPECT_TRUE(player.On(isPaused)) << "the highlight should continue";
    player.Press("<Keyboard>/space", 20);
    EXPECT_FALSE(player.On(isPaused));

    SkipTo(player, 9);
    // The highlight part left the language at Korean, so starting with English makes both rounds a
    // real change.
    for (const LocaleType language : {LocaleType::EN_US, LocaleType::KO_KR}) {
        changeWindow(2400, 1080, language);
        // Looked up after the change, so the dialog passes only if its text has followed the
        // language.
        const std::string text = player.On([] { return LocalizationManager::Get("tutorial_race"); });
        EXPECT_EQ(player.Reads("_txtMessage"), text);
    }
    player.RunFrames(60);
    player.Press("<Keyboard>/enter");
    EXPECT_TRUE(player.RunUntil([] { return OV::CurrentPhase() == GamePhase::Countdown; }, 10));
}

TEST(FirstStart, ReturnsToTheTitleWhenTheBackendIsLost) {
    for (const int lesson : {0, 8, 10}) {
        SCOPED_TRACE(lesson);
        // The Settings type is written out because make_unique can't deduce it from braces. The
        // pointer lets the test end the backend while the client goes on.
        auto backend = std::make_unique<BackendServer>(BackendServer::Settings{.Folder = FreshFolder()});
        TestClient player(backend->Address(), backend->Certificate(), FreshFolder());
        ASSERT_TRUE(player.WaitsFor("_btnSkip"));
        player.Press("<Keyboard>/escape");
        ASSERT_TRUE(player.RunUntil([] { return OV::CurrentPhase() == GamePhase::Running; }));
        // The backend goes away while the race is running, so the lessons themselves have to work
        // without it. With lesson 0, the player leaves right afterwards.
        backend = nullptr;
        SkipTo(player, lesson);
        player.On([] { ResultUI::GoToLobby(); });
        ASSERT_TRUE(player.WaitsFor("_messageTxt", 60));
        EXPECT_TRUE(player.WaitsFor(SceneType::TITLE, 1)) << "the title should open without another message";
        EXPECT_TRUE(IsFree(player));
        // The message's close button isn't enabled at first, so touching it earlier would have no
        // effect.
        player.RunFrames(70);
        player.Touch("_closeBtn");
        EXPECT_TRUE(player.WaitsFor(SceneType::TITLE)) << "the player should stay at the title";
    }
}

// The base class provides the backend whose calls these tests answer with On.
class TitleScreen : public ClientWithTestBackend {};

// The calls between the title and the lobby fail at first, one after the other.
TEST_F(TitleScreen, ReportsAFailedCallAndTriesAgain) {
    // Atomic because the handlers can run on threads of the server while the test changes it.
    std::atomic<const char*> failingCall = "";
    // Builds a handler that fails while its call is the chosen one and otherwise fills the
    // response. The parameters are auto because each call has its own response type.
    const auto handlerOf = [&](const char* call, auto fillResponse) {
        return [&failingCall, call, fillResponse](auto&, auto&, auto& response) {
            // Compares the text through string_view; comparing two const char pointers would only
            // compare addresses.
            if (std::string_view(call) == failingCall.load())
                return grpc::Status(grpc::StatusCode::ABORTED, "not now");
            fillResponse(response);
            return grpc::Status::OK;
        };
    };
    backend.On(Calls::Identity::SignIn, handlerOf("SignIn", [](auto& response) {
        response.set_userid("kim");
        response.set_token("token of Kim");
    }));
    backend.On(Calls::Sync::Sync,
        handlerOf("Sync", [](auto& response) { *response.mutable_userstate() = KimWithGold(100); }));
    backend.On(Calls::Map::GetStages, handlerOf("GetStages", [](auto&) {}));
    for (const char* call : {"SignIn", "Sync", "GetStages"}) {
        failingCall = call;
        TestClient player(backend.Address(), backend.Certificate(), FreshFolder());
        ASSERT_TRUE(player.WaitsFor("_messageTxt")) << call;
        EXPECT_EQ(player.Reads("_messageTxt"), "Failed to connect to server.") << call;
        // This has to change before the button is touched, because closing the message starts the
        // next try.
        failingCall = "";
        player.RunFrames(70);  // the close button is disabled at first
        player.Touch("_closeBtn");
        EXPECT_TRUE(player.WaitsFor(SceneType::LOBBY)) << call;
    }
}

TEST(FirstStart, ReportsADamagedAccountFile) {
    const BackendServer backend({.Folder = FreshFolder()});
    const std::string folder = FreshFolder();
    {
        TestClient player(backend.Address(), backend.Certificate(), folder);
        ASSERT_TRUE(player.WaitsFor("_btnSkip"));
    }
    // The first client is closed by now, so it can't write over the damaged content.
    for (const std::string& file : ListFiles(folder))
        if (file.starts_with("account")) ReplaceFile(folder + "/" + file, "damaged");
    TestClient player(backend.Address(), backend.Certificate(), folder);
    ASSERT_TRUE(player.WaitsFor("_messageTxt"));
    // The notice has the path of the kept file on its second line. For "Moved\n/tmp/a", find
    // returns 5 and substr(6) gives "/tmp/a".
    const std::string notice = player.Reads("_messageTxt"), kept = notice.substr(notice.find('\n') + 1);
    EXPECT_EQ(ReadFile(kept), "damaged") << notice;
    player.RunFrames(70);
    player.Touch("_closeBtn");
    EXPECT_TRUE(player.WaitsFor("_btnSkip")) << "the film for new players should start";
}

TEST_F(TitleScreen, DoesntSignInAfterARestartIfThePlayerHasSignedOut) {
    std::atomic<int> signIns = 0;
    backend.On(Calls::Identity::SignIn, [&](auto&, auto&, auto& response) {
        ++signIns;
        response.set_userid("kim");
        response.set_token("token of Kim");
        return grpc::Status::OK;
    });
    backend.On(Calls::Map::GetStages, [](auto&, auto&, auto&) { return grpc::Status::OK; });
    const std::string folder = FreshFolder();
    {
        TestClient kim(backend.Address(), backend.Certificate(), folder);
        ASSERT_TRUE(kim.WaitsFor(SceneType::LOBBY));
        kim.On([] {
            AuthManager::Instance().SignOut();
            // Writes the signed-out state to the disk, where the next client on this folder looks
            // for it.
            Preferences().Save();
        });
    }
    // The first client has signed in and been counted, so the count starts again for the second
    // one.
    signIns = 0;
    TestClient somebody(backend.Address(), backend.Certificate(), folder);
    EXPECT_TRUE(somebody.WaitsFor("_btnGoToLobby"));
    somebody.RunFrames(60);
    EXPECT_EQ(signIns, 0) << "the game shouldn't sign in by itself";
    EXPECT_FALSE(somebody.WaitsFor(SceneType::LOBBY, 2));
    // A race asks for a sign-in through this call, which must respect the sign-out too.
    somebody.On([] { Account->TrySignIn(); });
    somebody.RunFrames(60);
    EXPECT_EQ(signIns, 0) << "the game shouldn't sign in for a race either";
}

// Players whose first stage can't start must still get to the lobby.
TEST_F(TitleScreen, LeadsToTheLobbyIfTheFirstStageCantStart) {
    backend.On(Calls::Map::GetStages, [](auto&, auto&, auto&) { return grpc::Status::OK; });
    backend.On(Calls::Sync::Sync, [](auto&, auto&, auto& response) {
        *response.mutable_userstate() = KimWithGold(100);
        (*response.mutable_userstate()->mutable_claimabletasks())["event_first_access"] = 1;
        return grpc::Status::OK;
    });
    TestClient player(backend.Address(), backend.Certificate(), FreshFolder());
    ASSERT_TRUE(player.WaitsFor("_btnSkip"));
    player.Press("<Keyboard>/escape");
    ASSERT_TRUE(player.WaitsFor("_messageTxt"));
    EXPECT_EQ(player.Reads("_messageTxt"), "Failed to go to first stage...");
    player.RunFrames(70);
    player.Touch("_closeBtn");
    EXPECT_TRUE(player.WaitsFor(SceneType::LOBBY));
}

// While the game asks whether to quit, neither the film nor the lobby may open.
TEST_F(TitleScreen, WaitsWhileItAsksWhetherToQuit) {
    backend.On(Calls::Map::GetStages, [](auto&, auto&, auto&) { return grpc::Status::OK; });
    TestClient player(backend.Address(), backend.Certificate(), FreshFolder());
    ASSERT_TRUE(player.WaitsFor(SceneType::TITLE));
    player.Press("<Keyboard>/escape");
    EXPECT_FALSE(player.WaitsFor(SceneType::LOBBY, 10));
    // The same key closes the question, and the way to the lobby goes on from there.
    player.Press("<Keyboard>/escape");
    EXPECT_TRUE(player.WaitsFor(SceneType::LOBBY));
}

// After signing out, another player may want to sign in.
TEST_F(TitleScreen, WaitsForPlayersWhoHaveSignedOut) {
    backend.On(Calls::Map::GetStages, [](auto&, auto&, auto&) { return grpc::Status::OK; });
    TestClient player(backend.Address(), backend.Certificate(), FreshFolder());
    ASSERT_TRUE(player.WaitsFor(SceneType::LOBBY));
    // Signing out and changing the scene happen in one call, so no frame runs in between with a
    // signed-out player in the lobby.
    player.On([] {
        AuthManager::Instance().SignOut();
        GameSceneManager::SetGameScene(SceneType::TITLE);
    });
    ASSERT_TRUE(player.WaitsFor("_btnGoToLobby"));
    // Gives the title time to sign in by itself, which would make the next check fail.
    player.RunFrames(60);
    EXPECT_FALSE(player.On([] { return AuthManager::Instance().IsSignedIn(); }));
    player.Press("<Gamepad>/buttonSouth");
    EXPECT_TRUE(player.WaitsFor(SceneType::LOBBY));
}

}  // namespace
}  // namespace Orvanta
