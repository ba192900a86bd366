#include "collision/Collider.h"
#include "match/pools/ShowEffect.h"
#include "objects/GameObject.h"

namespace Orvanta {

// Shows an effect when the target, or a part of the target, touches the object of this component.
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
