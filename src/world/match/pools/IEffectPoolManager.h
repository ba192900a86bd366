#pragma once

#include <string_view>

namespace Orvanta {

class GameObject;

// Provides visual effects, and reuses them.
class IEffectPoolManager {
public:
    virtual ~IEffectPoolManager() = default;
    // Loads an effect in advance.
    virtual void MakePool(std::string_view /*effectPath*/) {}
    // Returns an inactive effect; null if there is no such effect.
    virtual GameObject* Get(std::string_view effectPath) = 0;
};

}  // namespace Orvanta
