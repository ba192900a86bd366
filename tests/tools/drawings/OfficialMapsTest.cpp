/*
 * Checks the official maps in two ways: simulated bots must get round each drawing in the content
 * folder, and installing the maps must leave the right files in the data folder.
 */
#include "level/storage/OfficialMaps.h"

#include <gtest/gtest.h>

#include "LapRunner.h"
#include "MapCompiler.h"
#include "core/Files.h"
#include "data/DataManager.h"
#include "data/maps/ThemeData.h"
#include "level/storage/MapUtils.h"
#include "storage/DataFolder.h"
#include "support/FreshFolder.h"

namespace Orvanta {
namespace {

// Bots are led by their triggers, and some miss most of the jumps: wherever that takes them, the triggers must
// lead them on.
TEST(OfficialMaps, LeadAllBotsRound) {
    const std::string folder = CONTENT_FOLDER "/maps/";
    for (const std::string& name : ListFiles(folder)) {
        const auto map = CompileMap(Drawing(name, ReadFile(folder + name)));
        // The number is also the seed, so a bot that got stuck does the same again in the next
        // run. Number 0 follows every jump trigger it may hear.
        for (uint32_t number = 0; number < 6; ++number) {
            LapRunner runner(map, number);
            // These are 300 simulated seconds, or 18000 ticks, and not real time.
            const float lap = runner.RunLap(300);
            EXPECT_GT(lap, 0) << name << ": bot " << number << " got stuck after checkpoint "
                              << runner.Reached() << ", at " << runner.Position().x << ", "
                              << runner.Position().y;
            // The time limit holds for number 0 alone, since missed jumps make the others slower.
            EXPECT_TRUE(number > 0 || lap < 45.5f) << name << " takes " << lap << " s";
        }
    }
}

TEST(OfficialMaps, LieAmongThePlayersOwn) {
    Peer peer;
    const Peer::Scope scope(peer);
    SetDataFolder(FreshFolder());
    // This map has the official creator but isn't among the official ones, so the installation has
    // to remove it.
    const std::string gone = MapUtils::MapLocalPath("Orvanta", "Last Year") + ".lm";
    ReplaceFile(gone, "a map that was official once");

    InstallOfficialMaps();
    EXPECT_FALSE(FileExists(gone));
    const std::string harbour = MapUtils::MapLocalPath("Orvanta", "Harbour");
    const auto map = MapUtils::LoadLocalMapFile(harbour + ".lm").Result();
    EXPECT_EQ(map.Name, "Harbour");
    EXPECT_TRUE(map.GetMetaData().IsOfficial());

    DataManager::Load();
    // Each map in the table needs all three files under the same path.
    for (const auto& [id, listed] : DataManager::Maps)
        for (const char* extension : {".lm", ".lmmeta", ".png"})
            EXPECT_TRUE(FileExists(MapUtils::MapLocalPath(listed.MapCreatorId, listed.MapName) + extension))
                << "map " << id << " of the game's table";
}

}  // namespace
}  // namespace Orvanta
