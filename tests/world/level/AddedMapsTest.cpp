/*
 * Checks how files in the folder of fetched content add to the game's own maps and recorded runs
 * or take their place, by writing such files into a fresh folder and looking up the paths
 * afterwards.
 */
#include <gtest/gtest.h>

#include "assets/ContentFolders.h"
#include "core/Files.h"
#include "core/GameInstance.h"
#include "data/maps/OfficialMaps.h"
#include "support/FreshFolder.h"

namespace Orvanta {
namespace {

TEST(AddedMaps, ExtendTheGamesMapsOrReplaceThem) {
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    // Looked up before the content folder changes, so these are the game's own paths, which must
    // stay the same for anything without an added file.
    const std::string canyon = PathOfOfficialMap("Canyon"), recordedRun = PathOfRecordedRun("On the Wire");
    const std::string addedContent = FreshFolder();
    UseFetchedContent(addedContent);
    // The files are written after this first look, so the checks below fail if the list of maps is
    // remembered from here.
    EXPECT_FALSE(OfficialMaps().contains("Attic"));
    for (const char* map : {"Attic", "Harbour", "Big Dipper"})
        ReplaceFile(addedContent + "/official-maps/" + map + ".lm", "drawn");
    ReplaceFile(addedContent + "/maps/runs/Big Dipper with coins.txt", "60 right");
    ReplaceFile(addedContent + "/maps/runs/Meadow Dash.txt", "60 right");

    EXPECT_TRUE(OfficialMaps().contains("Attic"));
    EXPECT_TRUE(OfficialMaps().contains("Canyon"));
    EXPECT_TRUE(IsAddedMap("Harbour"));
    EXPECT_FALSE(IsAddedMap("Canyon"));
    EXPECT_EQ(PathOfOfficialMap("Attic"), addedContent + "/official-maps/Attic");
    EXPECT_EQ(PathOfOfficialMap("Canyon"), canyon);

    EXPECT_EQ(PathOfRecordedRun("On the Wire"), recordedRun);
    EXPECT_EQ(PathOfRecordedRun("Meadow Dash"), addedContent + "/maps/runs/Meadow Dash.txt")
        << "expected the added run in place of the game's";
    // The second argument continues the file name: "Big Dipper" and " with coins" give "Big Dipper
    // with coins.txt".
    EXPECT_TRUE(FileExists(PathOfRecordedRun("Big Dipper", " with coins")));
    EXPECT_FALSE(FileExists(PathOfRecordedRun("Big Dipper")))
        << "expected no run, because the game's is for the replaced map";
}

}  // namespace
}  // namespace Orvanta
