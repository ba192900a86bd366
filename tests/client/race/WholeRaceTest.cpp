#include <gtest/gtest.h>
#include <malloc.h>

#include <QtQml/QQmlEngine>
#include <nlohmann/json.hpp>

#include "account/UserDataManager.h"
#include "core/Log.h"
#include "core/Text.h"
#include "hud/results/RaceResultUI.h"
#include "match/GameManager.h"
#include "match/GameModeManager.h"
#include "network/NetworkRunner.h"
#include "presentation/loading/LoadingGameInfoUI.h"
#include "race/RacingPlayer.h"
#include "scenes/GameSceneManager.h"

namespace Orvanta {
namespace {

TEST(WholeRace, LeadsFromTheStartLineToTheNextOne) {
    std::string errors;
    const LogSink before = ReplaceConsoleLog([&](LogLevel level, std::string_view text) {
        if (level == LogLevel::Error) errors += Format("{0}\n", text);
    });
    RacingPlayer player;
    EXPECT_TRUE(player.WaitsFor("_textMapName", "Harbour"));
    for (const char* count : {"3", "2", "1"}) EXPECT_TRUE(player.WaitsFor("_count", count)) << count;
    EXPECT_TRUE(player.WaitsFor("_go", "Go!"));
    const auto place = [] { return (*OVHeroController::Local)->Object().Position().x; };
    const float start = player.On(place);
    player.Press("<Keyboard>/d", 40);
    EXPECT_GT(player.On(place), start + 2);

    player.EndRace(true);
    EXPECT_TRUE(player.WaitsFor("_textUserName", "Runner")) << "in his close-up";
    player.RunFrames(30);
    EXPECT_FALSE(player.Shows("_racePositionUI") || player.Shows("_keyCap")) << "with him";
    EXPECT_TRUE(player.WaitsFor("_mapNameTxt", "Harbour")) << "on the winners' stage";
    EXPECT_TRUE(player.WaitsFor("_rankTxt", "1"));
    EXPECT_EQ(player.Reads("_rankSuffix") + player.Reads("_textTotalPlayer"), "ST/4");
    EXPECT_EQ(player.Reads("_acquiredGoldTxt"), "") << "a local race brings nothing";
    player.Touch("_btnLobby");
    EXPECT_TRUE(player.WaitsFor("_count", "3")) << "of the second race";
    EXPECT_EQ(player.Reads("_rankTxt"), "");
    ReplaceConsoleLog(before);
    EXPECT_EQ(errors, "");
}

// In races over the network, the loading screen opens before the players' data arrives.
TEST(WholeRace, IsForgottenByTheNextLoadingScreen) {
    RacingPlayer player;
    player.WaitsFor(GamePhase::Countdown);
    const Ref<View> loading = player.On([] { return &View::Create<LoadingGameInfoUI>(); });
    player.RunFrames(1);
    const auto shown = [&] {
        return player.On([&] {
            int runners = 0;
            for (const View* each : loading->Object().GetAll<LoadingGameInfoCharacterSlot>())
                runners += each->Active();
            return Format(
                "{0} runners in '{1}'", runners, Text(*loading->Object().Find("_textMapName")).Get());
        });
    };
    EXPECT_EQ(shown(), "4 runners in 'Harbour'");
    // a player's name can arrive after the player
    player.On([] { PlayerManager::Local()->PlayerName = "Bo"; });
    player.RunFrames(1);
    const auto isNamed = [](const View* card) {
        return Text(*card->Object().FindBelow("_textPlayerName")).Get() == "Bo";
    };
    EXPECT_TRUE(player.On([&] {
        return std::ranges::any_of(loading->Object().GetAll<LoadingGameInfoCharacterSlot>(), isNamed);
    }));
    player.On([&] {
        loading->Object().SetActive(false);
        NetworkRunner::Current()->Object().DestroyNow();
        loading->Object().SetActive(true);
    });
    player.RunFrames(1);
    EXPECT_EQ(shown(), "0 runners in ''");
}

// After each way to leave a race, the next race begins.
TEST(WholeRace, HasNoDeadEnd) {
    const struct {
        const char* how;
        std::function<void(RacingPlayer&)> leave;
    } cases[] = {
        {"a key on the result",
            [](RacingPlayer& player) {
                player.EndRace(true);
                EXPECT_TRUE(player.WaitsFor("_rankTxt", "1"));
                player.RunFrames(60);  // the result ignores keys at first
                player.Press("<Gamepad>/buttonSouth");
            }},
        {"out, and watches",
            [](RacingPlayer& player) {
                player.EndRace(false);
                player.RunFrames(5);
                player.Touch("_btnObserve");
                player.RunFrames(60);
                EXPECT_EQ(player.On(OV::CurrentPhase), GamePhase::Running);
                player.Press("<Gamepad>/start");
                EXPECT_EQ(player.Reads("_rankTxt") + player.Reads("_rankSuffix"), "4TH");
                player.Touch("_btnLobby");
            }},
        {"the settings",
            [](RacingPlayer& player) {
                player.On([] { GameManager::Restart(GameManager::ShutdownReason_ReturnToLobby); });
            }},
        {"a lost connection",
            [](RacingPlayer& player) {
                player.On([] { NetworkRunner::Current()->Shutdown(ShutdownReason::ConnectionLost); });
                player.RunFrames(90);
                player.Press("<Keyboard>/enter");  // closes the message; the next race waits for that
            }},
    };
    RacingPlayer player;
    for (const auto& c : cases) {
        ASSERT_TRUE(player.WaitsFor(GamePhase::Running)) << "before " << c.how;
        c.leave(player);
        EXPECT_TRUE(player.RunUntil([] { return OV::CurrentPhase() != GamePhase::Running; }, 5)) << c.how;
    }
    EXPECT_TRUE(player.WaitsFor(GamePhase::Running));
}

TEST(WholeRace, IsFollowedByOthersWhileNobodySitsThere) {
    RacingPlayer player({.Seed = 1, .Autoplay = true});
    for (int race = 1; race <= 3; ++race) {
        ASSERT_TRUE(player.WaitsFor(GamePhase::Running)) << race;
        player.EndRace(true);
        EXPECT_TRUE(player.WaitsFor("_rankTxt", "1")) << race;
    }
}

TEST(WholeRace, MayBeLeftBeforeItBegins) {
    for (const SceneType in : {SceneType::LOADING, SceneType::IN_GAME}) {
        RacingPlayer player;
        const auto isThere = [in] {
            return GameManager::Instance->Get() && GameSceneManager::CurrentSceneType() == in;
        };
        ASSERT_TRUE(player.RunUntil(isThere));
        ASSERT_EQ(player.On(OV::CurrentPhase), GamePhase::Loading);
        player.On([] { GameManager::Restart(GameManager::ShutdownReason_ReturnToLobby); });
        EXPECT_TRUE(player.WaitsFor(GamePhase::Running)) << "of the next race, after " << int(in);
    }
}

TEST(WholeRace, LetsOneStartOverInATimeAttack) {
    RacingPlayer player({.Map = "Meadow Dash", .Seed = 1, .FillWithBots = false});
    const auto place = [] {
        const OVHeroController* own = OVHeroController::Local->Get();
        return own ? own->Object().Position().x : 0;
    };
    ASSERT_TRUE(player.WaitsFor(GamePhase::Running));
    player.RunFrames(5);
    const float start = player.On(place);
    player.Press("<Keyboard>/d", 60);
    ASSERT_GT(player.On(place), start + 5);
    player.Touch("_btnRestart");
    EXPECT_TRUE(player.RunUntil([&] { return place() == start; }, 3));
    player.RunFrames(5);
    EXPECT_GT(std::stof(player.Reads("_timerText")), 290)
        << "left; the usual time, as it has none of its own";

    player.On([] { GameModeManager::Instance().EndMatch((*OVHeroController::Local)->GetPlayerRef()); });
    EXPECT_TRUE(player.WaitsFor("_textMapName", "Meadow Dash")) << "on the board";
    EXPECT_FALSE(player.Shows("_btnRetry")) << "the backend doesn't know of this run";
    player.Touch("_btnLobby");
    EXPECT_TRUE(player.WaitsFor(GamePhase::Running)) << "of the next race";
}

TEST(WholeRace, HasNoClockOnTheWayToAGoal) {
    RacingPlayer player({.Map = "Rainbow Tower", .Seed = 1, .FillWithBots = false});
    ASSERT_TRUE(player.WaitsFor(GamePhase::Running));
    player.On([] { (*OVHeroController::Local)->KillForRestart(true); });
    player.RunFrames(180);
    ASSERT_TRUE(player.On([] { return bool(*OVHeroController::Local); })) << "back";
    EXPECT_EQ(player.Reads("_timerText"), "");
}

TEST(WholeRace, ShowsWhatItHasBrought) {
    RacingPlayer player;
    ASSERT_TRUE(player.WaitsFor(GamePhase::Running));
    player.On([] {
        UserDataManager::Instance().UserData.Ranked = true;
        // the account was synced before the result arrived, as after a lost connection
        UserDataManager::Instance().UserData.Gold += 12;
        UIManager::Instance().GetUI<RaceResultUI>()->Show(
            {{"player", 0}, {"gold", 12}, {"mastery", -4}, {"exp", 30}, {"mmr", 7}});
    });
    player.RunFrames(30);
    EXPECT_NE(player.Reads("_acquiredGoldTxt"), "+12") << "while it still counts";
    player.RunFrames(120);
    EXPECT_EQ(player.Reads("_acquiredGoldTxt"), "+12");
    EXPECT_EQ(player.Reads("_currentGoldTxt"), "0") << "before it";
    EXPECT_EQ(player.Reads("_acquiredMasteryTxt"), "-4");
    const auto colorOf = [&player](const char* gain) {
        return player.On([gain] {
            const GameObject& result = UIManager::Instance().GetUI<RaceResultUI>()->Object();
            return Text(*result.FindBelow(gain)).Setting("color");
        });
    };
    EXPECT_EQ(colorOf("_acquiredMasteryTxt"), "#ff0000");
    EXPECT_NE(colorOf("_acquiredGoldTxt"), "#ff0000") << "that is for losses";
    EXPECT_EQ(player.Reads("_acquiredPassPointsTxt"), "");
    EXPECT_EQ(player.Reads("_acquiredMmrTxt"), "") << "before the race is over";
    EXPECT_TRUE(player.Shows("_inProgress"));
    player.EndRace(true);
    EXPECT_TRUE(player.WaitsFor("_currentMmrTxt", "3,000"));
    EXPECT_FALSE(player.Shows("_inProgress"));
}

// Players without a tier have no trophies yet, so the result shows how many races are missing until the first
// tier.
TEST(WholeRace, SaysHowFarTheFirstTierIs) {
    const struct {
        int Before, Exp;  // the ranked races before this one, and the experience from this race
        const char* Text;
    } cases[] = {
        {0, 0, ""}, {0, 30, "Ranked in 2 races"}, {1, 30, "Ranked in 1 race"}, {2, 30, "First tier!"}};
    RacingPlayer player;
    ASSERT_TRUE(player.WaitsFor(GamePhase::Running));
    for (const auto& c : cases) {
        player.On([&c] {
            UserDataManager::Instance().UserData.LifetimePlayData[MissionType::MatchCount] = {
                {MissionMeasureType::Count, 7, {{MissionPropertyType::MatchType, int(MatchType::Stage)}}},
                {MissionMeasureType::Count, c.Before,
                    {{MissionPropertyType::MatchType, int(MatchType::Matchmake)}}}};
            UIManager::Instance().GetUI<RaceResultUI>()->Show({{"player", 0}, {"exp", c.Exp}, {"mmr", -20}});
        });
        EXPECT_EQ(player.Reads("_mmrText"), c.Text);
        EXPECT_FALSE(player.Shows("_trophies"));
        player.On([] { UIManager::Instance().GetUI<RaceResultUI>()->Self().SetActive(false); });
    }
}

// Memory may grow during the first three races, which fill caches.
TEST(WholeRace, LeavesNothingInMemory) {
    RacingPlayer player;
    size_t before = 0;
    for (const int race : {1, 2, 3, 4, 5}) {
        ASSERT_TRUE(player.WaitsFor(GamePhase::Running));
        player.RunFrames(60);
        // or the measured memory would depend on when the collector runs
        player.On([] { Window().Engine().collectGarbage(); });
        const size_t used = mallinfo2().uordblks;
        if (race <= 3) before = used;
        EXPECT_LT(used, before + 500'000) << "in race " << race;
        player.EndRace(true);
        ASSERT_TRUE(player.WaitsFor("_rankTxt", "1"));
        player.RunFrames(60);
        player.Press("<Gamepad>/buttonSouth");
    }
}

}  // namespace
}  // namespace Orvanta
