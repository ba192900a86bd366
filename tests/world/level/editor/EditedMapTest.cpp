/*
 * Checks the undo history of EditedMap, its record of unsaved changes and its loading and saving.
 * Direct changes are made while an UndoStep is alive, and its end closes the edit; a test can then
 * call Undo, Redo or SaveRecord. Maps are compared by the bytes of their files, so a difference in
 * what would be stored counts. The last test sends the official maps through loading and saving.
 */
#include "level/editor/EditedMap.h"

#include <gtest/gtest.h>

#include <random>

#include "core/Files.h"
#include "level/editor/EditedMapFile.h"
#include "level/format/MapFormat.h"
#include "level/storage/MapUtils.h"

namespace Orvanta {
namespace {

std::string Bytes(const EditedMap& map) {
    return ToMapFile(GetUserLevelDataSaved(map));
}

TEST(EditedMap, UndoesAndRedoesWholeEdits) {
    EditedMap map;
    const std::string empty = Bytes(map);
    {
        const EditedMap::UndoStep undoStep(map);
        map.Set<Terrain>({1, 2}, Terrain{});
        // A step inside another one must not become an edit of its own: a single Undo has to
        // remove both the terrain and the switch.
        const EditedMap::UndoStep inner(map);
        map.Set<PlacedObject>({1, 3}, PlacedObject{.Save = UserSwitchSave{{{1, 3}}, 4}});
    }
    const std::string built = Bytes(map);
    EXPECT_NE(built, empty);
    EXPECT_TRUE(map.Undo());
    EXPECT_EQ(Bytes(map), empty);
    EXPECT_FALSE(map.Undo());
    EXPECT_TRUE(map.Redo());
    EXPECT_EQ(Bytes(map), built);

    map.Undo();
    {
        const EditedMap::UndoStep other(map);
        map.Set<Terrain>({5, 2}, Terrain{});
    }
    const std::string rebuilt = Bytes(map);
    EXPECT_FALSE(map.Redo()) << "expected no redo after another edit";
    EXPECT_EQ(Bytes(map), rebuilt);
}

TEST(EditedMap, KnowsWhetherItHasUnsavedChanges) {
    EditedMap map;
    const auto put = [&map](int x, std::optional<Terrain> what) {
        const EditedMap::UndoStep undoStep(map);
        map.Set<Terrain>({x, 0}, what);
    };
    EXPECT_FALSE(map.IsRequireSave());
    // Setting an empty cell to nothing still opens and closes a step, but it must not count as a
    // change.
    put(1, {});  // the cell was empty before
    EXPECT_FALSE(map.IsRequireSave());
    put(1, Terrain{});
    map.SaveRecord();
    map.Undo();
    EXPECT_TRUE(map.IsRequireSave());
    put(2, Terrain{});  // the number of edits is that of the saved map, but the edits differ
    EXPECT_TRUE(map.IsRequireSave());
    map.SaveRecord();
    put(3, Terrain{});
    // Leads back to exactly the state that was recorded, so nothing is left to save.
    map.Undo();
    EXPECT_FALSE(map.IsRequireSave());
}

TEST(EditedMap, IsUnchangedAfterAFailedEdit) {
    EditedMap map;
    const std::string original = Bytes(map);
    const auto fail = [&map] {
        const EditedMap::UndoStep undoStep(map);
        map.Set<Terrain>({}, Terrain{});
        // Leaves while undoStep is alive. Its destructor has to take back the terrain and must not
        // leave an empty edit in the history, or Undo would return true below.
        throw std::runtime_error("no style");
    };
    EXPECT_THROW(fail(), std::runtime_error);
    EXPECT_EQ(Bytes(map), original);
    EXPECT_FALSE(map.Undo());
}

TEST(EditedMap, CanBeUndoneAfterARejectedTemporaryEdit) {
    EditedMap map;
    {
        const EditedMap::UndoStep undoStep(map);
        map.Set<Terrain>({}, Terrain{});
        // A preview can't begin within an edit. The rejected attempt must leave the outer step
        // intact, so that its terrain can still be undone.
        EXPECT_THROW(EditedMap::TemporaryEdit{map}, std::logic_error);
    }
    EXPECT_TRUE(map.Undo());
}

// The editor must open each official map and save all of its objects.
TEST(EditedMap, SavesEverythingThatAMapHas) {
    const std::string folder = FolderNearProgram("official-maps");
    int count = 0;
    for (const std::string& file : ListFilesBelow(folder)) {
        if (!file.ends_with(".lm")) continue;
        ++count;
        const auto original = FromMapFile<UserLevelData>(ReadFile(PathBelow(folder, file)));
        const EditedMap map = LoadLevelFromData(*original);
        const UserLevelData saved = GetUserLevelDataSaved(map);
        // Shows only that saving is stable after the first load. Objects lost in that load would
        // be missing on both sides, so the counts below are compared with the original.
        EXPECT_EQ(Bytes(LoadLevelFromData(saved)), ToMapFile(saved)) << file;
        ForEachKind(*original, [&]<class Save>(InteractionType kind, const std::vector<Save>& saves) {
            ForEachKind(saved, [&]<class Other>(InteractionType, const std::vector<Other>& others) {
                // ForEachKind walks one map at a time, so the inner walk visits all lists and this
                // picks those of the same save type.
                if constexpr (std::is_same_v<Save, Other>) {
                    EXPECT_EQ(others.size(), saves.size()) << EnumName(kind) << " of " << file;
                }
            });
        });
    }
    // Without this, an empty or misplaced folder would let the test pass.
    EXPECT_GT(count, 50);
}

}  // namespace
}  // namespace Orvanta
