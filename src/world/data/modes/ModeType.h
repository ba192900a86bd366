#pragma once

#include <string>
#include <string_view>

namespace Orvanta {

// The rules of a race.
enum class ModeType {
    Main,         // a battle run: the last runner with lives wins
    TimeAttack,   // a race to the goal against the clock
    Goal,         // a race to the goal against other runners
    CrownChaser,  // a chase for the crown, whose owner scores
    FallingSky,   // a battle run without a dead zone
    All,          // not a mode, but a filter value
};

// In a battle run, a death costs a life, and the last runner with lives wins.
constexpr bool IsBattleRun(ModeType mode) {
    return mode == ModeType::Main || mode == ModeType::FallingSky;
}
// Returns true for modes in which runners race to a goal.
constexpr bool HasGoal(ModeType mode) {
    return mode == ModeType::TimeAttack || mode == ModeType::Goal;
}
// Returns true for modes in which dead runners respawn after a moment. In a battle run, they have to wait for
// the next round.
constexpr bool RunnersRespawn(ModeType mode) {
    return HasGoal(mode) || mode == ModeType::CrownChaser;
}

ModeType GetModeType(std::string_view name);  // logs a warning and returns All for unknown names
std::string Localized(ModeType mode);
std::string GetModeIconPath(ModeType mode);  // "mode_crownchaser"

}  // namespace Orvanta
