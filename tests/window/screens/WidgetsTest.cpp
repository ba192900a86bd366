#include "screens/AllWidgets.h"
#include "screens/SimulatedInput.h"
#include "support/TestWindow.h"

namespace Orvanta {

namespace {

// What happened, in its order, as one line of text.
class WidgetsTest : public TestWindow {
protected:
    AllWidgets& screen = View::Create<AllWidgets>();
    SimulatedFinger finger;
    std::string heard;

    WidgetsTest() { screen.Self().Rebuild(); }
    void Hear(std::string_view what) { heard += std::string(heard.empty() ? "" : ", ") += what; }
};

TEST_F(WidgetsTest, FieldsLeadToTheItemsOfTheirNames) {
    EXPECT_EQ(screen._label.Get(), "Hello");
    EXPECT_EQ(screen._tab.size(), 3u);
    EXPECT_TRUE(screen._tab[Circle::Friends].IsOn());
    EXPECT_FALSE(screen._mayBeMissing);
    EXPECT_FLOAT_EQ(screen._holdTime, 0.25f);
    EXPECT_EQ(screen._mood, Mood::Cheerful);
}

TEST_F(WidgetsTest, AButtonIsClickedWhereItIsPressedAndReleased) {
    screen._button.Clicked().Add([this] { Hear("click"); });
    finger.Click(screen._button);
    EXPECT_EQ(heard, "click");
}

}  // namespace
}  // namespace Orvanta
