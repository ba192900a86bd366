#include "LocalBackend.h"
#include "Run.h"
#include "core/Files.h"
#include "core/Text.h"
#include "lobby/world/LyrithWorldUI.h"
#include "lobby/world/MapSlotUI.h"
#include "match/GameManager.h"
#include "match/players/AgentManager.h"
#include "match/players/PlayerManager.h"
#include "simulation/OV.h"
#include "simulation/hero/OVHeroController.h"
#include "support/FreshFolder.h"
#include "title/Newcomer.h"

namespace Orvanta {
namespace {

bool IsRunning() {
    return OV::CurrentPhase() == GamePhase::Running && *OVHeroController::Local;
}

// Somebody who knows all maps by heart.
class Regular final {
public:
    explicit Regular(Newcomer& player) : _player(player) {}

    // As the map's recorded run does it, with keys. Returns the map's name, or nothing if he isn't at the goal then.
    std::string RunToTheGoal() {
        if (!_player.RunUntil(IsRunning)) return "";
        const std::string map = _player.On([] { return std::string(GameManager::Room().MapName); });
        for (const Step& step : ReadRun(ReadFile(Format("content/maps/runs/{0}.txt", map)))) {
            if (!_player.On(IsRunning)) break;
            _player.On([&] { Hold(step); });
            _player.RunFrames(step.Frames);
        }
        _player.On([this] { _player.Hands().ReleaseAll(); 
          auto* r = OVHeroController::Local->Get();
          std::printf("XX %s phase %d place %f %f hero %d\n", std::string(GameManager::Room().MapName).c_str(), int(OV::CurrentPhase()), r ? r->Object().Position().x : -1, r ? r->Object().Position().y: -1, PlayerManager::Local() ? int(PlayerManager::Local()->HeroID) : -1);
        });
        const auto isAtGoal = [] { return PlayerManager::Local() && PlayerManager::Local()->Score > 0; };
        return _player.RunUntil(isAtGoal, 1) ? map : "";
    }

private:
    void Hold(const Step& step) {
        InputDevice& hands = _player.Hands();
        const auto hold = [&hands](Control key, bool isHeld) { isHeld ? hands.Press(key) : hands.Release(key); };
        hold("<Keyboard>/a", step.Direction < 0);
        hold("<Keyboard>/d", step.Direction > 0);
        hold("<Keyboard>/c", step.Wire);
        const auto press = [&hands](Control key) {
            hands.Release(key);
            hands.Press(key);
        };
        if (step.Jump) press("<Keyboard>/space");
        if (step.Parry) press("<Keyboard>/v");
        if (step.Item) press("<Keyboard>/z");
    }

    Newcomer& _player;
};

// A first evening with the game: each way to run alone, from the lobby and back there.
TEST(EveryWayToRun, LeadsFromTheLobbyToItsBoardAndIsPaid) {
    const LocalBackend backend({.Folder = FreshFolder()});
    Newcomer player(backend.Address(), backend.Certificate(), FreshFolder(), SceneType::LOBBY);
    Regular runner(player);
    // He closes what he finds there.
    const auto goToTheLobby = [&player] {
        if (!player.WaitsFor(SceneType::LOBBY)) {
    std::printf("NOLOBBY %d\n", int(player.On([]{return GameSceneManager::CurrentSceneType();})));
    player.On([] {
        for (const Element* each : UIManager::Instance().Object().GetAll<Element>())
            std::printf("%s ", each->Object().Name().c_str());
    });
return false;}
        for (int screens = 0; screens < 5; ++screens) {
            player.RunFrames(60);
            if (player.Sees("_btnStoryMode")) return true;
            player.Press("<Keyboard>/escape");
        }
        return false;
    };

    ASSERT_TRUE(player.WaitsFor("_playerName"));
    player.Type("Kim\n");
    ASSERT_TRUE(player.WaitsFor("_btnGetReward")) << "on the first day";
    ASSERT_TRUE(goToTheLobby());
    player.Touch("_btnStoryMode");
    ASSERT_TRUE(player.WaitsFor("_themeBtns"));
    player.RunFrames(30);
    player.Press("<Keyboard>/enter");  // the prologue
    player.RunFrames(30);
    player.Press("<Keyboard>/enter");  // on what comes next
    ASSERT_TRUE(player.WaitsFor("_btnPlay"));
    player.Touch("_btnPlay");
    ASSERT_EQ(runner.RunToTheGoal(), "First Jumps");
    EXPECT_TRUE(player.RunUntil([&player] { return player.Reads("_txtPlace") == "Place 1"; }, 5));
    player.Touch("_btnReturnToLobby");

    ASSERT_TRUE(goToTheLobby());
    player.Touch("_btnLyrithWorld");
    ASSERT_TRUE(player.WaitsFor("_toggleMaps Maps"));
    player.Touch("_toggleMaps Maps");
    player.RunFrames(60);
    player.Touch("Main");
    player.RunFrames(60);
    player.On([] {
        const GameObject& maps = UIManager::Instance().GetUI<LyrithWorldUI>()->Object();
        for (const MapSlotUI* map : maps.GetAll<MapSlotUI>())
            if (Text(*map->Object().FindBelow("_txtMapName")).Get() == "Harbour")
                SimulatedFinger().Click(Widget(*map->Object().FindBelow("_btnPlay")));
    });
    ASSERT_TRUE(player.RunUntil(IsRunning));
    EXPECT_EQ(player.On([] { return AgentManager::AllAgents().size(); }), 4u) << "with three bots";
    player.On([&] { player.Hands().Press("<Keyboard>/d"); });
    for (int jumps = 0; jumps < 600 && !player.Sees("_btnLobby"); ++jumps) {
        player.Press("<Keyboard>/space", 12);
        player.RunFrames(13);
    }
    player.On([&] { player.Hands().ReleaseAll(); });
    ASSERT_TRUE(player.WaitsFor("_btnLobby"));
    player.RunFrames(30);
    player.Touch("_btnLobby");

    ASSERT_TRUE(goToTheLobby());
    player.Touch("_btnLyrithWorld");
    ASSERT_TRUE(player.WaitsFor("_btnEnterPuzzle"));
    player.RunFrames(60);
    player.Touch("_btnEnterPuzzle");
    ASSERT_NE(runner.RunToTheGoal(), "");
    ASSERT_TRUE(player.WaitsFor("_btnLobby"));
    player.Touch("_btnLobby");
    ASSERT_TRUE(player.WaitsFor("_btnEnterPuzzle"));
    player.RunFrames(60);
    std::printf("board %s %s\n", player.Reads("_textName").c_str(), player.Reads("_textTime").c_str());

    ASSERT_TRUE(goToTheLobby());
    player.Touch("_btnEndlessRun");
    ASSERT_TRUE(player.WaitsFor("_btnContinue"));
    player.Touch("_btnContinue");
    const std::string first = runner.RunToTheGoal();
    ASSERT_NE(first, "");
    ASSERT_TRUE(player.WaitsFor("_btnNext"));
    player.Touch("_btnNext");
    ASSERT_TRUE(player.RunUntil([] { return OV::CurrentPhase() != GamePhase::Running; }));
    const std::string second = runner.RunToTheGoal();
    ASSERT_NE(second, "");
    EXPECT_NE(second, first);
    ASSERT_TRUE(player.WaitsFor("_btnNext"));
    player.Touch("_btnReturnToLobby");
    ASSERT_TRUE(player.WaitsFor("_txtClearCounts"));
    EXPECT_EQ(player.Reads("_txtClearCounts"), "2");
    EXPECT_TRUE(player.RunUntil([&player] { return player.Reads("_txtGlobalRank") == "1"; }, 5));
}

}  // namespace
}  // namespace Orvanta
