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

// Returns the point on the level's plane that appears at this screen point if the camera is at
// `cameraPosition`.
Vector2 EditorCamera::LevelPointAt(Vector2 screenPoint, Vector3 cameraPosition) {
    Camera camera = MainCamera();
    camera.Position = cameraPosition;
    return camera.OnPlane(screenPoint).xy();
}

Vector2 EditorCamera::ViewSize() const {
    const Vector2 lowerLeft = LevelPointAt({}, _targetPosition),
                  upperRight = LevelPointAt(Camera::Screen, _targetPosition);
    return upperRight - lowerLeft;
}

void EditorCamera::Pan(Vector2 from, Vector2 to) {
    const Vector2 offset = LevelPointAt(from, _targetPosition) - LevelPointAt(to, _targetPosition);
    _targetPosition += {offset.x, offset.y, 0};
}

void EditorCamera::Move(Vector2 viewFraction) {
    const Vector2 viewSize = ViewSize();
    _targetPosition += {viewFraction.x * viewSize.x, viewFraction.y * viewSize.y, 0};
}

void EditorCamera::Zoom(float steps, Vector2 fixedPoint) {
    const Vector2 fixedLevelPoint = LevelPointAt(fixedPoint, _targetPosition);
    const float previousDistance = -_targetPosition.z;
    const float distance = previousDistance * std::pow(_zoomStep, -steps);
    _targetPosition.z = -std::clamp(distance, _nearest, _farthest);
    const Vector2 offset = fixedLevelPoint - LevelPointAt(fixedPoint, _targetPosition);
    _targetPosition += {offset.x, offset.y, 0};
}

void EditorCamera::LookAt(Vector2 point) {
    _targetPosition.x = point.x;
    _targetPosition.y = point.y;
    Object().SetPosition(_targetPosition);
}

void EditorCamera::Reveal(Vector2 point) {
    // The camera stays where it is if the point is within this middle part of the view.
    constexpr float middleBegins = 0.3f, middleEnds = 0.7f;
    const Vector2 lowerLeft = LevelPointAt(Camera::Screen * middleBegins, _targetPosition),
                  upperRight = LevelPointAt(Camera::Screen * middleEnds, _targetPosition);
    _targetPosition.x += std::max(0.f, point.x - upperRight.x) + std::min(0.f, point.x - lowerLeft.x);
    _targetPosition.y += std::max(0.f, point.y - upperRight.y) + std::min(0.f, point.y - lowerLeft.y);
}

// Returns the area that contains all ground and objects of the map. Leaves out death blocks, because they can
// cover a long row below the rest of the map. Empty if the map contains nothing else.
static std::optional<CellArea> FindContentArea(const EditedMap& map) {
    std::optional<CellArea> area;
    for (const auto& [cell, ground] : map.All<Terrain>()) area = CellArea::Around(area, {cell});
    for (const auto& [cell, object] : map.All<PlacedObject>())
        if (object.Type() != InteractionType::DeathBlock) area = CellArea::Around(area, {cell});
    return area;
}

void EditorCamera::StayNear(const EditedMap& map) {
    const bool hasMapChanged = _lastMapState != map.State();
    if (hasMapChanged) {
        _lastMapState = map.State();
        _contentArea = FindContentArea(map);
    }
    if (!_contentArea) return;
    const Vector2Int lowerLeft = _contentArea->Start, upperRight = lowerLeft + _contentArea->Size;
    constexpr float marginFraction = 0.3f;  // of the view's size
    const Vector2 margin = ViewSize() * marginFraction;
    _targetPosition.x =
        std::clamp(_targetPosition.x, float(lowerLeft.x) - margin.x, float(upperRight.x) + margin.x);
    _targetPosition.y =
        std::clamp(_targetPosition.y, float(lowerLeft.y) - margin.y, float(upperRight.y) + margin.y);
}

void EditorCamera::OnUpdate() {
    // The camera moves by this fraction of the remaining distance. The fraction depends on the duration of
    // the frame, so that the camera is equally fast at all frame rates.
    const float fraction = 1 - std::exp(-_glide * Time().UnscaledDelta());
    Object().SetPosition(Lerp(Object().Position(), _targetPosition, fraction));
}

}  // namespace Orvanta
