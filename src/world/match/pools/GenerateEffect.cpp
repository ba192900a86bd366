/*
 * Takes an inactive effect from the pool, sets it up from its data and then activates it. The
 * overload for an object does the same at that object's pose, then attaches the result.
 */
#include "match/pools/GenerateEffect.h"

#include "data/effects/EffectData.h"
#include "objects/GameObject.h"
#include "show/LifeTime.h"
#include "simulation/OV.h"

namespace Orvanta {

GameObject* GenerateEffect(const EffectData& data, Vector3 position, Quaternion rotation) {
    IEffectPoolManager* pool = OV::EffectPoolManager->Get();
    GameObject* effect = pool ? pool->Get(data.EffectPath) : nullptr;
    if (!effect) return nullptr;
    const Vector3 angles = rotation.Euler();
    // The offset turns only with the y angle: for angles (30, 90, 0) it is turned by (0, 90, 0),
    // while the effect itself gets all three.
    const Quaternion facing = Quaternion::FromEuler({0, angles.y, 0});
    effect->SetPose(position + facing * data.Position, Quaternion::FromEuler(angles + data.Rotation));
    effect->SetLocalScale(data.Scale);
    effect->GetOrAdd<LifeTime>().Seconds = data.LifeTime;
    effect->SetActive(true);
    return effect;
}

GameObject* GenerateEffect(const EffectData& data, GameObject& root) {
    GameObject* effect = GenerateEffect(data, root.Position(), root.Rotation());
    if (effect && !data.ParentName.empty()) effect->SetParent(root.FindBelow(data.ParentName));
    return effect;
}

}  // namespace Orvanta
