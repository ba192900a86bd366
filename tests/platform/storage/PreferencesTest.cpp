/*
 * Checks that preferences survive from one game instance to the next through a JSON file in the
 * data folder. A test plays several short games in the same folder, so a value seen in a later
 * game must have come from the file and not from memory. Between games, some tests damage, block
 * or write that file by hand to see what the next load or save makes of it.
 */
#include "storage/Preferences.h"

#include <gtest/gtest.h>

#include "core/Files.h"
#include "core/GameInstance.h"
#include "core/Log.h"
#include "storage/DataFolder.h"
#include "support/FreshFolder.h"

namespace Orvanta {
namespace {

class PlayerPreferences : public testing::Test {
protected:
    std::string folder = FreshFolder();

    // Calls `play` in a new game instance, which saves the preferences when it is destroyed.
    template <class Play>
    void RunGame(const Play& play) {
        GameInstance instance;
        const GameInstance::Scope scope(instance);
        SetDataFolder(folder);
        play();
    }
};

TEST_F(PlayerPreferences, KeepTheirValuesAndTypesAfterARestart) {
    // The float 1.1f must come back exactly, and the whole float 1.f must still be a float: read
    // back as the integer 1, it would not match the float default in the next game, which would
    // then get 0.
    RunGame([] {
        Preferences().Set("FullScreen", 2);
        Preferences().Set("ButtonSizeScale", 1.1f);
        Preferences().Set("UserName", "달리기 \"go\"");
        Preferences().Set("Whole", 1.f);
        Preferences().Set("Gone", true);
        Preferences().Delete("Gone");
        EXPECT_EQ(Preferences().Get("FullScreen", 0), 2);
    });
    RunGame([] {
        EXPECT_EQ(Preferences().Get("FullScreen", 0), 2);
        EXPECT_EQ(Preferences().Get("ButtonSizeScale", 1.f), 1.1f);
        EXPECT_EQ(Preferences().Get("UserName", ""), "달리기 \"go\"");
        EXPECT_EQ(Preferences().Get("Whole", 0.f), 1.f);
        // A stored value of another type counts as absent, so the default is returned instead of a
        // conversion.
        EXPECT_EQ(Preferences().Get("FullScreen", "another type"), "another type");
        EXPECT_FALSE(Preferences().Has("Gone"));
        Preferences().Delete("UserName");
    });
    RunGame([] { EXPECT_FALSE(Preferences().Has("UserName")); });
}

TEST_F(PlayerPreferences, AreRenamedAndReplacedIfTheyAreDamaged) {
    const LogRedirection silence([](auto...) {});
    // The samples are an object that is cut off, valid JSON that is no object, and an empty file.
    for (const char* damaged : {R"({"UserName": "cut o)", "[1]", ""}) {
        // Starts each round without the files of the previous one, as the count of two files below
        // depends on it.
        DeleteFolder(folder);
        ReplaceFile(folder + "/preferences.json", damaged);
        RunGame([] {
            EXPECT_FALSE(Preferences().Has("UserName"));
            Preferences().Set("UserName", "new");
        });
        const std::vector<std::string> files = ListFiles(folder);
        // One file is the newly saved preferences.json, the other is the damaged one under its new
        // name, which sorts after it and still has its old content.
        ASSERT_EQ(files.size(), 2u);
        EXPECT_EQ(ReadFile(folder + "/" + files[1]), damaged);
        RunGame([] { EXPECT_EQ(Preferences().Get("UserName", ""), "new"); });
    }
}

TEST_F(PlayerPreferences, AreSavedAsSoonAsTheFolderIsWritable) {
    const LogRedirection silence([](auto...) {});
    RunGame([&] {
        Preferences().Set("Seen", true);
        DeleteFolder(folder);
        // A file now has the folder's name, so nothing can be written below it and the first Save
        // fails. The value must still count as unsaved afterwards, or the second Save would have
        // nothing to write.
        ReplaceFile(folder, "no folder");
        Preferences().Save();
        DeleteFile(folder);
        Preferences().Save();
        EXPECT_TRUE(FileExists(folder + "/preferences.json"));
    });
}

TEST_F(PlayerPreferences, IgnoreValuesOfUnknownTypes) {
    ReplaceFile(folder + "/preferences.json", R"({"Seen": true, "List": [1, 2], "None": null})");
    RunGame([] {
        EXPECT_TRUE(Preferences().Get("Seen", false));
        EXPECT_FALSE(Preferences().Has("List"));
    });
}

TEST_F(PlayerPreferences, AreSavedWhenTheProcessExits) {
    const auto exitEarly = [&] {
        RunGame([] {
            Preferences().Set("Seen", true);
            // std::exit doesn't unwind the stack, so the destructor of the game instance in
            // RunGame doesn't run and the save has to happen during the exit itself.
            std::exit(0);
        });
    };
    // The early exit takes place in a child process, which can hand its value to the next game
    // only through the file.
    EXPECT_EXIT(exitEarly(), testing::ExitedWithCode(0), "");
    RunGame([] { EXPECT_TRUE(Preferences().Get("Seen", false)); });
}

TEST_F(PlayerPreferences, AreNotOverwrittenByAGameThatOnlyReadsThem) {
    RunGame([&] {
        EXPECT_FALSE(Preferences().Has("UserName"));
        // The inner game saves while the outer one still holds the empty state it has read. If the
        // outer game also saved when it ended, "other" would be lost.
        RunGame([] { Preferences().Set("UserName", "other"); });
    });
    RunGame([] { EXPECT_EQ(Preferences().Get("UserName", ""), "other"); });
}

}  // namespace
}  // namespace Orvanta
