/*
 * Plays scene changes with one or two simulated players and checks where each of them ends up.
 * JoinMatch gives each player a game of its own and connects them over a delayed transport,
 * StartGame lets the host begin, and Run moves all games on by a number of frames. Static calls
 * such as GameSceneManager::CurrentSceneType answer for the game they run in, so they go through
 * On. ShownScreens collects what a player is told, which is why a test has to call JoinMatch
 * before it looks at a player.
 */
#include <gtest/gtest.h>

#include <memory>

#include "assets/Assets.h"
#include "core/Files.h"
#include "interfaces/Screens.h"
#include "level/storage/FolderMapStore.h"
#include "level/storage/MapUtils.h"
#include "match/GameManager.h"
#include "match/launch/GameLauncher.h"
#include "match/phases/GamePhaseChangedEvent.h"
#include "match/players/AgentManager.h"
#include "match/players/PlayerManager.h"
#include "network/NetworkRunner.h"
#include "objects/Scenes.h"
#include "scenes/GameSceneManager.h"
#include "scenes/SceneLoadingEvents.h"
#include "simulation/OV.h"
#include "simulation/deck/DeckManager.h"
#include "simulation/hero/OVHeroController.h"
#include "support/FreshFolder.h"
#include "support/TestGames.h"

namespace Orvanta {
namespace {

using enum SceneType;

// Records what a player is shown while scenes change.
struct ShownScreens final : ScreenInterface, Listener<SceneProgressEvent> {
    // Nothing clears this list, so a check also sees the messages of earlier steps in the same
    // test.
    std::vector<std::string> Announced;
    bool IsLoading = false;
    std::vector<float> Progress;

    void Announce(std::string_view message, std::function<void()>, bool) override {
        Announced.emplace_back(message);
    }
    // Other screens must not disturb the flag: opening one leaves a true value true, and closing
    // one below keeps it as it was.
    void Open(std::string_view screen, const Json&) override { IsLoading |= screen == "LoadingUI"; }
    void Close(std::string_view screen) override { IsLoading &= screen != "LoadingUI"; }
    void OnEvent(const SceneProgressEvent& event) override { Progress.push_back(event.Progress); }
};

// Listens from its construction on, so it has to be created inside On for the player whose phases
// are wanted.
struct PhaseRecorder final : Listener<GamePhaseChangedEvent> {
    std::vector<GamePhase> Entered;
    PhaseRecorder() { StartListening(); }
    void OnEvent(const GamePhaseChangedEvent& event) override { Entered.push_back(event.Phase); }
};

// Games that change scenes together. The first is the host.
class SceneSwitch : public testing::Test {
protected:
    // Player stays null until JoinMatch creates it inside the game.
    struct PlayerGame final : TestGame {
        std::unique_ptr<ShownScreens> Player;
        FolderMapStore Store{""};
    };

    // Starts a game in the lobby for each player, and lets all of them join the same match.
    void JoinMatch(int people, std::string creator = "Orvanta", std::string map = "Training") {
        for (int i = 0; i < people; ++i) {
            PlayerGame& game = _games.Add();
            game.On([&] {
                GameSceneManager::SetCurrentSceneType(LOBBY);
                game.Player = std::make_unique<ShownScreens>();
                game.Player->StartListening();
                Screens.Plug(*game.Player);
                // All players share one folder, so a map that one of them uploads can be found by
                // the others.
                game.Store = FolderMapStore(_store);
                MapStore.Plug(game.Store);
                // Index 0 counts as false, so the first player becomes the host and the others
                // become clients.
                GameLauncher::Instance().OnEnterRoom({.MapCreatorId = creator, .MapName = map},
                    i ? SessionMode::Client : SessionMode::Host, _games.CreateTransport(i));
            });
            // Each player gets 30 frames before the next one is added, so the host is already
            // running when the first client joins.
            Run(30);
        }
    }
    // JoinMatch counts its players from 0 each time, so a test that joins repeatedly has to end
    // the previous games first.
    void EndGames() { _games.QuitAll(); }

    // The plain auto return type hands back a copy, even if the code returns a reference into the
    // game.
    template <class Code>
    auto On(int player, const Code& code) {
        return _games[player].On(code);
    }
    // Only the host is told to start. The clients have to follow over the network.
    void StartGame() {
        On(0, [] { (*GameManager::Instance)->StartGame(); });
    }
    void Run(int frames) { _games.RunFrames(frames); }
    SceneType SceneOf(int player) { return On(player, GameSceneManager::CurrentSceneType); }
    ShownScreens& Player(int player) { return *_games[player].Player; }

    // Declared before _games, so the path is ready before the first game and outlives the last
    // one.
    const std::string _store = FreshFolder();
    TestGames<PlayerGame> _games{{.Delay = 0.03}};
};

TEST_F(SceneSwitch, BringsAllPlayersIntoTheLevelTogether) {
    JoinMatch(2);
    StartGame();
    // Five frames are few enough to catch the host in the middle of loading.
    Run(5);
    EXPECT_EQ(SceneOf(0), LOADING);
    EXPECT_TRUE(Player(0).IsLoading);
    Run(40);
    for (const int player : {0, 1}) {
        EXPECT_EQ(SceneOf(player), IN_GAME);
        EXPECT_FALSE(Player(player).IsLoading);
        // Progress may pause but never go back, and it has to end at exactly 1.
        EXPECT_TRUE(std::ranges::is_sorted(Player(player).Progress));
        EXPECT_EQ(Player(player).Progress.back(), 1);
        // Each peer counts the runners in its own game, so both must know of both.
        EXPECT_EQ(On(player, AgentManager::AgentsAlive), 2);
        EXPECT_EQ(On(player, OV::CurrentPhase), GamePhase::Countdown);
    }
}

TEST_F(SceneSwitch, IsReplacedByANewerOne) {
    JoinMatch(1);
    // The start is interrupted at once, after 1, 4 and 20 frames, to hit different stages of the
    // change. Each round goes on from the lobby that the previous one left.
    for (const int frames : {0, 1, 4, 20}) {
        StartGame();
        Run(frames);
        On(0, [] { GameSceneManager::SetGameScene(LOBBY); });
        Run(20);
        EXPECT_EQ(SceneOf(0), LOBBY) << frames;
        // A third scene here would be a level left over from the replaced change.
        EXPECT_EQ(On(0, [] { return LoadedScenes().Loaded().size(); }), 2u)
            << "expected the persistent scene and the lobby";
        EXPECT_TRUE(Player(0).Announced.empty());
    }
}

TEST_F(SceneSwitch, KeepsRunnersAndDecksForTheNextMatch) {
    JoinMatch(1);
    On(0, [] { GameLauncher::Instance().FillUpWithBots(); });
    // The second match starts straight from the first. Both counts must still be 4, neither
    // doubled to 8 nor lost.
    for (const int match : {1, 2}) {
        StartGame();
        Run(40);
        EXPECT_EQ(On(0, AgentManager::AgentsAlive), 4) << match;
        EXPECT_EQ(On(0, [] { return DeckManager::Instance().PlayerDeckItems().size(); }), 4u) << match;
    }
}

TEST_F(SceneSwitch, LeadsBackToTheLobbyIfTheMapIsMissing) {
    JoinMatch(2, "Orvanta", "Atlantis");
    StartGame();
    Run(60);
    for (const int player : {0, 1}) {
        EXPECT_EQ(SceneOf(player), LOBBY);
        EXPECT_FALSE(Player(player).IsLoading);
        EXPECT_FALSE(On(player, NetworkRunner::Current));
    }
    // The host reports the failure itself, while the client only notices that its session is gone.
    EXPECT_EQ(Player(0).Announced, std::vector<std::string>{"Failed to load"});
    EXPECT_EQ(Player(1).Announced, std::vector<std::string>{"The host has left, so the race is over."});

    On(0, [] { GameSceneManager::SetGameScene(IN_GAME); });  // without a match
    Run(60);
    EXPECT_EQ(SceneOf(0), LOBBY);
    EXPECT_EQ(Player(0).Announced.back(), "Failed to join the match. Please try again.");
}

TEST_F(SceneSwitch, LeadsBackToTheLobbyIfTheSceneHasNoFile) {
    JoinMatch(1);
    On(0, [] { GameSceneManager::SetGameScene(NONE); });
    Run(60);
    EXPECT_EQ(SceneOf(0), LOBBY);
}

TEST_F(SceneSwitch, LeadsToTheTitleIfTheLobbyIsBroken) {
    JoinMatch(1);
    const std::string broken = FreshFolder();
    // A lobby without objects takes the place of the usual one, so loading it fails and the title
    // is the next scene to fall back to.
    ReplaceFile(broken + "/scenes/Lobby.scene.json", R"({ "objects": [] })");
    On(0, [&] {
        Assets().AddFolder(broken);
        GameSceneManager::SetGameScene(LOBBY);
    });
    Run(20);
    EXPECT_EQ(SceneOf(0), TITLE);

    ReplaceFile(broken + "/scenes/TitleScene.scene.json", R"({ "objects": [] })");
    On(0, [] {
        // The title is loaded at this point. Without unloading, the broken file could go
        // unnoticed.
        Assets().UnloadUnused();
        GameSceneManager::SetGameScene(TITLE);
    });
    Run(20);
    // The two failed changes leave one message each. A third would mean that the broken title was
    // tried again.
    EXPECT_EQ(Player(0).Announced.size(), 2u) << "expected no further attempt";
}

TEST_F(SceneSwitch, DownloadsMapsOfPlayersOnAllPeers) {
    JoinMatch(2, "u1", "Two Towers");
    // The upload comes before the start, because the map has to be in the shared folder when the
    // peers look for it. The Training map serves as its content.
    On(0, [] {
        const std::string drawn = MapUtils::MapLocalPath("Orvanta", "Training");
        MapUtils::UploadMap(drawn, MapUtils::MapRemotePath("u1", "Two Towers", false).Address, "lm");
    });
    StartGame();
    Run(60);
    EXPECT_EQ(SceneOf(0), IN_GAME);
    EXPECT_EQ(SceneOf(1), IN_GAME);
}

TEST_F(SceneSwitch, GoesOnWithoutClientsThatNeverFinish) {
    JoinMatch(2);
    StartGame();
    // The client hangs for longer than the test lasts, so it can never report that it has loaded.
    _games[1].HangFor(60);
    // The host still waits after 420 frames, but has to give up by frame 720.
    Run(60 * 7);
    EXPECT_TRUE(Player(0).IsLoading);
    Run(60 * 5);
    EXPECT_FALSE(Player(0).IsLoading);
    EXPECT_EQ(SceneOf(0), IN_GAME);
    Run(60 * 20);
    EXPECT_EQ(On(0, AgentManager::AgentsAlive), 1);
}

TEST_F(SceneSwitch, LetsClientsThatStoodStillIntoTheRaceLater) {
    // The client stops at different stages: before it hears of the start, while loading and later.
    for (const int frames : {0, 5, 15, 30}) {
        SCOPED_TRACE(frames);
        JoinMatch(2);
        // Created before the start, so no phase of this match can slip by unrecorded.
        const auto phases = On(1, [] { return std::make_unique<PhaseRecorder>(); });
        StartGame();
        Run(frames);
        _games[1].HangFor(15);
        Run(60 * 14);
        EXPECT_EQ(On(0, OV::CurrentPhase), GamePhase::Running);
        Run(60 * 2);
        EXPECT_EQ(SceneOf(1), IN_GAME);
        EXPECT_FALSE(Player(1).IsLoading);
        EXPECT_TRUE(Player(1).Announced.empty());
        EXPECT_TRUE(On(1, [] {
            const OVHeroController* runner = OVHeroController::Local->Get();
            return runner && runner->Controllable;
        }));
        std::erase(phases->Entered, GamePhase::Loading);  // the client may have missed this phase
        // Even if the host has moved on meanwhile, the client has to go through the countdown
        // first, and through each phase once.
        EXPECT_EQ(phases->Entered, (std::vector{GamePhase::Countdown, GamePhase::Running}));
        // The recorder outlives the games of this round, so it has to stop listening before they
        // end.
        On(1, [&] { phases->StopListening(); });
        EndGames();
    }
}

TEST_F(SceneSwitch, LeadsToTheLobbyIfTheSessionEnds) {
    // The host leaves at various moments between the start and the finished level, and each of
    // them must lead both players back.
    for (const int frames : {0, 4, 13, 16, 30}) {
        JoinMatch(2);
        StartGame();
        Run(frames);
        On(0, [] { NetworkRunner::Current()->Shutdown(); });
        Run(60);
        for (const int player : {0, 1}) {
            EXPECT_EQ(SceneOf(player), LOBBY) << frames;
            EXPECT_FALSE(Player(player).IsLoading) << frames;
        }
        EndGames();
    }
}

}  // namespace
}  // namespace Orvanta
