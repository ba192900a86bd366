/*
 * Plays a race in a window with simulated keys and touches, then checks the buttons, menus and the
 * runner. The fixture plugs in an account, starts a race and waits until the local runner can be
 * controlled, so a test body begins in a playable race. Tests give input, run frames and read the
 * result from the shared UI, input and network instances.
 */
#include "controls/InputDevice.h"
#include "controls/OVInputManager.h"
#include "data/DataManager.h"
#include "interfaces/Account.h"
#include "match/phases/GamePhaseChangedEvent.h"
#include "match/players/PlayerManager.h"
#include "network/NetworkRunner.h"
#include "presentation/UIManager.h"
#include "program/RaceLoop.h"
#include "screens/SimulatedInput.h"
#include "simulation/hero/OVHeroController.h"
#include "storage/DataFolder.h"
#include "support/FreshFolder.h"
#include "support/TestWindow.h"

namespace Orvanta {
namespace {

// The two heroes are what LetDeadPlayersSwitchTheRunner relies on: it starts with hero 1 and ends
// with hero 2.
struct KimsAccount final : AccountInterface {
    AccountProfile Profile() override {
        AccountProfile kim;
        kim.Heroes = {{1, 1, 0}, {2, 3, 0}};
        return kim;
    }
};

// A race in a window, for the buttons, menus and popups that players use during it.
class RaceControls : public TestWindow {
protected:
    RaceControls() {
        SetDataFolder(FreshFolder());
        DataManager::Load();
        Account.Plug(_account);
        _races.emplace(MatchChoice{.Seed = 1});
        // Local is empty until the runner exists, so it is tested before OwnRunner() dereferences
        // it.
        WaitFor([] { return *OVHeroController::Local && OwnRunner().Controllable; });
    }

    static OVHeroController& OwnRunner() { return **OVHeroController::Local; }

    template <class Condition>
    void WaitFor(const Condition& condition) {
        // The condition is checked before each frame, so nothing runs if it already holds. A
        // failed ASSERT_TRUE leaves just this function; the calling test goes on.
        for (int i = 0; i < 600 && !condition(); ++i) RunFrames(1);
        ASSERT_TRUE(condition());
    }

    // The frame after the release lets the game see the key go up, so that a following Press
    // counts as a new one.
    void Press(Control key, int frames = 1) {
        InputDevice hands;
        hands.Press(key);
        RunFrames(frames);
        hands.ReleaseAll();
        RunFrames(1);
    }

    // Returns the topmost visible item with this name; empty if there is none.
    static Widget Item(std::string_view name) {
        Widget found;
        // A later view replaces an earlier match, so the last active item wins. Hidden items don't
        // replace a match.
        for (const View* view : UIManager::Instance().Object().GetAll<View>())
            if (const GameObject* item = view->Object().FindBelow(name); item && item->Active())
                found = Widget(*item);
        return found;
    }
    // Returns the text of this part of a button, such as "2" for "_count"; empty if it is hidden.
    static std::string TextOn(InGameButtons button, std::string_view part) {
        // A button without a widget, an absent part and a hidden part all give "", so a test for
        // "" can't tell them apart.
        const Widget own = OVInputManager::Instance().GetButtonTransform(button);
        const GameObject* text = own ? own.Object().FindBelow(part) : nullptr;
        return text && text->Active() ? Text(*text).Get() : "";
    }

private:
    KimsAccount _account;
    // Optional, because the race may start only after the constructor has loaded the data. As the
    // last member it is destroyed before the account.
    std::optional<RaceLoop> _races;
};

TEST_F(RaceControls, ShowWhichActionsAreReady) {
    RunFrames(2);
    EXPECT_EQ(TextOn(InGameButtons::ItemButtonUI, "_count"), "")
        << "without an item, there should be no count";
    EXPECT_EQ(TextOn(InGameButtons::ParryButtonUI, "_count"), "1");
    EXPECT_EQ(TextOn(InGameButtons::Skill1ButtonUI, "_charge"), "51")
        << "the skill should be charging at the start";
    OwnRunner().AcquireItem(20001, 1);
    Press("<Keyboard>/v");
    EXPECT_EQ(OwnRunner().MovementState, MovementStates::Parrying);
    RunFrames(2);
    EXPECT_EQ(TextOn(InGameButtons::ItemButtonUI, "_count"), "2");
    EXPECT_EQ(TextOn(InGameButtons::ParryButtonUI, "_count"), "");
    EXPECT_NE(TextOn(InGameButtons::ParryButtonUI, "_charge"), "") << "the parry should recharge";

    SimulatedFinger().Click(Vector2{960, 1000});
    RunFrames(2);
    EXPECT_TRUE(OVInputManager::Instance().GetInputUISet(OVInputType::DIRECTION_BUTTONS).Active());
    EXPECT_EQ(TextOn(InGameButtons::ItemButtonUI, "_count"), "2")
        << "the touch button should show the count, too";

    EXPECT_TRUE(Item("_layout")) << "the first touch should open the choice of touch controls";
    SimulatedFinger().Click(Item("_btnConfirm"));
    RunFrames(30);
    EXPECT_FALSE(Item("_layout"));
}

TEST_F(RaceControls, DontMoveTheRunnerWhileAMenuIsOpen) {
    const float start = OwnRunner().Object().Position().x;
    Press("<Keyboard>/escape");
    // Read after the menu has opened, so frames spent on opening it don't count. The tick must
    // then stand still for 31 frames.
    const int tick = NetworkRunner::Current()->Tick();
    Press("<Keyboard>/a", 30);
    EXPECT_EQ(OwnRunner().Object().Position().x, start);
    EXPECT_EQ(NetworkRunner::Current()->Tick(), tick) << "a race without other players should be paused";
    Press("<Keyboard>/enter");  // "Keep playing"
    Press("<Keyboard>/a", 30);
    EXPECT_LT(OwnRunner().Object().Position().x, start);

    Press("<Keyboard>/escape");
    EXPECT_TRUE(Item("_btnReturnToLobby"));
    // No frame runs before the next check, so the menu has to close within the trigger itself.
    GamePhaseChangedEvent::Trigger(GamePhase::POTG);
    EXPECT_FALSE(Item("_btnReturnToLobby")) << "the menu should close when the race is over";
}

TEST_F(RaceControls, PauseTheRaceWhenTheGamepadIsLost) {
    Post(GamepadLostEvent{});
    RunFrames(70);
    const int tick = NetworkRunner::Current()->Tick();
    EXPECT_TRUE(Item("_messageTxt"));
    Press("<Keyboard>/enter");
    RunFrames(2);
    EXPECT_FALSE(Item("_messageTxt"));
    // Four frames lie between the two readings. From tick 200, for example, 201 to 209 pass: the
    // race goes on, but doesn't catch up on the paused time.
    EXPECT_LT(NetworkRunner::Current()->Tick(), tick + 10) << "the race should have been paused";
    EXPECT_GT(NetworkRunner::Current()->Tick(), tick);
}

TEST_F(RaceControls, LetDeadPlayersSwitchTheRunner) {
    EXPECT_EQ(PlayerManager::Local()->HeroID, 1);
    OwnRunner().OnDead();
    WaitFor([] { return bool(Item("_btnOpenSwitchingUI")); });
    SimulatedFinger finger;
    // The order matters, as each click leads to the item that the next one needs. The frame before
    // a click lets that item appear.
    for (const char* item : {"_btnOpenSwitchingUI", "_toggleRunner", "_btnSwitchRunner"}) {
        RunFrames(1);
        finger.Click(Item(item));
    }
    EXPECT_EQ(PlayerManager::Local()->HeroID, 2);
    EXPECT_FALSE(Item("_btnOpenSwitchingUI"));
}

}  // namespace
}  // namespace Orvanta
