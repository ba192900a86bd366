#pragma once

#include <string>
#include <string_view>

namespace Orvanta {

// The rules of a race. All is for filters.
enum class ModeType { Main, TimeAttack, Goal, CrownChaser, FallingSky, All };

ModeType GetModeType(std::string_view name);  // All, with a warning, if there is no such mode
std::string Localized(ModeType mode);
std::string GetModeIconPath(ModeType mode);  // "mode_crownchaser"

}  // namespace Orvanta
