#include "core/Text.h"
#include "screens/AllWidgets.h"
#include "screens/Pointer.h"
#include "screens/SimulatedInput.h"
#include "support/TestWindow.h"

namespace Orvanta {

namespace {

struct RecordedScreen {
    AllWidgets& screen;
    SimulatedFinger finger, other;
    std::string events;  // the recorded events, in order

    void Record(std::string_view what) { events += Format(events.empty() ? "{0}" : ", {0}", what); }
};

// Records all pointer events on an item.
class PointerRecorder final : public Component, public HandlesPress, public HandlesClick, public HandlesDrag {
public:
    RecordedScreen* recorded = nullptr;

private:
    void OnPointerDown(const Pointer&) override { recorded->Record("down"); }
    void OnPointerUp(const Pointer&) override { recorded->Record("up"); }
    void OnPointerClick(const Pointer&) override { recorded->Record("ear"); }
    void OnBeginDrag(const Pointer&) override { recorded->Record("begin"); }
    void OnDrag(const Pointer& pointer) override { recorded->Record(Format("drag {0}", pointer.Delta)); }
    void OnEndDrag(const Pointer&) override { recorded->Record("end"); }
};

void RecordPointer(RecordedScreen& recorded, const Widget& widget) {
    widget.Object().Add<PointerRecorder>().recorded = &recorded;
}

void RecordWidgets(RecordedScreen& recorded) {
    AllWidgets& s = recorded.screen;
    s._button.Clicked().Add([&] { recorded.Record("click"); });
    s._inScroll.Clicked().Add([&] { recorded.Record("click in scroll"); });
    s._card.Clicked().Add([&] { recorded.Record("card"); });
    s._cross.Clicked().Add([&] { recorded.Record("cross"); });
    s._star.Clicked().Add([&] { recorded.Record("star"); });
    s._switch.Changed().Add([&](bool on) { recorded.Record(Format("switch {0}", on)); });
    s._slider.Changed().Add([&](float value) { recorded.Record(Format("slider {0}", value)); });
    s._input.Changed().Add([&](const std::string& text) { recorded.Record(Format("input {0}", text)); });
    s._input.Ended().Add([&](const std::string& text) { recorded.Record(Format("ended {0}", text)); });
    s._scroll.Changed().Add([&](Vector2 share) { recorded.Record(Format("scroll {0:F2}", share.y)); });
    s._dropdown.Changed().Add([&](int value) { recorded.Record(Format("dropdown {0}", value)); });
    for (auto& [circle, tab] : s._tab)
        tab.Changed().Add([&, circle = circle](bool on) {
            recorded.Record(
                Format("{0} {1} while {2}", circle, on ? "on" : "off", s._tabs.Selected().Setting("key")));
        });
}

using WidgetsTest = TestWindow;

TEST_F(WidgetsTest, FollowTheirRules) {
    const struct {
        const char* rule;
        void (*act)(RecordedScreen&);
        const char* events;
    } cases[] = {
        {"a click is a press and a release on the same item",
            [](RecordedScreen& d) { d.finger.Click(d.screen._button); }, "click"},
        {"a release elsewhere is no click",
            [](RecordedScreen& d) {
                d.finger.Press(d.screen._button).MoveBy({0, 300}).Release();
            },
            ""},
        {"the mouse clicks too", [](RecordedScreen& d) { SimulatedFinger::Mouse().Click(d.screen._button); },
            "click"},
        {"two fingers press two buttons",
            [](RecordedScreen& d) {
                d.finger.Press(d.screen._button);
                d.other.Press(d.screen._switch);
                d.finger.Release();
                d.other.Release();
            },
            "click, switch True"},
        {"a button that is switched off stays silent, but not what else is on its item",
            [](RecordedScreen& d) {
                RecordPointer(d, d.screen._button);
                d.screen._button.SetInteractable(false);
                d.finger.Click(d.screen._button);
            },
            "down, up, ear"},
        {"a group switches off all that is in it",
            [](RecordedScreen& d) {
                d.screen.Self().SetInteractable(false);
                d.finger.Click(d.screen._button);
            },
            ""},
        {"what is hidden hears nothing",
            [](RecordedScreen& d) {
                d.screen._button.SetActive(false);
                d.finger.Click(d.screen._button);
            },
            ""},
        {"a drag tells each step, with y up",
            [](RecordedScreen& d) {
                RecordPointer(d, d.screen._button);
                d.finger.Press(d.screen._button).MoveBy({0, 20}).MoveBy({5, 0}).Release();
            },
            "down, begin, drag (0.00, 20.00), drag (5.00, 0.00), up, click, ear, end"},

        {"a toggle tells of a change by a click", [](RecordedScreen& d) { d.finger.Click(d.screen._switch); },
            "switch True"},
        {"and by code, but only of a real one",
            [](RecordedScreen& d) {
                d.screen._switch.SetOn(true);
                d.screen._switch.SetOn(true);
            },
            "switch True"},
        {"a silent change tells nobody", [](RecordedScreen& d) { d.screen._switch.SetOnSilently(true); }, ""},
        {"the new one in a group is on before the old one goes off",
            [](RecordedScreen& d) { d.finger.Click(d.screen._tab[Circle::Global]); },
            "Friends off while Global, Global on while Global"},
        {"a group keeps one on", [](RecordedScreen& d) { d.finger.Click(d.screen._tab[Circle::Friends]); },
            ""},
        {"unless it may be none",
            [](RecordedScreen& d) {
                d.screen._tabs.SetMayBeNone(true);
                d.finger.Click(d.screen._tab[Circle::Friends]);
            },
            "Friends off while "},
        {"a silent change keeps a group to one, silently",
            [](RecordedScreen& d) {
                d.screen._tab[Circle::Rivals].SetOnSilently(true);
                d.Record(Format("{0}", d.screen._tab[Circle::Friends].IsOn()));
            },
            "False"},

        {"a slider follows the finger",
            [](RecordedScreen& d) {
                d.finger.Press(d.screen._slider).MoveBy({100, 0}).MoveBy({100, 0}).Release();
            },
            "slider 50, slider 100"},
        {"a slider stays between its ends",
            [](RecordedScreen& d) {
                d.screen._slider.SetValue(250);
                d.screen._slider.SetValue(300);
            },
            "slider 100"},

        {"a drag on a button in a list scrolls",
            [](RecordedScreen& d) {
                d.finger.Press(d.screen._inScroll).MoveBy({0, 60}).Release();
            },
            "scroll 0.90"},
        {"a finger that wobbles clicks",
            [](RecordedScreen& d) {
                d.finger.Press(d.screen._inScroll).MoveBy({0, 20}).Release();
            },
            "click in scroll"},
        {"a finger that slips aside, where the list doesn't move, clicks",
            [](RecordedScreen& d) {
                d.finger.Press(d.screen._inScroll).MoveBy({40, 0}).Release();
            },
            "click in scroll"},
        {"a finger presses what it only just misses",
            [](RecordedScreen& d) {
                const Vector2 above{0, d.screen._inScroll.Size().y / 2 + 15};
                d.finger.Click(d.screen._inScroll.Middle() + above);
            },
            "click in scroll"},
        {"a mouse doesn't",
            [](RecordedScreen& d) {
                const Vector2 above{0, d.screen._inScroll.Size().y / 2 + 15};
                SimulatedFinger::Mouse().Click(d.screen._inScroll.Middle() + above);
            },
            ""},
        {"a finger has room around what is small and lies on something larger",
            [](RecordedScreen& d) {
                d.finger.Click(d.screen._cross.Middle() - Vector2{0, 40});
                d.finger.Click(d.screen._cross.Middle() - Vector2{0, 100});
            },
            "cross, card"},
        {"but not upon the next one",
            [](RecordedScreen& d) {
                d.finger.Click(d.screen._cross.Middle() + Vector2{15, 0});
            },
            "cross"},
        {"a mouse needs none",
            [](RecordedScreen& d) {
                SimulatedFinger::Mouse().Click(d.screen._cross.Middle() - Vector2{0, 40});
            },
            "card"},
        {"the wheel scrolls, up to the end",
            [](RecordedScreen& d) {
                SimulateWheel(d.screen._scroll.Middle(), {0, -1});
                SimulateWheel(d.screen._scroll.Middle(), {0, 5});
                SimulateWheel(d.screen._scroll.Middle(), {0, 5});
            },
            "scroll 0.87, scroll 1.00"},
        {"the mouse pulls the bar",
            [](RecordedScreen& d) {
                SimulatedFinger::Mouse()
                    .Press(d.screen._scroll.Middle() + Vector2{190, 0})
                    .MoveBy({0, -59})
                    .Release();
            },
            "scroll 0.75"},
        {"a finger there means the list",
            [](RecordedScreen& d) {
                d.finger.Press(d.screen._scroll.Middle() + Vector2{190, 0}).MoveBy({0, 60}).Release();
            },
            "scroll 0.90"},
        {"code scrolls too",
            [](RecordedScreen& d) {
                d.screen._scroll.SetContentPosition({0, 300});
            },
            "scroll 0.50"},
        {"silently if it wants",
            [](RecordedScreen& d) {
                d.screen._scroll.SetRelativePositionSilently({0, 0});
            },
            ""},

        {"a field tells of each letter, and of the end",
            [](RecordedScreen& d) {
                d.screen._input.Focus();
                SimulateTyping("hi\n");
            },
            "input h, input hi, ended hi"},
        {"a finger on it is enough to write there",
            [](RecordedScreen& d) {
                d.finger.Click(d.screen._input);
                SimulateTyping("hi");
            },
            "input h, input hi"},
        {"not of a syllable that is still being composed",
            [](RecordedScreen& d) {
                d.screen._input.Focus();
                SimulateComposition("한");
            },
            ""},
        {"a field takes no more than its limit",
            [](RecordedScreen& d) {
                d.screen._input.SetMaxLength(3);
                d.screen._input.Set("harbour");
            },
            "input har"},
        {"one of several texts is chosen",
            [](RecordedScreen& d) {
                d.finger.Click(d.screen._dropdown);
                d.screen.Self().Rebuild();
                d.finger.Click(d.screen._dropdown.Middle() + Vector2{0, -210});
            },
            "dropdown 1"},
    };
    for (const auto& c : cases) {
        RecordedScreen recorded{View::Create<AllWidgets>()};
        recorded.screen.Self().Rebuild();
        RecordWidgets(recorded);
        c.act(recorded);
        EXPECT_EQ(recorded.events, c.events) << c.rule;
        recorded.screen.Object().DestroyNow();
        RunFrames(20);  // otherwise the next click would count as a double click
    }
}

TEST_F(WidgetsTest, ShowNamesAsPlainText) {
    const AllWidgets& screen = View::Create<AllWidgets>();
    screen._label.Set("<color=red>Go!</color>");
    EXPECT_EQ(screen._label.Get(), "<font color=\"red\">Go!</font>");
    const float line = screen._label.PreferredSize().y;
    screen._label.Set("<color=red>Go!</color>\nNow!");
    EXPECT_GT(screen._label.PreferredSize().y, line * 1.5f) << "the text should have two lines";
    const std::pair<const char*, const char*> cases[] = {
        {"<size=900>Kim", "<size=900>Kim"}, {"a\nb\n\n\tc\x07", "a b c"}, {"달리기 😀", "달리기 😀"}};
    for (const auto& [name, reads] : cases) {
        screen._label.SetName(name);
        EXPECT_EQ(screen._label.Get(), reads);
        EXPECT_EQ(screen._label.Setting("textFormat"), "PlainText") << name;
    }
}

}  // namespace
}  // namespace Orvanta
