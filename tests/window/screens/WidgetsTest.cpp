#include "core/Text.h"
#include "screens/AllWidgets.h"
#include "screens/Pointer.h"
#include "screens/SimulatedInput.h"
#include "support/TestWindow.h"

namespace Orvanta {

namespace {

struct Desk {
    AllWidgets& screen;
    SimulatedFinger finger, other;
    std::string heard;  // the recorded events, in order

    void Hear(std::string_view what) { heard += Format(heard.empty() ? "{0}" : ", {0}", what); }
};

// Records all pointer events on an item.
class Ear final : public Component, public HandlesPress, public HandlesClick, public HandlesDrag {
public:
    Desk* desk = nullptr;

private:
    void OnPointerDown(const Pointer&) override { desk->Hear("down"); }
    void OnPointerUp(const Pointer&) override { desk->Hear("up"); }
    void OnPointerClick(const Pointer&) override { desk->Hear("ear"); }
    void OnBeginDrag(const Pointer&) override { desk->Hear("begin"); }
    void OnDrag(const Pointer& pointer) override { desk->Hear(Format("drag {0}", pointer.Delta)); }
    void OnEndDrag(const Pointer&) override { desk->Hear("end"); }
};

void ListenOn(Desk& desk, const Widget& widget) {
    widget.Object().Add<Ear>().desk = &desk;
}

void ListenToAll(Desk& desk) {
    AllWidgets& s = desk.screen;
    s._button.Clicked().Add([&] { desk.Hear("click"); });
    s._inScroll.Clicked().Add([&] { desk.Hear("click in scroll"); });
    s._card.Clicked().Add([&] { desk.Hear("card"); });
    s._cross.Clicked().Add([&] { desk.Hear("cross"); });
    s._star.Clicked().Add([&] { desk.Hear("star"); });
    s._switch.Changed().Add([&](bool on) { desk.Hear(Format("switch {0}", on)); });
    s._slider.Changed().Add([&](float value) { desk.Hear(Format("slider {0}", value)); });
    s._input.Changed().Add([&](const std::string& text) { desk.Hear(Format("input {0}", text)); });
    s._input.Ended().Add([&](const std::string& text) { desk.Hear(Format("ended {0}", text)); });
    s._scroll.Changed().Add([&](Vector2 share) { desk.Hear(Format("scroll {0:F2}", share.y)); });
    s._dropdown.Changed().Add([&](int value) { desk.Hear(Format("dropdown {0}", value)); });
    for (auto& [circle, tab] : s._tab)
        tab.Changed().Add([&, circle = circle](bool on) {
            desk.Hear(
                Format("{0} {1} while {2}", circle, on ? "on" : "off", s._tabs.Selected().Setting("key")));
        });
}

using WidgetsTest = TestWindow;

TEST_F(WidgetsTest, FollowTheirRules) {
    const struct {
        const char* rule;
        void (*act)(Desk&);
        const char* heard;
    } cases[] = {
        {"a click is a press and a release on the same item",
            [](Desk& d) { d.finger.Click(d.screen._button); }, "click"},
        {"a release elsewhere is no click",
            [](Desk& d) {
                d.finger.Press(d.screen._button).MoveBy({0, 300}).Release();
            },
            ""},
        {"the mouse clicks too", [](Desk& d) { SimulatedFinger::Mouse().Click(d.screen._button); }, "click"},
        {"two fingers press two buttons",
            [](Desk& d) {
                d.finger.Press(d.screen._button);
                d.other.Press(d.screen._switch);
                d.finger.Release();
                d.other.Release();
            },
            "click, switch True"},
        {"a button that is switched off stays silent, but not what else is on its item",
            [](Desk& d) {
                ListenOn(d, d.screen._button);
                d.screen._button.SetInteractable(false);
                d.finger.Click(d.screen._button);
            },
            "down, up, ear"},
        {"a group switches off all that is in it",
            [](Desk& d) {
                d.screen.Self().SetInteractable(false);
                d.finger.Click(d.screen._button);
            },
            ""},
        {"what is hidden hears nothing",
            [](Desk& d) {
                d.screen._button.SetActive(false);
                d.finger.Click(d.screen._button);
            },
            ""},
        {"a drag tells each step, with y up",
            [](Desk& d) {
                ListenOn(d, d.screen._button);
                d.finger.Press(d.screen._button).MoveBy({0, 20}).MoveBy({5, 0}).Release();
            },
            "down, begin, drag (0.00, 20.00), drag (5.00, 0.00), up, click, ear, end"},

        {"a toggle tells of a change by a click", [](Desk& d) { d.finger.Click(d.screen._switch); },
            "switch True"},
        {"and by code, but only of a real one",
            [](Desk& d) {
                d.screen._switch.SetOn(true);
                d.screen._switch.SetOn(true);
            },
            "switch True"},
        {"a silent change tells nobody", [](Desk& d) { d.screen._switch.SetOnSilently(true); }, ""},
        {"the new one in a group is on before the old one goes off",
            [](Desk& d) { d.finger.Click(d.screen._tab[Circle::Global]); },
            "Friends off while Global, Global on while Global"},
        {"a group keeps one on", [](Desk& d) { d.finger.Click(d.screen._tab[Circle::Friends]); }, ""},
        {"unless it may be none",
            [](Desk& d) {
                d.screen._tabs.SetMayBeNone(true);
                d.finger.Click(d.screen._tab[Circle::Friends]);
            },
            "Friends off while "},
        {"a silent change keeps a group to one, silently",
            [](Desk& d) {
                d.screen._tab[Circle::Rivals].SetOnSilently(true);
                d.Hear(Format("{0}", d.screen._tab[Circle::Friends].IsOn()));
            },
            "False"},

        {"a slider follows the finger",
            [](Desk& d) {
                d.finger.Press(d.screen._slider).MoveBy({100, 0}).MoveBy({100, 0}).Release();
            },
            "slider 50, slider 100"},
        {"a slider stays between its ends",
            [](Desk& d) {
                d.screen._slider.SetValue(250);
                d.screen._slider.SetValue(300);
            },
            "slider 100"},

        {"a drag on a button in a list scrolls",
            [](Desk& d) {
                d.finger.Press(d.screen._inScroll).MoveBy({0, 60}).Release();
            },
            "scroll 0.90"},
        {"a finger that wobbles clicks",
            [](Desk& d) {
                d.finger.Press(d.screen._inScroll).MoveBy({0, 20}).Release();
            },
            "click in scroll"},
        {"a finger that slips aside, where the list doesn't move, clicks",
            [](Desk& d) {
                d.finger.Press(d.screen._inScroll).MoveBy({40, 0}).Release();
            },
            "click in scroll"},
        {"a finger presses what it only just misses",
            [](Desk& d) {
                const Vector2 above{0, d.screen._inScroll.Size().y / 2 + 15};
                d.finger.Click(d.screen._inScroll.Middle() + above);
            },
            "click in scroll"},
        {"a mouse doesn't",
            [](Desk& d) {
                const Vector2 above{0, d.screen._inScroll.Size().y / 2 + 15};
                SimulatedFinger::Mouse().Click(d.screen._inScroll.Middle() + above);
            },
            ""},
        {"a finger has room around what is small and lies on something larger",
            [](Desk& d) {
                d.finger.Click(d.screen._cross.Middle() - Vector2{0, 40});
                d.finger.Click(d.screen._cross.Middle() - Vector2{0, 100});
            },
            "cross, card"},
        {"but not upon the next one",
            [](Desk& d) {
                d.finger.Click(d.screen._cross.Middle() + Vector2{15, 0});
            },
            "cross"},
        {"a mouse needs none",
            [](Desk& d) {
                SimulatedFinger::Mouse().Click(d.screen._cross.Middle() - Vector2{0, 40});
            },
            "card"},
        {"the wheel scrolls, up to the end",
            [](Desk& d) {
                SimulateWheel(d.screen._scroll.Middle(), {0, -1});
                SimulateWheel(d.screen._scroll.Middle(), {0, 5});
                SimulateWheel(d.screen._scroll.Middle(), {0, 5});
            },
            "scroll 0.87, scroll 1.00"},
        {"the mouse pulls the bar",
            [](Desk& d) {
                SimulatedFinger::Mouse()
                    .Press(d.screen._scroll.Middle() + Vector2{190, 0})
                    .MoveBy({0, -59})
                    .Release();
            },
            "scroll 0.75"},
        {"a finger there means the list",
            [](Desk& d) {
                d.finger.Press(d.screen._scroll.Middle() + Vector2{190, 0}).MoveBy({0, 60}).Release();
            },
            "scroll 0.90"},
        {"code scrolls too",
            [](Desk& d) {
                d.screen._scroll.SetContentPosition({0, 300});
            },
            "scroll 0.50"},
        {"silently if it wants",
            [](Desk& d) {
                d.screen._scroll.SetShareSilently({0, 0});
            },
            ""},

        {"a field tells of each letter, and of the end",
            [](Desk& d) {
                d.screen._input.Focus();
                SimulateTyping("hi\n");
            },
            "input h, input hi, ended hi"},
        {"a finger on it is enough to write there",
            [](Desk& d) {
                d.finger.Click(d.screen._input);
                SimulateTyping("hi");
            },
            "input h, input hi"},
        {"not of a syllable that is still being composed",
            [](Desk& d) {
                d.screen._input.Focus();
                SimulateComposition("한");
            },
            ""},
        {"a field takes no more than its limit",
            [](Desk& d) {
                d.screen._input.SetMaxLength(3);
                d.screen._input.Set("harbour");
            },
            "input har"},
        {"one of several texts is chosen",
            [](Desk& d) {
                d.finger.Click(d.screen._dropdown);
                d.screen.Self().Rebuild();
                d.finger.Click(d.screen._dropdown.Middle() + Vector2{0, -210});
            },
            "dropdown 1"},
    };
    for (const auto& c : cases) {
        Desk desk{View::Create<AllWidgets>()};
        desk.screen.Self().Rebuild();
        ListenToAll(desk);
        c.act(desk);
        EXPECT_EQ(desk.heard, c.heard) << c.rule;
        desk.screen.Object().DestroyNow();
        RunFrames(20);  // otherwise the next click would count as a double click
    }
}

TEST_F(WidgetsTest, TakeNamesForNothingButNames) {
    const AllWidgets& screen = View::Create<AllWidgets>();
    screen._label.Set("<color=red>Go!</color>");
    EXPECT_EQ(screen._label.Get(), "<font color=\"red\">Go!</font>");
    const float line = screen._label.PreferredSize().y;
    screen._label.Set("<color=red>Go!</color>\nNow!");
    EXPECT_GT(screen._label.PreferredSize().y, line * 1.5f) << "it has two lines";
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
