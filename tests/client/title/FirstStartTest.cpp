#include <gtest/gtest.h>

#include <QtCore/QCoreApplication>
#include <thread>

#include "LocalBackend.h"
#include "account/PlayerAccount.h"
#include "account/ScriptedAccount.h"
#include "app/GameWindow.h"
#include "controls/InputDevice.h"
#include "controls/InputSystem.h"
#include "core/Log.h"
#include "core/Text.h"
#include "match/GameManager.h"
#include "match/GameModeManager.h"
#include "options/UserDataManager.h"
#include "presentation/UIManager.h"
#include "race/PlayerSeat.h"
#include "scenes/GameSceneManager.h"
#include "screens/SimulatedInput.h"
#include "screens/items/Element.h"
#include "simulation/OV.h"
#include "simulation/hero/OVHeroController.h"
#include "stage/Stage.h"
#include "storage/DataFolder.h"
#include "storage/Preferences.h"
#include "support/FreshFolder.h"
#include "support/TestGames.h"

namespace Orvanta {
namespace {

// Somebody who starts the game, with a backend beside it.
class Newcomer final : public TestGame {
public:
    Newcomer(const LocalBackend& backend, const std::string& dataFolder) {
        On([&] {
            SetDataFolder(dataFolder);
            ScriptedAccount::UseBackend(backend.Address(), backend.Certificate());
            _account = std::make_unique<PlayerAccount>();
            _window = std::make_unique<GameWindow>();
            _stage = std::make_unique<Stage>(*_window);
            _seat = std::make_unique<PlayerSeat>();
            _hands = std::make_unique<InputDevice>();
            PlayerInput().Open();
            GameSceneManager::SetGameScene(SceneType::TITLE);
        });
    }
    ~Newcomer() override {
        On([this] {
            Preferences().Save();
            _hands.reset();
            _seat.reset();
            _stage.reset();
            _window.reset();
            _account.reset();
        });
    }

    bool Sees(std::string_view item) {
        return On([item] { return Find(item) != nullptr; });
    }
    bool WaitsFor(std::string_view item, int seconds = 20) {
        const bool isThere = RunUntil([item] { return Find(item) != nullptr; }, seconds);
        RunFrames(2);  // so that it has its place
        const char* pictures = std::getenv("PICTURES");
        if (pictures) {
            for (int i = 0; i < 30; ++i) { std::this_thread::sleep_for(std::chrono::milliseconds(16)); RunFrames(1); }
            On([&] { _window->SavePicture(Format("{0}/{1}.png", pictures, item)); });
        }
        return isThere;
    }
    void Touch(std::string_view item) {
        On([item] { SimulatedFinger().Click(Widget(*Find(item))); });
        RunFrames(1);
    }
    void Press(Control key, int frames = 1) {
        On([&] { _hands->Press(key); });
        RunFrames(frames);
        On([&] { _hands->Release(key); });
        RunFrames(1);
    }

    void Type(std::string_view text) {
        On([text] { SimulateTyping(text); });
        RunFrames(1);
    }
    // As somebody does who has just learned that one key runs and another one jumps.
    void RunToTheGoal() {
        On([this] { _hands->Press("<Keyboard>/d"); });
        for (int i = 0; i < 300 && On(OV::CurrentPhase) == GamePhase::Running; ++i) {
            Press("<Keyboard>/space", 12);
            RunFrames(13);
        }
        On([this] { _hands->ReleaseAll(); });
    }

private:
    static const GameObject* Find(std::string_view item) {
        const GameObject* found = nullptr;
        for (const Element* each : UIManager::Instance().Object().GetAll<Element>())
            if (each->Object().Name() == item) found = &each->Object();
        return found;
    }
    void RunFrame(double seconds) override {
        std::this_thread::sleep_for(std::chrono::milliseconds(2));  // the backend needs real time
        _window->RunFrame(seconds);
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    }

    std::unique_ptr<PlayerAccount> _account;
    std::unique_ptr<GameWindow> _window;
    std::unique_ptr<Stage> _stage;
    std::unique_ptr<PlayerSeat> _seat;
    std::unique_ptr<InputDevice> _hands;
};

TEST(FirstStart, LeadsThroughTheFirstStageToTheLobby) {
    const LocalBackend backend({.Folder = FreshFolder()});
    const std::string folder = FreshFolder();
    {
        Newcomer player(backend, folder);
        ASSERT_TRUE(player.WaitsFor("_btnSkip"));
        player.Touch("_btnSkip");
        ASSERT_TRUE(player.WaitsFor("_btnConfirm"));
        player.Press("<Keyboard>/enter");
        ASSERT_TRUE(player.RunUntil([] { return OV::CurrentPhase() == GamePhase::Running; }));
        EXPECT_EQ(player.On([] { return std::string(GameManager::Room().MapDocId); }), "Prologue-01");
        player.RunToTheGoal();
        ASSERT_TRUE(player.WaitsFor("_playerName"));
        player.Type("Kim !\n");
        const auto isKim = [] { return UserDataManager::Instance().UserData.RunnerTag.starts_with("Kim#"); };
        EXPECT_TRUE(player.RunUntil(isKim, 5));
        EXPECT_FALSE(player.Sees("_playerName"));
    }
    Newcomer player(backend, folder);
    const auto isInLobby = [] { return GameSceneManager::CurrentSceneType() == SceneType::LOBBY; };
    EXPECT_TRUE(player.RunUntil(isInLobby, 3));
    EXPECT_FALSE(player.Sees("_playerName"));
}

}  // namespace
}  // namespace Orvanta
