/*
 * Takes a price from the one balance in the player's state that the currency selects, and leaves
 * every balance unchanged when it throws.
 */
#include "rules/Payment.h"

#include <cmath>

#include "core/Text.h"
#include "store/Account.h"

namespace Orvanta::Backend {

void Pay(commons::UserState& state, CurrencyType currency, double price) {
    commons::UserData& userData = *state.mutable_userdata();
    // Returns the balance after the payment. Throws a Refusal if the current balance is too low.
    const auto balanceAfterPayment = [&](int balance) {
        // Subtracting a negative price would raise the balance, so it must be stopped before the
        // other check, which it could pass.
        if (price < 0) throw std::runtime_error(Format("the price {0} is negative", price));
        if (balance < price)
            throw Refusal(grpc::StatusCode::FAILED_PRECONDITION,
                Format("this costs {0} {1}, and the player has {2}", price, currency, balance));
        // Rounding up can't make the result negative, because the balance is a whole number and at
        // least the price: for 2.5, a balance of 2 is refused, and 3 becomes 0.
        return balance - int(std::ceil(price));  // prices in the table Products can have decimals
    };
    switch (currency) {
        case CurrencyType::Gold:
            return userData.set_gold(balanceAfterPayment(userData.gold()));
        case CurrencyType::Gem:
            return userData.set_gem(balanceAfterPayment(userData.gem()));
        case CurrencyType::RunnerMaterial:
            return userData.set_heromaterial(balanceAfterPayment(userData.heromaterial()));
        case CurrencyType::SuperCoin:
            return userData.set_supercoin(balanceAfterPayment(userData.supercoin()));
        case CurrencyType::Cash:
            throw Refusal(grpc::StatusCode::FAILED_PRECONDITION, "this backend sells nothing for real money");
    }
}

}  // namespace Orvanta::Backend
