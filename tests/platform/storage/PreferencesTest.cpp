#include "storage/Preferences.h"

#include <gtest/gtest.h>

#include "core/Files.h"
#include "core/GameInstance.h"
#include "core/Log.h"
#include "storage/DataFolder.h"
#include "support/FreshFolder.h"

namespace Orvanta {
namespace {

class PreferencesOfAPlayer : public testing::Test {
protected:
    std::string folder = FreshFolder();

    template <class Play>
    void Game(const Play& play) {
        GameInstance instance;
        const GameInstance::Scope scope(instance);
        SetDataFolder(folder);
        play();
    }
};

TEST_F(PreferencesOfAPlayer, SurviveTheGameWithTheirTypes) {
    Game([] {
        Preferences().Set("FullScreen", 2);
        Preferences().Set("ButtonSizeScale", 1.1f);
        Preferences().Set("UserName", "달리기 \"go\"");
        Preferences().Set("Whole", 1.f);
        Preferences().Set("Gone", true);
        Preferences().Delete("Gone");
        EXPECT_EQ(Preferences().Get("FullScreen", 0), 2);
    });
    Game([] {
        EXPECT_EQ(Preferences().Get("FullScreen", 0), 2);
        EXPECT_EQ(Preferences().Get("ButtonSizeScale", 1.f), 1.1f);
        EXPECT_EQ(Preferences().Get("UserName", ""), "달리기 \"go\"");
        EXPECT_EQ(Preferences().Get("Whole", 0.f), 1.f);
        EXPECT_EQ(Preferences().Get("FullScreen", "another type"), "another type");
        EXPECT_FALSE(Preferences().Has("Gone"));
        Preferences().Delete("UserName");
    });
    Game([] { EXPECT_FALSE(Preferences().Has("UserName")); });
}

TEST_F(PreferencesOfAPlayer, AreSetAsideWhenDamaged) {
    const LogSink before = ReplaceConsoleLog([](auto...) {});
    for (const char* damaged : {R"({"UserName": "cut o)", "[1]", ""}) {
        DeleteFolder(folder);
        ReplaceFile(folder + "/preferences.json", damaged);
        Game([] {
            EXPECT_FALSE(Preferences().Has("UserName"));
            Preferences().Set("UserName", "new");
        });
        const std::vector<std::string> files = ListFiles(folder);
        ASSERT_EQ(files.size(), 2u);
        EXPECT_EQ(ReadFile(folder + "/" + files[1]), damaged);
        Game([] { EXPECT_EQ(Preferences().Get("UserName", ""), "new"); });
    }
    ReplaceConsoleLog(before);
}

TEST_F(PreferencesOfAPlayer, AreSavedAsSoonAsThatIsPossible) {
    const LogSink before = ReplaceConsoleLog([](auto...) {});
    Game([&] {
        Preferences().Set("Seen", true);
        DeleteFolder(folder);
        ReplaceFile(folder, "no folder");
        Preferences().Save();
        DeleteFile(folder);
        Preferences().Save();
        EXPECT_TRUE(FileExists(folder + "/preferences.json"));
    });
    ReplaceConsoleLog(before);
}

TEST_F(PreferencesOfAPlayer, OfANewerGameAreKeptAsFarAsTheyAreKnown) {
    ReplaceFile(folder + "/preferences.json", R"({"Seen": true, "List": [1, 2], "None": null})");
    Game([] {
        EXPECT_TRUE(Preferences().Get("Seen", false));
        EXPECT_FALSE(Preferences().Has("List"));
    });
}

TEST_F(PreferencesOfAPlayer, AreSavedWhenTheProcessExitsInTheMiddle) {
    const auto exitEarly = [&] {
        Game([] {
            Preferences().Set("Seen", true);
            std::exit(0);
        });
    };
    EXPECT_EXIT(exitEarly(), testing::ExitedWithCode(0), "");
    Game([] { EXPECT_TRUE(Preferences().Get("Seen", false)); });
}

TEST_F(PreferencesOfAPlayer, OfAGameThatOnlyReadsDontReplaceNewerOnes) {
    Game([&] {
        EXPECT_FALSE(Preferences().Has("UserName"));
        Game([] { Preferences().Set("UserName", "other"); });
    });
    Game([] { EXPECT_EQ(Preferences().Get("UserName", ""), "other"); });
}

}  // namespace
}  // namespace Orvanta
