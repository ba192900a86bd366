#pragma once

#include "screens/Pointer.h"
#include "screens/Screen.h"

namespace Orvanta {

// A runner on a stand of his own, who turns as he is dragged.
class SkinPreviewRotator final : public View, public HearsDrag {
public:
    void ApplyModel(std::string_view asset);  // "Zivor", who shows at once what he can do

private:
    void OnDrag(const Pointer& pointer) override;

    float _angle = 0;  // degrees that the player has turned him
};

}  // namespace Orvanta
