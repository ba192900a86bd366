/*
 * Checks that files are replaced as a whole, even when the disk fills up or several threads write,
 * and that listing, appending, deleting and joining paths treat missing files and odd names as
 * expected. Each test works in a folder of its own, which the fixture obtains before the test body
 * runs.
 */
#include "core/Files.h"

#include <gtest/gtest.h>

#include <thread>

#include "support/FreshFolder.h"
#include "support/FullDisk.h"

namespace Orvanta {
namespace {

using Names = std::vector<std::string>;

class Files : public testing::Test {
protected:
    std::string folder = FreshFolder();
};

TEST_F(Files, AreReplacedWhole) {
    // Nothing here creates the folders in between, so ReplaceFile has to.
    const std::string path = folder + "/deep/er/map.lm";
    ReplaceFile(path, "the first content");
    // The explicit length keeps the zero byte and what follows; without it the text would end
    // after "se".
    ReplaceFile(path, std::string("se\0cond", 7));
    EXPECT_EQ(ReadFile(path), std::string("se\0cond", 7));
    EXPECT_EQ(ListFiles(folder + "/deep/er"), Names{"map.lm"}) << "no temporary file may be left";
}

TEST_F(Files, KeepTheirOldContentWhenTheDiskIsFull) {
    const std::string path = folder + "/map.lm";
    ReplaceFile(path, "old");

    std::string error;
    try {
        // The limit lasts until the try block is left, so the checks below run without it.
        const FullDisk full(1000);
        ReplaceFile(path, std::string(5000, 'x'));
    } catch (const std::exception& failure) {
        error = failure.what();
    }

    // If nothing was thrown, error is empty and this check fails too.
    EXPECT_NE(error.find(path), error.npos) << error;
    EXPECT_EQ(ReadFile(path), "old");
    EXPECT_EQ(ListFiles(folder), Names{"map.lm"});
}

TEST_F(Files, AreNeverMixedUpByWritersOnSeveralThreads) {
    const std::string path = folder + "/shared";
    const auto write = [&](char letter) {
        for (int i = 0; i < 50; ++i) ReplaceFile(path, std::string(20'000, letter));
    };
    // The first round runs before the other threads start, so that the reader below finds a file.
    write('a');
    std::thread second(write, 'b');
    std::thread third(write, 'c');
    for (int i = 0; i < 200; ++i) {
        const std::string content = ReadFile(path);
        // Either letter is fine, but a mixture or a shortened text differs from 20,000 copies of
        // its first character.
        EXPECT_EQ(content, std::string(20'000, content[0]));
    }
    // The threads reach path through a reference, so they must end before it goes out of scope.
    second.join();
    third.join();
}

TEST_F(Files, AreListedInOrderAndAppendedTo) {
    EXPECT_EQ(ListFiles(folder + "/missing"), Names{});
    // The names are created out of order to show that the lists are sorted.
    for (const char* name : {"b", "a", "sub/c", "sub/deeper/d"}) ReplaceFile(folder + "/" + name, name);
    EXPECT_EQ(ListFiles(folder), (Names{"a", "b"}));
    EXPECT_EQ(ListFilesBelow(folder), (Names{"a", "b", "sub/c", "sub/deeper/d"}));
    EXPECT_EQ(ListFilesBelow(folder + "/a/models"), Names{}) << "a path below a file must count as missing";
    // A file in place of the folder is an error, whereas a missing folder gives an empty list.
    EXPECT_THROW(ListFiles(folder + "/a"), std::runtime_error);

    AppendToFile(folder + "/a", "+1\n");
    AppendToFile(folder + "/new", "1");
    EXPECT_EQ(ReadFile(folder + "/a") + ReadFile(folder + "/new"), "a+1\n1");

    DeleteFile(folder + "/a");
    // Deleting something that is already gone must not fail.
    DeleteFile(folder + "/a");
    DeleteFolder(folder + "/sub");
    DeleteFolder(folder + "/sub");
    EXPECT_EQ(ListFilesBelow(folder), (Names{"b", "new"}));
}

TEST_F(Files, WithUntrustedNamesStayInTheirFolder) {
    EXPECT_EQ(PathIn("maps", "Sky. 2"), "maps/Sky. 2");
    // Two dots are refused only as a complete part of a path, not at the start of a longer name.
    EXPECT_EQ(PathBelow("maps", "Orvanta/..harbour.lm"), "maps/Orvanta/..harbour.lm");
    for (const std::string name : {"", ".", "..", "a/b", "/etc", "a\\b"})
        EXPECT_ANY_THROW(PathIn("maps", name)) << name;
    // Functions that take C strings would stop at the zero byte and see only "a".
    EXPECT_ANY_THROW(PathIn("maps", std::string("a\0.lm", 5)));
    for (const std::string name : {"", "/a", "a/", "a//b", "a/../../b"})
        EXPECT_ANY_THROW(PathBelow("maps", name)) << name;
}

}  // namespace
}  // namespace Orvanta
