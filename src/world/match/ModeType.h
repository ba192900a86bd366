#pragma once

namespace Orvanta {

// The rules of a race. All is for filters.
enum class ModeType { Main, TimeAttack, Goal, CrownChaser, FallingSky, All };

}  // namespace Orvanta
