#include "level/editor/EditorStage.h"

#include <cmath>

#include "core/Clock.h"
#include "level/spawner/LevelSpawner.h"
#include "objects/GameObject.h"

namespace Orvanta {

REGISTER_COMPONENT(EditorStage)

void EditorStage::Follow(EditedMap& map) {
    const MapSetup& setup = map.Setup();
    const bool isNewSetup = !map.TakeChanged<MapSetup>().empty();
    const Look look{setup.ThemeID, setup.Behind, setup.DocId};
    if (look != _look) {
        _look = look;
        ShowBackground();
        ShowAllCells(map);
    }
    for (const Vector2Int cell : map.TakeChanged<Terrain>()) ShowCell<Terrain>(_ground, map, cell);
    for (const Vector2Int cell : map.TakeChanged<PlacedDecoration>())
        ShowCell<PlacedDecoration>(_decorations, map, cell);
    if (!map.TakeChanged<PlacedObject>().empty() || isNewSetup || !_objects.Get()) _objects.Show(map);
    ShowPop();
}

void EditorStage::Pop(Vector2Int cell) {
    if (_popping && _popping->Object) _popping->Object->SetLocalScale(_popping->Scale);
    _popping = {cell, Time().UnscaledNow(), {}, {}};
}

// An object that has been created anew since the last frame continues the animation.
void EditorStage::ShowPop() {
    if (!_popping) return;
    auto& [cell, since, object, scale] = *_popping;
    if (!object && (object = _objects.Find(cell))) scale = object->LocalScale();
    const float done = std::min(float(Time().UnscaledNow() - since) / _popDuration, 1.f);
    const float swelling = 1 - std::abs(2 * done - 1);
    if (object) object->SetLocalScale(scale * std::lerp(1.f, _popSize, swelling));
    if (done == 1) _popping.reset();
}

void EditorStage::SetVisible(bool visible) {
    Object().SetActive(visible);
    if (!visible) _objects.Clear();
}

void EditorStage::ShowBackground() {
    if (_background) _background->Object().Destroy();
    UserLevelData level;
    level.ThemeID = _look.ThemeID;
    level.Behind = _look.Behind;
    level.DocId = _look.DocId;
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
    for (const auto& [cell, terrain] : map.All<Terrain>()) ShowCell<Terrain>(_ground, map, cell);
    for (const auto& [cell, decoration] : map.All<PlacedDecoration>())
        ShowCell<PlacedDecoration>(_decorations, map, cell);
}

template <class T>
void EditorStage::ShowCell(Cells<Ref<GameObject>>& shown, const EditedMap& map, Vector2Int cell) {
    Ref<GameObject>& piece = shown[cell];
    if (piece) piece->Destroy();
    const T* there = map.Find<T>(cell);
    piece = there ? ShowPiece(map, cell, *there, *_root) : nullptr;
    if (!piece) shown.erase(cell);
}

}  // namespace Orvanta
