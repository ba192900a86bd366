#pragma once

#include <string>

#include "core/Ref.h"
#include "level/editor/EditedMap.h"

namespace Orvanta {

class GameObject;
class Scene;

// What stands on one cell, as players see it.
GameObject* ShowPiece(const EditedMap& map, Vector2Int cell, const Terrain& terrain, GameObject& parent);
// None if the map's theme has no such decoration.
GameObject* ShowPiece(
    const EditedMap& map, Vector2Int cell, const PlacedDecoration& decoration, GameObject& parent);

// All objects of a map. They may lead to each other, so they are placed together, in a scene of their own where nobody runs.
class ShownObjects {
public:
    explicit ShownObjects(std::string scene) : _name(std::move(scene)) {}

    void Show(const EditedMap& map);
    void Clear();
    const Scene* Get() const { return _scene.Get(); }
    GameObject* Find(Vector2Int cell) const;  // none where only marks are seen

private:
    std::string _name;
    Ref<Scene> _scene;
};

}  // namespace Orvanta
