#include "editor/EditorCamera.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "core/Clock.h"
#include "level/editor/EditedMap.h"
#include "objects/GameObject.h"
#include "view/CameraRig.h"

namespace Orvanta {

REGISTER_COMPONENT(EditorCamera)

// Returns the point on the level's plane that would be at this screen point if the camera was at `eye`.
Vector2 EditorCamera::LevelPointAt(Vector2 screenPoint, Vector3 eye) {
    Camera camera = MainCamera();
    camera.Position = eye;
    return camera.OnPlane(screenPoint).xy();
}

void EditorCamera::Pan(Vector2 from, Vector2 to) {
    const Vector2 offset = LevelPointAt(from, _targetPosition) - LevelPointAt(to, _targetPosition);
    _targetPosition += {offset.x, offset.y, 0};
}

void EditorCamera::Move(Vector2 viewShare) {
    const Vector2 viewSize =
        LevelPointAt(Camera::Screen, _targetPosition) - LevelPointAt({}, _targetPosition);
    _targetPosition += {viewShare.x * viewSize.x, viewShare.y * viewSize.y, 0};
}

void EditorCamera::Zoom(float steps, Vector2 fixedPoint) {
    const Vector2 previousPoint = LevelPointAt(fixedPoint, _targetPosition);
    _targetPosition.z = -std::clamp(-_targetPosition.z * std::pow(_zoomStep, -steps), _nearest, _farthest);
    const Vector2 offset = previousPoint - LevelPointAt(fixedPoint, _targetPosition);
    _targetPosition += {offset.x, offset.y, 0};
}

void EditorCamera::LookAt(Vector2 point) {
    _targetPosition.x = point.x;
    _targetPosition.y = point.y;
    Object().SetPosition(_targetPosition);
}

void EditorCamera::Reveal(Vector2 point) {
    const Vector2 low = LevelPointAt(Camera::Screen * 0.3f, _targetPosition),
                  high = LevelPointAt(Camera::Screen * 0.7f, _targetPosition);
    _targetPosition.x += std::max(0.f, point.x - high.x) + std::min(0.f, point.x - low.x);
    _targetPosition.y += std::max(0.f, point.y - high.y) + std::min(0.f, point.y - low.y);
}

void EditorCamera::StayNear(const EditedMap& map) {
    if (_contentState != map.State()) {
        _contentState = map.State();
        _contentArea.reset();
        const auto addCell = [this](
                                 Vector2Int cell) { _contentArea = CellArea::Around(_contentArea, {cell}); };
        for (const auto& [cell, ground] : map.All<Terrain>()) addCell(cell);
        for (const auto& [cell, object] : map.All<PlacedObject>())
            // Death blocks can cover a long row below the rest of the map.
            if (object.Type() != InteractionType::DeathBlock) addCell(cell);
    }
    if (!_contentArea) return;
    const Vector2Int low = _contentArea->Start, high = low + _contentArea->Size;
    constexpr float marginShare = 0.3f;  // of the view
    const Vector2 viewSize =
        LevelPointAt(Camera::Screen, _targetPosition) - LevelPointAt({}, _targetPosition);
    const Vector2 margin = viewSize * marginShare;
    _targetPosition.x = std::clamp(_targetPosition.x, float(low.x) - margin.x, float(high.x) + margin.x);
    _targetPosition.y = std::clamp(_targetPosition.y, float(low.y) - margin.y, float(high.y) + margin.y);
}

void EditorCamera::OnUpdate() {
    const float progress = 1 - std::exp(-_glide * Time().UnscaledDelta());
    Object().SetPosition(Lerp(Object().Position(), _targetPosition, progress));
}

}  // namespace Orvanta
