#include "level/drawing/MapCompiler.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "Thumbnail.h"
#include "core/GameInstance.h"
#include "data/DataManager.h"
#include "level/drawing/Holes.h"

namespace Orvanta {
namespace {

UserLevelData Compile(const std::string& text) {
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    DataManager::Load();
    return CompileMap(Drawing("content/maps/harbour.txt", text));
}

std::string ErrorIn(const std::string& text) {
    try {
        Compile(text);
    } catch (const DrawingError& error) {
        return error.what();
    }
    return "none";
}

// The shortest valid map.
const std::string Strip = "\nmap:\n    S  1\n##########\n";

TEST(MapCompiler, TurnsADrawingIntoAMap) {
    const UserLevelData map = Compile(R"(// a comment
name: Two Towers
theme: 2
behind: BigClock Night
mode: TimeAttack
dead zone: off
checkpoint size: 9
B: ItemBox ItemId=3
T: TeleportArea to=U
U: TeleportArea
G: GoalArea

map:
    ##/
  2 # =  G   |
 T    S  ^1 B|U
##############

map:
/#\
###
)");
    EXPECT_EQ(map.Name, "Two Towers");
    EXPECT_EQ(map.DocId, "Orvanta-Two Towers");
    EXPECT_EQ(map.ThemeID, 2);
    EXPECT_EQ(map.Behind, "BigClock Night");
    EXPECT_EQ(map.ModeType, ModeType::TimeAttack);
    EXPECT_FALSE(map.DeadZoneOn);
    EXPECT_TRUE(map.GetMetaData().IsOfficial());

    // The two pieces of the picture have 18 x 4 cells together, the second one to the right of the first.
    // Coordinates start at the middle cell (8, 1).
    ASSERT_EQ(map.ChunkSaves.size(), 1u);
    const std::vector<TileSave>& tiles = map.ChunkSaves[0].TileSaves;
    EXPECT_EQ(tiles.size(), 14u + 1 + 3 + 6);
    EXPECT_EQ(tiles.front().Grid, (Grid{-8, -1}));
    EXPECT_EQ(tiles.back().Grid, (Grid{9, 0}));
    EXPECT_EQ(tiles.back().TileType, TileBlockType::RampRight);
    const auto topRamp = std::ranges::find(tiles, Grid{-2, 2}, &TileSave::Grid);
    ASSERT_NE(topRamp, tiles.end());
    EXPECT_EQ(topRamp->TileType, TileBlockType::RampLeft)
        << "a ramp without ground above it must not become a part of the ceiling";

    ASSERT_EQ(map.CheckPointSaves.size(), 2u);
    EXPECT_EQ(map.CheckPointSaves[0].Grid, (Grid{2, 0})) << "checkpoints must be sorted by number";
    EXPECT_EQ(map.CheckPointSaves[1].CheckPointSize, 9);
    EXPECT_EQ(map.ItemBoxSaves.at(0).ItemId, 3);
    EXPECT_EQ(map.ItemBoxSaves[0].ItemLevel, 1);
    EXPECT_EQ(map.BotTriggerSaves.at(0).BotTriggerType, BotTriggerType::Jump);
    EXPECT_EQ(map.ClimbSaves.at(0).Direction, ClimbDirection::Left);
    EXPECT_EQ(map.TeleportAreaConnections.at(0).EndGrid, map.TeleportAreaSaves.at(1).Grid);
    EXPECT_EQ(map.SpawnPointSaves.at(0).SubPoints[0], (Grid{3, 0}));
}

TEST(MapCompiler, AttachesObjectsInTheMiddleOfARail) {
    const UserLevelData map = Compile(R"(R: Rail to=(6,0) Mode=Fast
P: MovingPlatform Length=3 ride=Reversed,OnTouch
C: SuperCoin

map:
 R  P  R  C C
    S  1
##############
)");
    ASSERT_EQ(map.InteractionRailSaves.size(), 2u);
    EXPECT_EQ(map.InteractionRailSaves[1].TargetGrid.X, map.InteractionRailSaves[1].Grid.X + 6);
    ASSERT_EQ(map.RailConnections.size(), 2u)
        << "the second coin must not be attached, because it isn't in the middle";
    EXPECT_EQ(map.RailConnections[0].Grid, map.MovingPlatformSaves.at(0).Grid);
    EXPECT_EQ(map.RailConnections[0].Mode, RailObjectMode::Reversed);
    EXPECT_TRUE(map.RailConnections[0].IsRailStartOnTouch);
    EXPECT_EQ(map.RailConnections[1].Grid, map.SuperCoinSaves.at(0).Grid);
}

TEST(MapCompiler, AttachesNothingToRailsWithoutAMiddleCell) {
    const UserLevelData map = Compile(R"(R: Rail to=(9,0)
C: SuperCoin
P: SuperCoin

map:
 R   CP   S  1
##############
)");
    EXPECT_EQ(map.InteractionRailSaves.size(), 1u);
    EXPECT_TRUE(map.RailConnections.empty()) << "objects beside the middle must not be attached";
}

TEST(MapCompiler, NumbersSavePointsAlongTheWay) {
    const UserLevelData map = Compile(R"(mode: TimeAttack
G: GoalArea
P: SavePoint
Q: SavePoint Index=500
T: TeleportArea to=U
U: TeleportArea

map:
##########################
#G P   U #       Q      P#
######################   #
#                        #
#    S      P            #
#########            #####
#  P  T     P            #
##########################
)");
    std::vector<Vector2Int> savePoints;  // in cells from the lower left corner
    std::vector<UserSavePointSave> sortedSaves = map.SavePointSaves;
    std::ranges::sort(sortedSaves, {}, &UserSavePointSave::Index);
    for (const UserSavePointSave& save : sortedSaves)
        savePoints.push_back({save.Grid.X + 12, save.Grid.Y + 3});
    const std::vector<Vector2Int> expected{{12, 3}, {12, 1}, {3, 1}, {3, 6}, {24, 6}, {17, 6}};
    EXPECT_EQ(savePoints, expected);
}

TEST(MapCompiler, WarnsOfHolesWithoutAWayOut) {
    const struct {
        std::string what, picture;
        size_t holes;
    } cases[] = {
        {"two holes", "  S  1\n### ##  ##", 2},
        {"thorns below", "  S  1\n### ##  ##\n###X##XX##", 0},
        {"air below the ground", "##   S   ##\n###########\n  ###   ###", 0},
        {"a hole beside it", "##   S   ##\n###### ####\n  ###     #", 1},
    };
    for (const auto& [what, picture, holes] : cases)
        EXPECT_EQ(WarningsAboutHoles(Drawing("a.txt", "X: DeathBlock\nmap:\n" + picture)).size(), holes)
            << what;
}

TEST(MapCompiler, ReportsMistakesWithTheirLine) {
    const struct {
        std::string text, error;
    } cases[] = {
        {"\nmap:\n   S Q\n#######", "3: 'Q' is not in the legend"},
        {"Q: JumpSpring Speed=3\nmap:\n   SQ\n#######", "1: there is no 'Speed', only: Length, Velocity"},
        {"Q: JumpSpring Length=long\nmap:\n   SQ\n#######",
            "1: Length can't be 'long': give it a whole number"},
        {"Q: ConveyorBelt Direction=Up\nmap:\n   SQ\n#######",
            "1: Direction can't be 'Up': give it one of Left, Right"},
        {"Q: Npc NpcId=guard Length=3\nmap:\n   SQ\n#######",
            "1: there is no 'Length', only: NpcId, NpcLevel, StartAngle, FallDetection, AIType, "
            "HasWaygateKey"},
        {"Q: Windmill Width=5000\nmap:\n   SQ\n#######", "1: Width can't be '5000': that is an invalid size"},
        {"Q: TextBoxBlock Text=Jump!\nmap:\n   SQ\n#######",
            "1: 'Jump!' is no key of LocalizationData.tsv, by which all players could read the sign"},
        {"Q: MovingPlatform ride=OnTouch\nmap:\n   SQ\n#######", "3: 'Q' is not in the middle of a rail"},
        {"#: JumpSpring" + Strip, "1: '#' always means ground"},
        {".: JumpSpring" + Strip, "1: '.' always means air"},
        {" : JumpSpring" + Strip, "1: ' ' always means air"},
        {"Q: ItemBox\nQ: ManaOrb" + Strip, "2: 'Q' is in line 1 already"},
        {"weather: rain" + Strip, "1: there is no setting 'weather'"},
        {"name: Hafen & Meer" + Strip,
            "1: the map can't be called 'Hafen & Meer': give it a 'name:' of 3 to 20 letters, digits, dots "
            "and spaces"},
        {"map:\n  1  S  1\n##########", "2: checkpoint '1' is there twice"},
        {"map:\n #  S\n##########", "2: a runner would start inside the ground, 3 cells to the left of 'S'"},
        {"map:\n   S\n##", "2: a runner would start in the air, 3 cells to the right of 'S'"},
        {"mode: All" + Strip, "1: a map has one mode, not All"},
        {"mode: Goal\nmap:\n    S\n#########", "1: nobody can finish: in Goal there is a GoalArea"},
        {"map:\n    S\n#########", "1: nobody can lead: the picture has no checkpoints '1', '2' and so on"},
        {"map:\n###", "1: nobody can start: the picture has no 'S'"},
        {"P: SavePoint\nmap:\nP\n#", "1: nobody can start: the picture has no 'S'"},
        {"theme: 2", "1: there is no picture below a line 'map:'"},
    };
    for (const auto& c : cases) EXPECT_EQ(ErrorIn(c.text), "content/maps/harbour.txt:" + c.error);
    EXPECT_EQ(ErrorIn(Strip), "none");

    EXPECT_TRUE(ErrorIn("\ntheme: 99" + Strip)
                    .starts_with("content/maps/harbour.txt:2: there is no theme 99, only: 1 ("));
    EXPECT_TRUE(
        ErrorIn("\nbehind: Low BigClock\ntheme: 1" + Strip)
            .starts_with("content/maps/harbour.txt:2: there is no 'BigClock' behind maps of this theme, "
                         "only: Castle, "));
    const std::string known = ErrorIn("Q: Jumpspring" + Strip);
    EXPECT_TRUE(known.starts_with("content/maps/harbour.txt:1: there is no kind 'Jumpspring', only: "));
    EXPECT_NE(known.find(", JumpSpring, "), known.npos) << known;
}

TEST(MapCompiler, DrawsTheThumbnail) {
    const std::string png = DrawThumbnail(Compile(Strip));
    ASSERT_GT(png.size(), 30u);
    const auto byte = [&png](size_t at) { return uint8_t(png[at]); };
    EXPECT_EQ(png.substr(1, 3), "PNG");
    EXPECT_EQ(byte(18) << 8 | byte(19), 455);
    EXPECT_EQ(byte(22) << 8 | byte(23), 256);
    EXPECT_EQ(byte(24), 8) << "expected 8 bits per channel";
    EXPECT_EQ(byte(25), 2) << "expected RGB without alpha";
}

}  // namespace
}  // namespace Orvanta
