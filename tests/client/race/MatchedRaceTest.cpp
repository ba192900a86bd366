#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "account/BackendLink.h"
#include "account/PlayerAccount.h"
#include "account/UserDataManager.h"
#include "data/DataManager.h"
#include "data/rewards/MatchRewardData.h"
#include "loop/Frame.h"
#include "match/GameManager.h"
#include "match/players/PlayerManager.h"
#include "race/PlayMatched.h"
#include "scenes/GameSceneManager.h"
#include "simulation/OV.h"
#include "storage/DataFolder.h"
#include "support/FreshFolder.h"
#include "tasks/Waits.h"

namespace Orvanta {
namespace {

using Clock = std::chrono::steady_clock;

// Somebody new, at the pace of life: the backend and the game servers are programs of their own.
class MatchedRace : public testing::Test {
protected:
    Peer peer;
    Peer::Scope scope{peer};
    std::optional<PlayerAccount> account;

    MatchedRace() {
        Time().Drive({});
        SetDataFolder(FreshFolder());
        DataManager::Load();
        BackendLink::Instance().OwnProgram = BACKEND_PROGRAM;
        account.emplace();
    }

    template <class Condition>
    static bool PlayUntil(const Condition& isSo, double seconds) {
        const auto begun = Clock::now();
        auto next = begun;
        while (!isSo() && Clock::now() - begun < std::chrono::duration<double>(seconds)) {
            RunFrame(1. / 60);
            std::this_thread::sleep_until(next += std::chrono::microseconds(16'667));
        }
        return isSo();
    }
    static const UserData& Known() { return UserDataManager::Instance().UserData; }
    static bool IsIn(GamePhase phase) { return OV::CurrentPhase() == phase; }
};

TEST_F(MatchedRace, TRIAL) {
    ASSERT_TRUE(PlayUntil([] { return !Known().UserId.empty(); }, 10));
    const auto begun = Clock::now();
    const auto passed = [&] { return std::chrono::duration<double>(Clock::now() - begun).count(); };
    int matched = 0;
    const Task<> race = PlayMatched([&] { ++matched; fprintf(stderr, "matched %.2f\n", passed()); }, {}, true);
    PlayUntil([&] { return race.Done() || GameManager::Instance->Get(); }, 30);
    fprintf(stderr, "in room %.2f\n", passed());
    PlayUntil([&] { return race.Done() || IsIn(GamePhase::Countdown); }, 30);
    fprintf(stderr, "countdown %.2f\n", passed());
    PlayUntil([&] { return race.Done() || IsIn(GamePhase::Running); }, 30);
    fprintf(stderr, "running %.2f\n", passed());
    PlayUntil([&] { return race.Done() || IsIn(GamePhase::GameResult); }, 400);
    fprintf(stderr, "result %.2f\n", passed());
    PlayUntil([&] { return race.Done(); }, 30);
    fprintf(stderr, "back %.2f\n", passed());
    if (race.Failed()) race.Result();
    fprintf(stderr, "gold %d exp %f mmr %f\n", Known().Gold, Known().Exp, Known().Mmr);
}

}  // namespace
}  // namespace Orvanta
