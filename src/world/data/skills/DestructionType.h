#pragma once

namespace Orvanta {

// The type of an effect. SkillDestructionData lists the types of effects that destroy an effect of each type.
enum class DestructionType { A, B, C, D };

}  // namespace Orvanta
