#pragma once

#include "Strip.h"
#include "core/Color.h"
#include "objects/Component.h"
#include "show/InstancePool.h"

namespace Orvanta {

class Animator;

// A runner that runs to and fro on the strip, and jumps over steps and holes.
class Puppet final : public Component {
public:
    void Set(const Strip& strip, float start, float speed);
    Color Tint;
    float Distance() const { return _distance; }

private:
    void OnUpdate() override;
    bool MustJump(float x, float feet) const;
    void ShowDust(InstancePool& dust, const char* sound);

    const Strip* _strip = nullptr;
    float _speed = 6, _pace = 6, _direction = 1, _fall = 0;
    float _turning = 0;  // seconds left
    bool _grounded = true;
    float _distance = 0;
    InstancePool _jumps = MakeDust("jump"), _landings = MakeDust("landing");

    static InstancePool MakeDust(const char* name);
};

}  // namespace Orvanta
