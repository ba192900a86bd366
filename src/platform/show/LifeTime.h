#pragma once

#include "objects/Component.h"

namespace Orvanta {

// Hides its object some time after it was shown: an effect that goes by itself, back to its pool.
class LifeTime final : public Component {
public:
    float Seconds = 0;  // of the game's time; 0 stays

private:
    void OnEnabled() override { _age = 0; }
    void OnUpdate() override;

    float _age = 0;

    TEMPLATE_FIELDS(Seconds)
};

}  // namespace Orvanta
