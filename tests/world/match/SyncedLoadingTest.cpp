/*
 * Checks when the host stops waiting for clients that don't finish loading. With one such client
 * it goes on waiting, with two it disconnects both and the wait ends.
 */
#include <gtest/gtest.h>

#include "data/DataManager.h"
#include "match/loading/SyncedLoadingManager.h"
#include "support/TestSession.h"

namespace Orvanta {
namespace {

// The clients are connected, but never finish loading.
TEST(SyncedLoading, DisconnectsSlowClientsIfThereAreOthers) {
    for (const int clients : {1, 2}) {
        TestSession session(clients);
        session.OnAll([] { DataManager::Load(); });
        session.Join();
        const Task<> allLoaded = session.OnHost([&] {
            // Gives each client a player object, but not the host itself.
            for (const PlayerRef player : session.Host().Players())
                if (player != session.Host().LocalPlayer())
                    session.Host().Spawn("templates/player", {}, {}, player);
            session.Host().Spawn("templates/game_manager");
            (*SyncedLoadingManager::Instance)->Begin(1);
            return SyncedLoadingManager::WaitForAll();
        });
        // At 60 ticks per second, the wait is checked after 29 and after 31 seconds, so the time
        // limit has to lie in between.
        session.RunTicks(60 * 29);
        EXPECT_FALSE(allLoaded.Done());
        session.RunTicks(60 * 2);
        EXPECT_EQ(allLoaded.Done(), clients > 1) << clients;
        // Two slow clients leave the host alone, while a single one is still there beside it.
        EXPECT_EQ(session.Host().Players().size(), clients > 1 ? 1u : 2u) << clients;
    }
}

}  // namespace
}  // namespace Orvanta
