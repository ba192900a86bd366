#pragma once

#include <algorithm>

#include "data/skills/DestructionType.h"
#include "data/tables/Table.h"

namespace Orvanta {

// Says which types of effects destroy an effect of the type OwnType on contact.
struct SkillDestructionData {
    DestructionType OwnType = Column("own_type");
    std::vector<DestructionType> DestroyTypes = Column("destroyed_types");  // OwnType is destroyed by these

    // Returns true if an effect of type `other` destroys an effect of this type.
    bool GetDestructionResult(DestructionType other) const {
        return std::find(DestroyTypes.begin(), DestroyTypes.end(), other) != DestroyTypes.end();
    }
};

namespace DataManager {
inline const Table<SkillDestructionData, &SkillDestructionData::OwnType> SkillDestructionData{
    "SkillDestructionData"};
}

}  // namespace Orvanta
