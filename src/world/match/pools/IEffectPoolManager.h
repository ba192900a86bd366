#pragma once

#include <string_view>

namespace Orvanta {

class GameObject;

// Keeps the effects that are only looked at for the next time.
class IEffectPoolManager {
public:
    virtual ~IEffectPoolManager() = default;
    // Makes some before they are needed, also of those that a session shares.
    virtual void MakePool(std::string_view /*effectPath*/) {}
    // An inactive one; none if there is no such effect.
    virtual GameObject* Get(std::string_view effectPath) = 0;
    // Those that hang on an object which goes.
    virtual void TakeBackFrom(GameObject& /*object*/) {}
};

}  // namespace Orvanta
