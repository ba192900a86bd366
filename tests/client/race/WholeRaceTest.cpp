#include <gtest/gtest.h>
#include <malloc.h>

#include <QtCore/QCoreApplication>
#include <nlohmann/json.hpp>

#include "app/GameWindow.h"
#include "controls/InputDevice.h"
#include "core/Log.h"
#include "core/Text.h"
#include "hud/results/RaceResultUI.h"
#include "match/GameManager.h"
#include "match/GameModeManager.h"
#include "match/players/AgentManager.h"
#include "match/players/PlayerManager.h"
#include "network/NetworkRunner.h"
#include "objects/Scenes.h"
#include "race/Races.h"
#include "scenes/GameSceneManager.h"
#include "screens/SimulatedInput.h"
#include "screens/items/Element.h"
#include "simulation/OV.h"
#include "simulation/hero/OVHeroController.h"
#include "stage/Stage.h"
#include "support/TestGames.h"

namespace Orvanta {
namespace {

// Somebody in front of a screen, with all that `play` starts.
class Player final : public TestGame {
public:
    explicit Player(const MatchChoice& choice = {.Seed = 1}) {
        On([&] {
            _window = std::make_unique<GameWindow>();
            _stage = std::make_unique<Stage>(*_window);
            _races = std::make_unique<Races>(choice);
            _hands = std::make_unique<InputDevice>();
        });
    }
    ~Player() override {
        On([this] {
            _hands.reset();
            _races.reset();
            _stage.reset();
            _window.reset();
        });
    }

    // What an item says that can be seen; empty if there is none.
    std::string Reads(std::string_view item) {
        return On([&] {
            const GameObject* shown = Find(item);
            return shown ? Text(*shown).Get() : "";
        });
    }
    bool Shows(std::string_view item) {
        return On([&] { return Find(item) != nullptr; });
    }
    bool WaitsFor(std::string_view item, std::string_view text) {
        return RunUntil([&] { return Reads(item) == text; }, 20);
    }
    bool WaitsFor(GamePhase phase) {
        return RunUntil([phase] { return OV::CurrentPhase() == phase; });
    }
    void Touch(std::string_view item) {
        RunFrames(1);  // so that it has its place
        On([&] { SimulatedFinger().Click(Widget(*Find(item))); });
        RunFrames(1);
    }
    void Press(Control key, int frames = 1) {
        On([&] { _hands->Press(key); });
        RunFrames(frames);
        On([&] { _hands->Release(key); });
        RunFrames(1);
    }
    // The others are out for good, or he is.
    void EndRace(bool wins) {
        On([wins] {
            for (OVHeroController* runner : std::vector(AgentManager::AllAgents())) {
                if (runner->IsLocal() == wins) continue;
                PlayerManager::Get(runner->GetPlayerRef())->Life = 1;
                runner->OnDead();
            }
        });
    }

private:
    // The topmost of that name.
    static const GameObject* Find(std::string_view item) {
        const GameObject* found = nullptr;
        for (const Element* each : UIManager::Instance().Object().GetAll<Element>())
            if (each->Object().Name() == item) found = &each->Object();
        return found;
    }
    void RunFrame(double seconds) override {
        _window->RunFrame(seconds);
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);  // as Qt's own loop would
    }

    std::unique_ptr<GameWindow> _window;
    std::unique_ptr<Stage> _stage;
    std::unique_ptr<Races> _races;
    std::unique_ptr<InputDevice> _hands;
};

TEST(WholeRace, LeadsFromTheStartLineToTheNextOne) {
    std::string errors;
    const LogSink before = ReplaceConsoleLog([&](LogLevel level, std::string_view text) {
        if (level == LogLevel::Error) errors += Format("{0}\n", text);
    });
    Player player;
    EXPECT_TRUE(player.WaitsFor("_textMapName", "Harbour"));
    for (const char* count : {"3", "2", "1"}) EXPECT_TRUE(player.WaitsFor("_count", count)) << count;
    EXPECT_TRUE(player.WaitsFor("_go", "Go!"));
    const auto place = [] { return (*OVHeroController::Local)->Object().Position().x; };
    const float start = player.On(place);
    player.Press("<Keyboard>/d", 40);
    EXPECT_GT(player.On(place), start + 2);

    player.Press("<Keyboard>/escape");
    EXPECT_TRUE(player.Shows("_btnReturnToLobby"));
    player.EndRace(true);
    EXPECT_TRUE(player.WaitsFor("_textUserName", "Runner")) << "in his close-up";
    player.RunFrames(30);
    EXPECT_FALSE(player.Shows("_racePositionUI") || player.Shows("_bindingKeys") ||
                 player.Shows("_btnReturnToLobby"))
        << "with him";
    EXPECT_TRUE(player.WaitsFor("_mapNameTxt", "Harbour")) << "on the winners' stage";
    EXPECT_TRUE(player.WaitsFor("_rankTxt", "1"));
    EXPECT_EQ(player.Reads("_rankSuffix") + player.Reads("_textTotalPlayer"), "ST/4");
    EXPECT_EQ(player.Reads("_acquiredGoldTxt"), "") << "a local race brings nothing";
    player.Touch("_btnLobby");
    EXPECT_TRUE(player.WaitsFor("_count", "3")) << "of the second race";
    EXPECT_EQ(player.Reads("_rankTxt"), "");
    ReplaceConsoleLog(before);
    EXPECT_EQ(errors, "");
}

// By each way out of a race the next one begins.
TEST(WholeRace, HasNoDeadEnd) {
    const struct {
        const char* how;
        std::function<void(Player&)> leave;
    } cases[] = {
        {"a key on the result",
            [](Player& player) {
                player.EndRace(true);
                EXPECT_TRUE(player.WaitsFor("_rankTxt", "1"));
                player.Press("<Gamepad>/buttonSouth");
            }},
        {"out, and watches",
            [](Player& player) {
                player.EndRace(false);
                player.RunFrames(5);
                player.Touch("_btnObserve");
                player.RunFrames(60);
                EXPECT_EQ(player.On(OV::CurrentPhase), GamePhase::Running);
                player.Touch("_btnLobbyObserve");
                EXPECT_EQ(player.Reads("_rankTxt") + player.Reads("_rankSuffix"), "4TH");
                player.Touch("_btnLobby");
            }},
        {"the settings",
            [](Player& player) {
                player.On([] { GameManager::Restart(GameManager::ShutdownReason_ReturnToLobby); });
            }},
        {"a lost connection",
            [](Player& player) {
                player.On([] { NetworkRunner::Current()->Shutdown(ShutdownReason::ConnectionLost); });
            }},
    };
    Player player;
    for (const auto& c : cases) {
        ASSERT_TRUE(player.WaitsFor(GamePhase::Running)) << "before " << c.how;
        c.leave(player);
        EXPECT_TRUE(player.RunUntil([] { return OV::CurrentPhase() != GamePhase::Running; }, 5)) << c.how;
    }
    EXPECT_TRUE(player.WaitsFor(GamePhase::Running));
}

TEST(WholeRace, LetsOneStartOverInATimeAttack) {
    Player player({.Map = "Meadow Dash", .Seed = 1});
    const auto place = [] {
        const OVHeroController* own = OVHeroController::Local->Get();
        return own ? own->Object().Position().x : 0;
    };
    ASSERT_TRUE(player.WaitsFor(GamePhase::Running));
    player.RunFrames(5);
    const float start = player.On(place);
    player.Press("<Keyboard>/d", 60);
    ASSERT_GT(player.On(place), start + 5);
    player.Touch("_btnRestart");
    EXPECT_TRUE(player.RunUntil([&] { return place() == start; }, 3));

    player.On([] { GameModeManager::Instance().EndMatch((*OVHeroController::Local)->GetPlayerRef()); });
    EXPECT_TRUE(player.WaitsFor("_textMapName", "Meadow Dash")) << "on the board";
    EXPECT_FALSE(player.Shows("_btnRetry")) << "the backend doesn't know of this run";
    player.Touch("_btnLobby");
    EXPECT_TRUE(player.WaitsFor(GamePhase::Running)) << "of the next race";
}

TEST(WholeRace, ShowsWhatItHasBrought) {
    Player player;
    ASSERT_TRUE(player.WaitsFor(GamePhase::Running));
    player.On([] {
        UIManager::Instance().GetUI<RaceResultUI>()->Show(
            {{"player", 0}, {"gold", 12}, {"mastery", -4}, {"exp", 0}, {"mmr", 7}});
    });
    player.RunFrames(30);
    EXPECT_NE(player.Reads("_acquiredGoldTxt"), "+12") << "while it still counts";
    player.RunFrames(120);
    EXPECT_EQ(player.Reads("_acquiredGoldTxt"), "+12");
    EXPECT_EQ(player.Reads("_acquiredMasteryTxt"), "-4");
    EXPECT_EQ(player.Reads("_acquiredExpTxt"), "");
    EXPECT_EQ(player.Reads("_acquiredMmrTxt"), "") << "before the race is over";
}

// The first three races fill what the game keeps.
TEST(WholeRace, LeavesNothingInMemory) {
    Player player;
    size_t before = 0;
    for (const int race : {1, 2, 3, 4, 5}) {
        ASSERT_TRUE(player.WaitsFor(GamePhase::Running));
        player.RunFrames(60);
        const size_t used = mallinfo2().uordblks;
        if (race <= 3) before = used;
        EXPECT_LT(used, before + 500'000) << "in race " << race;
        player.EndRace(true);
        ASSERT_TRUE(player.WaitsFor("_rankTxt", "1"));
        player.Press("<Gamepad>/buttonSouth");
    }
}

}  // namespace
}  // namespace Orvanta
