#include "controls/OVDirectionButton.h"

namespace Orvanta {

REGISTER_COMPONENT(OVDirectionButton)

// Presses the arrow that the thumb touches. If the thumb slides off both arrows, the direction stays.
void OVDirectionButton::SetDirection(Vector2 touchedPoint) {
    if (_leftTouchArea.Covers(touchedPoint))
        Turn({-1, 0});
    else if (_rightTouchArea.Covers(touchedPoint))
        Turn({1, 0});
}

void OVDirectionButton::Turn(Vector2 direction) {
    _direction = direction;
    _pressedLeft.SetActive(direction.x < 0);
    _pressedRight.SetActive(direction.x > 0);
}

}  // namespace Orvanta
