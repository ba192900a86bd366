#include "server/Accounts.h"

#include <gtest/gtest.h>

#include <optional>

#include "calls/Identity.h"
#include "calls/Puzzle.h"
#include "core/Files.h"
#include "support/FreshFolder.h"

namespace Orvanta::Backend {
namespace {

class LocalBackendAccounts : public testing::Test {
protected:
    const std::string file = FreshFolder() + "/accounts.db";
    std::optional<Accounts> accounts;
    std::string token;

    LocalBackendAccounts() { Restart(); }

    void Restart() {
        accounts.reset();
        accounts.emplace(file, std::chrono::hours(1));
        identity::SignInRequest request;
        request.set_secret(std::string(32, 'x'));
        identity::SignInResponse response;
        response.ParseFromString(
            accounts->Answer({Calls::Identity::SignIn.Path, "", request.SerializeAsString(), ""}));
        token = response.token();
    }

    // Costs a life, and says how many are left.
    int Respawn(const std::string& callId) {
        Frontend::PuzzleRespawnRequest request;
        request.set_matchtype("DailyPuzzle");
        Frontend::PuzzleRespawnResponse response;
        response.ParseFromString(accounts->Answer(
            {Calls::Puzzle::PuzzleRespawn.Path, token, request.SerializeAsString(), callId}));
        return response.userstate().dailypuzzlelifecount();
    }
};

// A client that hears no answer asks again with the same id; all its respawns ask for the same in the same words.
TEST_F(LocalBackendAccounts, PayOnceForEachCall) {
    const int left = Respawn("first");
    EXPECT_EQ(Respawn("first"), left);
    EXPECT_EQ(Respawn("second"), left - 1);
    EXPECT_EQ(Respawn("first"), left) << "paid again, since another call came between";
    Restart();
    EXPECT_EQ(Respawn("second"), left - 1) << "paid again, since the backend had ended";
    EXPECT_EQ(Respawn("third"), left - 2);
}

TEST_F(LocalBackendAccounts, BeginAnewWhenTheirFileIsDamaged) {
    accounts.reset();
    const std::string left(5000, '?');  // by a machine that crashed
    ReplaceFile(file, left);
    Restart();
    EXPECT_FALSE(token.empty());
    EXPECT_EQ(ReadFile(file + ".damaged"), left);
}

}  // namespace
}  // namespace Orvanta::Backend
