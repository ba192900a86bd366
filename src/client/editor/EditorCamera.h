#pragma once

#include <optional>

#include "level/editor/CellArea.h"
#include "objects/Component.h"

namespace Orvanta {

class EditedMap;

// How the player looks at the map while building: near enough for a single cell, or far enough for all of it.
class EditorCamera final : public Component {
public:
    void Pan(Vector2 from, Vector2 to);     // the map moves with the hand, from one screen point to another
    void Move(Vector2 screens);             // so many of them, by keys
    void Zoom(float steps, Vector2 about);  // what lies under this screen point stays there
    void LookAt(Vector2 place);             // at once
    void Reveal(Vector2 place);             // moves no farther than it takes to see it well
    void StayNear(const EditedMap& map);    // who lost sight of it would have nothing to find back by

private:
    void OnUpdate() override;
    static Vector2 PlaceOf(Vector2 screenPoint, Vector3 eye);

    float _nearest = 15, _farthest = 150;  // cells away
    float _zoomStep = 1.25f;
    float _glide = 14;  // the higher, the faster it is where it wants to be
    TEMPLATE_FIELDS(_nearest, _farthest, _zoomStep, _glide)

    Vector3 _wanted{0, 3, -38};
    std::optional<CellArea> _built;  // where something is ...
    int _state = -1;                 // ... in this state of the map
};

}  // namespace Orvanta
