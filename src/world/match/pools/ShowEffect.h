#pragma once

#include <string_view>

#include "core/Quaternion.h"

namespace Orvanta {

class GameObject;
struct EffectData;

// All functions return null if there is no such effect, or no pool.

// Shows an effect at a position, with its original size.
GameObject* ShowEffect(std::string_view path, Vector3 position);
// Attaches an effect to an object, with which it moves.
GameObject* ShowEffect(std::string_view path, GameObject& parent, Vector3 localPosition = {});

// Shows an effect with the size, the life time and the offset of its table row.
GameObject* GenerateEffect(const EffectData& data, Vector3 position, Quaternion rotation = {});
// Shows an effect at an object. If the table row names a part of the object, the effect is attached to that.
GameObject* GenerateEffect(const EffectData& data, GameObject& root);

}  // namespace Orvanta
