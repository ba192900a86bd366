/*
 * Turns a finger's drag into a direction: a press stores the starting point, and the first drag
 * beyond the threshold sets Direction, which stays until Cancel clears it.
 */
#include "controls/OVTouchSwipeInput.h"

#include "objects/templates/ComponentType.h"

namespace Orvanta {

REGISTER_COMPONENT(OVTouchSwipeInput)

void OVTouchSwipeInput::OnPointerDown(const Pointer& pointer) {
    Cancel();
    _finger = pointer.Id;
    _initialPos = pointer.Position;
    _dragging = true;
}

void OVTouchSwipeInput::OnDrag(const Pointer& pointer) {
    if (!_dragging || pointer.Id != _finger) return;
    const Vector2 movement = pointer.Position - _initialPos;
    const bool isHorizontal = std::abs(movement.x) > std::abs(movement.y);
    const float distance = isHorizontal ? movement.x : movement.y;
    if (std::abs(distance) <= _swipeResistance) return;
    // With a threshold of 10, a movement of (-14, 6) is horizontal and gives (-1, 0).
    const float direction = std::clamp(distance, -1.f, 1.f);
    Direction = isHorizontal ? Vector2{direction, 0} : Vector2{0, direction};
    _dragging = false;
}

void OVTouchSwipeInput::OnPointerUp(const Pointer& pointer) {
    // Lifting an earlier finger must not end the swipe of the latest one.
    if (pointer.Id == _finger) Cancel();
}

void OVTouchSwipeInput::Cancel() {
    _dragging = false;
    Direction = {};
}

}  // namespace Orvanta
