#pragma once

#include "account/FrontendServiceClient.h"
#include "account/UserDataManager.h"
#include "server/CallHandler.h"
#include "title/TestClient.h"

namespace Orvanta {

// A call that only exists in the backends of tests.
inline constexpr UnaryCall<Frontend::SyncRequest, Frontend::SyncResponse> grantCurrencyCall{
    "/test/GrantCurrency"};
inline void HandleGrantCurrency(Backend::Account& account, const Frontend::SyncRequest& /*request*/,
    Frontend::SyncResponse& /*response*/) {
    commons::UserData& purse = *account.State.mutable_userdata();
    purse.set_gold(purse.gold() + 5000);
    purse.set_gem(purse.gem() + 500);
    purse.set_supercoin(purse.supercoin() + 200);
}
inline const Backend::CallHandler grantCurrencyHandler(grantCurrencyCall, HandleGrantCurrency);

// Gives the player more currency than weeks of play would.
inline void GiveCurrency(TestClient& player) {
    const auto call = player.On([] { return FrontendServiceClient::Instance().Call(grantCurrencyCall, {}); });
    ASSERT_TRUE(player.RunUntil([&] { return call.Done(); }, 20));
}

}  // namespace Orvanta
