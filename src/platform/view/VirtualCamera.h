#pragma once

#include "objects/Component.h"
#include "view/Camera.h"

namespace Orvanta {

// A camera in a scene. The active one with the highest priority is live: the main camera uses its view.
//
// The camera looks from the pose of its object. If Follow is set, the camera moves its object, without
// turning it, so that the followed object stays at the same place on the screen.
class VirtualCamera final : public Component {
public:
    int Priority = 10;
    float FieldOfView = 40;
    bool Orthographic = false;
    float OrthographicSize = 5;

    Ref<GameObject> Follow;
    float Distance = 10;
    // The position on the screen at which the camera keeps the followed object, as fractions of the width
    // from the left edge and of the height from the upper edge.
    float ScreenX = 0.5f, ScreenY = 0.5f;
    // The seconds after which the camera has followed 99 % of a movement. x is for movements sideways, y for
    // up and down, and z for movements towards the camera or away from it.
    Vector3 Damping{0.5f, 0.5f, 0.5f};
    // The size of an area around the position (ScreenX, ScreenY), as fractions of the screen. In spite of the
    // damping, the camera always moves fast enough to keep the followed object in this area.
    Vector2 SoftZone{0.8f, 0.8f};
    bool UnlimitedSoftZone = false;

    // Makes the next update move the camera all the way, without damping. Useful after a teleport.
    void SkipSmoothing() { _skipsNextDamping = true; }

    Camera View() const;

private:
    friend class CameraRig;

    void OnEnabled() override;
    void OnDisabled() override;
    void Move(float seconds);
    Vector3 DampedMovement(Vector3 offset, Vector2 halfView, float seconds) const;

    bool _skipsNextDamping = true;

    TEMPLATE_FIELDS(Priority, FieldOfView, Orthographic, OrthographicSize, Follow, Distance, ScreenX, ScreenY,
        Damping, SoftZone, UnlimitedSoftZone)
};

}  // namespace Orvanta
