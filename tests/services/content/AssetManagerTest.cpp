#include "content/AssetManager.h"

#include <gtest/gtest.h>

#include <atomic>
#include <filesystem>
#include <thread>

#include "assets/Catalogue.h"
#include "assets/OfferedContent.h"
#include "content/FetchedFolder.h"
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

std::string Supplies(int draws) {
    std::string table = ReadFile(CONTENT_FOLDER "/tables/SupplyConsts.tsv");
    const size_t at = table.find("loot_box_draws\t") + 15;
    return table.replace(at, 1, std::to_string(draws));
}

// A server whose content sets the number of draws of a loot box.
class Server {
public:
    explicit Server(int draws) : Server(Supplies(draws)) {}
    explicit Server(const std::string& supplies, const std::string& owl = "<svg width='8' height='8'/>") {
        const std::string folder = FreshFolder();
        ReplaceFile(folder + "/tables/SupplyConsts.tsv", supplies);
        ReplaceFile(folder + "/pictures/owl.svg", owl);
        ReplaceFile(folder + "/sounds/bang.wav", std::string(3000, 'b'));
        ReplaceFile(folder + "/sounds/ding.wav", "ding");
        Files = OfferedContent({folder}).Files();
    }

    Task<> PlayBy(AssetManager::Progress progress = {}) {
        return AssetManager::Instance().UseServerContent(
            "here", [this](std::string place, size_t begin) { return Send(std::move(place), begin); },
            std::move(progress));
    }
    Task<ContentPart> Send(std::string place, size_t begin) {
        if (place.starts_with("files/")) Sent.push_back(Format("{0}", begin));
        if (Breaks-- == 0) throw std::runtime_error("the line broke");
        const std::string& file = Files.at(place);
        const size_t part = place.starts_with("files/") ? 1000 : file.size();
        co_return ContentPart{file.substr(begin, part), file.size()};
    }

    std::map<std::string, std::string, std::less<>> Files;
    std::vector<std::string> Sent;  // the offset at which each part began
    int Breaks = -1;                // after this number of parts the connection breaks
};

class ServerContent : public testing::Test {
protected:
    ServerContent() {
        Time().Drive({});
        SetDataFolder(FreshFolder());
        DataManager::Load();
    }
    static int Draws() { return DataManager::SupplyConsts->LootBoxDraws; }

    GameInstance instance;
    GameInstance::Scope scope{instance};
};

TEST_F(ServerContent, IsUsedAtItsServerAndFetchedOnce) {
    const int own = Draws();
    Server server(7), other(8);
    std::vector<std::string> told;
    const auto tell = [&](float in, float all, float ratio) {
        told.push_back(Format("{0} {1} {2:F2}", int(in), int(all), ratio));
    };
    ResultOf(server.PlayBy(tell));
    EXPECT_EQ(Draws(), 7);
    EXPECT_EQ(told,
        (std::vector<std::string>{"0 4 0.00", "1 4 0.25", "1 4 0.33", "1 4 0.42", "2 4 0.50", "3 4 0.75"}))
        << "a large file shows that it comes";
    server.Sent.clear();

    ResultOf(other.PlayBy());
    EXPECT_EQ(Draws(), 8);
    EXPECT_EQ(other.Sent.size(), 1u) << "only the table is new";
    ResultOf(server.PlayBy());
    EXPECT_EQ(Draws(), 7);
    EXPECT_TRUE(server.Sent.empty());
    AssetManager::Instance().UseOwnContent();
    EXPECT_EQ(Draws(), own);
    EXPECT_TRUE(AssetManager::Instance().UseStoredContent("here"));
    EXPECT_EQ(Draws(), 7);
}

TEST_F(ServerContent, IsCheckedForChanges) {
    Server server(7);
    const auto hasChanged = [] { return ResultOf(AssetManager::Instance().HasChanged()); };
    EXPECT_FALSE(hasChanged());
    ResultOf(server.PlayBy());
    EXPECT_FALSE(hasChanged());
    server.Files = Server(8).Files;
    EXPECT_TRUE(hasChanged());
    server.Files.clear();
    EXPECT_FALSE(hasChanged()) << "it can't be asked";
    AssetManager::Instance().UseOwnContent();
    EXPECT_FALSE(hasChanged());

    server.Files = Server(7).Files;
    ResultOf(server.PlayBy());
    server.Files = Server(8).Files;
    EXPECT_TRUE(AssetManager::Instance().UseStoredContent("here"));
    EXPECT_FALSE(hasChanged()) << "the game plays by what it has";
}

TEST_F(ServerContent, IsResumedAfterALostConnection) {
    const int own = Draws();
    Server server(7);
    server.Breaks = 3;  // two catalogues and a part
    ResultOf(server.PlayBy());
    EXPECT_EQ(Draws(), 7);
    EXPECT_EQ(server.Sent[1], server.Sent[2]) << "the part that didn't come is asked for again";

    Server away(5);
    const auto files = away.Files;
    std::erase_if(away.Files, [](const auto& file) { return file.first.starts_with("files/"); });
    AssetManager::Instance().UseOwnContent();
    EXPECT_THROW(ResultOf(away.PlayBy()), std::exception);
    EXPECT_EQ(Draws(), own);
    away.Files = files;
    ResultOf(away.PlayBy());
    EXPECT_EQ(Draws(), 5);
}

TEST_F(ServerContent, IsResumedAfterARestart) {
    Server server(7);
    for (int start = 0; start < 3; ++start) {
        GameInstance game;
        const GameInstance::Scope playing(game);
        DataManager::Load();
        server.Breaks = 3;  // after two catalogues and a part the game quits
        const Task<> begun = server.PlayBy();
        EXPECT_FALSE(begun.Done());
    }
    EXPECT_EQ(Join(server.Sent, " "), "0 0 0 0 0 1000 1000 2000")
        << "all small ones, and each part of a sound";
}

TEST_F(ServerContent, IsNotUsedIfItIsInvalid) {
    const int own = Draws();
    Server swapped(7), mistaken("key\tvalue\nloot_box_draws\tmany\n"), nonsense(7),
        nosy(Supplies(7), "<svg><image href='file:///etc/passwd'/></svg>");
    for (auto& [place, file] : swapped.Files)
        if (place.starts_with("files/")) file.back() ^= 1;
    nonsense.Files["asset/catalog_asset.json"] = "<html>";
    for (Server* each : {&swapped, &mistaken, &nonsense, &nosy}) {
        EXPECT_THROW(ResultOf(each->PlayBy()), UnusableContent);
        EXPECT_EQ(Draws(), own);
    }
    Server right(7);
    ResultOf(right.PlayBy());
    EXPECT_EQ(Draws(), 7);
    for (const std::string& file : ListFilesBelow(DataFolder() + "/content"))
        if (file.ends_with("SupplyConsts.tsv")) ReplaceFile(DataFolder() + "/content/" + file, "damaged");
    AssetManager::Instance().UseOwnContent();
    EXPECT_FALSE(AssetManager::Instance().UseStoredContent("here"));
    ResultOf(right.PlayBy());
    EXPECT_EQ(Draws(), 7) << "what was damaged here comes anew";
}

TEST_F(ServerContent, IsDeletedIfItsDownloadWasAbandoned) {
    const std::string begun = DataFolder() + "/content/4711.new";
    ReplaceFile(begun + "/sounds/song.wav", "half of it");
    std::filesystem::last_write_time(
        begun, std::filesystem::file_time_type::clock::now() - std::chrono::hours(24 * 40));
    Server server(7);
    for (auto& [place, file] : server.Files)
        if (place.starts_with("files/")) file.back() ^= 1;
    EXPECT_THROW(ResultOf(server.PlayBy()), UnusableContent);
    EXPECT_FALSE(std::filesystem::exists(begun));
}

// Each game runs on its own thread.
TEST_F(ServerContent, IsFetchedBySeveralGamesAtOnce) {
    constexpr int games = 4;
    Catalogue catalogue;
    for (int i = 0; i < 30; ++i) {
        const std::string text = Format("owl {0}", i);
        catalogue.Files[Format("pictures/{0}.svg", text)] = {text.size(), HexOfSha256(text)};
    }
    std::atomic<int> complete = 0;
    const auto play = [&, data = DataFolder()] {
        GameInstance own;
        const GameInstance::Scope here(own);
        SetDataFolder(data);
        try {
            FetchedFolder folder(catalogue);
            for (const auto& [path, file] : catalogue.Files)
                if (!folder.ReuseLocalFile(path)) folder.Store(path, path.substr(9, file.Size));
            folder.Complete();
            complete += folder.IsComplete();
        } catch (const std::exception& error) {
            ADD_FAILURE() << error.what();
        }
    };
    ReplaceFile(
        FetchedFolder(catalogue).Path() + ".new/pictures/owl 1.svg.4711-1.new", "of one that crashed");
    {
        std::vector<std::jthread> all;
        for (int i = 0; i < games; ++i) all.emplace_back(play);
    }
    EXPECT_EQ(complete, games);
}

Task<ContentPart> InNextFrame(ContentPart part) {
    co_await NextFrame();
    co_return part;
}

TEST_F(ServerContent, DoesntMakeSmallFilesWaitForEachOther) {
    const std::string folder = FreshFolder();
    for (int i = 1; i <= 100; ++i)
        ReplaceFile(Format("{0}/pictures/{1}.svg", folder, i), Format("<svg width='{0}' height='8'/>", i));
    const auto files = OfferedContent({folder}).Files();
    const auto send = [&files](const std::string& place, size_t begin) {
        const std::string& file = files.at(place);
        return InNextFrame({file.substr(begin), file.size()});
    };
    const Task<> fetched = AssetManager::Instance().UseServerContent("here", send);
    for (int frame = 0; frame < 50; ++frame) RunFrame(1. / 60);
    EXPECT_TRUE(fetched.Done());
}

TEST_F(ServerContent, ReportsNoProgressAfterFailure) {
    Server server(7);
    for (auto& [place, file] : server.Files)
        if (file == "ding") file = "dong";
    const auto send = [&server](const std::string& place, size_t begin) {
        const std::string& file = server.Files.at(place);
        const size_t part = place.starts_with("files/") ? 1000 : file.size();
        return InNextFrame({file.substr(begin, part), file.size()});
    };
    int told = 0;
    const Task<> fetched =
        AssetManager::Instance().UseServerContent("here", send, [&](float, float, float) { ++told; });
    EXPECT_THROW(ResultOf(fetched), UnusableContent);
    const int before = told;
    for (int frame = 0; frame < 10; ++frame) RunFrame(1. / 60);
    EXPECT_EQ(told, before);
}

TEST_F(ServerContent, CanBeFetchedFromWebServersThatKnowNoParts) {
    WebServer web;
    web.Put("/assets/linux/files/1", {"a long song"});
    web.Put("/assets/linux/files/2", {"ng song", "Content-Range: bytes 4-10/11\r\n"});
    for (const char* place : {"files/1", "files/2"}) {
        const auto file = std::make_shared<Download>(Download{place, 11, "a lo"});
        ResultOf(Fetch(ContentOnWeb(web.Address() + "/assets/linux"), file));
        EXPECT_EQ(file->Bytes, "a long song") << place;
    }
}

TEST_F(ServerContent, MayTakeLongFromAWebServerThatSendsAllAtOnce) {
    WebServer web;
    web.Put("/files/1", {.Body = "a long song", .Time = std::chrono::seconds(1)});
    const auto file = std::make_shared<Download>(Download{"files/1", 11});
    const Task<> fetched = Fetch(ContentOnWeb(web.Address()), file);
    for (int second = 0; second < 60; ++second) RunFrame(1);
    ResultOf(fetched);
    EXPECT_EQ(file->Bytes, "a long song");
}

}  // namespace
}  // namespace Orvanta
