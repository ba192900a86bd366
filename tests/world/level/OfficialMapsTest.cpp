#include "level/storage/OfficialMaps.h"

#include "core/Files.h"
#include "data/DataManager.h"
#include "data/maps/ThemeData.h"
#include "level/storage/MapUtils.h"
#include "storage/DataFolder.h"
#include "support/FreshFolder.h"
#include "world/level/LapRunner.h"

namespace Orvanta {
namespace {

class OfficialMaps : public testing::Test {
protected:
    OfficialMaps() {
        SetDataFolder(FreshFolder());
        DataManager::Load();
    }

    static std::string PathOf(const MapData& listed) {
        return MapUtils::MapLocalPath(listed.MapCreatorId, listed.MapName);
    }

    Peer peer;
    Peer::Scope scope{peer};
};

TEST_F(OfficialMaps, LieAmongThePlayersOwn) {
    const std::string gone = MapUtils::MapLocalPath("Orvanta", "Last Year") + ".lm";
    ReplaceFile(gone, "a map that was official once");
    InstallOfficialMaps();
    EXPECT_FALSE(FileExists(gone));
    for (const auto& [id, listed] : DataManager::Maps) {
        EXPECT_TRUE(MapUtils::LoadLocalMapFile(PathOf(listed) + ".lm").Result().GetMetaData().IsOfficial());
        EXPECT_TRUE(FileExists(PathOf(listed) + ".lmmeta")) << "map " << id;
        EXPECT_TRUE(FileExists(PathOf(listed) + ".png")) << "map " << id;
    }
}

// Some bots miss most of the jumps: wherever that takes them, the triggers must lead them on.
TEST_F(OfficialMaps, LeadAllBotsRound) {
    InstallOfficialMaps();
    for (const auto& [id, listed] : DataManager::Maps) {
        const UserLevelData map = MapUtils::LoadLocalMapFile(PathOf(listed) + ".lm").Result();
        for (uint32_t number = 0; number < 3; ++number) {
            LapRunner runner(map, number);
            const float lap = runner.RunLap(300);
            EXPECT_GT(lap, 0) << map.Name << ": bot " << number << " got stuck after checkpoint "
                              << runner.Reached() << ", at " << runner.Place().x << ", " << runner.Place().y;
            EXPECT_TRUE(number > 0 || lap < 47) << map.Name << " takes " << lap << " seconds";
        }
    }
}

}  // namespace
}  // namespace Orvanta
