/*
 * Tests how content folders are turned into files to download and catalogues that list them. A
 * file is stored under a path made from its checksum, and a catalogue maps its name to that
 * checksum and its size, so the tests find a table by way of its catalogue. Tables and pictures
 * are listed in separate catalogues. The last test feeds broken catalogues to the parser, which
 * must reject them with an exception.
 */
#include "assets/OfferedContent.h"

#include <gtest/gtest.h>

#include "assets/Catalogue.h"
#include "core/Files.h"
#include "core/Text.h"
#include "support/FreshFolder.h"

namespace Orvanta {
namespace {

TEST(OfferedContent, HasEachFileOnceFromTheFirstFolderThatContainsIt) {
    const std::string firstFolder = FreshFolder(), secondFolder = FreshFolder();
    ReplaceFile(firstFolder + "/tables/Npcs.tsv", "fast");
    ReplaceFile(secondFolder + "/tables/Npcs.tsv", "slow");
    ReplaceFile(secondFolder + "/pictures/icon/owl.svg", "<svg/>");
    // Must not be offered, because clients would run it.
    ReplaceFile(secondFolder + "/models/Owl.qml", "Item {}");
    const OfferedContent offered({firstFolder, secondFolder});

    const auto tables = Catalogue::FromText(offered.Files().at("gamedata/catalog_gamedata.json"));
    ASSERT_EQ(tables.Files.size(), 1u);
    // Both folders have a table of this name. The content stored under its checksum shows that the
    // first folder won.
    EXPECT_EQ(offered.Files().at(OfferedContent::PathOnServer(tables.Files.at("tables/Npcs.tsv").Checksum)),
        "fast");
    const auto assets = Catalogue::FromText(offered.Files().at("asset/catalog_asset.json"));
    ASSERT_EQ(assets.Files.size(), 1u);
    EXPECT_EQ(assets.Files.at("pictures/icon/owl.svg").Size, 6u);
}

TEST(OfferedContent, KeepsPreviousFilesForDownloadsThatAreRunning) {
    const std::string content = FreshFolder(), web = FreshFolder();
    // Publishes one version and returns the path of its table. Other numbers give another checksum
    // and thus another path, so versions can lie side by side.
    const auto publish = [&](const std::string& numbers) {
        ReplaceFile(content + "/tables/Npcs.tsv", numbers);
        OfferedContent({content}).WriteTo(web);
        const auto tables = Catalogue::FromText(ReadFile(web + "/gamedata/catalog_gamedata.json"));
        return web + "/" + OfferedContent::PathOnServer(tables.Files.at("tables/Npcs.tsv").Checksum);
    };
    const std::string first = publish("1"), second = publish("2");
    EXPECT_TRUE(FileExists(first)) << "the previous version must be kept for running downloads";
    // The same content has the same checksum and path. If this counted as a new version, the first
    // one would be deleted here.
    EXPECT_EQ(publish("2"), second);
    EXPECT_TRUE(FileExists(first)) << "writing the same content again must delete nothing";
    EXPECT_EQ(ReadFile(publish("3")), "3");
    EXPECT_FALSE(FileExists(first)) << "versions before the previous one must be deleted";
    EXPECT_TRUE(FileExists(second));
}

TEST(Catalogue, RejectsInvalidEntries) {
    constexpr const char* catalogue = R"({"files": [{"path": "{0}", "size": {1}, "sha256": "{2}"}]})";
    const std::string checksum = HexOfSha256("owl");
    EXPECT_NO_THROW(Catalogue::FromText(Format(catalogue, "tables/Npcs.tsv", 3, checksum)));
    // Each entry differs from the valid one above in a single field, so it is that field which
    // causes the error.
    const struct {
        const char* Path;
        int64_t Size;
        std::string Checksum;
    } wrong[] = {
        {"tables/../../.bashrc.tsv", 3, checksum},
        {"/tables/Npcs.tsv", 3, checksum},
        {"tables//Npcs.tsv", 3, checksum},
        {"models/Owl.qml", 3, checksum},
        {"pictures/Owl.qml", 3, checksum},
        {"tables/StageInfo.tsv", 3, checksum},
        {"tables/Npcs.tsv", -1, checksum},
        {"tables/Npcs.tsv", 3, "../../x"},
    };
    for (const auto& [path, size, sum] : wrong)
        EXPECT_THROW(Catalogue::FromText(Format(catalogue, path, size, sum)), std::runtime_error) << path;
    // Text that is no JSON may fail with another type of exception than a wrong entry.
    EXPECT_THROW(Catalogue::FromText("<html>Not found</html>"), std::exception);
}

}  // namespace
}  // namespace Orvanta
