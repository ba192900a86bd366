#pragma once

#include "objects/Component.h"

namespace Orvanta {

class Agent;

// Tilts an effect along the way that its runner flies.
class RotateByParentVelocity final : public Component {
public:
    void SetController(Agent* controller) { _controller = controller; }

private:
    void OnUpdate() override;
    void OnDisabled() override { _controller = {}; }

    Ref<Agent> _controller;
};

// Keeps an effect from turning with what it hangs on.
class FixRotation final : public Component {
public:
    enum class Type { None, FollowDirection, IgnoreDirection };
    Type FixType = Type::None;

private:
    void OnLateUpdate() override;
    TEMPLATE_FIELDS(FixType)
};

}  // namespace Orvanta
