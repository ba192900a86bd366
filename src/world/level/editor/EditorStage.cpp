#include "level/editor/EditorStage.h"

#include <cmath>

#include "core/Clock.h"
#include "level/spawner/LevelSpawner.h"
#include "objects/GameObject.h"

namespace Orvanta {

REGISTER_COMPONENT(EditorStage)

void EditorStage::Update(EditedMap& map) {
    const MapSetup& setup = map.Setup();
    // `Behind` names parts of the scenery, such as "Lighthouse Evening". The other parts depend on DocId, the
    // map's id.
    const ShownScenery scenery{.ThemeID = setup.ThemeID, .Behind = setup.Behind, .DocId = setup.DocId};
    if (scenery != _shownScenery) {
        _shownScenery = scenery;
        ShowBackground();
        ShowAllCells(map);  // because ground looks different in another theme
    } else {
        ShowChangedCells(map);
    }
    const CellSet changedObjects = map.TakeChanged<PlacedObject>();
    const CellSet changedSetup = map.TakeChanged<MapSetup>();
    // The setup contains the links between objects, so a new setup can change what the objects look like.
    const bool haveObjectsChanged = !changedObjects.empty() || !changedSetup.empty();
    const bool areObjectsShown = _objects.GetScene();
    if (haveObjectsChanged || !areObjectsShown) _objects.Show(map);
    UpdatePopAnimation();
}

void EditorStage::Pop(Vector2Int cell) {
    if (_popAnimation && _popAnimation->Object)
        _popAnimation->Object->SetLocalScale(_popAnimation->NormalScale);
    _popAnimation = PopAnimation{.Cell = cell, .StartTime = Time().UnscaledNow()};
}

// Lets the object on the cell that was passed to Pop grow for a moment and shrink again. If an edit has
// replaced the displayed object since the last frame, the animation continues with the new one.
void EditorStage::UpdatePopAnimation() {
    if (!_popAnimation) return;
    auto& [cell, startTime, object, normalScale] = *_popAnimation;
    if (!object) {  // in the first frame, or if the displayed object was destroyed
        object = _objects.Find(cell);
        if (object) normalScale = object->LocalScale();
    }
    const float progress = std::min(float(Time().UnscaledNow() - startTime) / _popDuration, 1.f);
    const float enlargement = 1 - std::abs(2 * progress - 1);  // rises to 1 and falls again
    if (object) object->SetLocalScale(normalScale * std::lerp(1.f, _popSize, enlargement));
    if (progress == 1) _popAnimation.reset();
}

void EditorStage::SetVisible(bool visible) {
    Object().SetActive(visible);
    if (!visible) _objects.Clear();
}

void EditorStage::ShowBackground() {
    if (_background) _background->Object().Destroy();
    UserLevelData level;
    level.ThemeID = _shownScenery.ThemeID;
    level.Behind = _shownScenery.Behind;
    level.DocId = _shownScenery.DocId;
    _background = &LevelSpawner::Build(level);
    _background->Object().SetParent(&Object());
}

void EditorStage::ShowAllCells(EditedMap& map) {
    if (_root) _root->Destroy();
    _root = &GameObject::Create("Ground", &Object());
    _ground.clear();
    _decorations.clear();
    // Discards the list of changes, because the loops below display all cells.
    map.TakeChanged<Terrain>();
    map.TakeChanged<PlacedDecoration>();
    for (const auto& [cell, terrain] : map.All<Terrain>()) ShowCell<Terrain>(_ground, map, cell);
    for (const auto& [cell, decoration] : map.All<PlacedDecoration>())
        ShowCell<PlacedDecoration>(_decorations, map, cell);
}

void EditorStage::ShowChangedCells(EditedMap& map) {
    for (const Vector2Int cell : map.TakeChanged<Terrain>()) ShowCell<Terrain>(_ground, map, cell);
    for (const Vector2Int cell : map.TakeChanged<PlacedDecoration>())
        ShowCell<PlacedDecoration>(_decorations, map, cell);
}

template <class T>
void EditorStage::ShowCell(Cells<Ref<GameObject>>& shown, const EditedMap& map, Vector2Int cell) {
    Ref<GameObject>& piece = shown[cell];
    if (piece) piece->Destroy();
    const T* content = map.Find<T>(cell);
    piece = content ? ShowPiece(map, cell, *content, *_root) : nullptr;
    if (!piece) shown.erase(cell);
}

}  // namespace Orvanta
