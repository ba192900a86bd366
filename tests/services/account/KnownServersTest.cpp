/*
 * Checks that an account secret belongs to the name given to a server and not to its address, by
 * moving two names between two addresses.
 */
#include "connection/KnownServers.h"

#include <gtest/gtest.h>

#include "connection/AccountSecret.h"
#include "core/GameInstance.h"
#include "storage/DataFolder.h"
#include "support/FreshFolder.h"

namespace Orvanta {
namespace {

TEST(KnownServers, HaveTheirOwnAccountsAtAnyAddress) {
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    SetDataFolder(FreshFolder());
    const auto secretAt = [](std::string_view address) {
        return AccountSecret(KnownServers::BackendNameOf(address));
    };
    KnownServers::Trust("https://192.168.0.7:8100", "Kim's");
    // An older version stored the secret under the address.
    const std::string atKims = AccountSecret("https://192.168.0.7:8100");
    // The address now carries another name, so the lookup through BackendNameOf must lead to a
    // different secret.
    KnownServers::Trust("https://192.168.0.7:8100", "Lee's");
    const std::string atLees = secretAt("https://192.168.0.7:8100");
    EXPECT_NE(atLees, atKims) << "Lee's server shouldn't get the secret of the account on Kim's server";

    // Kim's server turns up at another address and must still find the secret that was stored
    // under its old one.
    KnownServers::Trust("https://192.168.0.9:8100", "Kim's");
    EXPECT_EQ(secretAt("https://192.168.0.9:8100"), atKims);
    EXPECT_EQ(secretAt("https://192.168.0.7:8100"), atLees);
}

}  // namespace
}  // namespace Orvanta
