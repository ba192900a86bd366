#pragma once

#include <string>

#include "core/Ref.h"
#include "level/editor/EditedMap.h"

namespace Orvanta {

class GameObject;
class Scene;

// Creates an object that displays this piece of ground.
GameObject* ShowPiece(const EditedMap& map, Vector2Int cell, const Terrain& terrain, GameObject& parent);
// Creates an object that displays this decoration. Returns null if the map's theme has no such decoration.
GameObject* ShowPiece(
    const EditedMap& map, Vector2Int cell, const PlacedDecoration& decoration, GameObject& parent);

// Displays all objects of a map, in a scene of their own without runners. The objects are created together
// because they can be linked with each other.
class ShownObjects {
public:
    explicit ShownObjects(std::string scene) : _name(std::move(scene)) {}

    void Show(const EditedMap& map);
    void Clear();
    const Scene* GetScene() const { return _scene.Get(); }  // null while nothing is displayed
    // Returns what displays the object on this cell. Null if the object has no model, such as a checkpoint.
    GameObject* Find(Vector2Int cell) const;

private:
    std::string _name;
    Ref<Scene> _scene;
};

}  // namespace Orvanta
