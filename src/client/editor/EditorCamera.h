#pragma once

#include <optional>

#include "level/editor/CellArea.h"
#include "objects/Component.h"

namespace Orvanta {

class EditedMap;

// The camera of the level editor. Glides to the position that the player chooses by panning and zooming.
class EditorCamera final : public Component {
public:
    // Moves the map as if the player dragged it from one screen point to another.
    void Pan(Vector2 from, Vector2 to);
    // Moves the camera by a fraction of what is visible: {1, 0} moves it right by the whole width of the
    // view.
    void Move(Vector2 viewFraction);
    // Zooms in if `steps` is positive, else out. The part of the map at the screen point `fixedPoint` stays
    // there.
    void Zoom(float steps, Vector2 fixedPoint);
    void LookAt(Vector2 point);  // moves to this point of the level at once, without gliding
    void Reveal(Vector2 point);  // moves only as far as needed to bring the point near the middle of the view
    // Keeps the map's content in view, so that the player can't lose it.
    void StayNear(const EditedMap& map);

private:
    void OnUpdate() override;
    static Vector2 LevelPointAt(Vector2 screenPoint, Vector3 cameraPosition);
    Vector2 ViewSize() const;  // the size of the visible part of the level, in cells

    float _nearest = 15, _farthest = 150;  // distances from the level, in cells
    float _zoomStep = 1.25f;
    float _glide = 14;  // how fast the camera glides; higher is faster
    TEMPLATE_FIELDS(_nearest, _farthest, _zoomStep, _glide)

    Vector3 _targetPosition{0, 3, -38};
    std::optional<CellArea> _contentArea;  // the area of the map's content, except death blocks
    std::optional<int> _lastMapState;      // the state of the map for which _contentArea was calculated
};

}  // namespace Orvanta
