#pragma once

#include <string_view>

#include "core/Quaternion.h"

namespace Orvanta {

class GameObject;
struct EffectData;

// Shows an effect of the session's pool, as it is made, at a place. None if there is no such effect, or no pool.
GameObject* ShowEffect(std::string_view path, Vector3 at);
// The same on an object, with which it moves.
GameObject* ShowEffect(std::string_view path, GameObject& on, Vector3 localPosition = {});

// By a row of the table: as large, as long and as far from its place as that says.
GameObject* GenerateEffect(const EffectData& data, Vector3 position, Quaternion rotation = {});
// From an object's place, and if the row names a part of it, on that.
GameObject* GenerateEffect(const EffectData& data, GameObject& root);

}  // namespace Orvanta
