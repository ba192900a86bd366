#pragma once

#include <string_view>

#include "interfaces/Pluggable.h"

namespace Orvanta {

class Agent;
class GameObject;
struct EffectUIData;
struct Vector3;

// Shows buffs and effects on the player's screen. ShowAboveHead and Blind return the object that displays the
// buff, or null if nothing is displayed. The caller must deactivate this object when the buff ends.
class ScreenEffectInterface {
public:
    virtual ~ScreenEffectInterface() = default;
    // Shows a picture above an agent's head.
    virtual GameObject* ShowAboveHead(std::string_view /*path*/, Agent& /*target*/) { return nullptr; }
    // Darkens the screen, except for an area around the target. This area is largest at level 0 and smallest
    // at level 1.
    virtual GameObject* Blind(std::string_view /*path*/, Agent& /*target*/, float /*level*/) {
        return nullptr;
    }
    // Shows a picture at a position in the level for `effect.LifeTime` seconds. If `on` isn't null, the
    // picture follows this object and disappears with it.
    virtual void Show(const EffectUIData& /*effect*/, const Vector3& /*at*/, GameObject* /*on*/ = nullptr) {}
};

inline const Pluggable<ScreenEffectInterface> ScreenEffects;

}  // namespace Orvanta
