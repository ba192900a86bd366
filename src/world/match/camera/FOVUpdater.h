#pragma once

#include "core/Ref.h"
#include "objects/Component.h"

namespace Orvanta {

class GameObject;

// Lets a networked object rest as long as no player sees what stands here. For templates whose rules matter only in sight.
class FOVUpdater final : public Component {
public:
    Ref<GameObject> Target;

private:
    void OnUpdate() override;
    TEMPLATE_FIELDS(Target)
};

}  // namespace Orvanta
