#pragma once

#include "core/Ref.h"
#include "objects/Component.h"

namespace Orvanta {

class GameObject;

// Stops the ticks of a networked object on the authority while no player can see the object of this
// component. Used in templates whose rules matter only while a player sees the object.
class FOVUpdater final : public Component {
public:
    Ref<GameObject> Target;

private:
    void OnUpdate() override;
    TEMPLATE_FIELDS(Target)
};

}  // namespace Orvanta
