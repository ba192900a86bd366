#pragma once

#include "data/shop/CurrencyType.h"
#include "definition/common.pb.h"

namespace Orvanta::Backend {

// Takes it from the account, or refuses the call if there isn't enough.
void Pay(commons::UserState& state, CurrencyType currency, double price);

}  // namespace Orvanta::Backend
