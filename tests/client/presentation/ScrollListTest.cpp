/*
 * Tests a list that shows many records in a few reused slots. NumberSlot takes an int and counts
 * its updates, NumberScreen holds a plain and a staggered list, and Show fills `list` with the
 * numbers from 0 to count - 1. The tests then compare slot positions, click slots or move through
 * them with keys.
 */
#include <numeric>

#include "app/QmlFiles.h"
#include "controls/InputDevice.h"
#include "core/Files.h"
#include "core/Text.h"
#include "presentation/lists/OVScrollListUIBase.h"
#include "screens/SimulatedInput.h"
#include "support/FreshFolder.h"
#include "support/TestWindow.h"

namespace Orvanta {

class NumberSlot final : public View {
public:
    using Record = int;
    // The list calls this when it gives the slot a record; `Changes` counts the calls over all
    // slots.
    void ApplyData(int number) {
        Number = number;
        ++Changes;
    }
    int Number = -1;
    static inline int Changes = 0;
};
class NumberList final : public OVScrollListUI<NumberSlot> {};
class NumberScreen final : public Screen {
public:
    Ref<NumberList> _list, _zigzag;
    BIND(_list, _zigzag)
};
REGISTER_COMPONENT(NumberSlot)
REGISTER_COMPONENT(NumberList)
REGISTER_COMPONENT(NumberScreen)

namespace {

// The list is 500 high. Its slots are 100 high with a space of 16 between them, so it shows a little more
// than four lines.
class ScrollList : public TestWindow {
protected:
    ScrollList() {
        static const std::string folder = [] {
            const std::string files = FreshFolder();
            ReplaceFile(files + "/NumberSlot.qml", "import Orvanta\nButtonArea { implicitHeight: 100 }\n");
            ReplaceFile(files + "/NumberScreen.qml", R"(import Orvanta
                ScreenFrame {
                    takesKeys: true
                    ScrollArea {
                        objectName: "_list"; width: 616; height: 500
                        property int slotsPerLine: 2
                        property real contentSpace: 16
                    }
                    ScrollArea {
                        objectName: "_zigzag"; x: 616; width: 600; height: 500
                        property int slotsPerLine: 2
                        property real contentSpace: 0
                        property real stagger: 0.5
                    }
                })");
            AddQmlFolder(files);
            return files;
        }();
        const NumberScreen& screen = View::Create<NumberScreen>();
        list = &*screen._list;
        zigzag = &*screen._zigzag;
        scroll = ScrollView(list->Object());
    }
    void Show(int count) {
        std::vector<int> numbers(size_t(count), 0);
        std::iota(numbers.begin(), numbers.end(), 0);
        list->SetData(numbers);
        RunFrames(1);
    }
    // Returns the first and the last visible slot, each as "number@x,y".
    std::string Slots() {
        // The map sorts by record number, because reused slots needn't be in the order of their
        // records. Hidden slots are skipped, and y is negated so that it grows downwards.
        std::map<int, std::string> places;
        for (const NumberSlot* slot : list->Object().GetAll<NumberSlot>())
            if (slot->Object().ActiveSelf())
                places[slot->Number] = Format(
                    "{0}@{1},{2}", slot->Number, slot->Self().Position().x, -slot->Self().Position().y);
        if (places.empty()) return "";
        return places.begin()->second + " to " + places.rbegin()->second;
    }

    NumberList *list, *zigzag;
    ScrollView scroll;
};

TEST_F(ScrollList, ShowsAnyNumberOfRecordsInAFewSlots) {
    Show(3);
    EXPECT_EQ(Slots(), "0@0,0 to 2@0,116");
    EXPECT_EQ(scroll.ContentSize().y, 216);
    Show(500);
    EXPECT_EQ(Slots(), "0@0,0 to 11@316,580");
    EXPECT_EQ(scroll.ContentSize().y, 250 * 116 - 16);
    NumberSlot::Changes = 0;
    // At 120 the first line (0 to 100) has left the view, while the second (116 to 216) is still
    // partly visible. The slots of records 0 and 1 take 12 and 13, which makes two changes.
    scroll.SetContentPosition({0, 120});
    EXPECT_EQ(Slots(), "2@0,116 to 13@316,696");
    EXPECT_EQ(NumberSlot::Changes, 2) << "only slots that show a new record should change";
    // The relative position 0 is the end of the content. Ten slots are visible there, and the
    // other two of the twelve stay inactive.
    scroll.SetRelativePosition({0, 0});
    EXPECT_EQ(Slots(), "490@0,28420 to 499@316,28884");
    EXPECT_EQ(list->Object().GetAll<NumberSlot>(Inactive::Include).size(), 12u);
    Show(0);
    EXPECT_EQ(Slots(), "");
}

TEST_F(ScrollList, CanStaggerItsColumns) {
    // Show and Slots work on `list`, so they use the staggered list from here on. Its column at x
    // = 0 starts half a slot lower, at 0.5 * 100 = 50, and the first record goes to the other
    // column.
    list = zigzag;
    Show(2);
    EXPECT_EQ(Slots(), "0@300,0 to 1@0,50");
    Show(3);
    EXPECT_EQ(Slots(), "0@300,0 to 2@300,100");
}

TEST_F(ScrollList, LosesOnlyOneRecordByADoubleClick) {
    Show(4);
    for (const NumberSlot* slot : list->Object().GetAll<NumberSlot>())
        Button(slot->Object()).Clicked().Add([this, slot] {
            // The number is read at the click, since the slot may show another record by then.
            std::vector<int> others = list->Data();
            std::erase(others, slot->Number);
            list->SetData(others);
        });
    const Vector2 first = list->Object().GetAll<NumberSlot>().front()->Self().Middle();
    SimulatedFinger finger;
    const auto click = [&] {
        finger.Click(first);
        RunFrames(6);
    };
    click();
    // This click comes six frames after the first and hits record 1, which has moved to the same
    // place; it must not count.
    click();
    EXPECT_EQ(list->Data(), (std::vector{1, 2, 3}));
    RunFrames(10);
    click();
    EXPECT_EQ(list->Data(), (std::vector{2, 3})) << "after a pause, the click should count again";
}

TEST_F(ScrollList, LetsKeysReachAllRecords) {
    Show(500);
    const auto press = [this](Control key) {
        InputDevice hands;
        hands.Press(key);
        RunFrames(1);
        hands.ReleaseAll();
        RunFrames(1);
    };
    // Each press moves down one line of two records, so twenty presses lead from record 0 to 20 *
    // 2 = 40.
    for (int i = 0; i < 20; ++i) press("<Keyboard>/downArrow");
    int pressed = -1;
    for (const NumberSlot* slot : list->Object().GetAll<NumberSlot>())
        Button(slot->Object()).Clicked().Add([&pressed, slot] { pressed = slot->Number; });
    press("<Keyboard>/enter");
    EXPECT_EQ(pressed, 40);
}

}  // namespace
}  // namespace Orvanta
