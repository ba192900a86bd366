/*
 * Shows each official map on an EditorStage and checks that the number of block objects in the
 * scenes equals the number of terrain cells, after the first build, after an erasure and while
 * hidden.
 */
#include "level/editor/EditorStage.h"

#include <gtest/gtest.h>

#include "core/Clock.h"
#include "core/Files.h"
#include "data/DataManager.h"
#include "level/editor/BlockPlacement.h"
#include "level/editor/EditedMapFile.h"
#include "level/format/MapFormat.h"
#include "level/spawner/LevelObject.h"
#include "loop/Frame.h"
#include "objects/GameObject.h"
#include "objects/Scenes.h"

namespace Orvanta {
namespace {

size_t CountVisibleBlocks() {
    return LoadedScenes().GetAll<LevelObject>().size();
}

TEST(EditorStage, ShowsTheCurrentStateOfEachMap) {
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    Time().Drive({});
    DataManager::Load();
    const std::string folder = FolderNearProgram("official-maps");
    for (const std::string& file : ListFilesBelow(folder)) {
        if (!file.ends_with(".lm")) continue;
        EditedMap map = LoadLevelFromData(*FromMapFile<UserLevelData>(ReadFile(PathBelow(folder, file))));
        EditorStage& stage = GameObject::Create("Stage").Add<EditorStage>();
        stage.Update(map);
        EXPECT_EQ(CountVisibleBlocks(), map.All<Terrain>().size()) << file;
        ConfirmEraser(map, {-20, -10}, {20, 10});
        // Updates the same stage again, so it has to remove blocks that it already shows. The
        // count follows after a frame has run.
        stage.Update(map);
        RunFrame(1. / 60);
        EXPECT_EQ(CountVisibleBlocks(), map.All<Terrain>().size()) << file;
        stage.SetVisible(false);
        EXPECT_EQ(CountVisibleBlocks(), 0u) << file;
        // Blocks are counted across all loaded scenes, so those of this stage must be gone before
        // the next map is shown.
        stage.Object().Destroy();
        RunFrame(1. / 60);
    }
}

}  // namespace
}  // namespace Orvanta
