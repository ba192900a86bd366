/*
 * Runs PlayerAccount in complete game instances and checks what it tells the game about profile,
 * lives and sign-in. One test starts a real BackendServer, the others script single calls of the
 * fixture's backend. The script handlers run on server threads, so the variables they share with
 * the test are atomic. A further game instance stands for a restart of the program or for a player
 * without stored data, depending on whether it gets the old data folder or a fresh one.
 */
#include "account/PlayerAccount.h"

#include <atomic>
#include <thread>

#include "BackendServer.h"
#include "account/ClientWithTestBackend.h"
#include "calls/Deck.h"
#include "calls/Map.h"
#include "calls/Puzzle.h"
#include "calls/Session.h"
#include "calls/UserData.h"
#include "connection/AccountSecret.h"
#include "core/Files.h"
#include "core/Log.h"
#include "data/DataManager.h"
#include "foundations/DebugPrint.h"
#include "hosted/PushMessages.h"
#include "online/Matchmaking.h"
#include "storage/DataFolder.h"
#include "storage/Preferences.h"
#include "support/FreshFolder.h"

namespace Orvanta {
namespace {

using namespace std::chrono_literals;

class SignedInPlayer : public ClientWithTestBackend {};

// The backend is available at the first start, but not at the second.
TEST_F(SignedInPlayer, KeepsNameAndDeckWithoutABackend) {
    std::optional<BackendServer> server(BackendServer::Settings{.Folder = FreshFolder()});
    const std::string address = server->Address(), certificate = server->Certificate();
    // Kept beyond the first run, because the restarted instance must load the same folder.
    std::string folder = DataFolder();
    UseBackend(address, certificate);
    {
        const PlayerAccount account;
        PlayUntilDone(Account->TrySignIn());
        ASSERT_TRUE(Account->IsSignedIn());
        std::vector<int> itemIds = KnownAccount().EquippedDeckItemIds;
        // The reversed order differs from the deck the account started with, so the check below
        // can tell that the update has arrived.
        std::ranges::reverse(itemIds);
        Frontend::UpdateNicknameRequest nameRequest;
        nameRequest.set_nickname("Kim");
        ResultOf(Client().Call(Calls::UserData::UpdateNickname, nameRequest));
        Frontend::UpdateEquippedDeckItemsRequest deckRequest;
        deckRequest.mutable_deckitemids()->Assign(itemIds.begin(), itemIds.end());
        ResultOf(Client().Call(Calls::Deck::UpdateEquippedDeckItems, deckRequest));
        ASSERT_EQ(Account->Profile().Deck.size(), itemIds.size());
        EXPECT_EQ(Account->Profile().Deck[0].ItemId, itemIds[0]);
        EXPECT_EQ(CodeOf(MatchmakeInTask({}, {}, {})), StatusCode::NotFound)
            << "there should be no other player to race with";
        EXPECT_EQ(Account->Profile().Uid, AuthManager::Instance().User() + ":" + DeviceId());
    }
    // The server has to be gone and the preferences written before the second instance starts,
    // since that one can learn the name and the deck only from the folder.
    server.reset();
    Preferences().Save();

    GameInstance restarted;
    const GameInstance::Scope restartedScope(restarted);
    Time().Drive({});
    SetDataFolder(std::move(folder));
    DataManager::Load();
    UseBackend(address, certificate);
    const PlayerAccount account;
    const double start = Time().UnscaledNow();
    ResultOf(Account->TrySignIn());
    // Measured on the game's clock, because ResultOf runs frames faster than real time. A missing
    // backend may hold up the start for less than three seconds.
    EXPECT_LT(Time().UnscaledNow(), start + 3);
    EXPECT_FALSE(AuthManager::Instance().IsSignedIn());
    EXPECT_EQ(Account->Profile().SpawnArgs.PlayerName, "Kim");
    EXPECT_EQ(Account->Profile().Deck.size(), 6u);

    AuthManager::Instance().SignOut();
    EXPECT_TRUE(PlayerAccount::CanOnlySignInAtTitle())
        << "signing out should require a sign-in at the title, even if Kim has never seen it";
}

TEST_F(SignedInPlayer, HasNameAndLevelDespiteASlowBackend) {
    std::atomic<int> delay = 0;
    backend.On(Calls::Sync::Sync, [&](auto&, auto&, auto& response) {
        // The delay is in real time, which is why the sign-in below runs under PlayUntilDone and
        // not under ResultOf.
        std::this_thread::sleep_for(std::chrono::milliseconds(delay));
        *response.mutable_userstate() = KimWithGold(100);
        return grpc::Status::OK;
    });
    for (const int milliseconds : {0, 200}) {
        delay = milliseconds;
        // With a new instance and a fresh folder, the slow round can't pass by using the name that
        // the fast round has stored.
        GameInstance game;
        const GameInstance::Scope gameScope(game);
        SetDataFolder(FreshFolder());
        DataManager::Load();
        UseBackend(backend.Address(), backend.Certificate());
        const PlayerAccount account;
        PlayUntilDone(Account->TrySignIn());
        EXPECT_EQ(Account->Profile().SpawnArgs.PlayerName, "Kim") << milliseconds;
        EXPECT_EQ(Account->Profile().SpawnArgs.HeroLevel, 3) << milliseconds;
    }
}

TEST_F(SignedInPlayer, UsesLivesAsTheBackendDecides) {
    std::atomic<int> lives = 1;
    backend.On(Calls::Puzzle::PuzzleRespawn, [&](auto&, auto& request, auto& response) {
        // A first spawn is free, and a respawn costs a life. Starting with 1 life, the cases below
        // leave 1 after the first spawn and 0 after the respawn, and the next respawn is refused,
        // which the client must report as NoLifeLeft.
        if (!request.firstspawn() && lives <= 0)
            return grpc::Status(grpc::StatusCode::FAILED_PRECONDITION, "");
        if (!request.firstspawn()) --lives;
        *response.mutable_userstate() = KimWithGold(100);
        response.mutable_userstate()->set_challengeeasylifecount(lives);
        return grpc::Status::OK;
    });
    SignIn();
    const PlayerAccount account;
    const struct {
        MatchType match;
        bool isFirstSpawn;
        SpawnPermission result;
    } cases[] = {
        {MatchType::ChallengeEasy, true, SpawnPermission::Granted},
        {MatchType::ChallengeEasy, false, SpawnPermission::Granted},
        {MatchType::ChallengeEasy, false, SpawnPermission::NoLifeLeft},
        // The client hasn't loaded today's puzzle.
        {MatchType::DailyPuzzle, false, SpawnPermission::PuzzleExpired},
    };
    // The cases build on each other through the shared counter, so their order matters.
    for (const auto& c : cases)
        EXPECT_EQ(ResultOf(Account->RequestSpawnPermission(c.match, c.isFirstSpawn)), c.result)
            << int(c.match);
    EXPECT_EQ(ResultOf(Account->RequestSpawnPermission(MatchType::Stage, false)), SpawnPermission::NoLifeLeft)
        << "a life that another window has used shouldn't be granted";
    // A backend that can't be reached must give Failed, so that it isn't mistaken for the refusal
    // above.
    backend.Stop();
    EXPECT_EQ(ResultOf(Account->RequestSpawnPermission(MatchType::Stage, false)), SpawnPermission::Failed);
}

// The player's day changes while the backend records the run.
TEST_F(SignedInPlayer, WinsOneLifeForAMapEvenIfLivesAreRefilled) {
    std::atomic<bool> isRecorded = false;
    backend.On(Calls::Map::PostSingleModeRecord, [&](auto&, auto&, auto&) {
        isRecorded = true;
        return grpc::Status::OK;
    });
    backend.On(Calls::Sync::Sync, [&](auto&, auto&, auto& response) {
        *response.mutable_userstate() = KimWithGold(100);
        // Recording the run raises the lives from 1 to 4, but the cleared maps just from 0 to 1.
        // LivesWon must therefore be 1, whereas the difference in lives would give 3.
        response.mutable_userstate()->set_challengeeasylifecount(isRecorded ? 4 : 1);
        response.mutable_userstate()->mutable_challengeeasydata()->set_clearedmapcount(isRecorded ? 1 : 0);
        return grpc::Status::OK;
    });
    SignIn();
    const PlayerAccount account;
    ResultOf(Account->PostRecord({.MatchType = MatchType::ChallengeEasy, .MapDocId = "Endless-0"}));
    EXPECT_EQ(Account->Lives(MatchType::ChallengeEasy), 4);
    EXPECT_EQ(PlayerAccount::LivesWon(), 1);
}

TEST_F(SignedInPlayer, LeavesNoSecretsInTheLog) {
    struct : PushMessages {
        std::string Token() override { return "push token"; }
    } push;
    Push.Plug(push);
    std::atomic<int> registered = 0, deregistered = 0;
    backend.On(Calls::Session::RegisterFCMToken, [&](auto&, auto& request, auto&) {
        // Counts requests that carry the right token. The first one is refused, so the second
        // sign-in has to register again to bring the count to 2.
        registered += request.fcmtoken() == "push token";
        return registered == 1 ? grpc::Status(grpc::StatusCode::ABORTED, "not now") : grpc::Status::OK;
    });
    backend.On(Calls::Session::DeregisterFCMToken, [&](auto& context, auto&, auto&) {
        // Counts a deregistration if it was sent with the credentials of the session, although the
        // player is signing out at that moment.
        deregistered += context.client_metadata().contains("token");
        return grpc::Status::OK;
    });
    std::string log;
    // Gathers the log in memory, while DebugPrint writes its own files. Both are searched at the
    // end.
    const LogRedirection capture([&](LogLevel, std::string_view text) { log += text; });
    DebugPrint::Instance().Init(true);
    UseBackend(backend.Address(), backend.Certificate());
    for (const int signIns : {1, 2}) {
        ResultOf(AuthManager::Instance().AnonymousSignin());
        ResultOf(Client().Sync());
        RunUntil([&] { return registered == signIns; });
        PlayUntilDone(UnscaledDelay(0.3));  // until the response arrives
        AuthManager::Instance().SignOut();
    }
    RunUntil([&] { return deregistered == 1; });
    backend.Stop();
    // A failing sign-in is included, because error messages could contain secrets as well.
    EXPECT_NE(CodeOf(AuthManager::Instance().AnonymousSignin()), StatusCode::OK);
    for (int i = 0; i < 300; ++i) RunFrame(1. / 60);  // until the log has been written to its file

    for (const std::string& file : ListFilesBelow(DataFolder() + "/DebugHistory"))
        log += ReadFile(DataFolder() + "/DebugHistory/" + file);
    // Without this check, an empty log would pass the search for secrets below.
    EXPECT_NE(log.find(Calls::Sync::Sync.Path), log.npos) << "the calls should be in the log";
    for (const std::string& secret : {AccountSecret(), AccountSecret(backend.Address()),
             std::string("token of Kim"), std::string("push token")})
        EXPECT_EQ(log.find(secret), log.npos) << secret;
}

}  // namespace
}  // namespace Orvanta
