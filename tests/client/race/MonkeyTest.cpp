/*
 * Feeds random input to the game and checks that nothing logs an error and that the player can
 * still get out with the keyboard. Each test prepares a starting place and hands it to Play, which
 * lets a Monkey act, collects the log, releases all input and then looks for the way home. Seed 1
 * runs in any case, and further seeds follow while there is time and nothing has failed. A seed
 * fixes the random choices, and a failure reports it together with the last actions.
 */
#include <gtest/gtest.h>

#include <QtQuick/QQuickWindow>
#include <deque>
#include <random>

#include "BackendServer.h"
#include "core/Log.h"
#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "race/RacingPlayer.h"
#include "scenes/GameSceneManager.h"
#include "screens/items/PointerRouter.h"
#include "support/FuzzTime.h"
#include "testroom/TestRoom.h"
#include "title/GrantCurrency.h"

namespace Orvanta {
namespace {

// Makes random inputs with the keyboard, a gamepad, the mouse and the touch screen, all at once.
class Monkey {
public:
    Monkey(TestGame& player, uint32_t seed) : _player(player), _random(seed) {}
    ~Monkey() { ReleaseAll(); }

    void Act() {
        const std::string did = _player.On([this] { return DoRandomAction(); });
        _lastActions.push_back(did);
        if (_lastActions.size() > 40) _lastActions.pop_front();
        // Three times out of four the wait is 0 to 3 frames, otherwise 0 to 59. With 0 frames,
        // several inputs fall into the same frame.
        const int maxFrames = RandomBelow(4) ? 4 : 60;  // seldom waits longer
        _player.RunFrames(RandomBelow(maxFrames));
    }
    void ReleaseAll() {
        // Undoes what would outlast the actions: held controls, fingers, an odd window size and a
        // lost focus. A control that is still held could otherwise get in the way of the keys in
        // FindsHome().
        _player.On([this] {
            _hands.ReleaseAll();
            // Destroying a finger lifts it.
            _fingers.clear();
            Window().QuickWindow().resize(1280, 720);
            Post(FocusEvent{true});
        });
    }
    // Tries to get home with Enter and Escape only. Returns whether that succeeded.
    bool FindsHome(bool (*isHome)()) {
        // Makes up to 60 key presses, each after 60 frames in which the screens can settle. The
        // first Escape is pressed even if the player is home already, so being there at the start
        // isn't enough.
        for (int key = 0; key < 60; ++key) {
            if (key > 0 && _player.On(isHome)) break;
            _player.RunFrames(60);
            // Presses Escape once, and then Enter twice.
            const Control next = key % 3 ? Control("<Keyboard>/enter") : Control("<Keyboard>/escape");
            _player.On([&] { _hands.Press(next); });
            // The key needs a frame between press and release, so that the game can see it held.
            _player.RunFrames(1);
            _player.On([&] { _hands.Release(next); });
        }
        return _player.On(isHome);
    }
    std::string LastActions() const {
        std::string actionList;
        for (const std::string& each : _lastActions) actionList += each + "\n";
        return actionList;
    }

private:
    // The limit must be positive, because a remainder by 0 is undefined. The standard fixes the
    // numbers of mt19937 but not those of its distributions, so the plain remainder keeps a seed
    // repeatable across libraries.
    int RandomBelow(int limit) { return int(_random() % uint32_t(limit)); }
    // From 0 to 1, both included, in steps of 0.001.
    float RandomShare() { return float(RandomBelow(1001)) / 1000; }

    std::string DoRandomAction() {
        // The number of cases sets the weights: of 12 turns, three push any control, one a menu
        // key, four move fingers and one turns the wheel. Resizing and surprises share their cases
        // with waiting, and so each come up once in 120 turns.
        switch (RandomBelow(12)) {
            case 0:
            case 1:
            case 2:
                return Push(RandomControl());
            case 3:
                // These keys open, confirm and leave menus. They have a turn of their own, because
                // a pick among all controls would seldom hit one.
                return Push(std::array<Control, 6>{"<Keyboard>/escape", "<Keyboard>/enter",
                    "<Keyboard>/space", "<Gamepad>/buttonSouth", "<Gamepad>/buttonEast",
                    "<Gamepad>/select"}[size_t(RandomBelow(6))]);
            case 4:
            case 5:
            case 6:
            case 7:
                return MoveFinger();
            case 8:
                return RandomBelow(4) ? ClickSomething() : Type();
            case 9:
                return RandomBelow(10) ? "waits" : Resize();
            case 10:
                return RandomBelow(10) ? "waits" : Surprise();
            default:
                SimulateWheel(RandomPoint(), {float(RandomBelow(7) - 3), float(RandomBelow(7) - 3)});
                return "turns the wheel";
        }
    }

    // Returns any control but F4, which opens a debugging list that can switch off objects.
    Control RandomControl() {
        const Control any = Control::At(size_t(RandomBelow(int(Control::Count))));
        return any == Control("<Keyboard>/f4") ? "<Keyboard>/f11" : any;
    }

    std::string Push(Control control) {
        // A third of the pushes let go, with 0. Otherwise a control without direction gets 1, and
        // one with direction gets a value from 1 to -1: a share of 0.75 gives -0.5. What was
        // pushed stays so until a later push or ReleaseAll().
        const Vector2 to =
            RandomBelow(3) ? Vector2{1 - 2 * RandomShare() * float(control.HasDirection()), 0} : Vector2();
        _hands.Push(control, to);
        return Format("{0} {1:F2}", control.Path(), to.x);
    }

    // Reaches from -40 to 1960 and from -40 to 1120, so some points lie outside the screen.
    Vector2 RandomPoint() { return {RandomShare() * 2000 - 40, RandomShare() * 1160 - 40}; }

    // SimulatedFinger can't touch Qt's own items, such as text fields, so they get the mouse.
    static bool IsText(Vector2 at) {
        // Only the first item at the point counts. If it isn't a TouchArea, it belongs to Qt.
        const std::vector<QQuickItem*> items = Router().ItemsAt(at);
        return !items.empty() && !qobject_cast<TouchArea*>(items.front());
    }

    std::string MoveFinger() {
        const size_t finger = size_t(RandomBelow(10));
        // A number beyond the fingers that are down adds a new one. With 3 down, 7 of 10 turns
        // touch and the others move or lift; with 10 down, no more are added.
        if (finger >= _fingers.size()) {
            const Vector2 at = RandomPoint();
            const bool isMouse = !RandomBelow(4) || IsText(at);
            _fingers.push_back(isMouse ? std::make_unique<SimulatedFinger>(SimulatedFinger::Mouse())
                                       : std::make_unique<SimulatedFinger>());
            _fingers.back()->Press(at);
            return Format("touches {0:F0}, {1:F0}", at.x, at.y);
        }
        if (RandomBelow(3)) {
            _fingers[finger]->MoveTo(RandomPoint());
            return "moves a finger";
        }
        _fingers.erase(_fingers.begin() + ptrdiff_t(finger));
        return "lifts a finger";
    }

    // Clicks a visible button. Random points seldom hit one.
    std::string ClickSomething() {
        std::vector<Element*> seen;
        // Searches anew each time, because the visible buttons change with every screen.
        for (Element* each : UIManager::Instance().Object().GetAll<Element>())
            if (each->Object().Name().starts_with("_btn") || each->Object().Name().ends_with("Btn"))
                seen.push_back(each);
        if (seen.empty()) return "waits";
        const GameObject& item = seen[size_t(RandomBelow(int(seen.size())))]->Object();
        // Copies the name before the click, which may destroy the button.
        const std::string name(item.Name());
        if (!IsText(Widget(item).Middle())) SimulatedFinger().Click(Widget(item));
        return "clicks " + name;
    }

    std::string Type() {
        SimulateTyping(std::array{"a", "\n", "달", "<b>", " "}[size_t(RandomBelow(5))]);
        // The syllable is either left unfinished, so that the following actions interrupt it, or
        // cleared.
        SimulateComposition(RandomBelow(2) ? "ㄷ" : "");
        return "types";
    }

    std::string Resize() {
        // Width and height are chosen separately, so extreme shapes such as 1 x 2000 occur, too.
        const int width = std::array{1, 5000, 640, 1280, 300}[size_t(RandomBelow(5))];
        const int height = std::array{1, 200, 480, 720, 2000}[size_t(RandomBelow(5))];
        Window().QuickWindow().resize(width, height);
        return Format("makes the window {0} x {1}", width, height);
    }

    std::string Surprise() {
        switch (RandomBelow(6)) {
            case 0:
                LocalizationManager::SelectLocale(RandomBelow(2) ? LocaleType::KO_KR : LocaleType::EN_US);
                return "reads another language";
            case 1:
                Post(FocusEvent{RandomBelow(2) == 0});
                return "looks at another window";
            case 2:
                Post(MinimiseEvent{RandomBelow(2) == 0});
                return "minimises the game";
            case 3:
                _player.HangFor(RandomShare() * 5);
                return "lets the machine sleep";
            default:
                return "waits";
        }
    }

    TestGame& _player;
    std::mt19937 _random;
    InputDevice _hands;
    std::vector<std::unique_ptr<SimulatedFinger>> _fingers;
    std::deque<std::string> _lastActions;  // the last 40 actions
};

// Does at least `minActions` random actions, and goes on until the time is over. Then expects that no error
// was logged and that the player gets home.
void Play(TestGame& player, uint32_t seed, const FuzzTime& time, int minActions, bool (*isAtHome)()) {
    constexpr int maxActions = 3000;
    std::string errors;
    // Stays in place until the end of the function, so errors on the way home count as well.
    // Everything above Info is an error here, warnings included, except for the two expected
    // texts.
    const LogRedirection capture([&](LogLevel level, std::string_view text) {
        const bool isExpected = text.find("there are no game servers") != text.npos ||
                                // Qt logs this when a finger selects text while a syllable is being composed
                                text.find("setSelection: Invalid start position") != text.npos;
        if (level != LogLevel::Info && !isExpected) errors += Format("{0}\n", text);
    });
    Monkey monkey(player, seed);
    // Stops at the first error, so that the reported actions are the ones that led to it. With a
    // minimum of 250, a seed does 250 actions even without time left, and at most 3,000 with it.
    for (int did = 0; errors.empty() && (did < minActions || (did < maxActions && !time.IsOver())); ++did)
        monkey.Act();
    monkey.ReleaseAll();
    const bool foundHome = monkey.FindsHome(isAtHome);
    EXPECT_EQ(errors, "") << "seed " << seed << "\n" << monkey.LastActions();
    EXPECT_TRUE(foundHome) << "seed " << seed << "\n" << monkey.LastActions();
}

bool IsRacing() {
    return OV::CurrentPhase() == GamePhase::Running;
}

// Whatever the player presses must cause no error, and must leave a way to the next race.
TEST(Monkey, FindsNoDeadEnd) {
    const FuzzTime time;
    for (uint32_t seed = 1; !HasFailure() && (seed == 1 || !time.IsOver()); ++seed) {
        constexpr const char* maps[] = {
            "Harbour", "Meadow Dash", "Treasure Hill", "Crown Court", "Broken Bridge"};
        // The seed also selects the map: seed 1 plays Meadow Dash, and seed 5 is the first to play
        // Harbour.
        RacingPlayer player({.Map = maps[seed % std::size(maps)], .Seed = seed});
        Play(player, seed, time, 1000, IsRacing);
    }
}

// Starts at the title screen, with an account.
TEST(Monkey, FindsTheLobby) {
    const FuzzTime time;
    for (uint32_t seed = 1; !HasFailure() && (seed == 1 || !time.IsOver()); ++seed) {
        // Each seed gets a new backend and new folders, so its run doesn't depend on the seeds
        // before it.
        const BackendServer backend({.Folder = FreshFolder()});
        TestClient player(backend.Address(), backend.Certificate(), FreshFolder());
        Play(player, seed, time, 250,
            [] { return IsRacing() || GameSceneManager::CurrentSceneType() == SceneType::LOBBY; });
    }
}

// Starts with much currency, in the lobby or in the player's room.
TEST(Monkey, FindsTheLobbyWithMuchCurrency) {
    const FuzzTime time;
    for (uint32_t seed = 1; !HasFailure() && (seed == 1 || !time.IsOver()); ++seed) {
        const BackendServer backend({.Folder = FreshFolder()});
        TestClient player(backend.Address(), backend.Certificate(), FreshFolder(), SceneType::LOBBY);
        // The shop's offers depend on the date.
        player.On([] { Time().Drive(DateTime::FromUnixSeconds(std::time(nullptr))); });
        // A new player is asked for a name first, and this must be answered before anything else
        // can be reached.
        ASSERT_TRUE(player.WaitsFor("_playerName"));
        player.Type("Kim\n");
        GiveCurrency(player);
        // Only even seeds go to the room, so seed 1, which always runs, doesn't.
        if (seed % 2 == 0 && player.GoesToTheLobby()) player.Touch("_btnMyRoom");
        Play(player, seed, time, 250,
            [] { return IsRacing() || GameSceneManager::CurrentSceneType() == SceneType::LOBBY; });
    }
}

// Starts in the test room, which the player may also leave.
TEST(Monkey, FindsItsWayInTheTestRoom) {
    const FuzzTime time;
    for (uint32_t seed = 1; !HasFailure() && (seed == 1 || !time.IsOver()); ++seed) {
        RacingPlayer player(StayInTestRoom);
        const auto isThere = [] { return GameSceneManager::CurrentSceneType() == SceneType::TEST_ROOM; };
        ASSERT_TRUE(player.RunUntil(isThere));
        // The player may be on the way out when this is asked, so the next scene counts if there
        // is one. Leaving for any scene that isn't a game scene is fine, too.
        Play(player, seed, time, 250, [] {
            return GameSceneManager::CurrentSceneType() == SceneType::TEST_ROOM ||
                   !GameSceneManager::IsGameScene(GameSceneManager::NextOrCurrentSceneType());
        });
    }
}

TEST(Monkey, FindsARaceFromTheWaitingRoom) {
    const FuzzTime time;
    for (uint32_t seed = 1; !HasFailure() && (seed == 1 || !time.IsOver()); ++seed) {
        // Must be declared before the player, whose transport comes from it, so that it is
        // destroyed last.
        LoopbackNetwork network({}, 1);
        RacingPlayer player({.ListeningTransport = [&network] { return network.Listen(); }});
        const auto isThere = [] { return GameSceneManager::CurrentSceneType() == SceneType::GAME_LOBBY; };
        ASSERT_TRUE(player.RunUntil(isThere));
        // Being back in the waiting room isn't enough here: the keys must lead on into a running
        // race.
        Play(player, seed, time, 250, IsRacing);
    }
}

}  // namespace
}  // namespace Orvanta
