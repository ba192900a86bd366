/*
 * Tests the notice, dialog and loading popups and the screen transition through the UIManager that
 * the fixture creates and destroys for each test. The helpers find a popup by its class, read its
 * message and click its buttons with a simulated finger. Most callbacks append words to a string,
 * so that one comparison shows which of them ran and in which order.
 */
#include <QtCore/QCoreApplication>
#include <QtCore/QElapsedTimer>

#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "presentation/UIManager.h"
#include "presentation/popups/AnnouncementUI.h"
#include "presentation/popups/CommonDialogUI.h"
#include "presentation/popups/CommonLoadingUI.h"
#include "screens/SimulatedInput.h"
#include "support/TestWindow.h"

namespace Orvanta {
namespace {

class Popups : public TestWindow {
protected:
    Popups() {
        LocalizationManager::Load();
        View::Create<UIManager>();
    }
    ~Popups() override { UIManager::Instance().Object().DestroyNow(); }

    template <class Popup>
    static bool IsOpen() {
        return UIManager::Instance().IsOpenedUI<Popup>();
    }
    // Returns the message of the open popup; empty if the popup is closed.
    template <class Popup>
    static std::string Shown() {
        GameObject* text = UIManager::Instance().GetUI<Popup>()->Object().FindBelow("_messageTxt");
        return IsOpen<Popup>() ? Text(*text).Get() : "";
    }
    template <class Popup>
    static void Click(std::string_view button) {
        SimulatedFinger().Click(Button(*UIManager::Instance().GetUI<Popup>()->Object().FindBelow(button)));
    }
    void CloseNotice() {
        RunFrames(70);  // the close button is disabled at first
        Click<AnnouncementUI>("_closeBtn");
    }
};

TEST_F(Popups, ShowNoticesOneAfterTheOther) {
    std::string closed;
    for (const char* each : {"one", "two", "three"})
        Screens->Announce(each, [&closed, each] { closed += Format("{0} ", each); });
    // Notices queue up: only the first is shown, and closing it runs its callback and shows the
    // next.
    for (const char* each : {"one", "two", "three"}) {
        EXPECT_EQ(Shown<AnnouncementUI>(), each);
        Click<AnnouncementUI>("_closeBtn");
        EXPECT_EQ(Shown<AnnouncementUI>(), each) << "an early click shouldn't close the notice";
        CloseNotice();
    }
    EXPECT_EQ(closed, "one two three ");
    EXPECT_FALSE(IsOpen<AnnouncementUI>());
}

TEST_F(Popups, ReplaceAllNoticesWithAForcedOne) {
    std::string closed;
    const auto note = [&closed](const char* what) { return [&closed, what] { closed += what; }; };
    Screens->Announce("shown", note("shown"));
    Screens->Announce("waiting", note("waiting"));
    // The third argument forces the notice: it replaces the shown one and empties the queue, and
    // the callbacks of both dropped notices don't run.
    Screens->Announce("forced", note("forced"), true);
    EXPECT_EQ(Shown<AnnouncementUI>(), "forced");
    CloseNotice();
    EXPECT_EQ(closed, "forced");
    EXPECT_FALSE(IsOpen<AnnouncementUI>());
}

TEST_F(Popups, AnnounceAnotherNoticeWhenOneCloses) {
    // The callback announces while its own notice is closing, so the new one must not be closed
    // along with it.
    Screens->Announce("first", [] { Screens->Announce("then"); });
    CloseNotice();
    EXPECT_EQ(Shown<AnnouncementUI>(), "then");
    CloseNotice();
    Screens->Announce("cleared", [] { ADD_FAILURE(); });
    // This also closes the notice that is already shown, without its callback. The queue must
    // still work afterwards, which "later" checks.
    AnnouncementUI::ClearQueue();
    EXPECT_FALSE(IsOpen<AnnouncementUI>());
    Screens->Announce("later");
    EXPECT_EQ(Shown<AnnouncementUI>(), "later");
}

TEST_F(Popups, CloseADialogBeforeItsCallbackRuns) {
    std::string answers;
    const auto answer = [&answers](const char* what) {
        return [&answers, what] { answers += IsOpen<CommonDialogUI>() ? "still open " : what; };
    };
    CommonDialogUI::Open("Old?", answer("old "), answer("old "));
    // The second Open replaces the first dialog without running either of its callbacks, so no
    // "old" ends up in `answers`.
    CommonDialogUI::Open("Sure?", answer("yes "), answer("no "));
    EXPECT_EQ(Shown<CommonDialogUI>(), "Sure?");
    Click<CommonDialogUI>("_btnCancel");
    CommonDialogUI::Open("Sure?", answer("yes "), answer("closed "));
    // Closing the dialog from outside runs the second callback, as the cancel button does.
    UIManager::Instance().CloseLastUI();
    // If the dialog closed only after its callback, it would take the newly opened "Really?" with
    // it.
    CommonDialogUI::Open("Sure?", [] { CommonDialogUI::Open("Really?", {}); });
    Click<CommonDialogUI>("_btnConfirm");
    EXPECT_EQ(answers, "no closed ");
    EXPECT_EQ(Shown<CommonDialogUI>(), "Really?");
}

TEST_F(Popups, CloseTheLoadingPopupWithTheNextScene) {
    CommonLoadingUI::Open();
    CommonLoadingUI::Open();
    // Calls of Open aren't counted: one Close is enough for two.
    CommonLoadingUI::Close();
    EXPECT_FALSE(IsOpen<CommonLoadingUI>());
    CommonLoadingUI::Open();
    Post(MenuBackEvent{});
    EXPECT_TRUE(IsOpen<CommonLoadingUI>()) << "the back key shouldn't close the popup";
    Post(SceneLoadedEvent{"Town"});
    EXPECT_FALSE(IsOpen<CommonLoadingUI>());
}

TEST_F(Popups, ChangeTheScreenOnceATransitionCoversIt) {
    std::string changes;
    UIManager::Instance().StartTransition([&changes] { changes += "dropped"; });
    // Replaces the first change before it has run.
    UIManager::Instance().StartTransition([&changes] { changes += "made"; });
    EXPECT_EQ(changes, "");
    // The change runs while events are processed. The limit of five seconds ends the wait if it
    // never comes.
    QElapsedTimer waiting;
    waiting.start();
    while (changes.empty() && waiting.elapsed() < 5000) QCoreApplication::processEvents();
    EXPECT_EQ(changes, "made");
}

}  // namespace
}  // namespace Orvanta
