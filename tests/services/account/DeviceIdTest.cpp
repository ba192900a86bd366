#include <gtest/gtest.h>

#include <optional>

#include "connection/AccountSecret.h"
#include "core/GameInstance.h"
#include "storage/DataFolder.h"
#include "support/FreshFolder.h"

namespace Orvanta {
namespace {

std::string DeviceOf(GameInstance& game, const std::string& folder) {
    const GameInstance::Scope scope(game);
    SetDataFolder(folder);
    return DeviceId();
}

// With the same id, both games would be called to the same race and disconnect each other.
TEST(DeviceId, TellsTwoGamesInOneFolderApart) {
    const std::string folder = FreshFolder();
    std::optional<GameInstance> first(std::in_place);
    GameInstance second;
    const std::string id = DeviceOf(*first, folder);
    EXPECT_NE(DeviceOf(second, folder), id);
    EXPECT_EQ(DeviceOf(*first, folder), id);
    first.reset();
    GameInstance restarted;
    EXPECT_EQ(DeviceOf(restarted, folder), id);
}

}  // namespace
}  // namespace Orvanta
