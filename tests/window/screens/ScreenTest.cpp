/*
 * Creates small views from their QML files in a test window and checks what the screen system does
 * with them: binding members to items, running components, reporting mistakes, choosing the item
 * under a touch, hiding and placing. Input comes from a SimulatedFinger, and RunFrames lets time
 * pass where a result depends on it. The EventRecorder components can't be reached from a test, so
 * they write into one string shared by the whole program, which the fixture empties before each
 * test. The replaceable word behind "nobody" is shared in the same way, so a test that changes it
 * must put it back.
 */
#include "screens/Screen.h"

#include <QtQml/QQmlAbstractUrlInterceptor>
#include <QtQml/QQmlEngine>
#include <QtQuick/QQuickWindow>

#include "core/Log.h"
#include "core/Text.h"
#include "events/EventBus.h"
#include "loop/DesktopEvents.h"
#include "objects/Scenes.h"
#include "screens/AllWidgets.h"
#include "screens/Pointer.h"
#include "screens/SimulatedInput.h"
#include "screens/Words.h"
#include "support/TestWindow.h"

namespace Orvanta {

namespace {

std::string recordedEvents;  // of all EventRecorder components, in order

std::string nobody = "Nobody";
// The function reads nobody when it is called, not when the source is made, so a test can change
// the word later. It has to stay below nobody, because globals of one file are initialized from
// top to bottom.
const WordSource words([] { return WordSource::Words{{"nobody", nobody}}; });

}  // namespace

// Records when its object is created, enabled and disabled.
class EventRecorder final : public Component {
    std::string _name;
    TEMPLATE_FIELDS(_name)

    void Record(std::string_view event) {
        // Only the first event goes without a comma, so the tests can compare the whole order with
        // one string, like "screen created, inner button created".
        recordedEvents += Format(recordedEvents.empty() ? "{0} {1}" : ", {0} {1}", _name, event);
    }
    void OnCreated() override { Record("created"); }
    void OnEnabled() override { Record("enabled"); }
    void OnDisabled() override { Record("disabled"); }
};
REGISTER_COMPONENT(EventRecorder)

// A view inside of another one.
class Profile final : public View {
public:
    Text _name;
    Button _btnClose;
    BIND(_name, _btnClose)
};
REGISTER_COMPONENT(Profile)

class Friends final : public Screen {
public:
    Button _btnClose;
    Ref<Profile> _profile;
    Ref<GameObject> _panel;
    Widget _dim;
    BIND(_btnClose, _profile, _panel, _dim)
};
REGISTER_COMPONENT(Friends)

class Broken final : public View {
    // Each member here has a mistake to be found in the view's QML file. There is no
    // REGISTER_COMPONENT for this view, because the test that looks for the mistakes registers it
    // by itself.
    Button _btnStart, _btnStop;
    std::array<Toggle, 3> _tabs;
    BIND(_btnStart, _btnStop, _tabs)

    std::string _volume;
    TEMPLATE_FIELDS(_volume)
};

namespace {

class ScreenTest : public TestWindow {
protected:
    // GoogleTest makes a new fixture for each test, so events left by an earlier test disappear
    // here.
    ScreenTest() { recordedEvents.clear(); }
};

// Both views have an item called _btnClose. The outer view must not take the inner one's, nor the
// other way round, so each bound button is compared with the object at its full path.
TEST_F(ScreenTest, ANestedViewBindsItsOwnItems) {
    const Friends& friends = View::Create<Friends>();
    EXPECT_EQ(friends._profile->_name.Get(), "Nobody");
    EXPECT_EQ(&friends._btnClose.Object(), friends.Object().Find("_btnClose"));
    EXPECT_EQ(&friends._profile->_btnClose.Object(), friends.Object().Find("_profile/_btnClose"));
}

TEST_F(ScreenTest, ItemsAreCreatedEnabledAndDisabledLikeObjects) {
    const Friends& friends = View::Create<Friends>();
    // Everything is created before anything is enabled, so a component can rely on its neighbours
    // when it is enabled. The recorder "hidden" is missing, because its panel is still inactive;
    // it isn't even created until the panel is shown.
    EXPECT_EQ(recordedEvents, "screen created, inner button created, screen enabled, inner button enabled");
    recordedEvents.clear();
    friends._panel->SetActive(true);
    // Only the root is switched off, but the recorders below it are told too, from the outside in.
    friends.Object().SetActive(false);
    EXPECT_EQ(recordedEvents,
        "hidden created, hidden enabled, screen disabled, inner button disabled, hidden disabled");
}

TEST_F(ScreenTest, ANewLanguageUpdatesTextsAtOnce) {
    const Profile& profile = View::Create<Profile>();
    nobody = "아무도";
    // No frame runs between this and the check, so the texts have to change while the event is
    // posted.
    Post(LanguageEvent{});
    EXPECT_EQ(profile._name.Get(), "아무도");
    // Other tests expect "Nobody", and the word outlives this test.
    nobody = "Nobody";
}

TEST_F(ScreenTest, MistakesAreListedWithTheirScreen) {
    RegisterComponent("Broken", []() -> Component* { return new Broken; });
    const std::string problems = View::FindProblemsInAll();
    // All mistakes must come from one call, so a first mistake may not hide the later ones. The
    // list covers wrong text keys, template fields, items of the wrong type, missing items and
    // arrays of the wrong length.
    for (const char* problem : {"Broken.qml:6: there is no text 'btn_strat'",
             "Broken.volume: expected a text", "Broken._btnStart: the item is no Button",
             "Broken._btnStop: there is no such item", "Broken._tabs: expected 3 items, found 2"})
        EXPECT_NE(problems.find(problem), problems.npos) << problems;
    // Views without mistakes must stay out of the list, or it would be useless as a check.
    EXPECT_EQ(problems.find("Friends"), problems.npos) << problems;
    EXPECT_EQ(problems.find("AllWidgets"), problems.npos) << problems;
}

// Makes the engine look for some QML files where there are none.
class MissingFiles final : public QQmlAbstractUrlInterceptor {
public:
    explicit MissingFiles(QStringList names) : _names(std::move(names)) {}
    // Compares the bare file name, so the folder from which the engine loads the file doesn't
    // matter. Other URLs pass unchanged.
    QUrl intercept(const QUrl& url, DataType /*type*/) override {
        return _names.contains(url.fileName()) ? QUrl("file:///missing/" + url.fileName()) : url;
    }

private:
    QStringList _names;
};

TEST_F(ScreenTest, ErrorsInTheFilesOfBarsAndLiftedItemsAreOnlyLogged) {
    std::string log;
    const LogRedirection capture([&](LogLevel, std::string_view text) { log += text; });
    MissingFiles missingFiles({"SideBars.qml", "ScrollBar.qml", "LiftedPicture.qml"});
    // The engine keeps just the pointer and doesn't own the interceptor, so it must be removed
    // before missingFiles goes out of scope. It has to be added before the resize, the creation
    // and the lift, which need the three files.
    Window().Engine().addUrlInterceptor(&missingFiles);
    Window().QuickWindow().resize(1000, 1000);  // not 16:9, so it needs side bars
    const AllWidgets& screen = View::Create<AllWidgets>();
    screen._button.Lift();
    RunFrames(1);
    Window().Engine().removeUrlInterceptor(&missingFiles);
    for (const char* file : {"SideBars.qml", "ScrollBar.qml", "LiftedPicture.qml"})
        EXPECT_NE(log.find(Format("Can't create an object from {0}", file)), log.npos) << log;
}

TEST_F(ScreenTest, TheTopmostItemGetsTheTouch) {
    const Friends& friends = View::Create<Friends>();
    int clicks = 0;
    friends._btnClose.Clicked().Add([&clicks] { ++clicks; });
    SimulatedFinger finger;
    // Makes a change, lets a frame pass and returns how many clicks a single new click causes. The
    // changes add up from one call to the next, so the order of the checks below matters: the dim
    // stays active after the second one.
    const auto clicksAfter = [&](auto change) {
        change();
        RunFrames(1);
        clicks = 0;
        finger.Click(friends._btnClose);
        return clicks;
    };
    EXPECT_EQ(clicksAfter([] {}), 1);
    EXPECT_EQ(clicksAfter([&] { friends._dim.SetActive(true); }), 0)
        << "a covered button shouldn't get the click";
    EXPECT_EQ(clicksAfter([&] { friends._btnClose.Lift(); }), 1) << "a lifted button should get the click";
    // The topmost item comes first, so the lifted button stands before the dim that covered it.
    EXPECT_EQ(ItemsAt(friends._btnClose.Middle()),
        (std::vector{&friends._btnClose.Object(), &friends._dim.Object()}));
    EXPECT_EQ(clicksAfter([&] { friends._btnClose.UndoLift(); }), 0);
    EXPECT_EQ(clicksAfter([&] { friends._dim.SetTakesTouches(false); }), 1)
        << "clicks should go through the dim";
    EXPECT_EQ(clicksAfter([&] { friends._dim.SetTakesTouches(true); }), 0);
    // The dim takes touches again since the previous step, so here only the drawing order lets the
    // click through: the first sibling is drawn first and lies below the button.
    EXPECT_EQ(clicksAfter([&] { friends._dim.Object().SetSiblingIndex(0); }), 1)
        << "an item drawn earlier shouldn't cover the button";
}

TEST_F(ScreenTest, ADoubleClickDoesNotPressWhatItUncovers) {
    // Both screens have their button in the same place, and the one created later covers the
    // other.
    const Friends& below = View::Create<Friends>();
    const Friends& above = View::Create<Friends>();
    int clicks = 0;
    below._btnClose.Clicked().Add([&clicks] { ++clicks; });
    above._btnClose.Clicked().Add([&above] { above.Object().SetActive(false); });
    SimulatedFinger finger;
    finger.Click(above._btnClose);
    RunFrames(6);
    // Six frames after the first click this still counts as its second half, so the button that
    // has just appeared must ignore it.
    finger.Click(below._btnClose);
    EXPECT_EQ(clicks, 0);
    RunFrames(10);
    // No frame runs between these clicks. They are as quick as a double click, but they stay on
    // one button, so none is dropped.
    for (int tap = 0; tap < 3; ++tap) finger.Click(below._btnClose);
    EXPECT_EQ(clicks, 3) << "quick clicks on the same button should all count";
}

TEST_F(ScreenTest, AClickThatClosesAScreenDoesntReachTheWorldBehind) {
    const Friends& friends = View::Create<Friends>();
    friends._btnClose.Clicked().Add([&friends] { friends.Object().SetActive(false); });
    // Taken while the screen is still open, because the button is hidden after the click.
    const Vector2 button = friends._btnClose.Middle();
    SimulatedFinger().Click(friends._btnClose);
    Window().RunFrame(0.5);  // a slow frame, before which the whole click happened
    // The screen is already closed, but the place of the click still counts as covered, so that
    // code of the world that asks in this frame ignores the click. A point 200 further right is
    // free at once, and the place itself after some more frames.
    EXPECT_TRUE(IsOverWidget(button));
    EXPECT_FALSE(IsOverWidget(button + Vector2{200, 0}));
    RunFrames(20);
    EXPECT_FALSE(IsOverWidget(button));
}

TEST_F(ScreenTest, IsHiddenWithAnyParentObject) {
    GameObject& manager = GameObject::Create("Manager");  // an object without an item on the screen
    const Friends& friends = View::Create<Friends>(&manager);
    const auto isVisible = [&] { return IsOverWidget(friends._btnClose.Middle()); };
    EXPECT_TRUE(isVisible());
    manager.SetActive(false);
    EXPECT_FALSE(isVisible());
    manager.SetActive(true);
    EXPECT_TRUE(isVisible());

    friends.Object().SetActive(false);
    // The parent is hidden at this moment. The new view must keep its own active state, so that it
    // appears together with the parent, while its panel stays inactive as usual.
    const Friends& inside = View::Create<Friends>(&friends._profile->Object());
    EXPECT_TRUE(inside._btnClose.ActiveSelf()) << "a view created in a hidden one should be active itself";
    EXPECT_FALSE(inside._panel->ActiveSelf());
    friends.Object().SetActive(true);
    EXPECT_TRUE(IsOverWidget(inside._btnClose.Middle()));
}

TEST_F(ScreenTest, AnimationsNotifyTheGameOfTheirSteps) {
    const Friends& friends = View::Create<Friends>();
    std::string events;
    friends.Self().When("Covered", [&] { events += "covered, "; });
    friends.Self().When("Ended", [&] {
        events += "ended";
        // Ends the Run below, which otherwise has no reason to return.
        Window().Quit();
    });
    EXPECT_TRUE(friends.Self().Play("Curtain"));
    // A name without an animation is answered with false instead of an error.
    EXPECT_FALSE(friends.Self().Play("Fireworks"));
    Window().Run();
    EXPECT_EQ(events, "covered, ended");
}

TEST_F(ScreenTest, PositionsHaveYUp) {
    const Friends& friends = View::Create<Friends>();
    const Widget profile = friends._profile->Self();
    EXPECT_EQ(profile.Position(), Vector2(200, -200))
        << "the position should be between the upper left corners";
    // Screen points count from the lower left corner. In a window 1080 high, 200 below the upper
    // edge is 1080 - 200 = 880.
    EXPECT_EQ(profile.ScreenPoint(), Vector2(200, 880));

    // Anchors and pivots run from (0, 0) at the lower left to (1, 1) at the upper right. With the
    // anchor at the lower right of a window 1920 wide, the middle lies at 1920 - 300 = 1620 and 0
    // + 150 = 150.
    profile.SetAnchor({1, 0}, {0.5f, 0.5f});
    profile.SetPosition({-300, 150});
    EXPECT_EQ(profile.ScreenPoint(), Vector2(1620, 150))
        << "the position should be from the lower right corner to the item's middle";
    // Local points count from the pivot, now the middle: 1630 - 1620 = 10 and 170 - 150 = 20.
    EXPECT_EQ(profile.ToLocal({1630, 170}), Vector2(10, 20));
}

TEST_F(ScreenTest, AnItemFollowsItsObjectToANewParent) {
    const Friends& friends = View::Create<Friends>();
    Friends& other = View::Create<Friends>();
    // A copy of a widget refers to the same item, so both are checked after its end.
    const Button button = friends._btnClose;
    button.Object().SetParent(&other._profile->Object());
    // The other profile's corner is at (200, 880), and the button lies (1000, -200) from it.
    EXPECT_EQ(button.ScreenPoint(), Vector2(1200, 680)) << "the position in the parent should stay the same";

    // The button now belongs to this screen and goes with it, though the screen that bound it
    // lives on. Its widgets then turn false, and reading a position gives zero instead of touching
    // a destroyed item.
    other.Object().DestroyNow();
    EXPECT_FALSE(button);
    EXPECT_FALSE(friends._btnClose);
    EXPECT_EQ(button.Position(), Vector2());
}

}  // namespace
}  // namespace Orvanta
