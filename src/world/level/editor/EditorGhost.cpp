/*
 * Builds a temporary copy of the pieces in a small map and tints their visuals. Each call of Show
 * first discards the previous preview, then creates ground and decorations under one parent and
 * objects in a scene of their own.
 */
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

void EditorGhost::Show(const EditedMap& previewMap, Color tint) {
    Clear();
    _cells = &GameObject::Create("Cells", &Object());
    for (const auto& [cell, terrain] : previewMap.All<Terrain>())
        ShowPiece(previewMap, cell, terrain, *_cells);
    for (const auto& [cell, decoration] : previewMap.All<PlacedDecoration>())
        ShowPiece(previewMap, cell, decoration, *_cells);
    const auto tintAll = [tint](const std::vector<Visual*>& visuals) {
        for (Visual* visual : visuals) visual->Set("_Ghost", tint);
    };
    tintAll(_cells->GetAll<Visual>());

    if (previewMap.All<PlacedObject>().empty()) return;
    _objects.Show(previewMap);
    // Objects are in the scene of _objects, so the search through _cells doesn't reach them.
    tintAll(_objects.GetScene()->GetAll<Visual>());
}

}  // namespace Orvanta
