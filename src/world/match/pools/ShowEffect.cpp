/*
 * Takes an effect object from the pool, sets its pose and size, and activates it last, so that it
 * first appears in its new place. ShowEffect works from a path alone, GenerateEffect from a table
 * row, and the variant for a root object reuses the one for a position. Without a pooled object,
 * each function stops before it changes anything.
 */
#include "match/pools/ShowEffect.h"

#include "data/effects/EffectData.h"
#include "objects/GameObject.h"
#include "show/LifeTime.h"
#include "simulation/OV.h"

namespace Orvanta {

static GameObject* GetFromPool(std::string_view path) {
    IEffectPoolManager* pool = path.empty() ? nullptr : OV::EffectPoolManager->Get();
    return pool ? pool->Get(path) : nullptr;
}

GameObject* ShowEffect(std::string_view path, Vector3 position) {
    GameObject* effect = GetFromPool(path);
    if (!effect) return nullptr;
    effect->SetPosition(position);
    effect->SetLocalScale(Vector3::One());
    effect->SetActive(true);
    return effect;
}

GameObject* ShowEffect(std::string_view path, GameObject& parent, Vector3 localPosition) {
    GameObject* effect = GetFromPool(path);
    if (!effect) return nullptr;
    effect->Rename(std::string(path));
    effect->SetParent(&parent);
    effect->SetLocalPosition(localPosition);
    effect->SetLocalRotation(Quaternion::FromEuler({0, -90, 0}));  // runners face along z, effects along x
    effect->SetLocalScale(Vector3::One());
    effect->SetActive(true);
    return effect;
}

GameObject* GenerateEffect(const EffectData& data, Vector3 position, Quaternion rotation) {
    GameObject* effect = GetFromPool(data.EffectPath);
    if (!effect) return nullptr;
    const Vector3 angles = rotation.Euler();
    // Turn the offset only around the upright axis, so that it stays level even if `rotation` is tilted.
    const Quaternion yawOnly = Quaternion::FromEuler({0, angles.y, 0});
    const Vector3 offset = yawOnly * data.Position;
    // The angles are added axis by axis, not combined as rotations: a yaw of 90 and a row's yaw of
    // 30 give 120.
    effect->SetPose(position + offset, Quaternion::FromEuler(angles + data.Rotation));
    effect->SetLocalScale(data.Scale);
    // A reused object may already have a LifeTime, which then gets the new seconds instead of a
    // second component.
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
