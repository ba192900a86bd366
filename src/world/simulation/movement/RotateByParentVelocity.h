#pragma once

#include "objects/Component.h"

namespace Orvanta {

class Agent;

// Tilts an effect to match the direction in which its runner moves up or down.
class RotateByParentVelocity final : public Component {
public:
    void SetController(Agent* controller) { _controller = controller; }

private:
    void OnUpdate() override;
    void OnDisabled() override { _controller = {}; }

    Ref<Agent> _controller;
};

// Prevents an effect from turning with its parent.
class FixRotation final : public Component {
public:
    // None lets the effect turn, and IgnoreDirection prevents that. FollowDirection isn't used.
    enum class Type { None, FollowDirection, IgnoreDirection };
    Type FixType = Type::None;

private:
    void OnLateUpdate() override;
    TEMPLATE_FIELDS(FixType)
};

}  // namespace Orvanta
