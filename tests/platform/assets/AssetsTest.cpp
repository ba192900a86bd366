/*
 * Tests how assets are loaded from content folders, shared, reloaded and unloaded, both at once
 * and through tasks. Three small asset types provide the cases: a song counts its reads and
 * rejects an empty file, an album loads the song that its file names, and a film remembers the
 * thread that made it. The fixture writes a fresh folder of such files and adds it to the assets
 * before a test begins. Tests of asynchronous loads run frames until their task is done.
 */
#include "assets/Assets.h"

#include <gtest/gtest.h>

#include <thread>

#include "core/Clock.h"
#include "core/Files.h"
#include "core/GameInstance.h"
#include "core/Text.h"
#include "loop/Frame.h"
#include "support/FreshFolder.h"

namespace Orvanta {
namespace {

struct Song {
    static constexpr AssetSource Source{.Extension = ".song"};
    static Song FromFile(const AssetFile& file) {
        // Counted before the check below, so that a read that fails counts as well.
        ++ReadCount;
        if (file.Content.empty()) throw std::runtime_error("a song without a word");
        return {file.Content};
    }
    static inline int ReadCount = 0;

    std::string Words;
};

struct Album {
    static constexpr AssetSource Source{.Extension = ".album"};
    // The file holds nothing but the key of a song. Loading the song from here ties the two
    // together: a changed song makes the album reload, and the song stays loaded as long as the
    // album does.
    static Album FromFile(const AssetFile& file) { return {Assets().Load<Song>(file.Content)}; }

    Asset<Song> First;
};

struct Film {
    static constexpr AssetSource Source{.Extension = ".film", .SlowToMake = true};
    static Film FromFile(const AssetFile&) { return {std::this_thread::get_id()}; }

    std::thread::id CreatedBy;
};

class GameAssets : public testing::Test {
protected:
    std::string content = FreshFolder();
    GameInstance instance;
    // Must be declared after the instance. Members are destroyed in reverse order, so the scope
    // ends before the instance it refers to.
    GameInstance::Scope scope{instance};

    GameAssets() {
        Song::ReadCount = 0;
        Assets().AddFolder(content);
        // Each of these songs has its own key as its words, so the words tell a test which file
        // was read.
        for (const char* key : {"sea/shanty", "sea/deep/whale", "hymn"})
            ReplaceFile(Format("{0}/{1}.song", content, key), key);
        ReplaceFile(content + "/sea/best.album", "sea/shanty");
        ReplaceFile(content + "/sea/storm.film", "");
        ReplaceFile(content + "/silence.song", "");
    }

    template <class Load>
    static std::string ErrorOf(const Load& load) {
        try {
            load();
        } catch (const std::exception& error) {
            return error.what();
        }
        return "none";
    }

    template <class T>
    static void RunUntilDone(const Task<T>& task) {
        // The limit makes a task that hangs fail the test after some seconds instead of blocking
        // it.
        for (int frame = 0; !task.Done() && frame < 5000; ++frame) {
            RunFrame(0.001);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        ASSERT_TRUE(task.Done());
    }
};

TEST_F(GameAssets, AreReloadedWhenOneHasChanged) {
    const Asset<Album> old = Assets().Load<Album>("sea/best");
    EXPECT_TRUE(Assets().UnloadIfChanged().empty());
    const auto save = [this](const char* words) {
        // Waits until the file gets another time stamp, by which the game detects changes.
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
        ReplaceFile(content + "/sea/shanty.song", words);
    };
    save("heave");
    EXPECT_EQ(Assets().UnloadIfChanged(), std::vector{content + "/sea/shanty.song"});
    // The album's own file has not changed. It has the new words because it was made again with
    // the changed song.
    EXPECT_EQ(Assets().Load<Album>("sea/best")->First->Words, "heave");
    // An album that was handed out earlier keeps its old song.
    EXPECT_EQ(old->First->Words, "sea/shanty");

    save("");
    EXPECT_THROW(Assets().UnloadIfChanged(), std::runtime_error);
    EXPECT_TRUE(Assets().UnloadIfChanged().empty()) << "a failed reload must be reported only once";
    EXPECT_EQ(Assets().Load<Album>("sea/best")->First->Words, "heave");
}

TEST_F(GameAssets, AreSharedUntilTheyAreUnusedAndUnloaded) {
    Asset<Song> shanty = Assets().Load<Song>("sea/shanty");
    EXPECT_EQ(shanty->Words, "sea/shanty");
    EXPECT_EQ(Assets().Load<Song>("sea/shanty"), shanty);

    Assets().Load<Album>("sea/best");
    // Nobody holds the album, so it is unloaded, but the song stays because shanty still refers to
    // it. The count of 1 below shows that it was not read again.
    Assets().UnloadUnused();
    EXPECT_EQ(Assets().Load<Song>("sea/shanty"), shanty);
    EXPECT_EQ(Song::ReadCount, 1);

    shanty = {};
    Assets().Load<Album>("sea/best");
    Assets().UnloadUnused();  // unloads the album, and the song that only the album referred to
    Assets().Load<Song>("sea/shanty");
    EXPECT_EQ(Song::ReadCount, 2);
}

TEST_F(GameAssets, AreListedByFolder) {
    EXPECT_EQ(Assets().Keys<Song>("sea"), (std::vector<std::string>{"sea/deep/whale", "sea/shanty"}));
    EXPECT_TRUE(Assets().Keys<Song>("mountains").empty());
}

TEST_F(GameAssets, ComeFromTheFolderAddedLast) {
    const std::string update = FreshFolder();
    ReplaceFile(update + "/hymn.song", "new words");
    Assets().AddFolder(update);
    EXPECT_EQ(Assets().Load<Song>("hymn")->Words, "new words");
    EXPECT_EQ(Assets().Load<Song>("sea/shanty")->Words, "sea/shanty");
    // The four are shanty, whale, silence and one hymn, although two folders contain a hymn.
    EXPECT_EQ(Assets().Keys<Song>().size(), 4u) << "the hymn must be listed only once";
}

TEST_F(GameAssets, AreNamedInErrorsWithTheirFile) {
    const std::string missing = ErrorOf([] { Assets().Load<Song>("sea/silence"); });
    EXPECT_NE(missing.find("no Song 'sea/silence'"), missing.npos) << missing;
    EXPECT_NE(missing.find(content + "/sea/silence.song"), missing.npos) << missing;

    EXPECT_EQ(
        ErrorOf([] { Assets().Load<Song>("silence"); }), content + "/silence.song: a song without a word");
    EXPECT_NE(ErrorOf([] { Assets().Load<Song>("../hymn"); }), "none");
}

TEST_F(GameAssets, AreReadOnceForSeveralLoads) {
    const Task<Asset<Song>> first = Assets().LoadAsync<Song>("hymn"),
                            second = Assets().LoadAsync<Song>("hymn");
    EXPECT_FALSE(first.Done());
    const Asset<Song> atOnce = Assets().Load<Song>("hymn");
    RunUntilDone(first);
    RunUntilDone(second);
    EXPECT_EQ(first.Result(), atOnce);
    EXPECT_EQ(second.Result(), atOnce);
    EXPECT_TRUE(Assets().LoadAsync<Song>("hymn").Done()) << "a loaded asset must be returned at once";
}

TEST_F(GameAssets, AreReadAgainIfTheContentIsReloadedDuringTheirLoad) {
    const Task<Asset<Song>> hymn = Assets().LoadAsync<Song>("hymn");
    std::this_thread::sleep_for(std::chrono::milliseconds(20));  // the worker thread reads the file
    ReplaceFile(content + "/hymn.song", "new words");
    // The frames that complete the task run only after this call, so the load is still open when
    // the folders are reloaded.
    Assets().ReloadFolders();
    RunUntilDone(hymn);
    EXPECT_EQ(hymn.Result()->Words, "new words");
}

TEST_F(GameAssets, AreCreatedOnAnotherThreadIfTheyAreSlow) {
    const Task<Asset<Film>> film = Assets().LoadAsync<Film>("sea/storm");
    RunUntilDone(film);
    EXPECT_NE(film.Result()->CreatedBy, std::this_thread::get_id());
}

TEST_F(GameAssets, FailOnlyTheTaskThatLoadsThem) {
    // The first key has no file, the second has an empty one that Song::FromFile rejects. In both
    // cases LoadAsync itself returns normally and Result() throws.
    for (const char* key : {"sea/silence", "silence"}) {
        const Task<Asset<Song>> song = Assets().LoadAsync<Song>(key);
        RunUntilDone(song);
        EXPECT_NE(ErrorOf([&] { song.Result(); }).find("/silence.song"), std::string::npos) << key;
    }
}

TEST_F(GameAssets, AreLoadedAtOnceOnADrivenClock) {
    Time().Drive({});
    // No frame runs here, so the song must have been loaded within the call.
    EXPECT_TRUE(Assets().LoadAsync<Song>("hymn").Done());
}

// Passes if nothing crashes or hangs. The tasks are dropped at once, and the large files make it
// likely that loads are still running when a round ends and destroys its instance. Odd rounds run
// one frame before that, even rounds none.
TEST(BackgroundLoads, MayRunWhenTheirGameInstanceIsDestroyed) {
    const std::string content = FreshFolder();
    for (int i = 0; i < 20; ++i) ReplaceFile(Format("{0}/{1}.film", content, i), std::string(100'000, 'x'));
    for (int round = 0; round < 20; ++round) {
        GameInstance instance;
        const GameInstance::Scope scope(instance);
        Assets().AddFolder(content);
        for (int i = 0; i < 20; ++i) Assets().LoadAsync<Film>(Format("{0}", i));
        if (round % 2) RunFrame(0.01);
    }
}

}  // namespace
}  // namespace Orvanta
