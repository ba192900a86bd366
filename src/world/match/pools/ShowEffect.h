#pragma once

#include <string_view>

#include "core/Quaternion.h"

namespace Orvanta {

class GameObject;
struct EffectData;

// All functions in this file return null if there is no such effect, or no EffectPoolManager.

// Shows an effect at a position, with its original size.
GameObject* ShowEffect(std::string_view path, Vector3 position);
// Shows an effect that is attached to an object and moves with it.
GameObject* ShowEffect(std::string_view path, GameObject& parent, Vector3 localPosition = {});

// Shows an effect with the size, the life time and the offset from its table row.
GameObject* GenerateEffect(const EffectData& data, Vector3 position, Quaternion rotation = {});
// Shows an effect at an object. If the table row names a part of the object, the effect is attached to this
// part.
GameObject* GenerateEffect(const EffectData& data, GameObject& root);

}  // namespace Orvanta
