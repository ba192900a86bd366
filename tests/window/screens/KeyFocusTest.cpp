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

class Crossroads final : public Screen {
public:
    Button _north, _west, _middle, _south, _covered;
    Slider _east;
    BIND(_north, _west, _middle, _south, _covered, _east)
};
REGISTER_COMPONENT(Crossroads)

class Form final : public Screen {
public:
    Input _name;
    Dropdown _colour;
    Button _cancel, _send;
    BIND(_name, _colour, _cancel, _send)
};
REGISTER_COMPONENT(Form)

class Shelf final : public Screen {
public:
    Button _cross;
    std::vector<Button> _cards, _boxes;
    ScrollView _text;
    BIND(_cross, _cards, _boxes, _text)
};
REGISTER_COMPONENT(Shelf)

namespace {

class KeysInAMenu : public TestWindow, Listeners<MenuEvent, MenuBackEvent> {
protected:
    KeysInAMenu() { Listeners::StartListening(); }

    Crossroads& Open() {
        Crossroads& menu = View::Create<Crossroads>();
        for (const auto& [button, name] : {std::pair{menu._north, "north"}, {menu._west, "west"},
                 {menu._middle, "middle"}, {menu._south, "south"}, {menu._covered, "covered"}})
            button.Clicked().Add([this, name = name] { Hear(name); });
        RunFrames(1);
        return menu;
    }

    void Tap(Control key, Vector2 value = {1, 0}) {
        InputDevice hands;
        hands.Push(key, value);
        RunFrames(8);  // as long as a usual tap
        hands.ReleaseAll();
        RunFrames(1);
    }

    std::string _heard;

private:
    void Hear(std::string_view what) { _heard += Format(_heard.empty() ? "{0}" : " {0}", what); }
    void OnEvent(const MenuEvent& menu) override { Hear(menu.IsOpen ? "open" : "closed"); }
    void OnEvent(const MenuBackEvent&) override { Hear("back"); }
};

TEST_F(KeysInAMenu, PressWhatTheyLeadTo) {
    const struct {
        std::vector<Control> keys;
        const char* heard;
    } cases[] = {
        {{"<Keyboard>/enter"}, "middle"},
        {{"<Keyboard>/leftArrow", "<Keyboard>/space"}, "west"},
        {{"<Keyboard>/w", "<Gamepad>/buttonSouth"}, "north"},
        {{"<Keyboard>/downArrow", "<Keyboard>/enter"}, "south"},  // skips the covered button
        {{"<Keyboard>/upArrow", "<Keyboard>/upArrow", "<Keyboard>/enter"}, "north"},
        {{"<Keyboard>/upArrow", "<Keyboard>/downArrow", "<Keyboard>/enter"}, "middle"},
        {{"<Gamepad>/buttonEast"}, "back"},
    };
    for (const auto& c : cases) {
        Crossroads& menu = Open();
        _heard.clear();
        for (const Control key : c.keys) Tap(key);
        EXPECT_EQ(_heard, c.heard);
        menu.Object().DestroyNow();
    }
}

TEST_F(KeysInAMenu, CountOnceItHasBeenSeen) {
    Crossroads& menu = Open();
    menu.Object().SetActive(false);
    menu.Self().SetSetting("keysPause", 500);
    menu.Object().SetActive(true);
    Tap("<Keyboard>/space");
    Tap("<Gamepad>/buttonEast");
    Window().RunFrame(2);  // a slow frame
    Tap("<Keyboard>/space");
    EXPECT_EQ(_heard, "open closed open");
    RunFrames(30);
    Tap("<Keyboard>/space");
    EXPECT_EQ(_heard, "open closed open middle");
}

// The player still presses the jump key when the result opens.
TEST_F(KeysInAMenu, CountOnceTheyHaveRested) {
    Crossroads& menu = Open();
    const auto pressesUntilItHears = [&](int framesBetween) {
        menu.Object().SetActive(false);
        menu.Self().SetSetting("keysPause", 800);
        menu.Object().SetActive(true);
        _heard.clear();
        int presses = 0;
        for (; _heard.empty() && presses < 100; ++presses) {
            Tap("<Keyboard>/space");
            RunFrames(framesBetween);
        }
        return presses;
    };
    EXPECT_EQ(pressesUntilItHears(50), 2) << "who has seen it goes on";
    const int hurried = pressesUntilItHears(6);
    EXPECT_GT(hurried, 8) << "2 seconds";
    EXPECT_LT(hurried, 15) << "though not for ever";
}

TEST_F(KeysInAMenu, PushASlider) {
    const Crossroads& menu = Open();
    Tap("<Keyboard>/rightArrow");
    Tap("<Keyboard>/rightArrow");
    EXPECT_FLOAT_EQ(menu._east.Value(), 0.55f);
    InputDevice hands;
    hands.Press("<Keyboard>/rightArrow");
    RunFrames(60);
    EXPECT_GT(menu._east.Value(), 0.8f) << "on and on while the key is held";
}

TEST_F(KeysInAMenu, LeaveASliderAtItsEndWithANewPress) {
    const Crossroads& menu = Open();
    Tap("<Keyboard>/rightArrow");
    menu._east.SetValue(0);
    InputDevice hands;
    hands.Press("<Keyboard>/leftArrow");
    RunFrames(1);
    _heard.clear();
    Tap("<Keyboard>/enter");
    EXPECT_EQ(_heard, "middle");
}

TEST_F(KeysInAMenu, CountTapsBetweenTwoPictures) {
    Open();
    _heard.clear();
    InputDevice hands;
    hands.Press("<Keyboard>/leftArrow");
    hands.ReleaseAll();
    RunFrames(2);
    Tap("<Keyboard>/enter");
    EXPECT_EQ(_heard, "west");
    hands.Press("<Keyboard>/rightArrow");
    hands.ReleaseAll();
    hands.Press("<Keyboard>/upArrow");
    hands.ReleaseAll();
    hands.Press("<Keyboard>/enter");
    hands.ReleaseAll();
    RunFrames(1);
    EXPECT_EQ(_heard, "west north") << "in their order";
}

TEST_F(KeysInAMenu, ReachAllOfAListAndItsWayOutLast) {
    const Shelf& menu = View::Create<Shelf>();
    menu._cross.Clicked().Add([this] { _heard += "cross"; });
    for (size_t card = 0; card < menu._cards.size(); ++card)
        menu._cards[card].Clicked().Add([this, card] { _heard += Format("{0}", card); });
    RunFrames(1);
    _heard.clear();
    for (size_t card = 0; card < menu._cards.size(); ++card) {
        Tap("<Keyboard>/enter");
        Tap("<Keyboard>/downArrow");
    }
    EXPECT_EQ(_heard, "0123");
}

TEST_F(KeysInAMenu, ReachALastRowThatIsShort) {
    const Shelf& menu = View::Create<Shelf>();
    RunFrames(1);
    menu._boxes[1].Focus();
    menu._boxes[2].Clicked().Add([this] { _heard = "the last"; });
    Tap("<Keyboard>/downArrow");
    Tap("<Keyboard>/enter");
    EXPECT_EQ(_heard, "the last");
}

TEST_F(KeysInAMenu, ReadALongText) {
    const Shelf& menu = View::Create<Shelf>();
    RunFrames(1);
    Tap("<Keyboard>/rightArrow");
    for (int line = 0; line < 5; ++line) Tap("<Keyboard>/downArrow");
    EXPECT_FLOAT_EQ(menu._text.Share().y, 0);
}

TEST_F(KeysInAMenu, BelongToTheOneOnTop) {
    const Crossroads& below = Open();
    const Crossroads& above = Open();
    _heard.clear();
    above.Object().SetActive(false);
    below._north.SetInteractable(false);
    Tap("<Keyboard>/upArrow");
    Tap("<Keyboard>/enter");
    below.Object().SetActive(false);
    Tap("<Keyboard>/enter");
    EXPECT_EQ(_heard, "middle closed") << "nothing to the north can be pressed";
}

TEST_F(KeysInAMenu, ComeBackToWhereTheyWereWhenWhatCoveredItCloses) {
    const Crossroads& below = Open();
    Tap("<Keyboard>/leftArrow");
    const Crossroads& above = Open();
    below.Object().SetActive(false);  // as a screen does when another one opens above it
    RunFrames(2);
    const Crossroads& question = Open();
    Tap("<Keyboard>/downArrow");
    _heard.clear();
    question.Object().SetActive(false);
    question.Object().SetActive(true);  // the next question opens at once
    Tap("<Keyboard>/enter");
    question.Object().SetActive(false);
    above.Object().SetActive(false);
    below._west.SetActive(false);  // like a list whose slots appear later
    below.Object().SetActive(true);
    RunFrames(2);
    below._west.SetActive(true);
    Tap("<Keyboard>/enter");
    EXPECT_EQ(_heard, "middle closed open west") << "each question begins anew";
}

TEST_F(KeysInAMenu, StayCloseToWhatIsGone) {
    const Crossroads& menu = Open();
    menu._middle.SetInteractable(false);
    RunFrames(150);  // after this time, the focus no longer moves to the preferred item
    Tap("<Keyboard>/downArrow");
    menu._south.SetActive(false);
    menu._middle.SetInteractable(true);
    _heard.clear();
    Tap("<Keyboard>/enter");
    EXPECT_EQ(_heard, "middle") << "and not up in the north";
}

TEST_F(KeysInAMenu, WriteAndChoose) {
    const Form& form = View::Create<Form>();
    for (const auto& [button, name] : {std::pair{form._cancel, "cancel"}, {form._send, "send"}})
        button.Clicked().Add([this, name = name] { _heard += name; });
    RunFrames(1);
    _heard.clear();

    Tap("<Gamepad>/dpad", {0, 1});
    Tap("<Gamepad>/buttonSouth");
    Tap("<Gamepad>/dpad", {0, -1});
    Tap("<Gamepad>/buttonSouth");
    EXPECT_EQ(form._colour.Value(), 1);
    EXPECT_FALSE(CloseMenuPart()) << "the list has closed";
    Tap("<Gamepad>/buttonSouth");
    Tap("<Gamepad>/dpad", {0, -1});
    EXPECT_TRUE(CloseMenuPart());
    EXPECT_EQ(form._colour.Value(), 1) << "the player went back instead of choosing";

    Tap("<Gamepad>/dpad", {0, 1});
    Tap("<Gamepad>/buttonSouth");
    SimulateTyping("Kim");
    EXPECT_EQ(form._name.Get(), "Kim");
    EXPECT_TRUE(CloseMenuPart());
    SimulateTyping("s");
    EXPECT_EQ(form._name.Get(), "Kim") << "the writing is over";
    Tap("<Gamepad>/buttonSouth");
    Tap("<Gamepad>/buttonSouth");
    EXPECT_EQ(_heard, "send") << "who has written the text wants what the form is for";
}

TEST_F(KeysInAMenu, LetWriteOnWhoeverIsntDone) {
    const Form& form = View::Create<Form>();
    form._send.Clicked().Add([this] { _heard += "send"; });
    const struct {
        const char* hands;
        std::function<void()> begins;
        Control enter;
    } cases[] = {
        {"keyboard", [&] { form._name.Focus(); }, "<Keyboard>/enter"},
        {"gamepad", [&] { form._name.Focus(); }, "<Gamepad>/buttonSouth"},
        {"finger", [&] { SimulatedFinger().Click(form._name); }, "<Keyboard>/enter"},
    };
    for (const auto& each : cases) {
        form._name.Set("");
        form._send.SetInteractable(true);
        RunFrames(30);
        _heard.clear();
        each.begins();
        Tap(each.enter);
        SimulateTyping("K");
        EXPECT_EQ(form._name.Get(), "K") << each.hands << ": nothing was written";
        form._send.SetInteractable(false);
        Tap(each.enter);
        SimulateTyping("im");
        EXPECT_EQ(form._name.Get(), "Kim") << each.hands << ": it was too short";
        EXPECT_EQ(_heard, "") << each.hands;
        form._send.SetInteractable(true);
        Tap(each.enter);
        EXPECT_EQ(_heard, "send") << each.hands;
    }
}

TEST_F(KeysInAMenu, FollowWhoeverWrites) {
    const Form& form = View::Create<Form>();
    form._cancel.Clicked().Add([this] { _heard += "cancel"; });
    RunFrames(1);
    Tap("<Keyboard>/leftArrow");
    _heard.clear();
    SimulatedFinger::Mouse().Click(form._name);
    SimulateTyping("Kim");
    Tap("<Keyboard>/enter");
    EXPECT_EQ(_heard, "");
    SimulateTyping("s");
    EXPECT_EQ(form._name.Get(), "Kim");
}

TEST_F(KeysInAMenu, LetWriteWhoeverHasClickedTwice) {
    const Form& form = View::Create<Form>();
    form._cancel.Clicked().Add([&form] {
        form._cancel.SetActive(false);
        form._name.Focus();
    });
    RunFrames(1);
    const Vector2 button = form._cancel.Middle();
    SimulatedFinger hand = SimulatedFinger::Mouse();
    for (int click = 0; click < 2; ++click) {
        hand.Press(button);
        RunFrames(2);
        hand.Release();
        RunFrames(2);
    }
    SimulateTyping("Kim");
    EXPECT_EQ(form._name.Get(), "Kim");
}

TEST_F(KeysInAMenu, LetWriteWhoeverStillHoldsADirection) {
    InputDevice hands;
    hands.Press("<Keyboard>/d");
    RunFrames(30);
    const Form& form = View::Create<Form>();
    form._name.Focus();
    RunFrames(60);
    SimulateTyping("Kim");
    EXPECT_EQ(form._name.Get(), "Kim");
    hands.ReleaseAll();
    RunFrames(1);
    Tap("<Keyboard>/downArrow");
    SimulateTyping("s");
    EXPECT_EQ(form._name.Get(), "Kim") << "a new press is meant for the menu";
}

TEST_F(KeysInAMenu, LeadOnToAnotherThatLiesBesideIt) {
    const Crossroads& frame = Open();
    const Crossroads& menu = Open();
    for (const Widget& covered :
        {Widget(frame._middle), Widget(frame._west), Widget(frame._east), Widget(menu._north)})
        covered.SetActive(false);
    _heard.clear();
    Tap("<Keyboard>/upArrow");
    frame._north.Clicked().Add([this] { _heard += " of the frame"; });
    Tap("<Keyboard>/enter");
    EXPECT_EQ(_heard, "north of the frame");
}

TEST_F(KeysInAMenu, GoSidewaysToAnotherOnlyOnOneLevel) {
    const Crossroads& frame = Open();
    frame.Object().SetActive(false);
    Widget(frame.Object()).SetSetting("aside", true);
    const Crossroads& menu = Open();
    frame.Object().SetActive(true);
    for (const Widget& gone :
        {Widget(frame._middle), Widget(frame._west), Widget(frame._east), Widget(frame._south),
            Widget(menu._north), Widget(menu._middle), Widget(menu._east), Widget(menu._south)})
        gone.SetActive(false);
    RunFrames(20);
    _heard.clear();
    Tap("<Gamepad>/dpad", {1, 0});
    Tap("<Gamepad>/buttonSouth");
    Tap("<Gamepad>/dpad", {0, 1});
    Tap("<Gamepad>/buttonSouth");
    EXPECT_EQ(_heard, "west north");

    _heard.clear();
    Tap("<Gamepad>/dpad", {0, -1});
    Widget(menu._west).SetActive(false);  // like a list that closes together with its menu
    Tap("<Gamepad>/buttonSouth");
    EXPECT_EQ(_heard, "") << "the other is only for who goes there";
}

TEST_F(KeysInAMenu, StayWhereTheyAreWhenAnotherCloses) {
    const Crossroads& frame = Open();
    Open();
    _heard.clear();
    Tap("<Keyboard>/upArrow");
    frame.Object().SetActive(false);
    Tap("<Keyboard>/enter");
    EXPECT_EQ(_heard, "north");
}

// Returns the frame around the focused item; null if it is hidden.
const QQuickItem* FrameOfFocus() {
    const auto items = Window().Canvas().childItems();
    const auto frame = std::ranges::find_if(items, [](const QQuickItem* item) {
        return item->property("defaultCorner").isValid() && item->isVisible();
    });
    return frame == items.end() ? nullptr : *frame;
}

TEST_F(KeysInAMenu, FrameWhatMovesWithoutDelay) {
    const Crossroads& menu = Open();
    for (const float x : {800.f, 830.f, 700.f}) {
        menu._middle.SetPosition({x, menu._middle.Position().y});
        RunFrames(1);
        ASSERT_TRUE(FrameOfFocus());
        EXPECT_NEAR(FrameOfFocus()->x() + FrameOfFocus()->width() / 2, menu._middle.Middle().x, 0.1);
    }
}

TEST_F(KeysInAMenu, ShowNoFrameAboveWhatCoversIt) {
    const auto hasFrame = [this] {
        RunFrames(1);
        return FrameOfFocus() != nullptr;
    };
    Open();
    EXPECT_TRUE(hasFrame());
    TouchArea loading(&Window().Canvas());
    loading.setSize(Window().Canvas().size());
    EXPECT_FALSE(hasFrame());
}

}  // namespace
}  // namespace Orvanta
