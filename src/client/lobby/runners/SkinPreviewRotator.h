#pragma once

#include "screens/Pointer.h"
#include "screens/Screen.h"

namespace Orvanta {

// A 3D model of a runner that the player can turn by dragging.
class SkinPreviewRotator final : public View, public HandlesDrag {
public:
    // Shows the model with this name, such as "Zivor", which greets the player. An empty name shows nothing.
    void ApplyModel(std::string_view asset);

private:
    void OnDrag(const Pointer& pointer) override;

    float _angle = 0;  // how far the player has turned the model, in degrees
};

}  // namespace Orvanta
