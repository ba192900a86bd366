#pragma once

#include "core/Vector.h"
#include "objects/Component.h"

namespace Orvanta {

// A place that runners have to pass.
class CheckPoint final : public Component {
public:
    int Index = 0;  // in the order in which runners pass the checkpoints
    Vector3 ColliderSize = Vector3::One();

    Vector3 Center() const;
    float Reach() const { return Reach(ColliderSize.y); }  // a runner within this distance has passed
    static constexpr float Reach(float size) { return 0.75f * size; }
};

}  // namespace Orvanta
