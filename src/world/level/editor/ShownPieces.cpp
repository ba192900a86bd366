/*
 * Creates the objects that display an edited map. Ground and decorations are created piece by
 * piece under a parent that the caller passes, whereas placed objects are spawned together into a
 * separate scene. Show rebuilds that scene from the whole map, and Find then looks up single
 * objects through the LevelSpawner in it.
 */
#include "level/editor/ShownPieces.h"

#include "assets/Assets.h"
#include "foundations/DebugPrint.h"
#include "level/editor/EditedMapFile.h"
#include "level/editor/EditorRules.h"
#include "level/spawner/LevelSpawner.h"
#include "objects/GameObject.h"
#include "objects/Scene.h"
#include "objects/SceneContent.h"
#include "objects/Scenes.h"

namespace Orvanta {

static const UserBrushStyle& StyleOf(const UserThemeData& theme, const Terrain& terrain) {
    if (terrain.TileType == TileType::Wire) return theme.WireBrush.GetBrushStyleByID(terrain.StyleID);
    if (terrain.TileType == TileType::Climb) return theme.ClimbBrush.GetBrushStyleByID(terrain.StyleID);
    return theme.TileBrush.GetBrushStyleByID(terrain.StyleID);
}

GameObject* ShowPiece(const EditedMap& map, Vector2Int cell, const Terrain& terrain, GameObject& parent) {
    const auto moveToCell = [cell](GameObject& copy) { copy.SetPosition(CellArea{cell}.Middle()); };
    return &StyleOf(ThemeOf(map), terrain).TargetObjectReference->Create(&parent, moveToCell);
}

GameObject* ShowPiece(
    const EditedMap& map, Vector2Int cell, const PlacedDecoration& decoration, GameObject& parent) {
    const DecorationData* kind = ThemeOf(map).FindDecoration(decoration.ID);
    if (!kind) return nullptr;
    // A decoration can cover several cells, so it is centred on its whole area, not on `cell`. It
    // turns about the z axis.
    return &kind->PrefabReference->Create(
        CellArea{cell, kind->Size}.Middle(), Quaternion::About({0, 0, 1}, decoration.Angle), &parent);
}

void ShownObjects::Clear() {
    if (_scene) LoadedScenes().Unload(*_scene);
    _scene = nullptr;
}

GameObject* ShownObjects::Find(Vector2Int cell) const {
    // Before the first Show and after Clear there is no scene, so the result is null.
    const LevelSpawner* level = _scene ? _scene->Get<LevelSpawner>() : nullptr;
    return level ? level->GetInteraction(cell) : nullptr;
}

// Returns the map without its ground and decorations.
static UserLevelData OnlyObjects(const EditedMap& map) {
    // The lists are emptied in a separate copy, so the edited map keeps its ground and
    // decorations.
    UserLevelData level = GetUserLevelDataSaved(map);
    level.ChunkSaves.clear();
    level.WireSaves.clear();
    level.ClimbSaves.clear();
    level.DecorationSaves.clear();
    return level;
}

void ShownObjects::Show(const EditedMap& map) {
    // The previous scene must go first, or its objects would stay visible beside the new ones.
    Clear();
    const UserLevelData objects = OnlyObjects(map);
    Scene& editor = LoadedScenes().Active();
    _scene = &LoadedScenes().Load(_name, *Assets().Load<SceneContent>("scenes/EditedObjects"));
    LoadedScenes().SetActive(*_scene);  // new objects belong to the active scene
    // An error must not leave this function early, because the editor's scene has to become active
    // again below. After a failure, `_scene` stays set, so the next Clear unloads whatever was
    // created.
    try {
        LevelSpawner& level = GameObject::Create("LevelSpawner").Add<LevelSpawner>();
        // Neither LoadThemeData nor SpawnInteraction needs to be awaited. The editor has already loaded the
        // theme, and SpawnInteraction has created all objects when it returns.
        level.LoadThemeData(objects);
        const Task<> spawning = level.SpawnInteraction(objects);
        // Passes an error from the spawning on to the handler below, which logs it.
        spawning.ThrowIfFailed();
    } catch (const std::exception& error) {
        DebugPrint::LogError("ShownObjects", "{0}", error.what());
    }
    LoadedScenes().SetActive(editor);
}

}  // namespace Orvanta
