#pragma once

namespace Orvanta {

// Implemented by abilities that can hide their actor from TargetDetector.
class IUndetectableAbility {
public:
    virtual ~IUndetectableAbility() = default;
    virtual bool IsUndetectable() const = 0;
};

}  // namespace Orvanta
