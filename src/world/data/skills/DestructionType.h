#pragma once

namespace Orvanta {

// The type of an effect, which determines by which other effects it is destroyed: see SkillDestructionData.
enum class DestructionType { A, B, C, D };

}  // namespace Orvanta
