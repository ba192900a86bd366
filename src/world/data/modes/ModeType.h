#pragma once

#include <string>
#include <string_view>

namespace Orvanta {

// The rules of a race. All is for filters.
enum class ModeType { Main, TimeAttack, Goal, CrownChaser, FallingSky, All };

// Runners race till one of them is left, and come back only so often.
constexpr bool CostsLives(ModeType mode) {
    return mode == ModeType::Main || mode == ModeType::FallingSky;
}
// Runners race till one of them is at the goal.
constexpr bool HasGoal(ModeType mode) {
    return mode == ModeType::TimeAttack || mode == ModeType::Goal;
}
// Whoever dies is back a moment later.
constexpr bool ComesBack(ModeType mode) {
    return HasGoal(mode) || mode == ModeType::CrownChaser;
}

ModeType GetModeType(std::string_view name);  // All, with a warning, if there is no such mode
std::string Localized(ModeType mode);
std::string GetModeIconPath(ModeType mode);  // "mode_crownchaser"

}  // namespace Orvanta
