#include "backend/KnownServers.h"

#include <gtest/gtest.h>

#include "backend/AccountSecret.h"
#include "core/Peer.h"
#include "storage/DataFolder.h"
#include "support/FreshFolder.h"

namespace Orvanta {
namespace {

TEST(KnownServers, KeepTheirPlayersWhenTheyGetAnotherAddress) {
    Peer peer;
    const Peer::Scope scope(peer);
    SetDataFolder(FreshFolder());
    KnownServers::Trust("https://192.168.0.7:8100", "Kim's");
    const std::string atKims = AccountSecret("https://192.168.0.7:8100");
    KnownServers::Trust("https://192.168.0.8:8100", "Lee's");
    const std::string atLees = AccountSecret("https://192.168.0.8:8100");
    EXPECT_NE(atLees, atKims);

    KnownServers::Trust("https://192.168.0.9:8100", "Kim's");
    EXPECT_EQ(AccountSecret("https://192.168.0.9:8100"), atKims);
    KnownServers::Trust("https://192.168.0.8:8100", "Kim's");
    EXPECT_EQ(AccountSecret("https://192.168.0.8:8100"), atLees) << "what he has isn't overwritten";
}

}  // namespace
}  // namespace Orvanta
