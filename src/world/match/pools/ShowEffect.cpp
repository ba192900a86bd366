#include "match/pools/ShowEffect.h"

#include "objects/GameObject.h"
#include "simulation/OV.h"

namespace Orvanta {

GameObject* ShowEffect(std::string_view path, Vector3 at) {
    IEffectPoolManager* pool = OV::EffectPoolManager->Get();
    GameObject* effect = pool ? pool->Get(path) : nullptr;
    if (!effect) return nullptr;
    effect->SetPosition(at);
    effect->SetLocalScale(Vector3::One());
    effect->SetActive(true);
    return effect;
}

}  // namespace Orvanta
