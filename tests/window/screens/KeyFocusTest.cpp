#include <QtQuick/QQuickItem>
#include <algorithm>

#include "controls/InputDevice.h"
#include "controls/InputSystem.h"
#include "core/Text.h"
#include "screens/Menu.h"
#include "screens/Screen.h"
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

namespace {

class KeysInAMenu : public TestWindow, Listeners<MenuNotice, MenuBackNotice> {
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

    void Tap(Control key) {
        InputDevice hands;
        hands.Press(key);
        RunFrames(1);
        hands.ReleaseAll();
        RunFrames(1);
    }

    std::string _heard;

private:
    void Hear(std::string_view what) { _heard += Format(_heard.empty() ? "{0}" : " {0}", what); }
    void OnEvent(const MenuNotice& menu) override { Hear(menu.IsOpen ? "open" : "closed"); }
    void OnEvent(const MenuBackNotice&) override { Hear("back"); }
};

TEST_F(KeysInAMenu, PressWhatTheyLeadTo) {
    const struct {
        std::vector<Control> keys;
        const char* heard;
    } cases[] = {
        {{"<Keyboard>/enter"}, "middle"},
        {{"<Keyboard>/leftArrow", "<Keyboard>/space"}, "west"},
        {{"<Keyboard>/w", "<Gamepad>/buttonSouth"}, "north"},
        {{"<Keyboard>/downArrow", "<Keyboard>/enter"}, "south"},  // past the covered one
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
    EXPECT_EQ(_heard, "open closed open");
    RunFrames(30);
    Tap("<Keyboard>/space");
    EXPECT_EQ(_heard, "open closed open middle");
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

TEST_F(KeysInAMenu, StayWhereTheyAreWhenAnotherCloses) {
    const Crossroads& frame = Open();
    Open();
    _heard.clear();
    Tap("<Keyboard>/upArrow");
    frame.Object().SetActive(false);
    Tap("<Keyboard>/enter");
    EXPECT_EQ(_heard, "north");
}

TEST_F(KeysInAMenu, ShowNoFrameAboveWhatCoversIt) {
    const auto hasFrame = [this] {
        RunFrames(1);
        return std::ranges::any_of(Window().Canvas().childItems(), [](const QQuickItem* item) {
            return item->property("usualCorner").isValid() && item->isVisible();
        });
    };
    Open();
    EXPECT_TRUE(hasFrame());
    TouchArea loading(&Window().Canvas());
    loading.setSize(Window().Canvas().size());
    EXPECT_FALSE(hasFrame());
}

}  // namespace
}  // namespace Orvanta
