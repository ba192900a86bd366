#pragma once

#include "core/Vector.h"
#include "objects/Component.h"

namespace Orvanta {

// A place that runners have to pass. CheckPointManager ranks the runners by the checkpoints they have passed.
class CheckPoint final : public Component {
public:
    int Index = 0;  // in the order in which runners pass the checkpoints
    Vector3 ColliderSize = Vector3::One();

    Vector3 Center() const;
    // Returns how near a runner must come to pass the checkpoint.
    float Reach() const { return Reach(ColliderSize.y); }
    static constexpr float Reach(float size) { return 0.75f * size; }
};

}  // namespace Orvanta
