#pragma once

#include <string>
#include <vector>

namespace Orvanta {

// Checks the templates that tables and themes use for runners, effects and parts of a level. Returns a
// problem for each template that lacks a required component: its objects would be missing in races, or
// prevent races from starting. Also returns a problem for each theme whose music is missing.
std::vector<std::string> CheckComponents();

}  // namespace Orvanta
