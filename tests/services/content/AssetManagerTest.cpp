/*
 * Tests how AssetManager switches between the game's own content, a server's content and the
 * stored copy of it, and how downloads cope with broken connections, restarts and damaged files.
 * Server plays the sending side in memory: OfferedContent turns a fresh folder into a map from
 * paths to bytes, and Send answers from that map while it records offsets and can fail once. The
 * ServerContent fixture gives each test a new game instance and data folder, and Draws reads one
 * value of the loaded tables, which tells the content in use. Some tests leave AssetManager out
 * and drive FetchedFolder or Fetch directly.
 */
#include "content/AssetManager.h"

#include <gtest/gtest.h>

#include <atomic>
#include <cstdlib>
#include <filesystem>
#include <thread>

#include "assets/Catalogue.h"
#include "assets/OfferedContent.h"
#include "content/FetchedFolder.h"
#include "core/AtScopeExit.h"
#include "core/Clock.h"
#include "core/Files.h"
#include "core/Text.h"
#include "data/DataManager.h"
#include "data/constants/SupplyConsts.h"
#include "storage/DataFolder.h"
#include "support/CallResults.h"
#include "support/FreshFolder.h"
#include "support/WebServer.h"
#include "tasks/Waits.h"

namespace Orvanta {
namespace {

// Returns the game's table of supplies with another number of draws of a loot box.
std::string SupplyTableWith(int draws) {
    // Replaces just the one character after the tab, so the table holds the wanted number only
    // while the shipped value has a single digit.
    std::string table = ReadFile(CONTENT_FOLDER "/tables/SupplyConsts.tsv");
    constexpr std::string_view key = "loot_box_draws\t";
    return table.replace(table.find(key) + key.size(), 1, std::to_string(draws));
}

// A server whose content sets the number of draws of a loot box.
class Server {
public:
    explicit Server(int draws) : Server(SupplyTableWith(draws)) {}
    explicit Server(const std::string& supplyTable, const std::string& owl = "<svg width='8' height='8'/>") {
        const std::string folder = FreshFolder();
        ReplaceFile(folder + "/tables/SupplyConsts.tsv", supplyTable);
        ReplaceFile(folder + "/pictures/owl.svg", owl);
        // Send splits these 3000 bytes into parts at 0, 1000 and 2000, so there is a file whose
        // download can stop halfway.
        ReplaceFile(folder + "/sounds/bang.wav", std::string(3000, 'b'));
        ReplaceFile(folder + "/sounds/ding.wav", "ding");
        Files = OfferedContent({folder}).Files();
    }

    // The sender keeps a pointer to this object, so the server has to outlive the download and
    // later calls of HasChanged. In return, a test can change Files in place and the game sees a
    // server with other content. All servers use the name "here", so they share one stored
    // content.
    Task<> UseContent(AssetManager::Progress progress = {}) {
        return AssetManager::Instance().UseServerContent(
            "here", [this](std::string path, size_t begin) { return Send(std::move(path), begin); },
            std::move(progress));
    }
    // Records the offset before anything can fail, so a broken request appears in SentOffsets too.
    // A path missing from Files makes at() throw, which is how tests play a server that can't
    // answer.
    Task<ContentPart> Send(std::string path, size_t begin) {
        if (path.starts_with("files/")) SentOffsets.push_back(Format("{0}", begin));
        // Compares before it decrements: with 3, three requests succeed, the fourth throws and the
        // counter becomes -1, so a retry succeeds. Requests for catalogues count as well.
        if (PartsUntilFailure-- == 0) throw std::runtime_error("the connection is broken");
        const std::string& file = Files.at(path);
        const size_t partSize = path.starts_with("files/") ? 1000 : file.size();
        // The second value is the size of the whole file, not of the part: at offset 1000 of 3000
        // bytes the part has 1000 bytes, and the receiver can tell that more are to come.
        co_return ContentPart{file.substr(begin, partSize), file.size()};
    }

    std::map<std::string, std::string, std::less<>> Files;
    std::vector<std::string> SentOffsets;  // the offsets at which the requested parts began
    int PartsUntilFailure = -1;            // then the connection breaks once; negative if it never breaks
};

class ServerContent : public testing::Test {
protected:
    // The scope member is already constructed here, so the clock, the data folder and the tables
    // are set up with the fixture's own instance in place.
    ServerContent() {
        Time().Drive({});
        SetDataFolder(FreshFolder());
        DataManager::Load();
    }
    static int Draws() { return DataManager::SupplyConsts->LootBoxDraws; }

    GameInstance instance;
    GameInstance::Scope scope{instance};
};

TEST_F(ServerContent, IsUsedAtItsServerAndDownloadedOnce) {
    const int ownDraws = Draws();
    Server server(7), other(8);
    std::vector<std::string> reports;
    const auto onProgress = [&](float doneFiles, float allFiles, float ratio) {
        reports.push_back(Format("{0} {1} {2:F2}", int(doneFiles), int(allFiles), ratio));
    };
    ResultOf(server.UseContent(onProgress));
    EXPECT_EQ(Draws(), 7);
    // A file's share of the ratio grows with its parts: after one of four files, the first 1000 of
    // 3000 bytes add a third of a quarter, so 0.25 becomes 0.33, then 0.42 and 0.50.
    EXPECT_EQ(reports,
        (std::vector<std::string>{"0 4 0.00", "1 4 0.25", "1 4 0.33", "1 4 0.42", "2 4 0.50", "3 4 0.75"}))
        << "the progress should include the parts of a large file";
    // Forgets the first download, so that the check after the return to this server sees only new
    // requests.
    server.SentOffsets.clear();

    ResultOf(other.UseContent());
    EXPECT_EQ(Draws(), 8);
    EXPECT_EQ(other.SentOffsets.size(), 1u) << "only the changed table should be downloaded";
    ResultOf(server.UseContent());
    EXPECT_EQ(Draws(), 7);
    EXPECT_TRUE(server.SentOffsets.empty());
    AssetManager::Instance().UseOwnContent();
    EXPECT_EQ(Draws(), ownDraws);
    // The stored content is the one used last under this name, so 7 is expected although the other
    // server's 8 was downloaded later.
    EXPECT_TRUE(AssetManager::Instance().UseStoredContent("here"));
    EXPECT_EQ(Draws(), 7);
}

TEST_F(ServerContent, IsCheckedForChanges) {
    Server server(7);
    const auto hasChanged = [] { return ResultOf(AssetManager::Instance().HasChanged()); };
    EXPECT_FALSE(hasChanged());
    ResultOf(server.UseContent());
    EXPECT_FALSE(hasChanged());
    server.Files = Server(8).Files;
    EXPECT_TRUE(hasChanged());
    // With an empty map, even the request for a catalogue throws.
    server.Files.clear();
    EXPECT_FALSE(hasChanged()) << "a server that can't be asked shouldn't count as changed";
    AssetManager::Instance().UseOwnContent();
    EXPECT_FALSE(hasChanged());

    server.Files = Server(7).Files;
    ResultOf(server.UseContent());
    // The server now offers something else than the stored content, so a check that still asked it
    // would return true.
    server.Files = Server(8).Files;
    EXPECT_TRUE(AssetManager::Instance().UseStoredContent("here"));
    EXPECT_FALSE(hasChanged()) << "stored content should be used without a check for changes";
}

TEST_F(ServerContent, IsResumedAfterALostConnection) {
    const int ownDraws = Draws();
    Server server(7);
    // The fourth request, which is the second for a part of a file, breaks. ResultOf must still
    // succeed, because the download retries by itself.
    server.PartsUntilFailure = 3;  // after two catalogues and one part of a file
    ResultOf(server.UseContent());
    EXPECT_EQ(Draws(), 7);
    EXPECT_EQ(server.SentOffsets[1], server.SentOffsets[2]) << "the missing part should be requested again";

    Server incomplete(5);
    const auto files = incomplete.Files;
    // Keeps the catalogues, so the download starts normally but can't get a single file.
    std::erase_if(incomplete.Files, [](const auto& file) { return file.first.starts_with("files/"); });
    AssetManager::Instance().UseOwnContent();
    EXPECT_THROW(ResultOf(incomplete.UseContent()), std::exception);
    EXPECT_EQ(Draws(), ownDraws);
    incomplete.Files = files;
    ResultOf(incomplete.UseContent());
    EXPECT_EQ(Draws(), 5);
}

TEST_F(ServerContent, IsResumedAfterARestart) {
    Server server(7);
    for (int start = 0; start < 3; ++start) {
        GameInstance game;
        const GameInstance::Scope gameScope(game);
        DataManager::Load();
        server.PartsUntilFailure = 3;  // then the game quits: after two catalogues and one part of a file
        // No frame runs after the failure, so the download is still waiting when the block ends.
        // It is destroyed before the game instance it runs in, as at a sudden quit.
        const Task<> download = server.UseContent();
        EXPECT_FALSE(download.Done());
    }
    // The content has six parts: one at 0 for each of the four files, and 1000 and 2000 for the
    // large one. Eight requests thus mean that only one part at 0 and the one at 1000 were
    // requested twice.
    EXPECT_EQ(Join(server.SentOffsets, " "), "0 0 0 0 0 1000 1000 2000")
        << "each start should continue with the missing parts";
}

TEST_F(ServerContent, IsNotUsedIfItIsInvalid) {
    const int ownDraws = Draws();
    Server damaged(7), withInvalidTable("key\tvalue\nloot_box_draws\tmany\n"), withoutCatalogue(7),
        withLocalLink(SupplyTableWith(7), "<svg><image href='file:///etc/passwd'/></svg>");
    // Flipping a bit of the last byte keeps the size, so only the checksum in the catalogue can
    // reveal the damage. The picture with the local link, in contrast, matches its catalogue and
    // has to be rejected for what it contains.
    for (auto& [path, file] : damaged.Files)
        if (path.starts_with("files/")) file.back() ^= 1;
    withoutCatalogue.Files["asset/catalog_asset.json"] = "<html>";
    for (Server* server : {&damaged, &withInvalidTable, &withoutCatalogue, &withLocalLink}) {
        EXPECT_THROW(ResultOf(server->UseContent()), UnusableContent);
        EXPECT_EQ(Draws(), ownDraws);
    }
    Server valid(7);
    ResultOf(valid.UseContent());
    EXPECT_EQ(Draws(), 7);
    // Damages the stored copy behind the game's back, so the stored content has to be checked when
    // it is used again and not only when it is downloaded.
    for (const std::string& file : ListFilesBelow(DataFolder() + "/content"))
        if (file.ends_with("SupplyConsts.tsv")) ReplaceFile(DataFolder() + "/content/" + file, "damaged");
    AssetManager::Instance().UseOwnContent();
    EXPECT_FALSE(AssetManager::Instance().UseStoredContent("here"));
    ResultOf(valid.UseContent());
    EXPECT_EQ(Draws(), 7) << "the damaged file should be downloaded again";
}

// Problems of the player's own additions don't stop the game at its start either.
TEST_F(ServerContent, IsReplacedByOwnContentEvenIfThatHasProblems) {
    const int ownDraws = Draws();
    Server server(7);
    ResultOf(server.UseContent());
    const std::string additions = FreshFolder();
    ReplaceFile(additions + "/tables/BufStats.tsv", "id\n");
    setenv("ORVANTA_CONTENT", additions.c_str(), true);
    // Also runs if the test is left early, so the variable can't leak into later tests of the
    // process.
    const AtScopeExit withoutAdditions([] { unsetenv("ORVANTA_CONTENT"); });
    AssetManager::Instance().UseOwnContent();
    EXPECT_EQ(Draws(), ownDraws);
    EXPECT_EQ(DataManager::Problems().size(), 1u) << "no table should read the added file";
}

TEST_F(ServerContent, IsDeletedIfItsDownloadWasAbandoned) {
    const std::string abandoned = DataFolder() + "/content/4711.new";
    ReplaceFile(abandoned + "/sounds/song.wav", "half of it");
    // Has to come after the file is written, because creating entries in a folder renews its time.
    std::filesystem::last_write_time(
        abandoned, std::filesystem::file_time_type::clock::now() - std::chrono::hours(24 * 40));
    Server server(7);
    // The download is made to fail, which shows that the cleanup doesn't depend on a successful
    // one.
    for (auto& [path, file] : server.Files)
        if (path.starts_with("files/")) file.back() ^= 1;
    EXPECT_THROW(ResultOf(server.UseContent()), UnusableContent);
    EXPECT_FALSE(std::filesystem::exists(abandoned));
}

// Without a connection, the game may have used its stored content for a long time.
TEST_F(ServerContent, IsKeptWhileItIsUsed) {
    Server server(7);
    ResultOf(server.UseContent());
    const auto longAgo = std::filesystem::file_time_type::clock::now() - std::chrono::hours(24 * 40);
    // Ages only the direct entries of the folder, since the iterator doesn't descend into them.
    for (const auto& entry : std::filesystem::directory_iterator(DataFolder() + "/content"))
        std::filesystem::last_write_time(entry, longAgo);
    Server damaged(8);
    for (auto& [path, file] : damaged.Files)
        if (path.starts_with("files/")) file.back() ^= 1;
    // Even a failed download removes old leftovers, so this one would delete the aged content if
    // being in use didn't protect it.
    EXPECT_THROW(ResultOf(damaged.UseContent()), UnusableContent);
    EXPECT_EQ(Draws(), 7);
    EXPECT_TRUE(AssetManager::Instance().UseStoredContent("here")) << "its files should still be there";
}

// Each game runs on its own thread.
TEST_F(ServerContent, CanBeDownloadedBySeveralGamesAtOnce) {
    constexpr int games = 4;
    Catalogue catalogue;
    for (int i = 0; i < 30; ++i) {
        const std::string text = Format("owl {0}", i);
        // The text is both the name and the content of the file, so a thread can derive the bytes
        // to store from the path alone.
        catalogue.Files[Format("pictures/{0}.svg", text)] = {text.size(), HexOfSha256(text)};
    }
    std::atomic<int> completed = 0;
    // The data folder is read here, on the test's thread, and then set in each game, so that all
    // of them write to the same place.
    const auto download = [&, dataFolder = DataFolder()] {
        GameInstance game;
        const GameInstance::Scope gameScope(game);
        SetDataFolder(dataFolder);
        try {
            FetchedFolder folder(catalogue);
            // "pictures/" has 9 characters, and the size cuts off the extension: "pictures/owl
            // 12.svg" with size 6 gives "owl 12".
            for (const auto& [path, file] : catalogue.Files)
                if (!folder.ReuseLocalFile(path)) folder.Store(path, path.substr(9, file.Size));
            folder.MarkComplete();
            completed += folder.IsComplete();
        } catch (const std::exception& error) {
            // An exception that left the thread's function would terminate the whole test program.
            ADD_FAILURE() << error.what();
        }
    };
    ReplaceFile(FetchedFolder(catalogue).Path() + ".new/pictures/owl 1.svg.4711-1.new",
        "the temporary file of a game that crashed");
    {
        // The threads join at the end of this block, so the count is final when it is checked.
        std::vector<std::jthread> threads;
        for (int i = 0; i < games; ++i) threads.emplace_back(download);
    }
    EXPECT_EQ(completed, games);
}

// Delays a response by one frame, so the number of frames shows how many requests ran side by
// side. The part is taken by value because the coroutine outlives the caller's temporary.
Task<ContentPart> InNextFrame(ContentPart part) {
    co_await NextFrame();
    co_return part;
}

TEST_F(ServerContent, DownloadsSmallFilesInParallel) {
    const std::string folder = FreshFolder();
    for (int i = 1; i <= 100; ++i)
        ReplaceFile(Format("{0}/pictures/{1}.svg", folder, i), Format("<svg width='{0}' height='8'/>", i));
    const auto files = OfferedContent({folder}).Files();
    const auto send = [&files](const std::string& path, size_t begin) {
        const std::string& file = files.at(path);
        return InNextFrame({file.substr(begin), file.size()});
    };
    const Task<> download = AssetManager::Instance().UseServerContent("here", send);
    // One request after another would need more than 100 frames for the 100 files, so 50 are
    // enough only if several are under way at once.
    for (int frame = 0; frame < 50; ++frame) RunFrame(1. / 60);
    EXPECT_TRUE(download.Done());
}

TEST_F(ServerContent, ReportsNoProgressAfterFailure) {
    Server server(7);
    // The replacement has the same size, so the failure comes from the checksum, while parts of
    // the large file can still be on their way.
    for (auto& [path, file] : server.Files)
        if (file == "ding") file = "dong";
    const auto send = [&server](const std::string& path, size_t begin) {
        const std::string& file = server.Files.at(path);
        const size_t partSize = path.starts_with("files/") ? 1000 : file.size();
        return InNextFrame({file.substr(begin, partSize), file.size()});
    };
    int reports = 0;
    const Task<> download =
        AssetManager::Instance().UseServerContent("here", send, [&](float, float, float) { ++reports; });
    EXPECT_THROW(ResultOf(download), UnusableContent);
    const int reportsAtFailure = reports;
    // Gives requests that were still under way the time to finish; their arrival must not be
    // reported any more.
    for (int frame = 0; frame < 10; ++frame) RunFrame(1. / 60);
    EXPECT_EQ(reports, reportsAtFailure);
}

TEST_F(ServerContent, CanBeResumedWithOrWithoutRangeRequests) {
    WebServer web;
    // The first response ignores the requested range and contains the whole file.
    web.Put("/assets/linux/files/1", {"a long song"});
    web.Put("/assets/linux/files/2", {"ng song", "Content-Range: bytes 4-10/11\r\n"});
    for (const char* path : {"files/1", "files/2"}) {
        // The first 4 of 11 bytes are already there. The whole file has to replace them, while the
        // 7 bytes of the range 4-10 have to be appended: 4 + 7 = 11.
        const auto file = std::make_shared<Download>(Download{path, 11, "a lo"});
        ResultOf(Fetch(ContentOnWeb(web.Address() + "/assets/linux"), file));
        EXPECT_EQ(file->Bytes, "a long song") << path;
    }
}

TEST_F(ServerContent, CanTakeLongWithoutRangeRequests) {
    WebServer web;
    web.Put("/files/1", {.Body = "a long song", .Delay = std::chrono::seconds(1)});
    const auto file = std::make_shared<Download>(Download{"files/1", 11});
    const Task<> download = Fetch(ContentOnWeb(web.Address()), file);
    // Advances the game's clock by a minute in all, which must not make the download give up on a
    // response that takes a second.
    for (int second = 0; second < 60; ++second) RunFrame(1);
    ResultOf(download);
    EXPECT_EQ(file->Bytes, "a long song");
}

}  // namespace
}  // namespace Orvanta
