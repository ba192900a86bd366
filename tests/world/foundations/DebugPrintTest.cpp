/*
 * Checks when the debug log shows lines, how they look and what it saves. The fixture gives each
 * test a fresh data folder, a fixed clock and no requested tags. A test then turns the log on with
 * Init and logs something. The lines shown arrive in logged, and those saved in the folder
 * DebugHistory. Saving is the work of later frames, so RunFrames has to come between a call and a
 * look at the files.
 */
#include "foundations/DebugPrint.h"

#include <fcntl.h>
#include <unistd.h>

#include "core/Files.h"
#include "objects/Scenes.h"
#include "platform/tasks/TaskTest.h"
#include "storage/DataFolder.h"
#include "support/FreshFolder.h"
#include "support/FullDisk.h"

namespace Orvanta {
namespace {

// An argument that counts how often it is turned into text, which shows whether a line was
// formatted at all.
struct Costly {};
int timesFormatted = 0;
std::string ToText(Costly) {
    ++timesFormatted;
    return "costly";
}

// The game's clock starts 30.125 seconds after a full minute.
class DebugLog : public TaskTest {
protected:
    DebugLog() {
        SetDataFolder(FreshFolder());
        Time().Drive(DateTime::FromUnixSeconds(1'800'000'030).AddSeconds(0.125));
        // Tags set in the environment in which the tests are started would otherwise change what
        // is shown.
        ShowTags(nullptr);
        timesFormatted = 0;
    }
    // The environment belongs to the whole process, so a request left behind would reach later
    // tests.
    ~DebugLog() override { ShowTags(nullptr); }

    // Arguments of DebugPrint::Init. Unless the log is forced, it is only on in debug builds or on request.
    static constexpr bool Forced = true, NotForced = false;

    // Requests these tags in the environment, or none if the text is null.
    static void ShowTags(const char* tags) {
        if (tags)
            setenv("ORVANTA_LOG", tags, 1);
        else
            unsetenv("ORVANTA_LOG");
    }

    // A file that doesn't exist reads as empty, so SavedLineCount() is 0 before anything is saved.
    static std::string ReadSaved(const char* file) {
        const std::string path = DataFolder() + "/DebugHistory/" + file;
        return FileExists(path) ? ReadFile(path) : "";
    }
    static size_t SavedLineCount() {
        const std::string all = ReadSaved("ALL.txt");
        return size_t(std::count(all.begin(), all.end(), '\n'));
    }
};

TEST_F(DebugLog, NeitherWritesNorFormatsLinesWhileItIsOff) {
    DebugPrint::LogError("Boot", "before anybody turned it on: {0}", Costly());
    EXPECT_EQ(logged, std::vector<std::string>());

    DebugPrint::Instance().Init(Forced);
    DebugPrint::Instance().Object().Destroy();
    // Lets a frame pass after the destruction. Lines logged up to then are dropped, so that only
    // the next call counts.
    RunFrames(1);
    logged.clear();
    DebugPrint::Log("Boot", "after its end: {0}", Costly());
    EXPECT_EQ(logged, std::vector<std::string>());
    EXPECT_EQ(timesFormatted, 0);
}

TEST(DebugLogWithoutAGame, IgnoresCalls) {
    // Passes if the call returns, although no GameInstance is in scope.
    DebugPrint::Log("without a game instance");
}

TEST_F(DebugLog, IsOnInDebugBuildsOrOnRequest) {
    DebugPrint::Instance().Init(NotForced);
#ifdef NDEBUG
    // Checked in release builds only, because a debug build turns the log on without being forced.
    // Inactive objects are included so that a switched-off log would be found, too.
    EXPECT_FALSE(LoadedScenes().Get<DebugPrint>(Inactive::Include));
#endif
    EXPECT_EQ(logged, std::vector<std::string>()) << "expected nothing in the log of players";
    ShowTags("ALL");
    DebugPrint::Instance().Init(NotForced);
    logged.clear();
    DebugPrint::Log("Boot", "{0} of {1}", 1, Costly());
    ASSERT_EQ(logged.size(), 1u);
    // The stamp ends with the 30.125 seconds of the fixture's clock, in four decimals.
    EXPECT_TRUE(logged[0].ends_with(":30.1250]\t[Boot]\t1 of costly")) << logged[0];
}

TEST_F(DebugLog, HasColoursInATerminalOnly) {
    DebugPrint::Instance().Init(Forced);
    const auto logWithTag = [this](LogTag tag) {
        logged.clear();
        DebugPrint::Log(tag, "ready");
        return logged.at(0);
    };
    constexpr LogTag orange{"Boot", {1, 0.5f, 0, 1}};
    EXPECT_TRUE(logWithTag(orange).ends_with("]\t[Boot]\tready")) << logWithTag(orange);

    // A pseudo-terminal takes the place of stderr, so the test doesn't need to be started in a
    // terminal. The copy of the old stderr is what restores it below.
    const int terminal = posix_openpt(O_RDWR | O_NOCTTY), originalStderr = dup(STDERR_FILENO);
    ASSERT_GE(terminal, 0);
    dup2(terminal, STDERR_FILENO);
    const std::string colored = logWithTag(orange), plain = logWithTag("Boot");
    dup2(originalStderr, STDERR_FILENO);
    close(originalStderr);
    close(terminal);
    // Half of 255 is 127.5, which is rounded to 128. A tag without a color gets no escape codes
    // even in a terminal.
    EXPECT_TRUE(colored.starts_with("\x1b[38;2;255;128;0m[") && colored.ends_with("ready\x1b[0m")) << colored;
    EXPECT_TRUE(plain.ends_with("]\t[Boot]\tready")) << plain;
}

TEST_F(DebugLog, ShowsRequestedTagsAndSavesAll) {
    // Init has to remove this file, which is missing from the list at the end of the test.
    ReplaceFile(DataFolder() + "/DebugHistory/Old.txt", "of the last run");
    ShowTags("ui;Net");
    DebugPrint::Instance().Init(NotForced);
    logged.clear();
    for (const char* tag : {"UI", "Net", "Game"}) DebugPrint::Log(std::string_view(tag), "said");
    DebugPrint::LogWarning("without a tag");
    // UI and Net are shown, as the case of a requested tag doesn't matter. Game and the line
    // without a tag are not.
    EXPECT_EQ(logged.size(), 2u);

    RunFrames(1);
    // One line is saved in each frame: 1 after the first and all 4 after three more, including the
    // two that weren't shown.
    EXPECT_EQ(SavedLineCount(), 1u);
    RunFrames(3);
    EXPECT_EQ(SavedLineCount(), 4u);
    EXPECT_TRUE(ReadSaved("Game.txt").ends_with("\t[Game]\tsaid\n"));
    EXPECT_EQ(ListFiles(DataFolder() + "/DebugHistory"),
        (std::vector<std::string>{"ALL.txt", "Game.txt", "Net.txt", "UI.txt"}));
}

TEST_F(DebugLog, ShowsRequestedTagsEvenIfItsSettingFileCannotBeReplaced) {
    ReplaceFile(DataFolder() + "/DebugSetting.txt", "Tag = Boot");
    ShowTags("ui");
    {
        // Files can't be written while this object lives, so the setting file still asks for Boot.
        // The tag from the environment must win all the same.
        const FullDisk full(0);
        DebugPrint::Instance().Init(NotForced);
    }
    logged.clear();
    DebugPrint::Log("Boot", "hidden");
    DebugPrint::Log("UI", "shown");
    ASSERT_EQ(logged.size(), 1u);
    EXPECT_TRUE(logged[0].ends_with("\t[UI]\tshown")) << logged[0];
}

TEST_F(DebugLog, FollowsItsSettingFileWhileTheGameRuns) {
    const std::string file = DataFolder() + "/DebugSetting.txt";
    ShowTags("ui");
    DebugPrint::Instance().Init(NotForced);
    EXPECT_EQ(
        ReadFile(file), "Debug = True\nTimeStamp = TRUE\nFileSave = TRUE\nMaxClearCount = 500\nTag = ui\n");

    const auto saveAndLog = [&](const char* setting) {
        ReplaceFile(file, setting);
        logged.clear();
        RunFrames(61);
        DebugPrint::Log("Net", "later");
        return Join(logged, "; ");
    };
    // Net isn't requested yet, so this line is hidden but kept. It appears with its time stamp
    // once the setting file names Net.
    DebugPrint::Log("Net", "earlier");
    EXPECT_TRUE(logged.empty());
    const std::string shown = saveAndLog("TimeStamp = false\nTag = net, Boot");
    EXPECT_TRUE(shown.ends_with("]\t[Net]\tearlier; [Net]\tlater")) << shown;
    // The invalid line is reported and leaves the log on, while the valid one before it still
    // takes effect.
    EXPECT_EQ(saveAndLog("Tag = all\nDebug = no"),
        "[ERROR] DebugPrint : PrintConsole :DebugSetting.txt: invalid line 'Debug = no'; [Net]\tlater");
    EXPECT_EQ(saveAndLog("Tag = none\nDebug = False"), "");
    // Turning the log on again shows the kept lines once more: the earlier one and two later ones,
    // followed by the new one. The line logged while Debug was False is missing.
    EXPECT_EQ(saveAndLog("TimeStamp = FALSE\nMaxClearCount = 1"),
        Format("{0}; [Net]\tlater; [Net]\tlater; [Net]\tlater", Split(shown, ";")[0]));
    RunFrames(1);
    EXPECT_EQ(SavedLineCount(), 4u);  // no line is written twice
}

TEST_F(DebugLog, SavesTheLastLinesWhenTheGameEnds) {
    DebugPrint::Instance().Init(Forced);
    for (int i = 0; i < 3; ++i) DebugPrint::Log("the last words");
    const std::string all = DataFolder() + "/DebugHistory/ALL.txt";
    // Ends the game without running another frame, so the lines must be saved by the ending
    // itself. The path is built before, while the instance still exists.
    instance.reset();
    EXPECT_EQ(Split(ReadFile(all), "\n", EmptyPieces::Drop).size(), 3u);
}

TEST_F(DebugLog, NeverLeavesItsFolderAndSurvivesAFailingDisk) {
    DebugPrint::Instance().Init(Forced);
    logged.clear();
    // A tag gives its file its name, so this one would lead two folders up.
    DebugPrint::Log(std::string("../../outside"), "a map's name");
    RunFrames(1);
    ASSERT_EQ(logged.size(), 2u);
    EXPECT_TRUE(logged[1].starts_with("[ERROR] DebugPrint : PrintConsole :'../../outside.txt'")) << logged[1];
    // The line is still saved in ALL.txt, though not in a file of its own.
    EXPECT_EQ(SavedLineCount(), 1u);

    DeleteFolder(DataFolder() + "/DebugHistory");
    DebugPrint::Log("lost");
    RunFrames(1);
    EXPECT_EQ(logged.size(), 4u);

    // Files can't be created below /proc, so Init itself has to cope with the failure and report
    // it.
    SetDataFolder("/proc/nowhere");
    DebugPrint::Instance().Init(Forced);
    EXPECT_TRUE(logged.back().starts_with("[ERROR]")) << logged.back();
}

}  // namespace
}  // namespace Orvanta
