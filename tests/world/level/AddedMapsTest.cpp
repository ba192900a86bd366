#include <gtest/gtest.h>

#include "assets/ContentFolders.h"
#include "core/Files.h"
#include "core/GameInstance.h"
#include "data/maps/OfficialMaps.h"
#include "support/FreshFolder.h"

namespace Orvanta {
namespace {

TEST(AddedMaps, StandBesideTheGamesOwnAndInTheirPlace) {
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    const std::string canyon = PathOfOfficialMap("Canyon"), way = PathOfRecordedRun("On the Wire");
    const std::string harder = FreshFolder();
    UseFetchedContent(harder);
    EXPECT_FALSE(OfficialMaps().contains("Attic"));
    for (const char* map : {"Attic", "Harbour", "Big Dipper"})
        ReplaceFile(harder + "/official-maps/" + map + ".lm", "drawn");
    ReplaceFile(harder + "/maps/runs/Big Dipper with coins.txt", "60 right");
    ReplaceFile(harder + "/maps/runs/Meadow Dash.txt", "60 right");

    EXPECT_TRUE(OfficialMaps().contains("Attic"));
    EXPECT_TRUE(OfficialMaps().contains("Canyon"));
    EXPECT_TRUE(IsAddedMap("Harbour"));
    EXPECT_FALSE(IsAddedMap("Canyon"));
    EXPECT_EQ(PathOfOfficialMap("Attic"), harder + "/official-maps/Attic");
    EXPECT_EQ(PathOfOfficialMap("Canyon"), canyon);

    EXPECT_EQ(PathOfRecordedRun("On the Wire"), way);
    EXPECT_EQ(PathOfRecordedRun("Meadow Dash"), harder + "/maps/runs/Meadow Dash.txt")
        << "with other numbers";
    EXPECT_TRUE(FileExists(PathOfRecordedRun("Big Dipper", " with coins")));
    EXPECT_FALSE(FileExists(PathOfRecordedRun("Big Dipper"))) << "the old one leads through another map";
}

}  // namespace
}  // namespace Orvanta
