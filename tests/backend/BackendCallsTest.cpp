/*
 * Starts real backend servers inside the test and calls them through TestPlayer, over the network
 * as the game's client would. The fixture holds the settings with the data folder, and each test
 * builds its servers from them, so a second server built from unchanged settings behaves like a
 * restart on the stored data. Small helpers build the requests. Tests then check the answer itself
 * through ResultOf or just the status through CodeOf, and often read the account's state again to
 * see what was really stored.
 */
#include <gtest/gtest.h>

#include <optional>

#include "RunScores.h"
#include "TestPlayer.h"
#include "calls/Deck.h"
#include "calls/Group.h"
#include "calls/Hero.h"
#include "calls/Map.h"
#include "calls/Puzzle.h"
#include "calls/Reward.h"
#include "calls/Sync.h"
#include "calls/UserData.h"
#include "core/Clock.h"
#include "core/Files.h"
#include "core/GameInstance.h"
#include "core/Text.h"
#include "server/Certificate.h"
#include "support/FreshFolder.h"
#include "support/ResponseDroppingProxy.h"
#include "web/CertificateFingerprint.h"

namespace Orvanta {
namespace {

// The order of the members matters: the scope refers to the instance, so the instance has to be
// declared first and is destroyed last. Servers and players are locals of the test bodies and are
// therefore gone before either of them.
class BackendCalls : public testing::Test {
protected:
    // GoogleTest makes a new fixture for each test, so no test sees the accounts of another one.
    BackendServer::Settings settings{.Folder = FreshFolder()};
    GameInstance instance;
    GameInstance::Scope scope{instance};

    // Runs in the constructor's body because by then the scope of the game instance exists.
    BackendCalls() { Time().Drive({}); }
};

// The user id is passed separately from the player who makes the call, so that a test can also
// name an account that isn't the caller's.
Frontend::ClaimRewardsRequest ClaimOf(const std::string& userId, const std::vector<std::string>& tasks) {
    Frontend::ClaimRewardsRequest request;
    request.set_userid(userId);
    request.mutable_taskids()->Assign(tasks.begin(), tasks.end());
    return request;
}

// Reports one run whose play data says "one match". The lifetime total for this key therefore
// grows by one with each report that is counted, which is what CountRuns reads.
Frontend::PostSingleModeRecordRequest RunReport(const std::string& map, float score, int coins) {
    Frontend::PostSingleModeRecordRequest run;
    run.set_docid(map);
    run.set_matchtype("Stage");
    run.set_score(score);
    run.set_supercoin(coins);
    // Key and value are linked by their index, so one of each must be added.
    run.mutable_gameplaydata()->add_keys(Commons::Mission::MatchCount);
    Commons::MissionRecord& record = *run.mutable_gameplaydata()->add_values()->add_records();
    record.set_measuretype(Commons::Mission::Measure::Count);
    record.set_measurevalue(1);
    return run;
}

// Looks only at the first record of the first value. That is enough because RunReport sends no
// other key. An account without runs has no values yet and gives 0.
int CountRuns(const Commons::UserState& state) {
    const Commons::GamePlayData& totals = state.lifetimeplaydata();
    return totals.values_size() ? totals.values(0).records(0).measurevalue() : 0;
}

// The proxy swallows a response after the backend has done the work, so the client has to send the
// call again. Each of these calls changes a number by a known amount, and a call that was carried
// out twice would show up as 1000 gold, two finishes or two lost lives.
TEST_F(BackendCalls, PayOnceIfResponsesGetLostAndAreStoredAcrossRestarts) {
    // Both are optional so that they can be ended in the middle of the test.
    std::optional<BackendServer> backend(settings);
    std::optional<ResponseDroppingProxy> proxy(backend->Address());
    {
        // Lives in an inner block so that this client is gone before the proxy and the backend
        // are.
        const TestPlayer kim(proxy->Address(), backend->Certificate(), "Kim");
        const Commons::UserState before = kim.State();

        proxy->DropNextResponse();
        // The unknown task must not spoil the call: two ids are sent and one claim comes back.
        const auto claimed = ResultOf(
            kim.Call(Calls::Reward::ClaimRewards, ClaimOf(kim.Id, {"event_first_access", "no such task"})));
        EXPECT_TRUE(proxy->HasDroppedResponse());
        // Must be an ASSERT, since the next line reads the first claim.
        ASSERT_EQ(claimed.taskclaims_size(), 1);
        EXPECT_EQ(claimed.taskclaims(0).rewardclaims(0).amount(), 500);
        EXPECT_EQ(claimed.userstate().userdata().gold(), before.userdata().gold() + 500);

        proxy->DropNextResponse();
        const auto posted =
            ResultOf(kim.Call(Calls::Map::PostSingleModeRecord, RunReport("Prologue-01", 42.5f, 2)));
        EXPECT_TRUE(proxy->HasDroppedResponse());
        EXPECT_EQ(posted.map().finishes(), 1u);

        Frontend::PuzzleRespawnRequest respawn;
        respawn.set_matchtype("DailyPuzzle");
        proxy->DropNextResponse();
        const auto respawned = ResultOf(kim.Call(Calls::Puzzle::PuzzleRespawn, respawn));
        EXPECT_TRUE(proxy->HasDroppedResponse());
        EXPECT_EQ(respawned.userstate().dailypuzzlelifecount(), before.dailypuzzlelifecount() - 1);

        Frontend::UpdateNicknameRequest name;
        name.set_nickname("Kim");
        ResultOf(kim.Call(Calls::UserData::UpdateNickname, name));
    }
    // The proxy leads to the old backend and goes first. The old backend must also have ended
    // before the new one opens the same folder; whatever the new one knows then comes from
    // storage.
    proxy.reset();
    backend.reset();
    backend.emplace(settings);

    // The same secret has to lead to the same account again, this time without the proxy.
    const TestPlayer kim(*backend, "Kim");
    const Commons::UserState state = kim.State();
    EXPECT_EQ(state.userdata().userid(), kim.Id);
    EXPECT_EQ(state.userdata().runnertag(), "Kim#0001");
    EXPECT_EQ(state.userdata().gold(), 500);
    EXPECT_EQ(state.userdata().supercoin(), 2);
    // A claimed task stays in the map with -1, while a task that can still be claimed has a
    // positive value.
    EXPECT_EQ(state.claimabletasks().at("event_first_access"), -1);
    EXPECT_EQ(CountRuns(state), 1);
    const auto stages = ResultOf(kim.Call(Calls::Map::GetStages)).stages();
    EXPECT_FLOAT_EQ(stages.at("Prologue-01").myentry().score(), 42.5f);
    EXPECT_EQ(stages.at("Prologue-01").leaderboard(0).nickname(), "Kim#0001");

    EXPECT_NE(TestPlayer(*backend, "Lee").Id, kim.Id);
}

// The rows are posted in order to one account, so each row's expectations build on the rows before
// it. A lower score is better: 60 after 50 leaves the best at 50, and 40 replaces it.
TEST_F(BackendCalls, KeepTheBestRunOfEachMap) {
    const BackendServer backend(settings);
    const TestPlayer kim(backend);
    // The first two fields are what is reported, the others what the map must show afterwards.
    // Only ScoreAtStart raises the attempts and only a real score raises the finishes. Best score
    // and most coins are kept apart: the run with 60 is slower but lifts the coins from 1 to 2.
    // Three coins from a run without the goal count for nothing.
    const struct {
        float Score;
        int Coins;
        float BestScore;
        int MaxCoins, Attempts, Finishes;
    } runs[] = {
        {ScoreAtStart, 0, 0, 0, 1, 0}, {ScoreWithoutGoal, 3, 0, 0, 1, 0}, {50, 1, 50, 1, 1, 1},
        {60, 2, 50, 2, 1, 2}, {40, 0, 40, 2, 1, 3}, {ScoreAtStart, 0, 40, 2, 2, 3},
        {45, 99, 40, 3, 2, 4},  // a map has only three coins
    };
    for (const auto& run : runs) {
        SCOPED_TRACE(run.Score);
        const auto map = ResultOf(
            kim.Call(Calls::Map::PostSingleModeRecord, RunReport("Prologue-02", run.Score, run.Coins)))
                             .map();
        // Before the first finish there is no entry, and reading the unset message gives 0 for
        // score and coins.
        EXPECT_EQ(map.has_myentry(), run.BestScore > 0);
        EXPECT_EQ(map.myentry().score(), run.BestScore);
        EXPECT_EQ(map.myentry().supercoin(), run.MaxCoins);
        EXPECT_EQ(int(map.challenges()), run.Attempts);
        EXPECT_EQ(int(map.finishes()), run.Finishes);
        // Kim plays just this map, so the account's coins must equal the map's maximum. Only the
        // increase may be credited: the reports with 1, 2, 0 and 99 coins add 1, 1, 0 and 1.
        EXPECT_EQ(kim.State().userdata().supercoin(), run.MaxCoins);
    }
}

// A new player has runner 1 in skin 101, so of these choices only that one is accepted.
TEST_F(BackendCalls, RejectRunnersSkinsAndNamesThatThePlayerCantHave) {
    const BackendServer backend(settings);
    const TestPlayer kim(backend);
    const struct {
        const char *Hero, *Skin;
        bool IsAccepted;
    } choices[] = {{"1", "101", true}, {"1", "102", false}, {"2", "201", false}, {"", "", false}};
    for (const auto& choice : choices) {
        Frontend::SelectHeroRequest request;
        request.set_heroid(choice.Hero);
        request.set_skinid(choice.Skin);
        EXPECT_EQ(CodeOf(kim.Call(Calls::Hero::SelectHero, request)),
            choice.IsAccepted ? StatusCode::OK : StatusCode::FailedPrecondition)
            << choice.Hero << " in " << choice.Skin;
    }
    // A '#' would be confused with the one before the number in the runner tag. The last two names
    // contain an invisible character and one that reverses the writing direction, with which "miK"
    // would be displayed as "Kim".
    for (const char* name : {"", " ", "Kim#1", "a name that is far too long", "\uFEFF", "\u202EmiK"}) {
        Frontend::UpdateNicknameRequest request;
        request.set_nickname(name);
        EXPECT_EQ(CodeOf(kim.Call(Calls::UserData::UpdateNickname, request)), StatusCode::InvalidArgument)
            << name;
    }
    // None of the refused names may leave a trace, so the tag still has an empty name before its
    // number.
    EXPECT_EQ(kim.State().userdata().runnertag(), "#0001");
}

// The backend's other addresses aren't known when its certificate is made, so clients accept a certificate
// for the loopback address at all of them.
TEST_F(BackendCalls, UseACertificateForTheLoopbackAddress) {
    const BackendServer backend(settings);
    EXPECT_TRUE(IsMadeFor(backend.Certificate(), "127.0.0.1"));
    EXPECT_FALSE(IsMadeFor(backend.Certificate(), "192.168.0.7"));
    // Text that isn't a certificate must give false and not an error.
    EXPECT_FALSE(IsMadeFor("none", "127.0.0.1"));
}

// Kim signs the call with a valid token but names Lee's account. Afterwards the reward must still
// be open for both, so the refused call has used up neither.
TEST_F(BackendCalls, CantClaimRewardsOfAnotherAccount) {
    const BackendServer backend(settings);
    const TestPlayer kim(backend, "Kim"), lee(backend, "Lee");
    EXPECT_EQ(CodeOf(kim.Call(Calls::Reward::ClaimRewards, ClaimOf(lee.Id, {"event_first_access"}))),
        StatusCode::PermissionDenied);
    EXPECT_GT(kim.State().claimabletasks().at("event_first_access"), 0);
    EXPECT_GT(lee.State().claimabletasks().at("event_first_access"), 0);
}

TEST_F(BackendCalls, NeedAValidToken) {
    const BackendServer backend(settings);
    TestPlayer kim(backend);
    // The last value is the id of an existing account, which must not work in place of a token.
    for (const std::string& token : {std::string(), std::string("made up"), kim.Id}) {
        kim.Token = token;
        EXPECT_EQ(CodeOf(kim.Call(Calls::Sync::Sync)), StatusCode::Unauthenticated) << token;
    }
    settings.Folder = FreshFolder();
    // Tokens run out as soon as they are issued. Signing in still succeeds, and the first call
    // that needs the token fails.
    settings.TokenLifetime = std::chrono::seconds(0);
    const BackendServer expiringBackend(settings);
    EXPECT_EQ(CodeOf(TestPlayer(expiringBackend).Call(Calls::Sync::Sync)), StatusCode::Unauthenticated);
}

TEST_F(BackendCalls, AreRejectedIfTheBackendDoesntKnowThem) {
    const BackendServer backend(settings);
    const TestPlayer kim(backend);
    constexpr UnaryCall<Frontend::SyncRequest, Frontend::SyncResponse> unknownCall{"/frontend.Sync/Later"};
    EXPECT_EQ(CodeOf(kim.Call(unknownCall)), StatusCode::Unimplemented);
    constexpr StreamCall<Frontend::GroupStreamObject, Frontend::GroupStreamObject> unknownStream{
        "/frontend.Group/Later"};
    // The stream is opened on the channel itself, so the token has to be added by hand. The
    // refusal only shows when something is read.
    auto stream = kim.Channel().Open(unknownStream, {{"token", kim.Token}});
    EXPECT_EQ(CodeOf(stream.Read()), StatusCode::Unimplemented);
}

// Two backends that were started at the same time for the first time have left a key and a certificate that
// didn't match.
TEST_F(BackendCalls, WorkAfterKeyOrCertificateWereDamaged) {
    // A pair that is valid in itself, so that one half of it fits neither the key nor the
    // certificate in the folder.
    const Backend::Certificate other = Backend::Certificate::New();
    // The temporary server ends with this statement and leaves its key and certificate in the
    // folder for the following starts.
    const std::string certificate = BackendServer(settings).Certificate();
    EXPECT_EQ(BackendServer(settings).Certificate(), certificate)
        << "a restart must not change the certificate";
    const struct {
        const char* File;
        std::string Content;
    } changes[] = {
        {"key.pem", other.Key}, {"certificate.pem", other.Text}, {"key.pem", ""}, {"certificate.pem", "?"}};
    // The changes aren't undone. Each start has to leave a working pair behind, which the next
    // change then damages again.
    for (const auto& change : changes) {
        SCOPED_TRACE(Format("{0} is '{1}'", change.File, change.Content));
        ReplaceFile(Format("{0}/{1}", settings.Folder, change.File), change.Content);
        const BackendServer backend(settings);
        EXPECT_EQ(CodeOf(TestPlayer(backend).Call(Calls::Sync::Sync)), StatusCode::OK);
    }
}

// Each player posts several runs at the same time.
TEST_F(BackendCalls, FromManyPlayersAtOnceAreAllCounted) {
    constexpr int playerCount = 200, runsPerPlayer = 5;
    const BackendServer backend(settings);
    std::vector<TestPlayer> players;
    for (int i = 0; i < playerCount; ++i) players.emplace_back(backend, std::to_string(i));
    // The calls are collected without waiting for their results, so that the backend gets them
    // while others are still being handled.
    std::vector<Task<Frontend::PostSingleModeRecordResponse>> posts;
    for (int run = 0; run < runsPerPlayer; ++run)
        for (const TestPlayer& player : players)
            posts.push_back(player.Call(Calls::Map::PostSingleModeRecord, RunReport("Prologue-01", 30, 0)));
    for (const auto& post : posts) ResultOf(post);
    for (const TestPlayer& player : players) ASSERT_EQ(CountRuns(player.State()), runsPerPlayer);
    // The finishes in the list of stages count the runs of all players: 200 * 5 = 1000.
    EXPECT_EQ(ResultOf(players[0].Call(Calls::Map::GetStages)).stages().at("Prologue-01").finishes(),
        unsigned(playerCount * runsPerPlayer));
}

}  // namespace
}  // namespace Orvanta
