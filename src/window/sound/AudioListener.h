#pragma once

#include "objects/Component.h"

namespace Orvanta {

// Marks the position from which spatial sources are heard, usually the position of the camera. If several
// listeners are enabled, the one that was enabled last counts. If none is enabled, spatial sources sound like
// all others.
class AudioListener final : public Component {
public:
    static AudioListener* Current();  // null if none is enabled

private:
    void OnEnabled() override;
    void OnDisabled() override;
};

}  // namespace Orvanta
