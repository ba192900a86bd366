#pragma once

namespace Orvanta {

// An ability that can hide its actor from those who look for targets.
class IUndetectableAbility {
public:
    virtual ~IUndetectableAbility() = default;
    virtual bool IsUndetectable() const = 0;
};

}  // namespace Orvanta
