/*
 * Passes the colour in a block's save data to the visual of its model.
 */
#include <algorithm>

#include "level/format/InteractionSaves.h"
#include "level/objects/PlatformObject.h"
#include "objects/GameObject.h"
#include "show/Visual.h"

namespace Orvanta {

// A solid block whose colour the map sets.
class ColorBlock final : public PlatformObject, public IFromInteractionSave<UserColorBlockSave> {
    void SetUserData(const UserColorBlockSave& save) override {
        // Limits a component to the range from 0 to 1, so 1.7 becomes 1. Alpha doesn't come from
        // the save and is 1.
        const auto clamp = [](float component) { return std::clamp(component, 0.f, 1.f); };
        const Color color{clamp(save.ColorR), clamp(save.ColorG), clamp(save.ColorB), 1};
        Object().Find("Model")->Get<Visual>()->Set("color", color);
    }
};
REGISTER_COMPONENT(ColorBlock)

}  // namespace Orvanta
