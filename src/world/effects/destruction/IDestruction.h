#pragma once

#include "data/skills/SkillDestructionData.h"

namespace Orvanta {

// An object that can destroy others on contact, or be destroyed by them: an effect, or an obstacle in a
// level.
class IDestruction {
public:
    virtual ~IDestruction() = default;
    virtual const SkillDestructionData* GetDestructionData() const = 0;  // null if it does neither
    virtual void OnDestruction() = 0;                                    // called when it is destroyed

    // Returns true if the other object destroys this one.
    bool GetDestructionResult(const IDestruction& other) const {
        const SkillDestructionData* ownData = GetDestructionData();
        const SkillDestructionData* otherData = other.GetDestructionData();
        return ownData && otherData && ownData->GetDestructionResult(otherData->OwnType);
    }
};

}  // namespace Orvanta
