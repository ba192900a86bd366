#pragma once

#include "level/editor/EditedMap.h"
#include "objects/Component.h"

namespace Orvanta {

class GameObject;
class LevelSpawner;
class Scene;

// Shows a map while it is built, as players will see it, but nothing moves and nobody runs. Ground and decorations follow cell by
// cell; objects, which may lead to each other, are placed anew together.
class EditorStage final : public Component {
public:
    void Follow(EditedMap& map);  // what has changed since the last time
    // Makes room for a test play, which builds the level for itself, and comes back after it.
    void SetVisible(bool visible);

private:
    void OnDestroyed() override { ClearObjects(); }

    void ShowBackground(const MapSetup& setup);
    void ShowAllCells(EditedMap& map);
    void Place(const EditedMap& map, Vector2Int cell, const Terrain* terrain);
    void Place(const EditedMap& map, Vector2Int cell, const PlacedDecoration* decoration);
    void ShowObjects(const EditedMap& map);
    void ClearObjects();

    struct Look {
        int32_t ThemeID = 0;
        std::string Behind;
        friend bool operator==(const Look&, const Look&) = default;
    } _look;
    Cells<Ref<GameObject>> _ground, _decorations;
    Ref<GameObject> _root;
    Ref<LevelSpawner> _background;
    Ref<Scene> _objects;
};

}  // namespace Orvanta
