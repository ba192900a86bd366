#pragma once

#include "data/shop/CurrencyType.h"
#include "definition/common.pb.h"

namespace Orvanta::Backend {

// Subtracts the price from the account. Throws a Refusal if the player doesn't have enough.
void Pay(commons::UserState& state, CurrencyType currency, double price);

}  // namespace Orvanta::Backend
