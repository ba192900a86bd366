/*
 * Takes one player through the story, a race with bots, the daily puzzle and the endless run,
 * against a backend in the same process. Solo maps are won by replaying a recorded run, and the
 * race with bots is played by blindly running and jumping. The parts share one account and follow
 * each other, so each starts by going back to the lobby, and a failed step ends the whole test.
 * Results are read from the screen and, for rewards, also from the account data.
 */
#include "BackendServer.h"
#include "Keys.h"
#include "core/Files.h"
#include "core/Text.h"
#include "data/constants/GameConfigData.h"
#include "lobby/world/LyrithWorldUI.h"
#include "lobby/world/cards/MapSlotUI.h"
#include "match/GameManager.h"
#include "match/players/AgentManager.h"
#include "match/players/PlayerManager.h"
#include "simulation/OV.h"
#include "simulation/hero/OVHeroController.h"
#include "support/FreshFolder.h"
#include "title/TestClient.h"

namespace Orvanta {
namespace {

// The phase alone isn't enough: there must also be a local hero to receive the keys.
bool IsRunning() {
    return OV::CurrentPhase() == GamePhase::Running && *OVHeroController::Local;
}

// Plays maps by replaying their recorded runs.
class RecordedRunner final {
public:
    explicit RecordedRunner(TestClient& player) : _player(player) {}

    // Presses the keys of the current map's recorded run. Returns the map's name, or an empty string if the
    // run doesn't reach the goal.
    std::string RunToTheGoal() {
        // The recording is counted in frames, so its first step has to wait until the race runs.
        if (!_player.RunUntil(IsRunning)) return "";
        // The game chooses the map in some modes, so its name is asked here and decides which
        // recording is read.
        const std::string map = _player.On([] { return std::string(GameManager::Room().MapName); });
        for (const Step& step : ReadRun(ReadFile(Format("content/maps/runs/{0}.txt", map)))) {
            // The race can end before the last step; the remaining keys would then go to another
            // screen.
            if (!_player.On(IsRunning)) break;
            _player.On([&] { Hold(_player.Hands(), step); });
            _player.RunFrames(step.Frames);
        }
        // Keys that are still held would carry over into whatever the player does next.
        _player.On([this] { _player.Hands().ReleaseAll(); });
        // The score decides, not the phase, so a race that ends without a point returns an empty
        // string.
        const auto isAtGoal = [] { return PlayerManager::Local() && PlayerManager::Local()->Score > 0; };
        return _player.RunUntil(isAtGoal, 1) ? map : "";
    }

private:
    TestClient& _player;
};

// Plays each kind of solo run, from the lobby and back.
TEST(EveryWayToRun, LeadsFromTheLobbyToItsResultAndIsRewarded) {
    const BackendServer backend({.Folder = FreshFolder()});
    TestClient player(backend.Address(), backend.Certificate(), FreshFolder(), SceneType::LOBBY);
    RecordedRunner runner(player);
    // Texts can change some time after their screen opens, so this waits for the expected one
    // instead of comparing once.
    const auto reads = [&player](const char* item, std::string_view text) {
        return player.RunUntil([&] { return player.Reads(item) == text; }, 10);
    };
    // Returns a copy, because the deduced return type drops the reference. Each call therefore
    // gives the state at that moment.
    const auto account = [] { return UserDataManager::Instance().UserData; };
    ASSERT_TRUE(player.WaitsFor("_playerName"));
    player.Type("Kim\n");
    ASSERT_TRUE(player.WaitsFor("_btnGetReward")) << "the attendance reward should open";

    ASSERT_TRUE(player.GoesToTheLobby());
    player.Touch("_btnStoryMode");
    ASSERT_TRUE(player.WaitsFor("_themeBtns"));
    player.RunFrames(30);
    player.Press("<Keyboard>/enter");  // the button of the prologue
    player.RunFrames(30);
    player.Press("<Keyboard>/enter");  // the button of the first stage
    ASSERT_TRUE(player.WaitsFor("_btnPlay"));
    player.Touch("_btnPlay");
    ASSERT_EQ(runner.RunToTheGoal(), "First Jumps");
    EXPECT_TRUE(reads("_txtPlace", "Place 1"));
    player.Press("<Keyboard>/escape");  // leaves without a question, because the race is over

    ASSERT_TRUE(player.GoesToTheLobby());
    player.Touch("_btnLyrithWorld");
    ASSERT_TRUE(player.WaitsFor("_toggleMaps Maps"));
    player.Touch("_toggleMaps Maps");
    ASSERT_TRUE(player.WaitsFor("_txtMapName"));
    player.On([] {
        // The click goes to the button below the first map slot found, as the button's name alone
        // doesn't tell which slot is meant.
        const GameObject& maps = UIManager::Instance().GetUI<LyrithWorldUI>()->Object();
        SimulatedFinger().Click(Widget(*maps.GetInChildren<MapSlotUI>()->Object().FindBelow("_btnPlay")));
    });
    ASSERT_TRUE(player.RunUntil(IsRunning));
    // The player's own hero counts as an agent too: one player and three bots make 4.
    EXPECT_EQ(player.On([] { return AgentManager::AllAgents().size(); }), 4u)
        << "the race should have three bots";
    // This race isn't replayed. Holding one key and jumping over and over is enough, since the
    // player only has to get to the button that leads back, not to win. The limit of 600 jumps
    // keeps a stuck race from running forever.
    player.On([&] { player.Hands().Press("<Keyboard>/d"); });
    for (int jumps = 0; jumps < 600 && !player.Sees("_btnLobby"); ++jumps) {
        player.Press("<Keyboard>/space", 12);
        player.RunFrames(13);
    }
    player.On([&] { player.Hands().ReleaseAll(); });
    while (player.Sees("_btnLobby")) {  // a player who is out sees the result first
        player.Touch("_btnLobby");
        player.RunFrames(60);
    }

    ASSERT_TRUE(player.GoesToTheLobby());
    player.Touch("_btnLyrithWorld");
    ASSERT_TRUE(player.WaitsFor("_btnEnterPuzzle"));
    player.RunFrames(60);
    player.Touch("_btnEnterPuzzle");
    ASSERT_NE(runner.RunToTheGoal(), "");
    ASSERT_TRUE(player.WaitsFor("_btnLobby"));
    player.Touch("_btnLobby");
    EXPECT_TRUE(reads("_txtItemName", "Gems")) << "the reward of the puzzle should be shown";
    player.Touch("_btnCanvas");
    ASSERT_TRUE(player.WaitsFor("_btnEnterPuzzle"));
    const auto isOnTheBoard = [&player] { return player.Reads("_textName").starts_with("Kim"); };
    EXPECT_TRUE(player.RunUntil(isOnTheBoard, 10));
    // The reward is tied to a task whose id comes from the game's configuration. The account must
    // list it as claimed, beyond what the screen has shown.
    const std::string task = player.On([] { return DataManager::GameConfig->DailyPuzzleTaskId; });
    EXPECT_TRUE(player.On(account).HasClaimed(task));

    ASSERT_TRUE(player.GoesToTheLobby());
    player.Touch("_btnEndlessRun");
    ASSERT_TRUE(player.WaitsFor("_btnContinue"));
    // Read before the run begins, because each of the two cleared maps should add a life: 3 lives
    // now would have to be 5 at the end.
    const int lives = player.On(account).Lives(MatchType::ChallengeEasy);
    player.Touch("_btnContinue");
    const std::string first = runner.RunToTheGoal();
    ASSERT_NE(first, "");
    ASSERT_TRUE(player.WaitsFor("_btnNext"));
    player.Touch("_btnNext");
    const std::string second = runner.RunToTheGoal();
    ASSERT_NE(second, "");
    // Going on must lead to another map, not to the same one again.
    EXPECT_NE(second, first);
    ASSERT_TRUE(player.WaitsFor("_btnNext"));
    player.Touch("_btnReturnToLobby");
    ASSERT_TRUE(player.WaitsFor("_txtClearCounts"));
    EXPECT_TRUE(reads("_txtClearCounts", "2"));
    // Kim is the only player on this new backend, so no other rank is possible.
    EXPECT_TRUE(reads("_txtGlobalRank", "1"));
    EXPECT_EQ(player.On(account).Lives(MatchType::ChallengeEasy), lives + 2);
}

}  // namespace
}  // namespace Orvanta
