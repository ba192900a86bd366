/*
 * Checks how the focus moves through menus with the keyboard, the gamepad, the mouse and a finger,
 * and which item a press then reaches. The fixture opens a screen, holds a key for some frames and
 * gathers clicks and menu events as words in one string, so a single comparison shows what
 * happened and in which order. Opening a menu adds a word too, so many tests clear the string
 * before the presses that matter. The last two tests look for the frame that is drawn around the
 * focused item.
 */
#include <QtQuick/QQuickItem>
#include <algorithm>

#include "controls/InputDevice.h"
#include "controls/InputSystem.h"
#include "core/Text.h"
#include "screens/Menu.h"
#include "screens/Screen.h"
#include "screens/SimulatedInput.h"
#include "screens/items/TouchArea.h"
#include "support/TestWindow.h"

namespace Orvanta {

// A menu with a button in the middle and an item on each side. Another button is covered.
class Crossroads final : public Screen {
public:
    Button _north, _west, _middle, _south, _covered;
    Slider _east;
    BIND(_north, _west, _middle, _south, _covered, _east)
};
REGISTER_COMPONENT(Crossroads)

// A form with a text field, a dropdown list and two buttons.
class Form final : public Screen {
public:
    Input _name;
    Dropdown _colour;
    Button _cancel, _send;
    BIND(_name, _colour, _cancel, _send)
};
REGISTER_COMPONENT(Form)

// A menu with a close button, a list of cards, a long text and a list whose last row has only one box.
class Shelf final : public Screen {
public:
    Button _cross;
    std::vector<Button> _cards, _boxes;
    ScrollView _text;
    BIND(_cross, _cards, _boxes, _text)
};
REGISTER_COMPONENT(Shelf)

namespace {

// MenuEvent tells whether there is an open menu at all: closing one of two open menus adds no
// "closed" to the events, as several tests below rely on.
class KeysInAMenu : public TestWindow, Listeners<MenuEvent, MenuBackEvent> {
protected:
    KeysInAMenu() { Listeners::StartListening(); }

    Crossroads& Open() {
        Crossroads& menu = View::Create<Crossroads>();
        // The pairs hold copies of the buttons, which still refer to the items on the screen. The
        // name is copied into the listener because the listener outlives the loop.
        for (const auto& [button, name] : {std::pair{menu._north, "north"}, {menu._west, "west"},
                 {menu._middle, "middle"}, {menu._south, "south"}, {menu._covered, "covered"}})
            button.Clicked().Add([this, name = name] { Record(name); });
        // The menu gets a frame to settle and choose its first focus before a test presses keys.
        RunFrames(1);
        return menu;
    }

    // A direction control such as the dpad needs its own value, for example {0, 1} for up; the
    // default suits a plain key. A tap takes 8 + 1 = 9 frames, which matters to the tests that
    // count time.
    void Tap(Control key, Vector2 value = {1, 0}) {
        InputDevice device;
        device.Push(key, value);
        RunFrames(8);  // as long as a usual tap
        device.ReleaseAll();
        RunFrames(1);
    }

    std::string _events;

private:
    // Puts a space between words but not before the first one, so the texts can be compared
    // exactly.
    void Record(std::string_view what) { _events += Format(_events.empty() ? "{0}" : " {0}", what); }
    void OnEvent(const MenuEvent& menu) override { Record(menu.IsOpen ? "open" : "closed"); }
    void OnEvent(const MenuBackEvent&) override { Record("back"); }
};

TEST_F(KeysInAMenu, PressTheFocusedButton) {
    const struct {
        std::vector<Control> keys;
        const char* events;
    } cases[] = {
        {{"<Keyboard>/enter"}, "middle"},
        {{"<Keyboard>/leftArrow", "<Keyboard>/space"}, "west"},
        {{"<Keyboard>/w", "<Gamepad>/buttonSouth"}, "north"},
        {{"<Keyboard>/downArrow", "<Keyboard>/enter"}, "south"},  // skips the covered button
        {{"<Keyboard>/upArrow", "<Keyboard>/upArrow", "<Keyboard>/enter"}, "north"},
        {{"<Keyboard>/upArrow", "<Keyboard>/downArrow", "<Keyboard>/enter"}, "middle"},
        {{"<Gamepad>/buttonEast"}, "back"},
    };
    // Each case gets a new menu, whose focus starts at the middle button. Destroying the old one
    // at once keeps it from taking the next case's keys.
    for (const auto& c : cases) {
        Crossroads& menu = Open();
        _events.clear();
        for (const Control key : c.keys) Tap(key);
        EXPECT_EQ(_events, c.events);
        menu.Object().DestroyNow();
    }
}

TEST_F(KeysInAMenu, StartAtTheButtonThatTheGameFocusesWhileItOpens) {
    Crossroads& menu = Open();
    menu.Object().SetActive(false);
    menu.Object().SetActive(true);
    // The game chooses this button before a frame has run, and the menu must not replace it with
    // the preferred one in the middle.
    menu._south.Focus();
    _events.clear();
    Tap("<Keyboard>/enter");
    EXPECT_EQ(_events, "south");
}

TEST_F(KeysInAMenu, AreIgnoredJustAfterItOpens) {
    Crossroads& menu = Open();
    menu.Object().SetActive(false);
    // The pause is set while the menu is closed, so that it applies when the menu opens again.
    menu.Self().SetSetting("keysPause", 500);
    menu.Object().SetActive(true);
    Tap("<Keyboard>/leftArrow");
    Tap("<Keyboard>/space");
    Tap("<Gamepad>/buttonEast");
    // Three taps have taken 27 frames of the pause. One long frame must not use up the rest, so
    // the next tap is still ignored.
    Window().RunFrame(2);  // a slow frame
    Tap("<Keyboard>/space");
    EXPECT_EQ(_events, "open closed open");
    RunFrames(30);
    Tap("<Keyboard>/space");
    // The last word is "middle" and not "west", which shows that the left arrow was ignored too,
    // not just the presses.
    EXPECT_EQ(_events, "open closed open middle");
}

// A message can cover the result of a race, and the player may still press the key that has closed it.
TEST_F(KeysInAMenu, AreIgnoredJustAfterAMenuAboveItCloses) {
    Crossroads& menu = Open();
    menu.Self().SetSetting("keysPause", 500);
    Crossroads& message = Open();
    // Destroying the upper menu starts the pause of the lower one, although that one was open all
    // the time.
    message.Object().DestroyNow();
    _events.clear();
    Tap("<Keyboard>/space");
    EXPECT_EQ(_events, "");
    RunFrames(30);
    Tap("<Keyboard>/space");
    EXPECT_EQ(_events, "middle");
}

// The player still presses the jump key or the skill's button when the result opens.
TEST_F(KeysInAMenu, AreIgnoredWhileThePlayerKeepsPressing) {
    Crossroads& menu = Open();
    const auto countPressesUntilAccepted = [&](Control key, int framesBetween) {
        menu.Object().SetActive(false);
        menu.Self().SetSetting("keysPause", 800);
        menu.Object().SetActive(true);
        _events.clear();
        int presses = 0;
        // The count includes the accepted press. The limit of 100 ends the loop if no press is
        // ever accepted.
        for (; _events.empty() && presses < 100; ++presses) {
            Tap(key);
            RunFrames(framesBetween);
        }
        return presses;
    };
    for (const Control key : {Control("<Keyboard>/space"), Control("<Gamepad>/buttonEast")}) {
        EXPECT_EQ(countPressesUntilAccepted(key, 50), 2) << "after a pause, the next press should count";
        EXPECT_GE(countPressesUntilAccepted(key, 35), 4) << "slower presses should be ignored for a while";
        // A quick press takes 9 + 6 = 15 frames. More than 8 presses means that the accepted one
        // starts after at least 8 * 15 = 120 frames, and fewer than 15 means after at most 13 * 15
        // = 195.
        const int quickPresses = countPressesUntilAccepted(key, 6);
        EXPECT_GT(quickPresses, 8) << "repeated presses should be ignored for about 2 seconds";
        EXPECT_LT(quickPresses, 15) << "repeated presses shouldn't be ignored for ever";
    }
}

TEST_F(KeysInAMenu, MoveASlider) {
    const Crossroads& menu = Open();
    Tap("<Keyboard>/rightArrow");
    // The first tap brought the focus to the slider, so this one changes its value instead of
    // moving the focus.
    Tap("<Keyboard>/rightArrow");
    EXPECT_FLOAT_EQ(menu._east.Value(), 0.55f);
    InputDevice device;
    device.Press("<Keyboard>/rightArrow");
    RunFrames(60);
    EXPECT_GT(menu._east.Value(), 0.8f) << "the slider should keep moving while the key is held";
}

TEST_F(KeysInAMenu, ReleaseAButtonFromWhichTheFocusHasMoved) {
    const Crossroads& menu = Open();
    // Enter has a device of its own, so it stays down while Tap presses and releases another key.
    InputDevice enter;
    enter.Press("<Keyboard>/enter");
    RunFrames(1);
    EXPECT_EQ(menu._middle.Setting("pressed"), "true");
    Tap("<Keyboard>/rightArrow");  // to the slider
    _events.clear();
    enter.ReleaseAll();
    RunFrames(1);
    EXPECT_EQ(menu._middle.Setting("pressed"), "false");
    EXPECT_EQ(_events, "") << "the button shouldn't be clicked";
}

TEST_F(KeysInAMenu, LeaveASliderAtItsEndWithANewPress) {
    const Crossroads& menu = Open();
    Tap("<Keyboard>/rightArrow");
    menu._east.SetValue(0);
    InputDevice device;
    // The slider is at 0 and can't go further left, so this press takes the focus back to the
    // middle button. The key is still held during the next tap.
    device.Press("<Keyboard>/leftArrow");
    RunFrames(1);
    _events.clear();
    Tap("<Keyboard>/enter");
    EXPECT_EQ(_events, "middle");
}

TEST_F(KeysInAMenu, CountTapsBetweenTwoFrames) {
    Open();
    _events.clear();
    InputDevice device;
    device.Press("<Keyboard>/leftArrow");
    // The key goes down and up with no frame between, so the state at the end of the frame alone
    // would miss it.
    device.ReleaseAll();
    RunFrames(2);
    Tap("<Keyboard>/enter");
    EXPECT_EQ(_events, "west");
    device.Press("<Keyboard>/rightArrow");
    device.ReleaseAll();
    device.Press("<Keyboard>/upArrow");
    device.ReleaseAll();
    device.Press("<Keyboard>/enter");
    device.ReleaseAll();
    // All three taps fall into one frame. From the west button, right leads to the middle, up
    // leads to the north button and Enter clicks that one.
    RunFrames(1);
    EXPECT_EQ(_events, "west north") << "the keys should count in their order";
}

TEST_F(KeysInAMenu, ReachAllOfAListBeforeTheCloseButton) {
    const Shelf& menu = View::Create<Shelf>();
    menu._cross.Clicked().Add([this] { _events += "cross"; });
    for (size_t card = 0; card < menu._cards.size(); ++card)
        menu._cards[card].Clicked().Add([this, card] { _events += Format("{0}", card); });
    RunFrames(1);
    _events.clear();
    // The focus starts at card 0, and each step clicks a card and moves down by one. If the focus
    // reached the close button too early, "cross" would appear among the numbers.
    for (size_t card = 0; card < menu._cards.size(); ++card) {
        Tap("<Keyboard>/enter");
        Tap("<Keyboard>/downArrow");
    }
    EXPECT_EQ(_events, "0123");
}

TEST_F(KeysInAMenu, ReachAnIncompleteLastRow) {
    const Shelf& menu = View::Create<Shelf>();
    RunFrames(1);
    // From the second box, down has to reach the third, which stands alone in its row.
    menu._boxes[1].Focus();
    menu._boxes[2].Clicked().Add([this] { _events = "the last"; });
    Tap("<Keyboard>/downArrow");
    Tap("<Keyboard>/enter");
    EXPECT_EQ(_events, "the last");
}

TEST_F(KeysInAMenu, ReachAButtonOnTheLeftHalfOfTheFocusedOne) {
    const Crossroads& menu = Open();
    const Button &card = menu._west, &buttonOnCard = menu._middle;
    card.SetSize({400, 300});
    buttonOnCard.SetSize({190, 100});
    // The button starts 10 points inside the card and is 190 wide, so it ends at 200, half of the
    // card's 400. It lies within the focused card, not beside it, and left must still find it.
    buttonOnCard.SetPosition(card.Position() + Vector2(10, -10));
    card.Focus();
    _events.clear();
    Tap("<Keyboard>/leftArrow");
    Tap("<Keyboard>/enter");
    EXPECT_EQ(_events, "middle");
}

TEST_F(KeysInAMenu, ScrollALongText) {
    const Shelf& menu = View::Create<Shelf>();
    RunFrames(1);
    Tap("<Keyboard>/rightArrow");
    // Down scrolls the focused text instead of moving the focus, and five taps must bring its
    // relative position to 0.
    for (int line = 0; line < 5; ++line) Tap("<Keyboard>/downArrow");
    EXPECT_FLOAT_EQ(menu._text.RelativePosition().y, 0);
}

TEST_F(KeysInAMenu, GoToTheTopMenu) {
    const Crossroads& below = Open();
    const Crossroads& above = Open();
    _events.clear();
    above.Object().SetActive(false);
    below._north.SetInteractable(false);
    // The north button can't be used, so the focus has nowhere to go and the next Enter clicks the
    // middle one.
    Tap("<Keyboard>/upArrow");
    Tap("<Keyboard>/enter");
    below.Object().SetActive(false);
    // No menu is open any more, so this press must not add a word after "closed".
    Tap("<Keyboard>/enter");
    EXPECT_EQ(_events, "middle closed") << "the focus should stay in the middle";
}

TEST_F(KeysInAMenu, ReturnToTheLastFocusWhenACoveringMenuCloses) {
    const Crossroads& below = Open();
    Tap("<Keyboard>/leftArrow");
    const Crossroads& above = Open();
    below.Object().SetActive(false);  // as a screen does when another one opens above it
    RunFrames(2);
    const Crossroads& question = Open();
    // Moves this question's focus away from the middle, so that the "middle" below shows a fresh
    // start after it opens again.
    Tap("<Keyboard>/downArrow");
    _events.clear();
    question.Object().SetActive(false);
    question.Object().SetActive(true);  // the next question opens at once
    Tap("<Keyboard>/enter");
    // The menu above is still open, so "closed" comes only when that one closes too.
    question.Object().SetActive(false);
    above.Object().SetActive(false);
    below._west.SetActive(false);  // like a list whose slots appear later
    below.Object().SetActive(true);
    RunFrames(2);
    // The west button had the focus before the menu was covered. It is missing when the menu opens
    // again, and the focus must return to it once it appears.
    below._west.SetActive(true);
    Tap("<Keyboard>/enter");
    EXPECT_EQ(_events, "middle closed open west") << "each question should start with the preferred button";
}

TEST_F(KeysInAMenu, FocusTheNearestButtonWhenTheFocusedOneDisappears) {
    const Crossroads& menu = Open();
    menu._middle.SetInteractable(false);
    RunFrames(150);  // after this time, the focus no longer moves to the preferred item
    Tap("<Keyboard>/downArrow");
    menu._south.SetActive(false);
    // The middle button is the preferred one, but the time for that choice is over, so it gets the
    // focus for being the nearest to the button that vanished.
    menu._middle.SetInteractable(true);
    _events.clear();
    Tap("<Keyboard>/enter");
    EXPECT_EQ(_events, "middle") << "the focus should go to the nearest button";
}

TEST_F(KeysInAMenu, OperateTextFieldsAndDropdowns) {
    const Form& form = View::Create<Form>();
    for (const auto& [button, name] : {std::pair{form._cancel, "cancel"}, {form._send, "send"}})
        button.Clicked().Add([this, name = name] { _events += name; });
    RunFrames(1);
    _events.clear();

    Tap("<Gamepad>/dpad", {0, 1});
    Tap("<Gamepad>/buttonSouth");
    Tap("<Gamepad>/dpad", {0, -1});
    Tap("<Gamepad>/buttonSouth");
    EXPECT_EQ(form._colour.Value(), 1);
    // A return value of false means that there was nothing open to close. Below, true means that
    // the list or the text field was still in use.
    EXPECT_FALSE(CloseOpenPartOfMenu()) << "choosing an entry should have closed the list";
    Tap("<Gamepad>/buttonSouth");
    // Moves to another entry without choosing it, so closing the list has to keep the value of 1.
    Tap("<Gamepad>/dpad", {0, -1});
    EXPECT_TRUE(CloseOpenPartOfMenu());
    EXPECT_EQ(form._colour.Value(), 1) << "going back shouldn't change the choice";

    Tap("<Gamepad>/dpad", {0, 1});
    Tap("<Gamepad>/buttonSouth");
    SimulateTyping("Kim");
    EXPECT_EQ(form._name.Get(), "Kim");
    EXPECT_TRUE(CloseOpenPartOfMenu());
    SimulateTyping("s");
    EXPECT_EQ(form._name.Get(), "Kim") << "the text field should have lost the focus";
    Tap("<Gamepad>/buttonSouth");
    Tap("<Gamepad>/buttonSouth");
    // Of the two presses, just one may send the form.
    EXPECT_EQ(_events, "send") << "after the text field, the preferred button should have the focus";
}

TEST_F(KeysInAMenu, StayInATextFieldUntilTheFormCanBeSent) {
    const Form& form = View::Create<Form>();
    form._send.Clicked().Add([this] { _events += "send"; });
    const struct {
        const char* name;
        std::function<void()> focusField;
        Control enter;
    } cases[] = {
        {"keyboard", [&] { form._name.Focus(); }, "<Keyboard>/enter"},
        {"gamepad", [&] { form._name.Focus(); }, "<Gamepad>/buttonSouth"},
        {"finger", [&] { SimulatedFinger().Click(form._name); }, "<Keyboard>/enter"},
    };
    for (const auto& each : cases) {
        // The cases share one form, so its text, its send button and the recorded events are reset
        // before each of them.
        form._name.Set("");
        form._send.SetInteractable(true);
        RunFrames(30);
        _events.clear();
        each.focusField();
        Tap(each.enter);
        SimulateTyping("K");
        EXPECT_EQ(form._name.Get(), "K") << each.name << ": an empty field should keep the focus";
        form._send.SetInteractable(false);
        // The field has text now, but the send button can't be used, so Enter has no place to go
        // and "im" is still typed after "K".
        Tap(each.enter);
        SimulateTyping("im");
        EXPECT_EQ(form._name.Get(), "Kim")
            << each.name << ": the field should keep the focus while the form can't be sent";
        EXPECT_EQ(_events, "") << each.name;
        form._send.SetInteractable(true);
        Tap(each.enter);
        EXPECT_EQ(_events, "send") << each.name;
    }
}

TEST_F(KeysInAMenu, FollowAClickIntoATextField) {
    const Form& form = View::Create<Form>();
    form._cancel.Clicked().Add([this] { _events += "cancel"; });
    RunFrames(1);
    Tap("<Keyboard>/leftArrow");
    _events.clear();
    // The keys had moved the focus to the cancel button. The click must take it along to the
    // field, or Enter would click "cancel".
    SimulatedFinger::Mouse().Click(form._name);
    SimulateTyping("Kim");
    Tap("<Keyboard>/enter");
    EXPECT_EQ(_events, "");
    SimulateTyping("s");
    // Enter has moved the focus out of the filled field, so this letter is lost. The send button
    // has no listener in this test and leaves no word.
    EXPECT_EQ(form._name.Get(), "Kim");
}

TEST_F(KeysInAMenu, StayInATextFieldAfterADoubleClick) {
    const Form& form = View::Create<Form>();
    form._cancel.Clicked().Add([&form] {
        form._cancel.SetActive(false);
        form._name.Focus();
    });
    RunFrames(1);
    // The place is read before the first click, because that click hides the button. The second
    // click lands where the button was and must not take the focus from the field.
    const Vector2 button = form._cancel.Middle();
    SimulatedFinger mouse = SimulatedFinger::Mouse();
    for (int click = 0; click < 2; ++click) {
        mouse.Press(button);
        RunFrames(2);
        mouse.Release();
        RunFrames(2);
    }
    SimulateTyping("Kim");
    EXPECT_EQ(form._name.Get(), "Kim");
}

TEST_F(KeysInAMenu, StayInATextFieldWhileADirectionIsStillHeld) {
    InputDevice device;
    // The key goes down before the form exists and stays down, so its direction must not pull the
    // focus out of the field.
    device.Press("<Keyboard>/d");
    RunFrames(30);
    const Form& form = View::Create<Form>();
    form._name.Focus();
    RunFrames(60);
    SimulateTyping("Kim");
    EXPECT_EQ(form._name.Get(), "Kim");
    device.ReleaseAll();
    RunFrames(1);
    Tap("<Keyboard>/downArrow");
    SimulateTyping("s");
    EXPECT_EQ(form._name.Get(), "Kim") << "a new press should move the focus";
}

TEST_F(KeysInAMenu, ReachAnotherMenuBesideIt) {
    const Crossroads& frame = Open();
    const Crossroads& menu = Open();
    // Leaves the frame's north button as the one above the middle of the other menu, so up has to
    // cross from one menu to the other.
    for (const Widget& covered :
        {Widget(frame._middle), Widget(frame._west), Widget(frame._east), Widget(menu._north)})
        covered.SetActive(false);
    _events.clear();
    Tap("<Keyboard>/upArrow");
    // Both menus record "north" for their own button. The added words show that the click reached
    // the frame's.
    frame._north.Clicked().Add([this] { _events += " of the frame"; });
    Tap("<Keyboard>/enter");
    EXPECT_EQ(_events, "north of the frame");
}

TEST_F(KeysInAMenu, GoSidewaysToAnotherMenuOnlyAtTheSameHeight) {
    const Crossroads& frame = Open();
    frame.Object().SetActive(false);
    // The setting is made while the frame is closed, and the frame opens again after the other
    // menu.
    Widget(frame.Object()).SetSetting("aside", true);
    const Crossroads& menu = Open();
    frame.Object().SetActive(true);
    for (const Widget& gone :
        {Widget(frame._middle), Widget(frame._west), Widget(frame._east), Widget(frame._south),
            Widget(menu._north), Widget(menu._middle), Widget(menu._east), Widget(menu._south)})
        gone.SetActive(false);
    RunFrames(20);
    _events.clear();
    // The menu's west button and the frame's north button are left, at different heights. Right
    // therefore stays at "west", while up reaches "north".
    Tap("<Gamepad>/dpad", {1, 0});
    Tap("<Gamepad>/buttonSouth");
    Tap("<Gamepad>/dpad", {0, 1});
    Tap("<Gamepad>/buttonSouth");
    EXPECT_EQ(_events, "west north");

    _events.clear();
    Tap("<Gamepad>/dpad", {0, -1});
    Widget(menu._west).SetActive(false);  // like a list that closes together with its menu
    Tap("<Gamepad>/buttonSouth");
    EXPECT_EQ(_events, "") << "the focus shouldn't jump to the menu beside it";
}

TEST_F(KeysInAMenu, KeepTheFocusWhenAnotherMenuCloses) {
    const Crossroads& frame = Open();
    Open();
    _events.clear();
    Tap("<Keyboard>/upArrow");
    // The focus is in the other menu and stays at its north button. That menu is still open, so no
    // "closed" is recorded either.
    frame.Object().SetActive(false);
    Tap("<Keyboard>/enter");
    EXPECT_EQ(_events, "north");
}

// Returns the frame that is drawn around the focused item, or null if it is hidden.
const QQuickItem* FindFocusFrame() {
    const auto items = Window().Canvas().childItems();
    // The frame is known by its property: for a name that an item doesn't have, Qt returns an
    // invalid value.
    const auto frame = std::ranges::find_if(items, [](const QQuickItem* item) {
        return item->property("defaultCorner").isValid() && item->isVisible();
    });
    return frame == items.end() ? nullptr : *frame;
}

class FocusFrameInAMenu : public KeysInAMenu {};

TEST_F(FocusFrameInAMenu, FollowsAMovingButton) {
    const Crossroads& menu = Open();
    // The button moves both ways, and a single frame has to be enough for the drawn frame to
    // follow.
    for (const float x : {800.f, 830.f, 700.f}) {
        menu._middle.SetPosition({x, menu._middle.Position().y});
        RunFrames(1);
        ASSERT_TRUE(FindFocusFrame());
        EXPECT_NEAR(FindFocusFrame()->x() + FindFocusFrame()->width() / 2, menu._middle.Middle().x, 0.1);
    }
}

TEST_F(FocusFrameInAMenu, IsHiddenWhileTheMenuIsCovered) {
    const auto hasFrame = [this] {
        RunFrames(1);
        return FindFocusFrame() != nullptr;
    };
    Open();
    EXPECT_TRUE(hasFrame());
    // A touch area as large as the canvas covers the menu. It lives on the stack and leaves the
    // canvas when the test ends.
    TouchArea loading(&Window().Canvas());
    loading.setSize(Window().Canvas().size());
    EXPECT_FALSE(hasFrame());
}

}  // namespace
}  // namespace Orvanta
