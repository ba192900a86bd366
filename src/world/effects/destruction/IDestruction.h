#pragma once

#include "data/skills/SkillDestructionData.h"

namespace Orvanta {

// What can break, or break others, when they meet: effects and some of a level's objects.
class IDestruction {
public:
    virtual ~IDestruction() = default;
    virtual const SkillDestructionData* GetDestructionData() const = 0;  // none: neither
    virtual void OnDestruction() = 0;                                    // it breaks

    bool GetDestructionResult(const IDestruction& other) const {
        const SkillDestructionData *own = GetDestructionData(), *others = other.GetDestructionData();
        return own && others && own->GetDestructionResult(others->OwnType);
    }
};

}  // namespace Orvanta
