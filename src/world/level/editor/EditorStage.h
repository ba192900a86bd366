#pragma once

#include "level/editor/ShownPieces.h"
#include "objects/Component.h"

namespace Orvanta {

class GameObject;
class LevelSpawner;

// Displays the map in the level editor as it will look in a race, but without runners and motion. Ground and
// decorations are only updated on cells that have changed.
class EditorStage final : public Component {
public:
    // Displays the changes since the last call. Call this every frame, since it also animates objects.
    void Update(EditedMap& map);
    // The map is hidden during a test play, because the test play builds its own copy of the level.
    void SetVisible(bool visible);
    // Enlarges an object for a moment, to show the player which one it is.
    void Pop(Vector2Int cell);

private:
    void OnDestroyed() override { _objects.Clear(); }

    void UpdatePopAnimation();
    void ShowBackground();
    void ShowAllCells(EditedMap& map);      // displays the ground and decorations anew
    void ShowChangedCells(EditedMap& map);  // updates them where they have changed
    // Replaces the object in `shown` that displays the ground or decoration on the cell.
    template <class T>
    void ShowCell(Cells<Ref<GameObject>>& shown, const EditedMap& map, Vector2Int cell);

    struct ShownScenery {
        int32_t ThemeID = 0;
        std::string Behind, DocId;
        friend bool operator==(const ShownScenery&, const ShownScenery&) = default;
    } _shownScenery;
    Cells<Ref<GameObject>> _ground, _decorations;
    Ref<GameObject> _root;  // the parent of _ground and _decorations
    Ref<LevelSpawner> _background;
    ShownObjects _objects{"EditedObjects"};

    struct PopAnimation {
        Vector2Int Cell;
        double StartTime = 0;
        Ref<GameObject> Object;  // null until the next frame, or after an edit has replaced the object
        Vector3 NormalScale;
    };
    std::optional<PopAnimation> _popAnimation;
    float _popDuration = 0.4f;  // seconds
    float _popSize = 1.3f;      // the largest size, as a factor
    TEMPLATE_FIELDS(_popDuration, _popSize)
};

}  // namespace Orvanta
