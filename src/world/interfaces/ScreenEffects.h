#pragma once

#include <string_view>

#include "interfaces/Pluggable.h"

namespace Orvanta {

class Agent;
class GameObject;
struct EffectUIData;
struct Vector3;

// What buffs and effects put on a player's screen. Those of buffs answer the object to hide at the end of the buff, or none.
class ScreenEffectInterface {
public:
    virtual ~ScreenEffectInterface() = default;
    // Over an agent's head, wherever he goes.
    virtual GameObject* Mark(std::string_view /*path*/, Agent& /*target*/) { return nullptr; }
    // All is dark but the surroundings of one's runner, widest at level 0, narrowest at 1.
    virtual GameObject* Blind(std::string_view /*path*/, Agent& /*target*/, float /*level*/) {
        return nullptr;
    }
    // At a place of the level, for as long as its row says. It stays with `on`, if there is one, and goes with it.
    virtual void Show(const EffectUIData& /*effect*/, const Vector3& /*at*/, GameObject* /*on*/ = nullptr) {}
};

inline const Pluggable<ScreenEffectInterface> ScreenEffects;

}  // namespace Orvanta
