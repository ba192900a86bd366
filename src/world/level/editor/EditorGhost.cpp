#include "level/editor/EditorGhost.h"

#include "objects/GameObject.h"
#include "objects/Scene.h"
#include "show/Visual.h"

namespace Orvanta {

REGISTER_COMPONENT(EditorGhost)

void EditorGhost::Clear() {
    if (_cells) _cells->Destroy();
    _cells = nullptr;
    _objects.Clear();
}

void EditorGhost::Show(const EditedMap& what, Color veil) {
    Clear();
    _cells = &GameObject::Create("Cells", &Object());
    for (const auto& [cell, terrain] : what.All<Terrain>()) ShowPiece(what, cell, terrain, *_cells);
    for (const auto& [cell, decoration] : what.All<PlacedDecoration>())
        ShowPiece(what, cell, decoration, *_cells);
    if (!what.All<PlacedObject>().empty()) _objects.Show(what);

    std::vector<Visual*> visuals = _cells->GetAll<Visual>();
    if (_objects.Get())
        for (Visual* visual : _objects.Get()->GetAll<Visual>()) visuals.push_back(visual);
    for (Visual* visual : visuals) visual->Set("_Ghost", veil);
}

}  // namespace Orvanta
