#pragma once

#include "core/Ref.h"
#include "objects/Component.h"

namespace Orvanta {

class GameObject;

// Pauses another object on the authority while no player can see the object of this component. Used in
// templates whose rules matter only while a player sees them at work.
class FOVUpdater final : public Component {
public:
    Ref<GameObject> Target;  // the networked object that is paused: it gets no ticks

private:
    void OnUpdate() override;
    TEMPLATE_FIELDS(Target)
};

}  // namespace Orvanta
