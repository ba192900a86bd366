#pragma once

#include <string_view>

namespace Orvanta {

enum class CurrencyType { Gold, Gem, Cash, RunnerMaterial, SuperCoin };  // cash is real money

// Returns an empty text if the currency has no icon.
std::string_view GetIconPath(CurrencyType currency);

}  // namespace Orvanta
