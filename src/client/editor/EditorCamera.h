#pragma once

#include <optional>

#include "level/editor/CellArea.h"
#include "objects/Component.h"

namespace Orvanta {

class EditedMap;

// The camera of the level editor. It glides to the position that the player has chosen by panning and
// zooming.
class EditorCamera final : public Component {
public:
    // Moves the map with the pointer, from one screen point to another.
    void Pan(Vector2 from, Vector2 to);
    void Move(Vector2 viewShare);  // 1 is the width or height of the view
    // Zooms in if `steps` is positive. What is at `fixedPoint` on the screen stays there.
    void Zoom(float steps, Vector2 fixedPoint);
    void LookAt(Vector2 point);  // moves there without gliding
    void Reveal(Vector2 point);  // moves only as far as needed to bring the point near the middle
    // Keeps the map's content in view, so that the player can't lose it.
    void StayNear(const EditedMap& map);

private:
    void OnUpdate() override;
    static Vector2 LevelPointAt(Vector2 screenPoint, Vector3 eye);

    float _nearest = 15, _farthest = 150;  // distances from the level, in cells
    float _zoomStep = 1.25f;
    float _glide = 14;  // how fast the camera glides; higher is faster
    TEMPLATE_FIELDS(_nearest, _farthest, _zoomStep, _glide)

    Vector3 _targetPosition{0, 3, -38};
    std::optional<CellArea> _contentArea;  // the area of the map's content, except death blocks ...
    int _contentState = -1;                // ... when the map had this state
};

}  // namespace Orvanta
