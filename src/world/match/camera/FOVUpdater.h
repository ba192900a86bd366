#pragma once

#include "core/Ref.h"
#include "objects/Component.h"

namespace Orvanta {

class GameObject;

// Pauses `Target` on the authority while no player can see the object that has this component. It is meant
// for objects that needn't do anything out of view. No template of the game uses it yet.
class FOVUpdater final : public Component {
public:
    Ref<GameObject> Target;  // the networked object that is paused: it gets no ticks

private:
    void OnUpdate() override;
    TEMPLATE_FIELDS(Target)
};

}  // namespace Orvanta
