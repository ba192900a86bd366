/*
 * Drives the leaderboard and the tier screen against a test backend. The constructor registers the
 * answers, signs in, loads the lobby and opens the board, so a test starts while the board's data
 * may still be on its way and first waits for Lea's profile. Simulated drags and clicks act on
 * items found by name, and results are read back from the shown texts and settings. The
 * leaderboard handler checks its failure switch at each request, so a test can go from success to
 * failure half way.
 */
#include "account/ClientWithTestBackend.h"
#include "calls/Leaderboard.h"
#include "calls/UserData.h"
#include "lobby/rankings/RankLeaderboardUI.h"
#include "lobby/tiers/MMRTierUI.h"
#include "presentation/UIManager.h"
#include "presentation/popups/AnnouncementUI.h"
#include "screens/SimulatedInput.h"
#include "support/TestWindow.h"

namespace Orvanta {
namespace {

using grpc::Status;

// Lea leads the global leaderboard. Among friends there is only Kim.
class Leaderboard : public ClientWithTestBackend {
protected:
    Leaderboard() {
        // A friends-only request leaves Lea out, so it gets one entry where the global board gets
        // two, Lea with 50 before Kim with 10.
        backend.On(Calls::Leaderboard::GetMmrLeaderboard, [this](auto&, auto& request, auto& response) {
            if (fails) return Status(grpc::StatusCode::NOT_FOUND, "there is none");
            for (const char* player : {"Lea", "Kim"}) {
                if (request.friendsonly() && player == std::string("Lea")) continue;
                auto& entry = *response.add_leaderboard();
                entry.set_userid(player);
                entry.set_runnertag(player);
                entry.set_ranked(true);
                entry.set_mmr(player == std::string("Lea") ? 50 : 10);
            }
            return Status::OK;
        });
        backend.On(Calls::UserData::LookupUser, [](auto&, auto& request, auto& response) {
            // The suffix sets a looked-up profile apart from a leaderboard entry: the entry says
            // "Lea", the profile "Lea herself".
            response.set_runnertag(request.userid() + " herself");
            response.mutable_hero()->set_heroid("3");
            return Status::OK;
        });
        SignIn();
        View::Create<UIManager>();
        Screens->Load("Lobby");
        RunFrames(3);
        UIManager::Instance().OpenUI<RankLeaderboardUI>();
    }
    // This body runs before _window is destroyed, so the UI goes while its window still exists.
    ~Leaderboard() override { UIManager::Instance().Object().DestroyNow(); }

    static void RunFrames(int frames) {
        for (int i = 0; i < frames; ++i) Window().RunFrame(1. / 60);
    }
    static GameObject& Item(std::string_view name) {
        return *UIManager::Instance().GetUI<RankLeaderboardUI>()->Object().FindBelow(name);
    }
    static std::vector<RankLeaderboardSlotUI*> Rows() {
        RunFrames(1);
        return Item("_rankLeaderboardSlotListUI").GetAll<RankLeaderboardSlotUI>();
    }
    // Waiting is the check here, since the name comes from a separate lookup that may answer some
    // frames later.
    static void ExpectProfile(const char* name) {
        const Text shown(*Item("_leaderboardViewUI").FindBelow("_nickName"));
        RunUntil([&] { return shown.Get() == name; });
    }

    std::atomic<bool> fails = false;

private:
    GameWindow _window;
};

TEST_F(Leaderboard, ShowsTheProfileOfTheBestOrTheSelectedPlayer) {
    ExpectProfile("Lea herself");
    ASSERT_EQ(Rows().size(), 2u);
    SimulatedFinger().Click(Button(*Rows()[1]->Object().FindBelow("_btnSlot")));
    ExpectProfile("Kim herself");

    for (const Toggle tab : ToggleGroup(Item("_userTabToggleGroup")).Toggles())
        if (tab.Setting("key") == "Friends") tab.SetOn(true);
    EXPECT_EQ(Rows().size(), 1u);
}

TEST_F(Leaderboard, TurnsTheRunnerWithADrag) {
    ExpectProfile("Lea herself");
    Toggle(*Item("_leaderboardViewUI").FindBelow("_toggleShowModel")).SetOn(true);
    RunFrames(1);
    const Widget runner(*Item("_leaderboardViewUI").FindBelow("_runnerModel"));
    EXPECT_EQ(runner.Setting("asset"), "Zuziru");
    SimulatedFinger().Press(runner.Middle()).MoveBy({100, 0});
    EXPECT_NE(runner.Setting("angle"), "0");
}

TEST_F(Leaderboard, ClosesIfItCantBeLoaded) {
    ExpectProfile("Lea herself");
    // Set only after the first load has finished. The board is then closed and opened again, so
    // that it has to ask the backend once more.
    fails = true;
    UIManager::Instance().CloseUI<RankLeaderboardUI>();
    UIManager::Instance().OpenUI<RankLeaderboardUI>();
    RunUntil([] { return UIManager::Instance().IsOpenedUI<AnnouncementUI>(); });
    EXPECT_FALSE(UIManager::Instance().IsOpenedUI<RankLeaderboardUI>());
}

TEST_F(Leaderboard, TurnsOneTierForEachDrag) {
    ExpectProfile("Lea herself");
    UIManager::Instance().CloseUI<RankLeaderboardUI>();
    const MMRTierUI& tiers = *UIManager::Instance().OpenUI<MMRTierUI>();
    const auto shown = [&tiers] { return Text(*tiers.Object().FindBelow("_txtTierName")).Get(); };
    EXPECT_EQ(shown(), "Semi-pro") << "the player's own tier should be shown first";
    // Each case goes on from the tier that the one before it left, beginning at Semi-pro. A drag
    // of 60 is too short to turn the page, the last tier stays when it is dragged further, and two
    // steps of 70 add up to 140 and turn one tier back.
    const struct {
        std::vector<float> drag;  // the steps of one drag, to the right
        const char* tier;
    } cases[] = {
        {{-150, -150, -150}, "Pro"},  // one drag turns one page, however long it is
        {{-150}, "Star"},
        {{-60}, "Star"},
        {{-150}, "Lyrith Dasher"},
        {{-150}, "Lyrith Dasher"},
        {{70, 70}, "Star"},
    };
    for (const auto& c : cases) {
        RunFrames(1);
        SimulatedFinger finger;
        finger.Press({960, 540});
        for (const float distance : c.drag) finger.MoveBy({distance, 0});
        finger.Release();
        EXPECT_EQ(shown(), c.tier);
    }
}

}  // namespace
}  // namespace Orvanta
