/*
 * Drags a pager of three pages, each 600 wide, with a simulated finger and checks the page number,
 * the scroll position and the dots after each drag. PagedScreen connects the two parts: a page
 * change of `_pages` calls ShowPage of `_dots`.
 */
#include "app/QmlFiles.h"
#include "core/Files.h"
#include "core/Text.h"
#include "presentation/lists/OVPageScrollViewUI.h"
#include "screens/SimulatedInput.h"
#include "support/FreshFolder.h"
#include "support/TestWindow.h"

namespace Orvanta {

class PagedScreen final : public Screen {
public:
    Ref<OVPageScrollViewUI> _pages;
    Ref<OVPageScrollInidcator> _dots;
    BIND(_pages, _dots)

private:
    void OnCreated() override { _pages->OnPageChanged.Add(*_dots, &OVPageScrollInidcator::ShowPage); }
};
REGISTER_COMPONENT(PagedScreen)

namespace {

class PageScroll : public TestWindow {
protected:
    PageScroll() {
        // The static is set once per process, so the file is written and its folder registered
        // only for the first test of this fixture.
        static const std::string folder = [] {
            const std::string files = FreshFolder();
            ReplaceFile(files + "/PagedScreen.qml", R"(import Orvanta
                ScreenFrame {
                    ScrollArea {
                        objectName: "_pages"; x: 200; y: 200; width: 600; height: 400
                        contentWidth: 1800; contentHeight: 400; horizontal: true; vertical: false
                    }
                    OVPageScrollInidcator { objectName: "_dots" }
                })");
            AddQmlFolder(files);
            return files;
        }();
        screen = &View::Create<PagedScreen>();
        RunFrames(2);
    }
    PagedScreen* screen;
};

TEST_F(PageScroll, TurnsOnePageForEachDragAndStopsAtTheEnds) {
    const struct {
        const char* what;
        float drag;
        int page;
    } cases[] = {
        {"back from the first", 300, 0},
        {"a short drag", -30, 1},
        {"a long one", -500, 2},
        {"on from the last", -300, 2},
        {"and back", 40, 1},
    };
    const ScrollView scroll(screen->_pages->Object());
    // The cases share one screen, so each starts at the page where the last one ended: 0, 1, 2, 2,
    // 1. A drag of -500 still turns only one page, from 1 to 2.
    for (const auto& c : cases) {
        SimulatedFinger finger;
        finger.Press(scroll).MoveBy({c.drag / 2, 0}).MoveBy({c.drag / 2, 0}).Release();
        RunFrames(30);
        EXPECT_EQ(screen->_pages->CurrentPage(), c.page) << c.what;
        EXPECT_FLOAT_EQ(scroll.ContentPosition().x, -600.f * float(c.page)) << c.what;
        EXPECT_EQ(screen->_dots->Self().Setting("page"), Format("{0}", c.page)) << c.what;
    }
}

}  // namespace
}  // namespace Orvanta
