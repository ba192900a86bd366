#pragma once

#include "account/FrontendServiceClient.h"
#include "account/UserDataManager.h"
#include "server/CallHandler.h"
#include "title/Newcomer.h"

namespace Orvanta {

// A call that only backends of tests answer.
inline constexpr UnaryCall<Frontend::SyncRequest, Frontend::SyncResponse> inheritCall{"/test/Inherit"};
inline void Inherit(
    Backend::Account& account, const Frontend::SyncRequest& /*request*/, Frontend::SyncResponse& /*answer*/) {
    commons::UserData& purse = *account.State.mutable_userdata();
    purse.set_gold(purse.gold() + 5000);
    purse.set_gem(purse.gem() + 500);
    purse.set_supercoin(purse.supercoin() + 200);
}
inline const Backend::CallHandler inherit(inheritCall, Inherit);

// What it takes a player weeks to save.
inline void GiveSavings(Newcomer& player) {
    const auto asked = player.On([] { return FrontendServiceClient::Instance().Call(inheritCall, {}); });
    ASSERT_TRUE(player.RunUntil([&] { return asked.Done(); }, 20));
}

}  // namespace Orvanta
