#pragma once

#include <string>
#include <string_view>

namespace Orvanta::Backend {

// 64 letters and digits that nobody can guess.
std::string NewSecret();

constexpr size_t ShortestSecret = 32;  // of those that others draw

// What is kept of a secret: enough to know it again, too little to use it.
std::string HashOf(std::string_view secret);

}  // namespace Orvanta::Backend
