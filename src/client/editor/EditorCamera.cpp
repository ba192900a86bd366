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
Vector2 EditorCamera::PlaceOf(Vector2 screenPoint, Vector3 eye) {
    Camera there = MainCamera();
    there.Position = eye;
    return there.OnPlane(screenPoint).xy();
}

void EditorCamera::Pan(Vector2 from, Vector2 to) {
    const Vector2 way = PlaceOf(from, _wanted) - PlaceOf(to, _wanted);
    _wanted += {way.x, way.y, 0};
}

void EditorCamera::Move(Vector2 screens) {
    const Vector2 seen = PlaceOf(Camera::Screen, _wanted) - PlaceOf({}, _wanted);
    _wanted += {screens.x * seen.x, screens.y * seen.y, 0};
}

void EditorCamera::Zoom(float steps, Vector2 about) {
    const Vector2 before = PlaceOf(about, _wanted);
    _wanted.z = -std::clamp(-_wanted.z * std::pow(_zoomStep, -steps), _nearest, _farthest);
    const Vector2 way = before - PlaceOf(about, _wanted);
    _wanted += {way.x, way.y, 0};
}

void EditorCamera::LookAt(Vector2 place) {
    _wanted.x = place.x;
    _wanted.y = place.y;
    Object().SetPosition(_wanted);
}

void EditorCamera::Reveal(Vector2 place) {
    const Vector2 low = PlaceOf(Camera::Screen * 0.3f, _wanted),
                  high = PlaceOf(Camera::Screen * 0.7f, _wanted);
    _wanted.x += std::max(0.f, place.x - high.x) + std::min(0.f, place.x - low.x);
    _wanted.y += std::max(0.f, place.y - high.y) + std::min(0.f, place.y - low.y);
}

void EditorCamera::StayNear(const EditedMap& map) {
    if (std::exchange(_state, map.State()) != map.State()) {
        _built.reset();
        const auto take = [this](Vector2Int cell) { _built = CellArea::Around(_built, {cell}); };
        for (const auto& [cell, ground] : map.All<Terrain>()) take(cell);
        for (const auto& [cell, object] : map.All<PlacedObject>())
            // Death blocks can cover a long row below the rest of the map.
            if (object.Type() != InteractionType::DeathBlock) take(cell);
    }
    if (!_built) return;
    const Vector2Int low = _built->Start, high = low + _built->Size;
    const Vector2 aside = (PlaceOf(Camera::Screen, _wanted) - PlaceOf({}, _wanted)) * 0.3f;
    _wanted.x = std::clamp(_wanted.x, float(low.x) - aside.x, float(high.x) + aside.x);
    _wanted.y = std::clamp(_wanted.y, float(low.y) - aside.y, float(high.y) + aside.y);
}

void EditorCamera::OnUpdate() {
    const float share = 1 - std::exp(-_glide * Time().UnscaledDelta());
    Object().SetPosition(Lerp(Object().Position(), _wanted, share));
}

}  // namespace Orvanta
