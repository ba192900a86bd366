#include "rules/Payment.h"

#include <cmath>

#include "core/Text.h"
#include "store/Account.h"

namespace Orvanta::Backend {

void Pay(commons::UserState& state, CurrencyType currency, double price) {
    commons::UserData& owner = *state.mutable_userdata();
    const auto left = [&](int balance) {
        if (price < 0) throw std::runtime_error(Format("a price of {0} would be a gift", price));
        if (balance < price)
            throw Refusal(grpc::StatusCode::FAILED_PRECONDITION,
                Format("this costs {0} {1}, and the player has {2}", price, currency, balance));
        return balance - int(std::ceil(price));
    };
    switch (currency) {
        case CurrencyType::Gold:
            return owner.set_gold(left(owner.gold()));
        case CurrencyType::Gem:
            return owner.set_gem(left(owner.gem()));
        case CurrencyType::RunnerMaterial:
            return owner.set_heromaterial(left(owner.heromaterial()));
        case CurrencyType::SuperCoin:
            return owner.set_supercoin(left(owner.supercoin()));
        case CurrencyType::Cash:
            throw Refusal(grpc::StatusCode::FAILED_PRECONDITION, "nothing is sold for real money here");
    }
}

}  // namespace Orvanta::Backend
