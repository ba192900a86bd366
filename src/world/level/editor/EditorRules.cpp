#include "level/editor/EditorRules.h"

#include <cmath>

#include "assets/Assets.h"
#include "data/constants/GameConfigData.h"
#include "data/maps/EditorInfoData.h"
#include "data/maps/ThemeData.h"

namespace Orvanta {

const UserThemeData& ThemeOf(const EditedMap& map) {
    // The reference stays valid after the return, because AssetStore keeps the theme in memory at least until
    // the next change of scenes.
    return *Assets().Load<UserThemeData>(DataManager::ThemeData[map.Setup().ThemeID].ThemeDataPath);
}

CellArea GetMapArea() {
    const Vector2Int half{DataManager::GameConfig->LevelEditorMapWidthLimit,
        DataManager::GameConfig->LevelEditorMapHeightLimit};
    return {Vector2Int() - half, half + half};
}

int Count(const EditedMap& map, InteractionType type) {
    return int(std::ranges::count_if(
        map.All<PlacedObject>(), [type](const auto& object) { return object.second.Type() == type; }));
}

bool IsStartOrGoal(InteractionType type) {
    return type == InteractionType::SpawnPoint || type == InteractionType::GoalArea;
}

bool IsGroundOnStart(const EditedMap& map, Vector2Int cell, const Terrain& terrain) {
    return map.Setup().SpawnPoint == cell && terrain.BlockType != TileBlockType::NONE;
}

int GetTotalBlockCount(const EditedMap& map) {
    return int(map.All<Terrain>().size()) + Count(map, InteractionType::ColorBlock);
}
int GetInteractionCount(const EditedMap& map) {
    return int(map.All<PlacedObject>().size()) - Count(map, InteractionType::ColorBlock);
}
int GetNpcCount(const EditedMap& map) {
    return Count(map, InteractionType::Npc);
}
int GetSuperCoinCount(const EditedMap& map) {
    return Count(map, InteractionType::SuperCoin);
}

// Turns the area around one of its cells, in steps of 90 degrees.
static CellArea Turned(const CellArea& area, Vector2Int center, float angle) {
    const int quarterTurns = int(std::lround(angle / 90)) & 3;
    Vector2Int low = area.Start - center, high = low + area.Size - Vector2Int{1, 1};
    for (int i = 0; i < quarterTurns; ++i) low = {-low.y, low.x}, high = {-high.y, high.x};
    return CellArea::Between(center + low, center + high);
}

CellArea GetAreaOf(const PlacedObject& object) {
    const InteractionInfoData& kind = DataManager::InteractionInfoData[object.Type()];
    CellArea area{object.Grid(), {kind.Width, kind.Height}};
    std::visit(
        [&area]<class Save>(const Save& save) {
            if constexpr (requires { save.Length; }) {  // the object extends to both sides of its cell
                area.Start.x -= (save.Length - 1) / 2;
                area.Size.x = save.Length;
            }
            if constexpr (std::is_same_v<Save, UserOneWayPlatformSave>)
                area = Turned(area, save.Grid, save.Angle);
            if constexpr (std::is_same_v<Save, UserTriggerAreaSave>) area.Size = {save.Width, save.Height};
            if constexpr (std::is_same_v<Save, UserTutorialTriggerSave>)
                area.Size = {save.TriggerWidth, save.TriggerHeight};
        },
        object.Save);
    return area;
}

CellArea GetAreaOf(const EditedMap& map, Vector2Int cell, const PlacedDecoration& decoration) {
    const DecorationData* kind = ThemeOf(map).FindDecoration(decoration.ID);
    return {cell, kind ? kind->Size : Vector2Int{1, 1}};
}

}  // namespace Orvanta
