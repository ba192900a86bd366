#include <gtest/gtest.h>

#include <random>

#include "core/Log.h"
#include "core/Text.h"
#include "match/GameManager.h"
#include "match/launch/GameLauncher.h"
#include "network/NetworkObject.h"
#include "network/NetworkRunner.h"
#include "network/transport/EnetTransport.h"
#include "race/RacingPlayer.h"
#include "support/FuzzTime.h"

namespace Orvanta {
namespace {

// Changes random words in the state of an object, as if a malicious host had sent them, and runs the change
// callbacks.
void CorruptRandomObject(std::mt19937& random) {
    // Includes "<" for markup, a mark for right-to-left text, and a NaN. The largest integers are left out,
    // because they only make subtractions overflow.
    constexpr uint32_t BadValues[] = {
        0, 1, 5, 1000, 0x40000000, 0xC0000000, 0xFFFFFFFF, '<', 0x202E, 0x7FC00000};
    std::vector<NetworkObject*> objects = LoadedScenes().GetAll<NetworkObject>(Inactive::Include);
    std::erase_if(objects, [](const NetworkObject* object) { return !object->HasRunSpawned(); });
    if (objects.empty()) return;
    NetworkObject& object = *objects[random() % objects.size()];
    const std::span<uint32_t> state = object.MutableState();
    for (uint32_t words = 1 + random() % 4; words > 0 && !state.empty(); --words)
        state[random() % state.size()] =
            random() % 4 ? BadValues[random() % std::size(BadValues)] : uint32_t(random());
    object.RestoreState();
    if (std::vector<uint32_t> changes; object.AppendChangedStates(changes))
        object.RunChangeCallbacks(changes.data(), changes.data() + changes.size() / 2);
}

// The client must survive invalid names, heroes, phases, positions and numbers, and must be able to play on
// when the host has left.
TEST(MaliciousHost, DoesntBreakTheClient) {
    const LogRedirection silence([](auto...) {});
    const FuzzTime time;
    for (uint32_t seed = 1; seed == 1 || !time.IsOver(); ++seed) {
        SCOPED_TRACE(seed);
        std::mt19937 random(seed);
        TestGame host;
        const std::string address = host.On([] {
            auto transport = EnetTransport::Listen(0);
            const std::string address = Format("localhost:{0}", transport->Port());
            GameLauncher::Instance().OnEnterRoom(
                {.MapCreatorId = "Orvanta", .MapName = "Harbour"}, SessionMode::Host, std::move(transport));
            return address;
        });
        RacingPlayer client({.Join = address});
        const auto runBoth = [&](int frames) {
            for (; frames > 0; --frames) {
                host.RunFrames(1);
                client.RunFrames(1);
            }
        };
        const auto areBothIn = [] { return PlayerManager::ActivePlayerCount() == 2; };
        for (int i = 0; i < 600 && !host.On(areBothIn); ++i) runBoth(1);
        ASSERT_TRUE(host.On(areBothIn));
        host.On([] {
            GameLauncher::Instance().FillUpWithBots();
            (*GameManager::Instance)->StartGame();
        });
        for (int corruptions = 0; corruptions < 400; ++corruptions) {
            runBoth(1 + int(random() % 4));
            client.On([&random] { CorruptRandomObject(random); });
        }
        host.On([] { NetworkRunner::Current()->Shutdown(); });
        host.RunFrames(2);  // only two frames, because the host has no screens for the lobby
        client.Press("<Keyboard>/enter");
        EXPECT_TRUE(client.WaitsFor(GamePhase::Running)) << "the client should be able to race alone";
    }
}

}  // namespace
}  // namespace Orvanta
