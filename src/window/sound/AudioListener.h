#pragma once

#include "objects/Component.h"

namespace Orvanta {

// Marks the position from which spatial sources are heard, usually that of the camera. If several listeners
// are enabled, the last one that was enabled counts. Without any, the distance of a source has no effect.
class AudioListener final : public Component {
public:
    static AudioListener* Current();  // null if none is enabled

private:
    void OnEnabled() override;
    void OnDisabled() override;
};

}  // namespace Orvanta
