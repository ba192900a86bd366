#pragma once

#include <initializer_list>
#include <string>
#include <string_view>
#include <utility>

// Tells those who build the game what players do. Only a region whose settings name somebody to tell has that; it costs
// nothing otherwise, and never holds anything up.
//
//     Analytics::LogEvent("ov_input_type", {{"type", "JOYSTICK"}});

namespace Orvanta::Analytics {

using Parameters = std::initializer_list<std::pair<std::string_view, std::string_view>>;
void LogEvent(std::string_view name, Parameters parameters = {});
std::string IdOf(std::string mapDocId);  // as names of events have it: Prologue_01

}  // namespace Orvanta::Analytics
