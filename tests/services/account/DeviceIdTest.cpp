#include <gtest/gtest.h>

#include <optional>

#include "connection/AccountSecret.h"
#include "core/GameInstance.h"
#include "storage/DataFolder.h"
#include "support/FreshFolder.h"

namespace Orvanta {
namespace {

std::string DeviceIdOf(GameInstance& game, const std::string& folder) {
    const GameInstance::Scope scope(game);
    SetDataFolder(folder);
    return DeviceId();
}

// With the same id, both games would be called to the same race and disconnect each other.
TEST(DeviceId, DiffersBetweenTwoGamesInOneFolder) {
    const std::string folder = FreshFolder();
    std::optional<GameInstance> first(std::in_place);
    GameInstance second;
    const std::string firstId = DeviceIdOf(*first, folder);
    EXPECT_NE(DeviceIdOf(second, folder), firstId);
    EXPECT_EQ(DeviceIdOf(*first, folder), firstId);
    first.reset();
    GameInstance restarted;
    EXPECT_EQ(DeviceIdOf(restarted, folder), firstId);
}

}  // namespace
}  // namespace Orvanta
