#include <atomic>

#include "LocalBackend.h"
#include "calls/Map.h"
#include "match/GameManager.h"
#include "simulation/OV.h"
#include "support/FreshFolder.h"
#include "title/Newcomer.h"

namespace Orvanta {
namespace {

// As somebody does who has just learned that one key runs and another one jumps.
void RunToTheGoal(Newcomer& player) {
    player.On([&] { player.Hands().Press("<Keyboard>/d"); });
    for (int jumps = 0; jumps < 300 && player.On(OV::CurrentPhase) == GamePhase::Running; ++jumps) {
        player.Press("<Keyboard>/space", 12);
        player.RunFrames(13);
    }
    player.On([&] { player.Hands().ReleaseAll(); });
}

TEST(FirstStart, LeadsThroughTheFirstStageToTheLobby) {
    const LocalBackend backend({.Folder = FreshFolder()});
    const std::string folder = FreshFolder();
    {
        Newcomer player(backend.Address(), backend.Certificate(), folder);
        ASSERT_TRUE(player.WaitsFor("_btnSkip"));
        player.Press("<Keyboard>/space", 90);
        EXPECT_TRUE(player.Sees("_btnSkip")) << "he has seen the film faster, and goes on doing so";
        player.Press("<Keyboard>/space");
        ASSERT_TRUE(player.WaitsFor("_btnConfirm"));
        EXPECT_TRUE(player.Sees("_keyCap") && !player.Sees("_layout"));
        player.RunFrames(60);
        EXPECT_TRUE(player.Sees("_btnConfirm")) << "the stage waits until he has chosen";
        player.Press("<Keyboard>/enter");
        ASSERT_TRUE(player.RunUntil([] { return OV::CurrentPhase() == GamePhase::Running; }));
        EXPECT_EQ(player.On([] { return std::string(GameManager::Room().MapDocId); }), "Prologue-01");
        RunToTheGoal(player);
        ASSERT_TRUE(player.WaitsFor("_btnReturnToLobby"));
        player.Touch("_btnReturnToLobby");

        ASSERT_TRUE(player.WaitsFor("_playerName"));
        player.Press("<Keyboard>/escape");
        EXPECT_TRUE(player.Sees("_playerName")) << "he needs one";
        player.Type("Kim !\n");
        const auto isKim = [] { return UserDataManager::Instance().UserData.RunnerTag.starts_with("Kim#"); };
        EXPECT_TRUE(player.RunUntil(isKim, 5));
        EXPECT_FALSE(player.Sees("_playerName"));
    }
    Newcomer player(backend.Address(), backend.Certificate(), folder);
    EXPECT_TRUE(player.WaitsFor(SceneType::LOBBY, 3));
    EXPECT_FALSE(player.Sees("_playerName"));
}

// Each call on the way to the lobby fails for a while.
TEST_F(ScriptedAccount, TellsWhatHasFailedAtTheTitleAndTriesAgain) {
    std::atomic<const char*> fails = "";
    const auto answer = [&](const char* call, auto good) {
        return [&fails, call, good](auto&, auto&, auto& response) {
            if (std::string_view(call) == fails.load())
                return grpc::Status(grpc::StatusCode::ABORTED, "not now");
            good(response);
            return grpc::Status::OK;
        };
    };
    backend.On(Calls::Identity::SignIn, answer("SignIn", [](auto& response) {
        response.set_userid("kim");
        response.set_token("token of Kim");
    }));
    backend.On(
        Calls::Sync::Sync, answer("Sync", [](auto& response) { *response.mutable_userstate() = Kim(100); }));
    backend.On(Calls::Map::GetStages, answer("GetStages", [](auto&) {}));
    for (const char* call : {"SignIn", "Sync", "GetStages"}) {
        fails = call;
        Newcomer player(backend.Address(), backend.Certificate(), FreshFolder());
        ASSERT_TRUE(player.WaitsFor("_messageTxt")) << call;
        EXPECT_EQ(player.Reads("_messageTxt"), "Failed to connect to server.") << call;
        fails = "";
        player.RunFrames(70);  // its button doesn't answer at once
        player.Touch("_closeBtn");
        EXPECT_TRUE(player.WaitsFor(SceneType::LOBBY)) << call;
    }
}

// There is a lobby also for those whose first stage can't begin.
TEST_F(ScriptedAccount, LeadsToTheLobbyIfTheFirstStageCantBegin) {
    backend.On(Calls::Map::GetStages, [](auto&, auto&, auto&) { return grpc::Status::OK; });
    backend.On(Calls::Sync::Sync, [](auto&, auto&, auto& answer) {
        *answer.mutable_userstate() = Kim(100);
        (*answer.mutable_userstate()->mutable_claimabletasks())["event_first_access"] = 1;
        return grpc::Status::OK;
    });
    Newcomer player(backend.Address(), backend.Certificate(), FreshFolder());
    ASSERT_TRUE(player.WaitsFor("_btnSkip"));
    player.Press("<Keyboard>/escape");
    ASSERT_TRUE(player.WaitsFor("_messageTxt"));
    EXPECT_EQ(player.Reads("_messageTxt"), "Failed to go to first stage...");
    player.RunFrames(70);
    player.Touch("_closeBtn");
    EXPECT_TRUE(player.WaitsFor(SceneType::LOBBY));
}

// Neither film nor lobby begins behind the question.
TEST_F(ScriptedAccount, WaitsUntilItIsClearWhetherThePlayerQuits) {
    backend.On(Calls::Map::GetStages, [](auto&, auto&, auto&) { return grpc::Status::OK; });
    Newcomer player(backend.Address(), backend.Certificate(), FreshFolder());
    ASSERT_TRUE(player.WaitsFor(SceneType::TITLE));
    player.Press("<Keyboard>/escape");
    EXPECT_FALSE(player.WaitsFor(SceneType::LOBBY, 10));
    player.Press("<Keyboard>/escape");
    EXPECT_TRUE(player.WaitsFor(SceneType::LOBBY));
}

// Somebody else may want to play.
TEST_F(ScriptedAccount, WaitsAtTheTitleForWhoHasSignedOut) {
    backend.On(Calls::Map::GetStages, [](auto&, auto&, auto&) { return grpc::Status::OK; });
    Newcomer player(backend.Address(), backend.Certificate(), FreshFolder());
    ASSERT_TRUE(player.WaitsFor(SceneType::LOBBY));
    player.On([] {
        AuthManager::Instance().SignOut();
        GameSceneManager::SetGameScene(SceneType::TITLE);
    });
    ASSERT_TRUE(player.WaitsFor("_btnGoToLobby"));
    player.RunFrames(60);
    EXPECT_FALSE(player.On([] { return AuthManager::Instance().IsSignedIn(); }));
    player.Press("<Gamepad>/buttonSouth");
    EXPECT_TRUE(player.WaitsFor(SceneType::LOBBY));
}

}  // namespace
}  // namespace Orvanta
