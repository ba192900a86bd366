#pragma once

#include "level/editor/ShownPieces.h"
#include "objects/Component.h"

namespace Orvanta {

class GameObject;
class LevelSpawner;

// Shows a map while it is built, as players will see it, but nothing moves and nobody runs. Ground and decorations follow cell by
// cell.
class EditorStage final : public Component {
public:
    void Follow(EditedMap& map);  // what has changed since the last time
    // Makes room for a test play, which builds the level for itself, and comes back after it.
    void SetVisible(bool visible);
    // An object swells for a moment, so that one sees which it is.
    void Pop(Vector2Int cell);

private:
    void OnDestroyed() override { _objects.Clear(); }

    void ShowPop();
    void ShowBackground();
    void ShowAllCells(EditedMap& map);
    template <class T>
    void ShowCell(Cells<Ref<GameObject>>& shown, const EditedMap& map, Vector2Int cell);

    struct Look {
        int32_t ThemeID = 0;
        std::string Behind, DocId;
        friend bool operator==(const Look&, const Look&) = default;
    } _look;
    Cells<Ref<GameObject>> _ground, _decorations;
    Ref<GameObject> _root;
    Ref<LevelSpawner> _background;
    ShownObjects _objects{"EditedObjects"};

    struct Popping {
        Vector2Int Cell;
        double Since;
        Ref<GameObject> Object;
        Vector3 Scale;  // that it has otherwise
    };
    std::optional<Popping> _popping;
    float _popDuration = 0.4f, _popSize = 1.3f;
    TEMPLATE_FIELDS(_popDuration, _popSize)
};

}  // namespace Orvanta
