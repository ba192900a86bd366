#include "level/editor/EditorStage.h"

#include "assets/Assets.h"
#include "foundations/DebugPrint.h"
#include "level/editor/EditedMapFile.h"
#include "level/editor/EditorRules.h"
#include "level/spawner/LevelSpawner.h"
#include "objects/GameObject.h"
#include "objects/SceneContent.h"
#include "objects/Scenes.h"

namespace Orvanta {

REGISTER_COMPONENT(EditorStage)

void EditorStage::Follow(EditedMap& map) {
    const MapSetup& setup = map.Setup();
    const bool isNewSetup = !map.TakeChanged<MapSetup>().empty();
    const Look look{setup.ThemeID, setup.Behind};
    if (look != _look) {
        _look = look;
        ShowBackground(setup);
        ShowAllCells(map);
    }
    for (const Vector2Int cell : map.TakeChanged<Terrain>()) Place(map, cell, map.Find<Terrain>(cell));
    for (const Vector2Int cell : map.TakeChanged<PlacedDecoration>())
        Place(map, cell, map.Find<PlacedDecoration>(cell));
    if (!map.TakeChanged<PlacedObject>().empty() || isNewSetup || !_objects) ShowObjects(map);
}

void EditorStage::SetVisible(bool visible) {
    Object().SetActive(visible);
    if (!visible) ClearObjects();
}

// ------------------------------------------------------------------------------------------- ground and decorations

void EditorStage::ShowBackground(const MapSetup& setup) {
    if (_background) _background->Object().Destroy();
    UserLevelData level;
    level.ThemeID = setup.ThemeID;
    level.Behind = setup.Behind;
    _background = &LevelSpawner::Build(level);
    _background->Object().SetParent(&Object());
}

void EditorStage::ShowAllCells(EditedMap& map) {
    if (_root) _root->Destroy();
    _root = &GameObject::Create("Ground", &Object());
    _ground.clear();
    _decorations.clear();
    map.TakeChanged<Terrain>();
    map.TakeChanged<PlacedDecoration>();
    for (const auto& [cell, terrain] : map.All<Terrain>()) Place(map, cell, &terrain);
    for (const auto& [cell, decoration] : map.All<PlacedDecoration>()) Place(map, cell, &decoration);
}

static const UserBrushStyle& StyleOf(const UserThemeData& theme, const Terrain& terrain) {
    if (terrain.TileType == TileType::Wire) return theme.WireBrush.GetBrushStyleByID(terrain.ID);
    if (terrain.TileType == TileType::Climb) return theme.ClimbBrush.GetBrushStyleByID(terrain.ID);
    return theme.TileBrush.GetBrushStyleByID(terrain.ID);
}

void EditorStage::Place(const EditedMap& map, Vector2Int cell, const Terrain* terrain) {
    Ref<GameObject>& shown = _ground[cell];
    if (shown) shown->Destroy();
    if (!terrain) {
        _ground.erase(cell);
        return;
    }
    shown =
        &StyleOf(ThemeOf(map), *terrain).TargetObjectReference->Create(_root.Get(), [&](GameObject& copy) {
            copy.SetPosition(_background->GetCellCenter(cell, {1, 1}));
        });
}

void EditorStage::Place(const EditedMap& map, Vector2Int cell, const PlacedDecoration* decoration) {
    Ref<GameObject>& shown = _decorations[cell];
    if (shown) shown->Destroy();
    const DecorationData* kind = decoration ? ThemeOf(map).FindDecoration(decoration->ID) : nullptr;
    if (!kind) {
        _decorations.erase(cell);
        return;
    }
    shown = &kind->PrefabReference->Create(_background->GetCellCenter(cell, kind->Size),
        Quaternion::About({0, 0, 1}, decoration->Angle), _root.Get());
}

// ------------------------------------------------------------------------------------------- objects

void EditorStage::ClearObjects() {
    if (_objects) LoadedScenes().Unload(*_objects);
    _objects = nullptr;
}

void EditorStage::ShowObjects(const EditedMap& map) {
    ClearObjects();
    UserLevelData objects = GetUserLevelDataSaved(map);
    objects.ChunkSaves.clear();
    objects.WireSaves.clear();
    objects.ClimbSaves.clear();
    objects.DecorationSaves.clear();
    Scene& editor = LoadedScenes().Active();
    _objects = &LoadedScenes().Load("EditedObjects", *Assets().Load<SceneContent>("scenes/EditedObjects"));
    LoadedScenes().SetActive(*_objects);
    try {
        LevelSpawner& level = GameObject::Create("LevelSpawner").Add<LevelSpawner>();
        const Task<> theme = level.LoadThemeData(objects);
        const Task<> placed = level.SpawnInteraction(objects);
        if (placed.Failed()) placed.Result();
    } catch (const std::exception& error) {
        DebugPrint::LogError("EditorStage", "{0}", error.what());
    }
    LoadedScenes().SetActive(editor);
}

}  // namespace Orvanta
