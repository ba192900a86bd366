#include <gtest/gtest.h>

#include "data/DataManager.h"
#include "match/loading/SyncedLoadingManager.h"
#include "support/TestSession.h"

namespace Orvanta {
namespace {

// The clients are connected, but never finish loading.
TEST(SyncedLoading, SendsAwayWhoTakesTooLongUnlessNobodyWaitsForThem) {
    for (const int people : {1, 2}) {
        TestSession session(people);
        session.OnAll([] { DataManager::Load(); });
        session.Join();
        const Task<> everybody = session.OnHost([&] {
            for (const PlayerRef player : session.Host().Players())
                if (player != session.Host().LocalPlayer())
                    session.Host().Spawn("templates/player", {}, {}, player);
            session.Host().Spawn("templates/game_manager");
            (*SyncedLoadingManager::Instance)->Begin(1);
            return SyncedLoadingManager::WaitForAll();
        });
        session.RunTicks(60 * 29);
        EXPECT_FALSE(everybody.Done());
        session.RunTicks(60 * 2);
        EXPECT_EQ(everybody.Done(), people > 1) << people;
        EXPECT_EQ(session.Host().Players().size(), people > 1 ? 1u : 2u) << people;
    }
}

}  // namespace
}  // namespace Orvanta
