/*
 * Plays the whole game with random input and expects that no error is logged and that it never
 * gets stuck while loading. Child makes at most one move per frame through the newcomer's keys and
 * a simulated mouse. The test repeats rounds of 600 frames, waits after each until loading is
 * over, and leaves a running race, until the time is up or an error has appeared.
 */
#include <array>
#include <random>

#include "LocalBackend.h"
#include "core/Log.h"
#include "core/Text.h"
#include "match/GameManager.h"
#include "presentation/popups/CommonLoadingUI.h"
#include "simulation/OV.h"
#include "support/FreshFolder.h"
#include "support/FuzzTime.h"
#include "title/Newcomer.h"

namespace Orvanta {
namespace {

// A small child has got hold of the game: any key and the mouse anywhere, at any time.
class Child {
public:
    explicit Child(Newcomer& game) : _game(game) {}

    void Play(int frames) {
        for (; frames > 0; --frames) {
            _game.On([this] { DoSomething(); });
            _game.RunFrames(1);
        }
        // Nothing stays held after a round, so the wait that follows runs without his input.
        _game.On([this] {
            _game.Hands().ReleaseAll();
            _mouse.Release();
        });
    }

private:
    int Below(int limit) { return int(_random() % uint32_t(limit)); }
    Vector2 Anywhere() { return {float(Below(1920)), float(Below(1080))}; }

    void DoSomething() {
        static constexpr std::array<Control, 13> keys = {"<Keyboard>/enter", "<Keyboard>/escape",
            "<Keyboard>/space", "<Keyboard>/upArrow", "<Keyboard>/downArrow", "<Keyboard>/leftArrow",
            "<Keyboard>/rightArrow", "<Keyboard>/c", "<Keyboard>/d", "<Gamepad>/buttonSouth",
            "<Gamepad>/buttonEast", "<Gamepad>/start", "<Gamepad>/buttonNorth"};
        // Of the twelve equally likely numbers, 0 and 1 press a key, and 7 to 11 do nothing. Since
        // only case 2 releases keys, several can be held at once for many frames.
        switch (Below(12)) {
            case 0:
            case 1:
                return _game.Hands().Press(keys[size_t(Below(int(keys.size())))]);
            case 2:
                return _game.Hands().ReleaseAll();
            case 3:
                _mouse.Press(Anywhere());
                return;
            case 4:
                _mouse.MoveTo(Anywhere());
                return;
            case 5:
                _mouse.Release();
                return;
            case 6:
                return _mouse.Click(Anywhere());
            default:
                return;
        }
    }

    Newcomer& _game;
    // The fixed seed gives the same sequence of random numbers in each run.
    std::mt19937 _random{1};
    SimulatedFinger _mouse = SimulatedFinger::Mouse();
};

// Whatever he does from the title on: nothing fails, and the game goes on.
TEST(MashedKeys, BreakNothing) {
    const LocalBackend backend({.Folder = FreshFolder()});
    // Outlives the game in the block below, so errors that are logged while the game closes count
    // too.
    std::string errors;
    const LogSink log = ReplaceConsoleLog([&errors](LogLevel level, std::string_view text) {
        if (level == LogLevel::Error) errors += Format("{0}\n", text);
    });
    {
        Newcomer game(backend.Address(), backend.Certificate(), FreshFolder());
        Child child(game);
        const FuzzTime time;
        do {
            child.Play(600);
            const auto goesOn = [] {
                return GameSceneManager::CurrentSceneType() != SceneType::LOADING &&
                       !UIManager::Instance().IsOpenedUI<CommonLoadingUI>();
            };
            EXPECT_TRUE(game.RunUntil(goesOn));
            game.On([] {  // he rarely finds the way out of a race
                if (OV::CurrentPhase() == GamePhase::Running)
                    GameManager::Restart(GameManager::ShutdownReason_ReturnToLobby);
            });
        } while (!time.Over() && errors.empty());
    }
    EXPECT_EQ(errors, "");
    ReplaceConsoleLog(log);
}

}  // namespace
}  // namespace Orvanta
