#include "controls/OVDirectionButton.h"

namespace Orvanta {

REGISTER_COMPONENT(OVDirectionButton)

// If the thumb slides off both arrows, the direction stays.
void OVDirectionButton::SetDirection(Vector2 touched) {
    if (_leftTouchArea.Covers(touched))
        Turn({-1, 0});
    else if (_rightTouchArea.Covers(touched))
        Turn({1, 0});
}

void OVDirectionButton::Turn(Vector2 direction) {
    _direction = direction;
    _pressedLeft.SetActive(direction.x < 0);
    _pressedRight.SetActive(direction.x > 0);
}

}  // namespace Orvanta
