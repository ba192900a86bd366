#pragma once

#include "objects/Component.h"
#include "view/Camera.h"

namespace Orvanta {

// A camera that a scene offers. Of those that are active, the one with the highest priority is live: the main
// camera sees what it sees.
//
// Without anything to follow it looks from where its object stands. Otherwise it moves its object, and never
// turns it, so that what it follows stays at its place on the screen.
class VirtualCamera final : public Component {
public:
    int Priority = 10;
    float FieldOfView = 40;
    bool Orthographic = false;
    float OrthographicSize = 5;

    Ref<GameObject> Follow;
    float Distance = 10;
    // Where what it follows is held, as shares of the screen from the left and from the upper edge: a runner's
    // feet at 0.8 leave room for the head.
    float ScreenX = 0.5f, ScreenY = 0.5f;
    // Seconds in which the camera makes good 99 % of a lag, to the side, upwards and in distance.
    Vector3 Damping{0.5f, 0.5f, 0.5f};
    // However slow the camera, what it follows stays within this share of the screen around its place.
    Vector2 SoftZone{0.8f, 0.8f};
    bool UnlimitedSoftZone = false;

    // Its next step goes all the way: for a start, a teleport, a cut.
    void SkipSmoothing() { _smooth = false; }

    Camera View() const;

private:
    friend class CameraRig;

    void OnEnabled() override;
    void OnDisabled() override;
    void Step(float seconds);

    bool _smooth = false;

    TEMPLATE_FIELDS(Priority, FieldOfView, Orthographic, OrthographicSize, Follow, Distance, ScreenX, ScreenY,
        Damping, SoftZone, UnlimitedSoftZone)
};

}  // namespace Orvanta
