/*
 * Drives the widgets of one large screen with simulated fingers, mouse, wheel and keyboard, and
 * checks what they report. Most rules are rows of one table: each row acts on a fresh AllWidgets
 * screen whose handlers write their events into one string, and that string is compared with the
 * expected one. This checks the order and the number of the events as well as their values, and an
 * empty string means that nothing was reported. The remaining tests cover handlers that fail,
 * names shown as plain text and line breaks.
 */
#include <stdexcept>

#include "core/Log.h"
#include "core/Text.h"
#include "screens/AllWidgets.h"
#include "screens/Pointer.h"
#include "screens/SimulatedInput.h"
#include "support/TestWindow.h"

namespace Orvanta {

namespace {

// What a row of the table works with. The handlers keep references to this object, so the screen
// has to be destroyed before it.
struct RecordedScreen {
    AllWidgets& screen;
    SimulatedFinger finger, otherFinger;
    std::string events;  // the recorded events, in order

    void Record(std::string_view what) { events += Format(events.empty() ? "{0}" : ", {0}", what); }
};

// Records all pointer events on an item.
class PointerRecorder final : public Component, public HandlesPress, public HandlesClick, public HandlesDrag {
public:
    // Must be set right after the component is added, since the handlers use it unchecked.
    RecordedScreen* recorded = nullptr;

private:
    void OnPointerDown(const Pointer&) override { recorded->Record("down"); }
    void OnPointerUp(const Pointer&) override { recorded->Record("up"); }
    void OnPointerClick(const Pointer&) override { recorded->Record("pointer click"); }
    void OnBeginDrag(const Pointer&) override { recorded->Record("begin"); }
    void OnDrag(const Pointer& pointer) override { recorded->Record(Format("drag {0}", pointer.Delta)); }
    void OnEndDrag(const Pointer&) override { recorded->Record("end"); }
};

// Puts the recorder on the widget's own object, so it gets the pointer events beside the widget
// itself and shows what reaches the item even if the widget ignores it.
void RecordPointer(RecordedScreen& recorded, const Widget& widget) {
    widget.Object().Add<PointerRecorder>().recorded = &recorded;
}

// Connects the widgets' own notifications to the record. The handlers capture by reference, which
// is valid after this function returns, because recorded and screen are themselves references to
// objects that outlive it.
void RecordWidgets(RecordedScreen& recorded) {
    AllWidgets& screen = recorded.screen;
    screen._button.Clicked().Add([&] { recorded.Record("click"); });
    screen._inScroll.Clicked().Add([&] { recorded.Record("click in scroll"); });
    screen._card.Clicked().Add([&] { recorded.Record("card"); });
    screen._cross.Clicked().Add([&] { recorded.Record("cross"); });
    screen._star.Clicked().Add([&] { recorded.Record("star"); });
    screen._switch.Changed().Add([&](bool on) { recorded.Record(Format("switch {0}", on)); });
    screen._slider.Changed().Add([&](float value) { recorded.Record(Format("slider {0}", value)); });
    screen._input.Changed().Add([&](const std::string& text) { recorded.Record(Format("input {0}", text)); });
    screen._input.Ended().Add([&](const std::string& text) { recorded.Record(Format("ended {0}", text)); });
    screen._scroll.Changed().Add(
        [&](Vector2 position) { recorded.Record(Format("scroll {0:F2}", position.y)); });
    screen._dropdown.Changed().Add([&](int value) { recorded.Record(Format("dropdown {0}", value)); });
    for (auto& [circle, tab] : screen._tab)
        tab.Changed().Add([&, circle = circle](bool on) {
            // Adds the toggle that the group regards as selected at this very moment, which
            // reveals the order of the changes. When Global replaces Friends, "Friends off while
            // Global" shows that the group had already switched. With no toggle on, nothing
            // follows "while".
            recorded.Record(Format(
                "{0} {1} while {2}", circle, on ? "on" : "off", screen._tabs.Selected().Setting("key")));
        });
}

using WidgetsTest = TestWindow;

TEST_F(WidgetsTest, NotifyOfInputAndChanges) {
    const struct {
        const char* rule;
        // A plain function pointer, so the lambdas can't capture anything and get all they need
        // from the RecordedScreen.
        void (*act)(RecordedScreen&);
        const char* events;
    } cases[] = {
        {"a click is a press and a release on the same item",
            [](RecordedScreen& test) { test.finger.Click(test.screen._button); }, "click"},
        {"a release elsewhere is no click",
            [](RecordedScreen& test) {
                // Moving 300 up leaves the button before the release.
                test.finger.Press(test.screen._button).MoveBy({0, 300}).Release();
            },
            ""},
        {"the mouse clicks too",
            [](RecordedScreen& test) { SimulatedFinger::Mouse().Click(test.screen._button); }, "click"},
        {"two fingers press two buttons",
            [](RecordedScreen& test) {
                // The presses overlap, so each finger has to remember its own pressed item until
                // its release.
                test.finger.Press(test.screen._button);
                test.otherFinger.Press(test.screen._switch);
                test.finger.Release();
                test.otherFinger.Release();
            },
            "click, switch True"},
        {"a disabled button ignores clicks, but other components of its item get them",
            [](RecordedScreen& test) {
                RecordPointer(test, test.screen._button);
                // Switches off the button's own click, but not the item, so the recorder beside it
                // still gets all three events.
                test.screen._button.SetInteractable(false);
                test.finger.Click(test.screen._button);
            },
            "down, up, pointer click"},
        {"a disabled group disables its buttons",
            [](RecordedScreen& test) {
                // Set on the root of the screen, not on the button, which has to follow the group
                // above it.
                test.screen.Self().SetInteractable(false);
                test.finger.Click(test.screen._button);
            },
            ""},
        {"a hidden button gets no clicks",
            [](RecordedScreen& test) {
                test.screen._button.SetActive(false);
                test.finger.Click(test.screen._button);
            },
            ""},
        {"a drag notifies of each movement, with y up",
            [](RecordedScreen& test) {
                RecordPointer(test, test.screen._button);
                // The release is still on the button, so the drag doesn't prevent the click. The
                // expected events also fix the order at the end: up, both kinds of click, and the
                // end of the drag last.
                test.finger.Press(test.screen._button).MoveBy({0, 20}).MoveBy({5, 0}).Release();
            },
            "down, begin, drag (0.00, 20.00), drag (5.00, 0.00), up, click, pointer click, end"},

        {"a toggle notifies of a change by a click",
            [](RecordedScreen& test) { test.finger.Click(test.screen._switch); }, "switch True"},
        {"a toggle notifies of a change by code, but only if its state differs",
            [](RecordedScreen& test) {
                test.screen._switch.SetOn(true);
                // Changes nothing, so the expected string has one event and not two.
                test.screen._switch.SetOn(true);
            },
            "switch True"},
        {"a silent change causes no notification",
            [](RecordedScreen& test) { test.screen._switch.SetOnSilently(true); }, ""},
        {"in a group, the new toggle is on before the old one is switched off",
            [](RecordedScreen& test) { test.finger.Click(test.screen._tab[Circle::Global]); },
            "Friends off while Global, Global on while Global"},
        {"the only toggle of a group that is on can't be switched off",
            [](RecordedScreen& test) { test.finger.Click(test.screen._tab[Circle::Friends]); }, ""},
        {"all toggles can be off in a group that allows it",
            [](RecordedScreen& test) {
                // Without this, the click on the only toggle that is on would do nothing, as in
                // the row above.
                test.screen._tabs.SetCanAllBeOff(true);
                test.finger.Click(test.screen._tab[Circle::Friends]);
            },
            "Friends off while "},
        {"a silent change in a group silently switches off the other toggle",
            [](RecordedScreen& test) {
                // None of the handlers may run here, so the row records the state of the other
                // toggle by itself.
                test.screen._tab[Circle::Rivals].SetOnSilently(true);
                test.Record(Format("{0}", test.screen._tab[Circle::Friends].IsOn()));
            },
            "False"},

        {"a slider follows the finger",
            [](RecordedScreen& test) {
                test.finger.Press(test.screen._slider).MoveBy({100, 0}).MoveBy({100, 0}).Release();
            },
            "slider 50, slider 100"},
        {"a slider stays between its ends",
            [](RecordedScreen& test) {
                test.screen._slider.SetValue(250);
                // Both values are cut to 100. The first one changes the slider, but this one
                // leaves it at 100 and so isn't reported.
                test.screen._slider.SetValue(300);
            },
            "slider 100"},

        {"a drag on a button in a list scrolls",
            [](RecordedScreen& test) {
                // The scroll position is 1 at the top and 0 at the end. The content can move by
                // 600, as the row that scrolls to 300 and gets 0.50 shows, so 60 gives 1 - 60 /
                // 600 = 0.90. The button must not report a click as well.
                test.finger.Press(test.screen._inScroll).MoveBy({0, 60}).Release();
            },
            "scroll 0.90"},
        {"a short movement of the finger is still a click",
            [](RecordedScreen& test) {
                // Fingers are never quite still, so 20 is too little to start scrolling, unlike
                // the 60 above.
                test.finger.Press(test.screen._inScroll).MoveBy({0, 20}).Release();
            },
            "click in scroll"},
        {"a movement in a direction in which the list can't scroll is still a click",
            [](RecordedScreen& test) {
                // The list scrolls up and down only, so it doesn't claim this drag, and the button
                // keeps its press.
                test.finger.Press(test.screen._inScroll).MoveBy({40, 0}).Release();
            },
            "click in scroll"},
        {"a finger presses a button that it narrowly misses",
            [](RecordedScreen& test) {
                // Half of the height leads from the middle to the upper edge, so the touch is 15
                // outside of the button.
                const Vector2 above{0, test.screen._inScroll.Size().y / 2 + 15};
                test.finger.Click(test.screen._inScroll.Middle() + above);
            },
            "click in scroll"},
        {"a mouse doesn't press a button that it narrowly misses",
            [](RecordedScreen& test) {
                // The same point as for the finger, but a mouse is precise and gets no margin.
                const Vector2 above{0, test.screen._inScroll.Size().y / 2 + 15};
                SimulatedFinger::Mouse().Click(test.screen._inScroll.Middle() + above);
            },
            ""},
        {"a finger can press beside a small button that lies on a larger one",
            [](RecordedScreen& test) {
                // The first touch, 40 below the middle of the cross, is near enough to count for
                // it, although it really lies on the card. The second, at 100, is too far away and
                // goes to the card.
                test.finger.Click(test.screen._cross.Middle() - Vector2{0, 40});
                test.finger.Click(test.screen._cross.Middle() - Vector2{0, 100});
            },
            "cross, card"},
        {"a finger on a small button doesn't press the one beside it",
            [](RecordedScreen& test) {
                // The margin of a neighbour must not win over the button that is really under the
                // finger.
                test.finger.Click(test.screen._cross.Middle() + Vector2{15, 0});
            },
            "cross"},
        {"a mouse beside a small button presses the larger one below",
            [](RecordedScreen& test) {
                // The point that a finger would give to the cross. For a mouse, what lies directly
                // below it counts.
                SimulatedFinger::Mouse().Click(test.screen._cross.Middle() - Vector2{0, 40});
            },
            "card"},
        {"the wheel scrolls, up to the end",
            [](RecordedScreen& test) {
                SimulateWheel(test.screen._scroll.Middle(), {0, -1});
                // The list can go back only by the little that it was scrolled, so it stops at
                // 1.00. The third turn then changes nothing and adds no event.
                SimulateWheel(test.screen._scroll.Middle(), {0, 5});
                SimulateWheel(test.screen._scroll.Middle(), {0, 5});
            },
            "scroll 0.87, scroll 1.00"},
        {"the mouse can drag the scroll bar",
            [](RecordedScreen& test) {
                SimulatedFinger::Mouse()
                    .Press(test.screen._scroll.Middle() + Vector2{190, 0})
                    .MoveBy({0, -59})
                    .Release();
            },
            "scroll 0.75"},
        {"the scroll bar waits for a mouse that was dragged beyond its end",
            [](RecordedScreen& test) {
                // The way up and down adds up to 100 - 159 = -59, the same as in the row before,
                // and so must the result. If the bar forgot the 100 that it couldn't follow, it
                // would move by 159 and end up lower.
                SimulatedFinger::Mouse()
                    .Press(test.screen._scroll.Middle() + Vector2{190, 0})
                    .MoveBy({0, 100})
                    .MoveBy({0, -159})
                    .Release();
            },
            "scroll 0.75"},
        {"a finger on the scroll bar drags the list instead",
            [](RecordedScreen& test) {
                // Starts on the bar, but gives the same 0.90 as a drag of 60 on the content.
                // Moving the bar would go the other way.
                test.finger.Press(test.screen._scroll.Middle() + Vector2{190, 0}).MoveBy({0, 60}).Release();
            },
            "scroll 0.90"},
        {"a list notifies when code scrolls it",
            [](RecordedScreen& test) {
                // Half of the 600 that the content can move, so the position is 0.50.
                test.screen._scroll.SetContentPosition({0, 300});
            },
            "scroll 0.50"},
        {"code can scroll a list silently",
            [](RecordedScreen& test) {
                // Jumps from the top to the end, a change that would be reported without
                // "Silently".
                test.screen._scroll.SetRelativePositionSilently({0, 0});
            },
            ""},

        {"a text field notifies of each letter, and of the end",
            [](RecordedScreen& test) {
                test.screen._input.Focus();
                // The line break ends the input and isn't part of the text. Each event carries the
                // whole text so far, not just the new letter.
                SimulateTyping("hi\n");
            },
            "input h, input hi, ended hi"},
        {"a click into a text field gives it the focus",
            [](RecordedScreen& test) {
                test.finger.Click(test.screen._input);
                // Without a line break, the input hasn't ended when the events are compared.
                SimulateTyping("hi");
            },
            "input h, input hi"},
        {"a text field doesn't notify of a syllable that is still being composed",
            [](RecordedScreen& test) {
                test.screen._input.Focus();
                // The syllable is only a preview of the input method until it is committed, and it
                // may still change.
                SimulateComposition("한");
            },
            ""},
        {"a text field cuts off a text that is too long",
            [](RecordedScreen& test) {
                // Holds for texts set by code too: "harbour" is cut to "har" before the one
                // notification.
                test.screen._input.SetMaxLength(3);
                test.screen._input.Set("harbour");
            },
            "input har"},
        {"a dropdown list notifies of the chosen entry",
            [](RecordedScreen& test) {
                test.finger.Click(test.screen._dropdown);
                // The entries have just been created. Without a new layout they wouldn't be in
                // their places yet, and the next click could miss the one 210 below the middle.
                test.screen.Self().Rebuild();
                test.finger.Click(test.screen._dropdown.Middle() + Vector2{0, -210});
            },
            "dropdown 1"},
    };
    for (const auto& c : cases) {
        RecordedScreen recorded{View::Create<AllWidgets>()};
        // Lays out the screen at once, without waiting for a frame, because the rows ask for
        // middles and sizes right away.
        recorded.screen.Self().Rebuild();
        // Comes after the layout, so only what the row itself does gets into the record.
        RecordWidgets(recorded);
        c.act(recorded);
        EXPECT_EQ(recorded.events, c.events) << c.rule;
        // The handlers refer to recorded, which ends with this turn of the loop, so the screen has
        // to go first. The next row then starts with fresh widgets.
        recorded.screen.Object().DestroyNow();
        RunFrames(20);  // otherwise the next click would count as a double click
    }
}

TEST_F(WidgetsTest, LogErrorsOfHandlersThatHaveDestroyedTheirObject) {
    // The worst case for the code that calls a handler: when the exception arrives there, the
    // object and this component are already gone, so it has to log the error without using either
    // of them.
    struct FailingHandler final : Component, HandlesClick {
        void OnPointerClick(const Pointer&) override {
            Object().DestroyNow();
            throw std::runtime_error("the shop is closed");
        }
    };
    const AllWidgets& screen = View::Create<AllWidgets>();
    screen.Self().Rebuild();
    screen._card.Object().Add<FailingHandler>();
    std::string log;
    const LogRedirection capture([&log](LogLevel, std::string_view text) { log += text; });
    SimulatedFinger().Click(screen._card);
    EXPECT_NE(log.find("the shop is closed"), log.npos) << log;
    // Proves that the handler really ran up to the destruction, and that the widget notices the
    // loss of its item.
    EXPECT_FALSE(screen._card);
}

TEST_F(WidgetsTest, ShowNamesAsPlainText) {
    const AllWidgets& screen = View::Create<AllWidgets>();
    screen._label.Set("<color=red>Go!</color>");
    // The game's own color tags are translated to the font tags that Qt understands, and Get
    // returns the translated text.
    EXPECT_EQ(screen._label.Get(), "<font color=\"red\">Go!</font>");
    // The height of a single line, as a measure for the text with two lines below. A line break
    // has to survive in marked up text, where HTML would treat it as a space.
    const float lineHeight = screen._label.PreferredSize().y;
    screen._label.Set("<color=red>Go!</color>\nNow!");
    EXPECT_GT(screen._label.PreferredSize().y, lineHeight * 1.5f) << "the text should have two lines";
    // Names come from players, so tags must appear as typed instead of taking effect. Breaks and
    // tabs in a row shrink to one space and the control character disappears, so "a\nb\n\n\tc\x07"
    // becomes "a b c". Other scripts and emoji stay as they are.
    const std::pair<const char*, const char*> cases[] = {
        {"<size=900>Kim", "<size=900>Kim"}, {"a\nb\n\n\tc\x07", "a b c"}, {"달리기 😀", "달리기 😀"}};
    for (const auto& [name, shown] : cases) {
        screen._label.SetPlainText(name);
        EXPECT_EQ(screen._label.Get(), shown);
        // With this format Qt doesn't look for markup in the text at all.
        EXPECT_EQ(screen._label.Setting("textFormat"), "PlainText") << name;
    }
}

TEST_F(WidgetsTest, BreakNoLineInAnOptionOfTheCommandLine) {
    const AllWidgets& screen = View::Create<AllWidgets>();
    // The value of Text.WordWrap in QML.
    constexpr int wordWrap = 1;
    screen._label.SetSetting("wrapMode", wordWrap);
    // Narrower than any word, so the text breaks wherever it may.
    screen._label.SetSize({1, 100});
    for (const char* text : {"use --open now", "<b>use</b> --open now"}) {
        screen._label.Set(text);
        // The three lines are "use", "--open" and "now". A break after a hyphen would make more of
        // them. The second text has markup, because that must not bring the break back.
        EXPECT_EQ(screen._label.Setting("lineCount"), "3") << text;
    }
    // Hyphens inside of a tag aren't shown and can't break a line. Whatever keeps the visible ones
    // together must leave them alone, or the link would lead elsewhere.
    screen._label.Set("<link=\"https://a--b.com\">news</link>");
    EXPECT_NE(screen._label.Get().find("https://a--b.com"), std::string::npos);
}

}  // namespace
}  // namespace Orvanta
