#pragma once

#include "collision/Slide.h"
#include "objects/Component.h"

namespace Orvanta {

// Lets its object fly and fall, as a thing that was thrown. Its collider comes to rest on what is solid, or
// passes through it if it is a trigger. A kinematic body stays where it is put.
class DynamicBody final : public Component {
public:
    bool IsKinematic() const { return _kinematic; }
    void SetKinematic(bool kinematic);
    bool UsesGravity() const { return _gravity; }
    void SetGravity(bool gravity) { _gravity = gravity; }

    Vector3 Velocity() const { return _velocity; }
    void SetVelocity(Vector3 velocity) { _velocity = velocity; }
    // Pushes for one tick with so much force; the body weighs 1.
    void Push(Vector3 force);

private:
    friend class CollisionSpace;
    void OnEnabled() override;
    void MoveOn();

    bool _kinematic = false;
    bool _gravity = true;
    float _fallAcceleration = 9.81f;
    TEMPLATE_FIELDS(_kinematic, _gravity, _fallAcceleration)

    Vector3 _velocity;
    Slide _slide;
};

}  // namespace Orvanta
