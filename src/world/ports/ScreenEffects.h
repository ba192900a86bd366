#pragma once

#include <string_view>

#include "ports/Port.h"

namespace Orvanta {

class Agent;
class GameObject;

// What buffs put on a player's screen. Each answers the object to hide at the end of the buff, or none.
class ScreenEffectPort {
public:
    virtual ~ScreenEffectPort() = default;
    // Over an agent's head, wherever he goes.
    virtual GameObject* Mark(std::string_view /*path*/, Agent& /*target*/) { return nullptr; }
    // All is dark but the surroundings of one's runner, widest at level 0, narrowest at 1.
    virtual GameObject* Blind(std::string_view /*path*/, Agent& /*target*/, float /*level*/) {
        return nullptr;
    }
};

inline const Port<ScreenEffectPort> ScreenEffects;

}  // namespace Orvanta
