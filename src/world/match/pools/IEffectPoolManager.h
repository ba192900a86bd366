#pragma once

#include <string_view>

namespace Orvanta {

class GameObject;

// Effects that are only looked at, kept for the next time.
class IEffectPoolManager {
public:
    virtual ~IEffectPoolManager() = default;
    // Gets one ready before it is needed, also one that everybody shares.
    virtual void MakePool(std::string_view /*effectPath*/) {}
    // An inactive one; none if there is no such effect.
    virtual GameObject* Get(std::string_view effectPath) = 0;
};

}  // namespace Orvanta
