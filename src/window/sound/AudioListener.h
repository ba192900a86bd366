#pragma once

#include "objects/Component.h"

namespace Orvanta {

// The player's ears, at home on the camera. The one enabled last hears; without any, everything is near.
class AudioListener final : public Component {
public:
    static AudioListener* Current();

private:
    void OnEnabled() override;
    void OnDisabled() override;
};

}  // namespace Orvanta
