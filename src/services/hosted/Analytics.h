#pragma once

#include <initializer_list>
#include <string>
#include <string_view>
#include <utility>

// Reports to the game's developers what players do. Events are only sent if the player's region has an
// AnalyticsUrl. The caller never has to wait.
//
//     Analytics::LogEvent("ov_input_type", {{"type", "JOYSTICK"}});

namespace Orvanta::Analytics {

using Parameters = std::initializer_list<std::pair<std::string_view, std::string_view>>;
void LogEvent(std::string_view name, Parameters parameters = {});
std::string IdOf(std::string mapDocId);  // formats the id of a map for event names: "Prologue_01"

}  // namespace Orvanta::Analytics
