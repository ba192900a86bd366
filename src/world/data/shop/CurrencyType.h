#pragma once

#include <string_view>

namespace Orvanta {

enum class CurrencyType { Gold, Gem, Cash, RunnerMaterial, SuperCoin };  // cash is real money

// Empty if there is none.
std::string_view GetIconPath(CurrencyType currency);

}  // namespace Orvanta
