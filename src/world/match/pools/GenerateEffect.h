#pragma once

#include "core/Quaternion.h"

namespace Orvanta {

class GameObject;
struct EffectData;

// Shows an effect that is only looked at, as large, as long and as far from its place as the table says. None if there is no
// such effect.
GameObject* GenerateEffect(const EffectData& data, Vector3 position, Quaternion rotation = {});
// From an object's place, and if the table names a part of it, on that.
GameObject* GenerateEffect(const EffectData& data, GameObject& root);

}  // namespace Orvanta
