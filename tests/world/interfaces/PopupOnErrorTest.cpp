/*
 * Checks that a failing task given to Utils::PopupOnErrorAsync ends with the result false, a log
 * entry and a popup, and not with an exception. The fixture plugs itself in as the screen
 * interface, so announcements land in `shown` instead of on a screen. Succeed and Fail first wait
 * for a frame, so the tests that use them run frames before they look at the outcome.
 */
#include "interfaces/PopupOnError.h"

#include "core/Files.h"
#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "interfaces/Screens.h"
#include "platform/tasks/TaskTest.h"
#include "storage/DataFolder.h"
#include "support/FreshFolder.h"
#include "tasks/Waits.h"

namespace Orvanta {
namespace {

class Failures : public TaskTest, protected ScreenInterface {
protected:
    Failures() { Screens.Plug(*this); }

    // Calls onClosed at once, as if the popup had been closed immediately, so that a test can
    // count these calls.
    void Announce(std::string_view message, std::function<void()> onClosed, bool replacesOthers) override {
        shown.push_back(Format("{0}, replaces others: {1}", message, replacesOthers));
        if (onClosed) onClosed();
    }

    static Task<> Succeed() { co_await NextFrame(); }
    static Task<> Fail() {
        co_await NextFrame();
        throw std::runtime_error("the bridge is out");
    }

    std::vector<std::string> shown;
};

TEST_F(Failures, AreLoggedAndShownButNotThrown) {
    int timesClosed = 0;
    const auto close = [&timesClosed] { ++timesClosed; };
    const Task<bool> good = Utils::PopupOnErrorAsync(Succeed(), "never shown", close);
    const Task<bool> bad = Utils::PopupOnErrorAsync(Fail(), "Failed to load", close, true);
    EXPECT_TRUE(shown.empty());
    RunFrames(2);

    EXPECT_TRUE(good.Result());
    EXPECT_FALSE(bad.Result());
    EXPECT_EQ(shown, std::vector<std::string>{"Failed to load, replaces others: True"});
    // Both tasks were given `close`, so a count of 1 shows that success doesn't call it.
    EXPECT_EQ(timesClosed, 1);
    EXPECT_EQ(logged, std::vector<std::string>{"Failed to load: the bridge is out"});
}

TEST_F(Failures, IncludeACancelledTask) {
    CancelSource source;
    const Task<bool> cancelled = Utils::PopupOnErrorAsync(Delay(5, source.Token()), "Failed to sync");
    // No frame runs between this and the reading of the result, so cancelling must finish the task
    // at once.
    source.Cancel();
    EXPECT_FALSE(cancelled.Result());
    EXPECT_EQ(shown.size(), 1u);
}

// If the data folder can't be written, most operations fail with messages that don't name this cause.
TEST_F(Failures, NameTheDataFolderIfItCannotBeWritten) {
    const std::string file = FreshFolder() + "/file";
    // A plain file now stands where the data folder's parent would have to be, so the folder can't
    // be created.
    ReplaceFile(file, "");
    LocalizationManager::Load();
    SetDataFolder(file + "/data");
    Utils::PopupOnErrorAsync(Fail(), "Failed to load");
    RunFrames(2);
    ASSERT_EQ(shown.size(), 1u);
    EXPECT_NE(shown[0].find("Make room on the disk"), std::string::npos) << shown[0];
    EXPECT_NE(shown[0].find(file + "/data"), std::string::npos) << shown[0];
}

}  // namespace
}  // namespace Orvanta
