#pragma once

namespace Orvanta {

// Which effects can destroy which others: see SkillDestructionData.
enum class DestructionType { A, B, C, D };

}  // namespace Orvanta
