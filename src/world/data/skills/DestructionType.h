#pragma once

namespace Orvanta {

// Determines which effects destroy each other on contact. For each type of effect, SkillDestructionData lists
// the types that destroy it.
enum class DestructionType { A, B, C, D };

}  // namespace Orvanta
