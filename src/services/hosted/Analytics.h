#pragma once

#include <initializer_list>
#include <string>
#include <string_view>
#include <utility>

// Sends the game's developers reports of what players do. Events are only sent if the region has an address
// for them in its AnalyticsUrl. The caller never has to wait.
//
//     Analytics::LogEvent("ov_input_type", {{"type", "JOYSTICK"}});

namespace Orvanta::Analytics {

using Parameters = std::initializer_list<std::pair<std::string_view, std::string_view>>;
void LogEvent(std::string_view name, Parameters parameters = {});
std::string IdOf(std::string mapDocId);  // formats an id for event names: "Prologue_01"

}  // namespace Orvanta::Analytics
