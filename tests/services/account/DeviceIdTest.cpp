#include <gtest/gtest.h>

#include <optional>

#include "backend/AccountSecret.h"
#include "core/Peer.h"
#include "storage/DataFolder.h"
#include "support/FreshFolder.h"

namespace Orvanta {
namespace {

std::string DeviceOf(Peer& game, const std::string& folder) {
    const Peer::Scope scope(game);
    SetDataFolder(folder);
    return DeviceId();
}

// Or both would be called to one race, and throw each other out.
TEST(DeviceId, TellsTwoGamesInOneFolderApart) {
    const std::string folder = FreshFolder();
    std::optional<Peer> first(std::in_place);
    Peer second;
    const std::string id = DeviceOf(*first, folder);
    EXPECT_NE(DeviceOf(second, folder), id);
    EXPECT_EQ(DeviceOf(*first, folder), id);
    first.reset();
    Peer restarted;
    EXPECT_EQ(DeviceOf(restarted, folder), id);
}

}  // namespace
}  // namespace Orvanta
