#include "collision/Collider.h"
#include "match/pools/ShowEffect.h"
#include "objects/GameObject.h"

namespace Orvanta {

// Shows an effect at its object when the target, or a part of it, touches the object.
class EffectTarget final : public Component {
    void OnTriggerEnter(Collider& other) override {
        if (_target && other.Object().IsInside(*_target)) ShowEffect(_prefabEffect, Object().Position());
    }

    std::string _prefabEffect;
    Ref<GameObject> _target;
    TEMPLATE_FIELDS(_prefabEffect, _target)
};
REGISTER_COMPONENT(EffectTarget)

}  // namespace Orvanta
