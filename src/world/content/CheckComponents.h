#pragma once

#include <string>
#include <vector>

namespace Orvanta {

// Returns a problem for each template that lacks a component which its use requires. Tables and themes use
// templates for runners, effects and parts of a level. Without the component, such an object would be missing
// in races, or prevent them from starting. Also returns a problem for each theme whose music is missing.
std::vector<std::string> CheckComponents();

}  // namespace Orvanta
