#pragma once

#include <string_view>

#include "core/Vector.h"

namespace Orvanta {

class GameObject;

// Shows an effect of the session's pool, as it is made, at a place. None if there is no such effect, or no pool.
GameObject* ShowEffect(std::string_view path, Vector3 at);
// The same on an object, with which it moves.
GameObject* ShowEffect(std::string_view path, GameObject& on, Vector3 localPosition = {});

}  // namespace Orvanta
