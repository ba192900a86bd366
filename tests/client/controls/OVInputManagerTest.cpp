/*
 * Drives the controls of a race with simulated fingers and checks what the player would see and
 * what the game would read as input. Most tests open the controls through the fixture, choose a
 * layout, move fingers and compare the stick, the held buttons or the stored preferences. Others
 * check which names of keys and gestures replace the placeholders in a text. Input that is read
 * through actions needs a frame before it can be checked, which is why many steps run one first.
 */
#include "controls/OVInputManager.h"

#include "controls/ControlButtons.h"
#include "controls/InputSystem.h"
#include "controls/PlayerControls.h"
#include "data/DataManager.h"
#include "level/spawner/LevelSpawner.h"
#include "scenes/GameSceneManager.h"
#include "screens/SimulatedInput.h"
#include "simulation/input/OVJoystickEvent.h"
#include "storage/DataFolder.h"
#include "storage/Preferences.h"
#include "support/FreshFolder.h"
#include "support/TestWindow.h"

namespace Orvanta {
namespace {

using enum OVInputType;

class TouchControls : public TestWindow {
protected:
    // Preferences that one test stores must not decide the layout or the button positions of the
    // next one.
    TouchControls() { SetDataFolder(FreshFolder()); }

    // Opens the touch controls of a race, for a player who has just touched the screen.
    OVInputManager& Open() {
        View::Create<ControlButtons>();
        OVInputManager::Instance().ShowInput();
        SimulatedFinger().Click(Vector2{960, 1000});
        RunFrames(1);
        return OVInputManager::Instance();
    }
};

TEST_F(TouchControls, ShowOnlyTheStoredLayout) {
    // These stored options name no layout, so the controls should open with DIRECTION_BUTTONS.
    Preferences().Set("GameOptionData", R"({"_musicVolume":30,"_screenMode":0})");
    OVInputManager& controls = Open();
    EXPECT_EQ(controls.CurrentInputType, DIRECTION_BUTTONS);
    controls.SetInputType(TOUCH);
    // The layout is stored among the other options, and storing it must not drop the volume that
    // was there before.
    EXPECT_TRUE(Preferences().Get("GameOptionData", "").starts_with(R"({"_musicVolume":30,)"));
    // Assigning the field stores nothing. RefreshInput therefore has to bring back TOUCH, the
    // layout that SetInputType stored.
    controls.CurrentInputType = JOYSTICK;
    controls.RefreshInput();
    EXPECT_EQ(controls.CurrentInputType, TOUCH);
    for (const OVInputType each : {SIX_BUTTONS, JOYSTICK_AUTORUN, JOYSTICK, TOUCH, DIRECTION_BUTTONS})
        EXPECT_EQ(controls.GetInputUISet(each).Active(), each == TOUCH) << int(each);
    controls.HideInput();
    EXPECT_FALSE(controls.GetInputUISet(TOUCH).Active());
}

TEST_F(TouchControls, RestoreTheSavedButtonPositions) {
    OVInputManager& controls = Open();
    // Kept so that Hud can be set back to the buttons of the race once a second set exists for the
    // settings screen.
    const Ref<GameObject> hud = controls.Hud;
    // The settings screen has its own copies of the buttons.
    controls.Config = &View::Create<ControlButtons>().Object();
    controls.Hud = hud;
    controls.PlaceButtonsOfAllLayouts();
    controls.SetInputType(JOYSTICK);
    const Widget jump = controls.GetButtonTransform(InGameButtons::Jump);
    EXPECT_EQ(jump.Position(), Vector2(-210, 93));

    // Moves only the copy on the settings screen. The button of the race stays at its default
    // after ResetInput and takes the saved position when RefreshInput runs.
    controls.GetConfigButtonTransform(InGameButtons::Jump).SetPosition({-300, 200});
    controls.Save();
    controls.ResetInput();
    EXPECT_EQ(jump.Position(), Vector2(-210, 93));
    controls.RefreshInput();
    EXPECT_EQ(jump.Position(), Vector2(-300, 200));
    EXPECT_FLOAT_EQ(jump.Scale(), 0.95f);
    // The key joins the layout, the button and the axis, so each layout can store a different
    // position for the same button.
    EXPECT_EQ(Preferences().Get("JOYSTICKJumpX", 0.f), -300);

    controls.SetInputType(DIRECTION_BUTTONS);
    EXPECT_EQ(controls.GetButtonTransform(InGameButtons::Jump).Position(), Vector2(-210, 93))
        << "each layout should have its own positions";
}

TEST_F(TouchControls, SteerTheRunner) {
    PlayerControls player;
    OVInputManager& controls = Open();
    RunFrames(1);
    SimulatedFinger left, right;
    const Widget arrows(controls.GetDirectionButton()->Object());
    // Starts 100 to the left of the middle of the arrows. The later move by 200 ends 100 to the
    // right of it, so the direction flips without a new press.
    left.Press(arrows.Middle() - Vector2{100, 0});
    right.Press(controls.GetButtonTransform(InGameButtons::Wire));
    RunFrames(1);
    EXPECT_EQ(player.ScreenStick(), Vector2(-1, 0));
    EXPECT_TRUE(player.IsWireHeld());
    left.MoveBy({200, 0});
    EXPECT_EQ(player.ScreenStick(), Vector2(1, 0));
    left.Release();
    EXPECT_EQ(player.ScreenStick(), Vector2());
    right.Release();

    controls.SetInputType(JOYSTICK_AUTORUN);
    RunFrames(1);
    // The thumb also moves up by 50, which this layout has to ignore.
    left.Press(Vector2{250, 250}).MoveBy({60, 50});
    EXPECT_GT(player.ScreenStick().x, 0);
    EXPECT_EQ(player.ScreenStick().y, 0) << "this stick should only move along one axis";
    left.Release();
    // The thumb ends at x = 640, still far to the right of the first press at 250. The stick can
    // only point left if its centre moved to the new press at 700.
    left.Press(Vector2{700, 600}).MoveBy({-60, 0});
    EXPECT_LT(player.ScreenStick().x, 0) << "the stick should move to where the thumb presses";
}

TEST_F(TouchControls, UseAnAimedSkillOnRelease) {
    struct JoystickListener final : Listener<OVJoystickEvent> {
        JoystickListener() { StartListening(); }
        void OnEvent(const OVJoystickEvent& event) override { Last = event; }
        OVJoystickEvent Last;
    } joystick;
    InputPlayerActions actions;
    int uses = 0;
    actions.Skill1.Started.Add([&uses](const InputContext&) { ++uses; });
    actions.Enable();
    OVInputManager& controls = Open();
    RunFrames(1);
    const Widget button = controls.GetButtonTransform(InGameButtons::Skill1ButtonUI);
    const Widget stick(*button.Object().Find("_aim"));
    const Widget cross(*stick.Object().Find("_cancelArea"));
    // Presses the button, lets the given function move the thumb, and releases. It resets the
    // count first, so a check after it sees the uses of this one gesture.
    const auto use = [&](const auto& aim) {
        uses = 0;
        SimulatedFinger thumb;
        thumb.Press(button);
        EXPECT_EQ(joystick.Last.EventType, OVJoystickEventType::Press);
        EXPECT_TRUE(cross.Active());
        aim(thumb);
        RunFrames(1);
        EXPECT_EQ(uses, 0) << "the skill shouldn't be used while the thumb still aims";
        thumb.Release();
        RunFrames(1);
        EXPECT_EQ(joystick.Last.EventType, OVJoystickEventType::Release);
        EXPECT_FALSE(cross.Active());
    };
    // An active stick makes this a skill that is aimed. The end of the test hides it to get the
    // other behaviour.
    stick.SetActive(true);
    use([](SimulatedFinger&) {});
    EXPECT_EQ(uses, 1);
    EXPECT_EQ(joystick.Last.Value, Vector2());
    // The thumb moves 460 to the left in total, but the reported direction should still have a
    // length of 1.
    use([](SimulatedFinger& thumb) { thumb.MoveBy({-60, 0}).MoveBy({-400, 0}); });
    EXPECT_EQ(uses, 1);
    EXPECT_NEAR(joystick.Last.Value.x, -1, 0.001f);
    use([&](SimulatedFinger& thumb) { thumb.MoveBy({20, 0}).MoveTo(cross.Middle()); });
    EXPECT_EQ(uses, 0) << "a release on the cross should cancel the skill";
    EXPECT_TRUE(joystick.Last.ShouldCancel);
    // Crosses the cancel area but ends on the button. Only the place of the release should count.
    use([&](SimulatedFinger& thumb) { thumb.MoveTo(cross.Middle()).MoveTo(button.Middle()); });
    EXPECT_EQ(uses, 1) << "leaving the cross should enable the skill again";

    // The count isn't reset here. It is still 1 from the last gesture, so a use on the press alone
    // makes it 2.
    stick.SetActive(false);
    SimulatedFinger thumb;
    thumb.Press(button);
    RunFrames(1);
    EXPECT_EQ(uses, 2) << "a skill without aiming should be used at once";
}

TEST_F(TouchControls, ShowTheWireOnlyOnMapsWithWireBlocks) {
    OVInputManager& controls = Open();
    GameSceneManager::SetCurrentSceneType(SceneType::IN_GAME);
    for (const bool hasWireBlocks : {false, true}) {
        *LevelSpawner::ExistWireBlock = hasWireBlocks;
        RunFrames(1);
        EXPECT_EQ(controls.GetButtonTransform(InGameButtons::Wire).Active(), hasWireBlocks);
    }
}

// Signs in maps and the dialogs of tutorials name the controls that the player can use.
using ControlSigns = TouchControls;

TEST_F(ControlSigns, NameTheKeysOfTheCurrentDevice) {
    DataManager::Load();
    PlayerControls player;
    // The name of the wire control is replaced at both places, while {Fly} stays as it is because
    // it names no control.
    const struct {
        InputDeviceKind device;
        std::string sign;
    } cases[] = {{InputDeviceKind::Keyboard, "Hold C, C! {Fly}"},
        {InputDeviceKind::Mouse, "Hold C, C! {Fly}"}, {InputDeviceKind::Gamepad, "Hold Y, Y! {Fly}"},
        {InputDeviceKind::Pointer, "Hold Wire, Wire! {Fly}"}};
    for (const auto& [device, sign] : cases) {
        PlayerInput().DeviceInUse = device;
        EXPECT_EQ(player.ReplaceActionPlaceholders("Hold {Wire}, {Wire}! {Fly}"), sign);
    }
}

TEST_F(ControlSigns, NameTheControlsOfEachLayout) {
    DataManager::Load();
    PlayerControls player;
    OVInputManager& controls = Open();
    PlayerInput().DeviceInUse = InputDeviceKind::Pointer;
    // The text is the same for each layout. Only TOUCH has swipes instead of buttons, and only two
    // layouts let the player choose the direction.
    const struct {
        OVInputType layout;
        std::string says;
    } cases[] = {{JOYSTICK, "Push the stick, Press Jump, Press Parry"},
        {DIRECTION_BUTTONS, "Hold the arrow, Press Jump, Press Parry"},
        {SIX_BUTTONS, "You run automatically, Press Jump, Press Parry"},
        {TOUCH, "You run automatically, Swipe up, Swipe down"}};
    for (const auto& [layout, says] : cases) {
        controls.SetInputType(layout);
        EXPECT_EQ(player.ReplaceActionPlaceholders("{Press Move}, {Press Jump}, {Press Slide}"), says);
    }
}

TEST_F(TouchControls, CountAtMostOneSwipeForEachPress) {
    PlayerControls player;
    Open().SetInputType(TOUCH);
    RunFrames(1);
    // A movement of 10 is too short and 10.5 is enough. The longer axis decides, so {-50, 20} is a
    // swipe to the left, and {12, 12} shows that a tie counts as vertical.
    struct {
        Vector2 movement, swipe;
    } const cases[] = {
        {{10, 0}, {}}, {{10.5f, 0}, {1, 0}}, {{-50, 20}, {-1, 0}}, {{12, 12}, {0, 1}}, {{3, -40}, {0, -1}}};
    for (const auto& [movement, swipe] : cases) {
        SCOPED_TRACE(testing::Message() << movement.x << ", " << movement.y);
        SimulatedFinger finger;
        finger.Press(Vector2{600, 500}).MoveBy(movement);
        EXPECT_EQ(player.ScreenStick(), swipe);
        // After {10.5, 0} this longer movement up and to the left would be a swipe of its own, but
        // the stick has to keep {1, 0} until the release.
        if (swipe != Vector2()) {
            finger.MoveBy({-200, 300});
            EXPECT_EQ(player.ScreenStick(), swipe);
        }
        finger.Release();
        EXPECT_EQ(player.ScreenStick(), Vector2());
    }
}

}  // namespace
}  // namespace Orvanta
