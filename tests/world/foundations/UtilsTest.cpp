#include "foundations/Utils.h"

#include <set>

#include "core/Color.h"
#include "core/Files.h"
#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "loop/Pace.h"
#include "platform/tasks/TaskTest.h"
#include "ports/GameServer.h"
#include "ports/Screens.h"
#include "storage/DataFolder.h"
#include "support/FreshFolder.h"
#include "tasks/Waits.h"

namespace Orvanta {
namespace {

class Failures : public TaskTest, protected ScreenPort {
protected:
    Failures() { Screens.Plug(*this); }

    void Announce(std::string_view message, std::function<void()> onClosed, bool forced) override {
        shown.push_back(Format("{0}, forced: {1}", message, forced));
        if (onClosed) onClosed();
    }

    static Task<> Work(bool succeeds) {
        co_await NextFrame();
        if (!succeeds) throw std::runtime_error("the bridge is out");
    }

    std::vector<std::string> shown;
};

TEST_F(Failures, AreLoggedAndShownAndGoNoFurther) {
    int closed = 0;
    const auto close = [&closed] { ++closed; };
    const Task<bool> good = Utils::PopupOnErrorAsync(Work(true), "never shown", close);
    const Task<bool> bad = Utils::PopupOnErrorAsync(Work(false), "Failed to load", close, true);
    EXPECT_TRUE(shown.empty());
    Frames(2);

    EXPECT_TRUE(good.Result());
    EXPECT_FALSE(bad.Result());
    EXPECT_EQ(shown, std::vector<std::string>{"Failed to load, forced: True"});
    EXPECT_EQ(closed, 1);
    EXPECT_EQ(logged, std::vector<std::string>{"Failed to load: the bridge is out"});
}

TEST_F(Failures, IncludeACancelledTask) {
    CancelSource source;
    const Task<bool> cancelled = Utils::PopupOnErrorAsync(Delay(5, source.Token()), "Failed to sync");
    source.Cancel();
    EXPECT_FALSE(cancelled.Result());
    EXPECT_EQ(shown.size(), 1u);
}

// Most things fail then, each with a message that would lead nobody to the reason.
TEST_F(Failures, AreThoseOfTheDiskWhereNothingCanBeSaved) {
    const std::string file = FreshFolder() + "/file";
    ReplaceFile(file, "");
    LocalizationManager::Load();
    SetDataFolder(file + "/data");
    Utils::PopupOnErrorAsync(Work(false), "Failed to load");
    Frames(2);
    ASSERT_EQ(shown.size(), 1u);
    EXPECT_NE(shown[0].find("Make room on the disk"), std::string::npos) << shown[0];
    EXPECT_NE(shown[0].find(file + "/data"), std::string::npos) << shown[0];
}

class Server : public TaskTest, protected GameServerPort {
protected:
    Server() { GameServer.Plug(*this); }
    void Update(DedicatedServerLifecycle now) override { told = now; }
    bool IsReporting() override { return ++asked < 3; }

    DedicatedServerLifecycle told{};
    int asked = 0;
};

TEST_F(Server, EndsWhenItsLastReportHasArrived) {
    Utils::QuitAfterReporting(DedicatedServerLifecycle::Terminated);
    EXPECT_EQ(told, DedicatedServerLifecycle::Terminated);
    RunUntilAskedToEnd();
    EXPECT_EQ(asked, 3);
    EXPECT_EQ(
        logged, (std::vector<std::string>{"QuitAfterReporting begin: Terminated", "QuitAfterReporting end"}));
}

TEST(Addresses, HaveOneSlashBetweenTheirParts) {
    const struct {
        std::initializer_list<std::string_view> parts;
        std::string url;
    } cases[] = {
        {{"a/", "/b", "c"}, "a/b/c"},
        {{"a", "", "b"}, "a/b"},
        {{"a", ""}, "a/"},
        {{"", "gs://maps//", "//7/"}, "gs://maps/7/"},
        {{}, ""},
    };
    for (const auto& c : cases) EXPECT_EQ(Utils::UrlCombine(c.parts), c.url);
}

TEST(RunnerTags, ShowTheirNumberInAColor) {
    const struct {
        const char *tag, *text;
    } cases[] = {
        {"Runner#12", "Runner<color=#FF8000>#12</color>"},
        {"a#b#c", "a<color=#FF8000>#b</color>"},
        {"달리기", "달리기"},
        {"<b>Kim#1", "<\u2060b>Kim<color=#FF8000>#1</color>"},
        {"", ""},
    };
    for (const auto& c : cases) EXPECT_EQ(Utils::RunnerTagToRichText(c.tag, {1, 0.5f, 0, 0.2f}), c.text);
}

TEST(RoomKeys, AreDigitsAndDifferWithinOneMoment) {
    std::set<std::string> keys;
    for (int i = 0; i < 20; ++i) {
        const std::string key = Utils::GenerateUniqueHashKey(5);
        EXPECT_EQ(key.size(), 5u);
        EXPECT_EQ(key.find_first_not_of("0123456789"), key.npos) << key;
        keys.insert(key);
    }
    EXPECT_GT(keys.size(), 10u);
}

}  // namespace
}  // namespace Orvanta
