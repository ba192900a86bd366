/*
 * Plays whole local races with a RacingPlayer and checks the screens during, after and between
 * them. Code that touches the game's state runs inside player.On(), while helpers such as Reads,
 * Shows and Press do that themselves. One player can go through several races, because the race
 * loop begins another after a race is left. Most tests therefore wait for a phase or a text, act,
 * and wait again.
 */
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
    // Declared before the player, so that it records errors from the start of the game and
    // outlives it.
    const LogRedirection capture([&](LogLevel level, std::string_view text) {
        if (level == LogLevel::Error) errors += Format("{0}\n", text);
    });
    RacingPlayer player;
    EXPECT_TRUE(player.WaitsFor("_textMapName", "Harbour"));
    // Each wait continues where the last one ended, so the numbers must appear in this order.
    for (const char* count : {"3", "2", "1"}) EXPECT_TRUE(player.WaitsFor("_count", count)) << count;
    EXPECT_TRUE(player.WaitsFor("_go", "Go!"));
    // Looks up the local runner on each call instead of keeping a pointer to it.
    const auto position = [] { return (*OVHeroController::Local)->Object().Position().x; };
    const float start = player.On(position);
    player.Press("<Keyboard>/d", 40);
    EXPECT_GT(player.On(position), start + 2);

    player.WinRace();
    EXPECT_TRUE(player.WaitsFor("_textUserName", "Runner")) << "the close-up should name the winner";
    // Gives the race display some frames to disappear after the close-up has begun.
    player.RunFrames(30);
    EXPECT_FALSE(player.Shows("_racePositionUI") || player.Shows("_keyCap"))
        << "the race display should be hidden during the close-up";
    EXPECT_TRUE(player.WaitsFor("_mapNameTxt", "Harbour")) << "the result should name the map";
    EXPECT_TRUE(player.WaitsFor("_rankTxt", "1"));
    // The rank itself was checked above; its suffix and the number of players together read
    // "ST/4".
    EXPECT_EQ(player.Reads("_rankSuffix") + player.Reads("_textTotalPlayer"), "ST/4");
    EXPECT_EQ(player.Reads("_acquiredGoldTxt"), "") << "a local race should have no rewards";
    player.Touch("_btnLobby");
    EXPECT_TRUE(player.WaitsFor("_count", "3")) << "the countdown of the second race should start";
    // The result of the first race must be gone when the second countdown starts.
    EXPECT_EQ(player.Reads("_rankTxt"), "");
    EXPECT_EQ(errors, "");
}

// In races over the network, the loading screen opens before the players' data arrives.
TEST(WholeRace, IsntShownByTheNextLoadingScreen) {
    RacingPlayer player;
    player.WaitsFor(GamePhase::Countdown);
    // Opens the loading screen by hand during a race, when the data of its players is there to be
    // shown.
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
    // A player's name can arrive after the player.
    player.On([] { PlayerManager::Local()->PlayerName = "Bo"; });
    player.RunFrames(1);
    const auto isNamed = [](const View* card) {
        return Text(*card->Object().FindBelow("_textPlayerName")).Get() == "Bo";
    };
    EXPECT_TRUE(player.On([&] {
        return std::ranges::any_of(loading->Object().GetAll<LoadingGameInfoCharacterSlot>(), isNamed);
    }));
    // Destroys the session while the screen is hidden and then shows it again. Without a session,
    // the screen must clear the old map and runners instead of keeping them.
    player.On([&] {
        loading->Object().SetActive(false);
        NetworkRunner::Current()->Object().DestroyNow();
        loading->Object().SetActive(true);
    });
    player.RunFrames(1);
    EXPECT_EQ(shown(), "0 runners in ''");
}

// After each way to leave a race, the next race begins.
TEST(WholeRace, IsFollowedByAnotherHoweverItIsLeft) {
    // Each function is called in a running race and must end that phase. The loop below then
    // checks that another race starts.
    const struct {
        const char* how;
        std::function<void(RacingPlayer&)> leave;
    } cases[] = {
        {"a key on the result",
            [](RacingPlayer& player) {
                player.WinRace();
                EXPECT_TRUE(player.WaitsFor("_rankTxt", "1"));
                player.RunFrames(90);  // the result ignores keys at first
                player.Press("<Gamepad>/buttonSouth");
            }},
        {"out, and watches",
            [](RacingPlayer& player) {
                // The other runners go on after this player is out, so the phase is still Running
                // while the player watches. The first of four to drop out takes the last place,
                // hence "4TH".
                player.LoseRace();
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
                // Ends the session directly with the reason of a lost connection, so no real
                // network is needed.
                player.On([] { NetworkRunner::Current()->Shutdown(ShutdownReason::ConnectionLost); });
                player.RunFrames(90);
                player.Press("<Keyboard>/enter");  // closes the message; the next race waits for that
            }},
    };
    RacingPlayer player;
    // All cases share one player, so the wait at the start of a round also checks the exit of the
    // round before. The wait after the loop does this for the last case.
    for (const auto& c : cases) {
        ASSERT_TRUE(player.WaitsFor(GamePhase::Running)) << "the race should start, before " << c.how;
        c.leave(player);
        EXPECT_TRUE(player.RunUntil([] { return OV::CurrentPhase() != GamePhase::Running; }, 5)) << c.how;
    }
    EXPECT_TRUE(player.WaitsFor(GamePhase::Running));
}

TEST(WholeRace, IsFollowedByOthersWithAutoplay) {
    // Nothing is pressed on the results, so the second and third race can only start by
    // themselves.
    RacingPlayer player({.Seed = 1, .Autoplay = true});
    for (int race = 1; race <= 3; ++race) {
        ASSERT_TRUE(player.WaitsFor(GamePhase::Running)) << race;
        player.WinRace();
        EXPECT_TRUE(player.WaitsFor("_rankTxt", "1")) << race;
    }
}

TEST(WholeRace, MayBeLeftBeforeItBegins) {
    // Leaves once in the loading scene and once in the game scene, with a new player each time.
    for (const SceneType in : {SceneType::LOADING, SceneType::IN_GAME}) {
        RacingPlayer player;
        const auto isThere = [in] {
            return GameManager::Instance->Get() && GameSceneManager::CurrentSceneType() == in;
        };
        ASSERT_TRUE(player.RunUntil(isThere));
        // Makes sure that the race hasn't begun yet, or this would test leaving a running race.
        ASSERT_EQ(player.On(OV::CurrentPhase), GamePhase::Loading);
        player.On([] { GameManager::Restart(GameManager::ShutdownReason_ReturnToLobby); });
        EXPECT_TRUE(player.WaitsFor(GamePhase::Running)) << "the next race should start, after " << int(in);
    }
}

TEST(WholeRace, CanBeRestartedInATimeAttack) {
    RacingPlayer player({.Map = "Meadow Dash", .Seed = 1, .FillWithBots = false});
    // Gives 0 while there is no local runner, so the position can be polled throughout the
    // restart.
    const auto position = [] {
        const OVHeroController* own = OVHeroController::Local->Get();
        return own ? own->Object().Position().x : 0;
    };
    ASSERT_TRUE(player.WaitsFor(GamePhase::Running));
    player.RunFrames(5);
    const float start = player.On(position);
    player.Press("<Keyboard>/d", 60);
    ASSERT_GT(player.On(position), start + 5);
    player.Touch("_btnRestart");
    // Compares exactly, because the restart must put the runner back on the very spot where it
    // stood before the run.
    EXPECT_TRUE(player.RunUntil([&] { return position() == start; }, 3));
    player.RunFrames(5);
    // A text that isn't a number would make stof throw, which also fails the test.
    EXPECT_GT(std::stof(player.Reads("_timerText")), 290)
        << "a map without a time limit should have the default one";

    // Ends the match for this player directly, so the test needn't steer the runner to the goal.
    player.On([] { GameModeManager::Instance().EndMatch((*OVHeroController::Local)->GetPlayerRef()); });
    EXPECT_TRUE(player.WaitsFor("_textMapName", "Meadow Dash")) << "the leaderboard should name the map";
    EXPECT_FALSE(player.Shows("_btnRetry")) << "a local run shouldn't offer another try";
    player.Touch("_btnLobby");
    EXPECT_TRUE(player.WaitsFor(GamePhase::Running)) << "the next race should start";
}

TEST(WholeRace, HasNoTimerInGoalMode) {
    RacingPlayer player({.Map = "Rainbow Tower", .Seed = 1, .FillWithBots = false});
    ASSERT_TRUE(player.WaitsFor(GamePhase::Running));
    player.On([] { (*OVHeroController::Local)->KillForRestart(true); });
    player.RunFrames(180);
    // Checked first, so that the empty timer below is that of a race with a runner in it.
    ASSERT_TRUE(player.On([] { return bool(*OVHeroController::Local); }))
        << "the runner should have respawned";
    EXPECT_EQ(player.Reads("_timerText"), "");
}

TEST(WholeRace, ShowsItsRewards) {
    RacingPlayer player;
    ASSERT_TRUE(player.WaitsFor(GamePhase::Running));
    player.On([] {
        UserDataManager::Instance().UserData.Ranked = true;
        // The account was synced before the result arrived, as after a lost connection.
        UserDataManager::Instance().UserData.Gold += 12;
        // The gold of this result is already in the account. The screen must therefore subtract it
        // to show the gold before the race: 12 - 12 = 0.
        UIManager::Instance().GetUI<RaceResultUI>()->Show(
            {{"player", 0}, {"gold", 12}, {"mastery", -4}, {"exp", 30}, {"mmr", 7}});
    });
    // After 30 frames the amount must still be on its way to +12; after 150 it must have arrived.
    player.RunFrames(30);
    EXPECT_NE(player.Reads("_acquiredGoldTxt"), "+12") << "the amount should be counted up";
    player.RunFrames(120);
    EXPECT_EQ(player.Reads("_acquiredGoldTxt"), "+12");
    EXPECT_EQ(player.Reads("_currentGoldTxt"), "0") << "the gold before the race should be shown";
    EXPECT_EQ(player.Reads("_acquiredMasteryTxt"), "-4");
    // Reads the color from the text's settings inside the result screen, so that losses and gains
    // can be told apart.
    const auto colorOf = [&player](const char* gain) {
        return player.On([gain] {
            const GameObject& result = UIManager::Instance().GetUI<RaceResultUI>()->Object();
            return Text(*result.FindBelow(gain)).Setting("color");
        });
    };
    EXPECT_EQ(colorOf("_acquiredMasteryTxt"), "#ff0000");
    EXPECT_NE(colorOf("_acquiredGoldTxt"), "#ff0000") << "gains shouldn't be red";
    // The result has no entry for pass points, so their text must stay empty instead of showing a
    // zero.
    EXPECT_EQ(player.Reads("_acquiredPassPointsTxt"), "");
    // The result does contain a rating change, but it stays hidden while others are still racing.
    // WinRace() below ends the race and reveals it.
    EXPECT_EQ(player.Reads("_acquiredMmrTxt"), "") << "the rating should be hidden until the race is over";
    EXPECT_TRUE(player.Shows("_inProgress"));
    player.WinRace();
    EXPECT_TRUE(player.WaitsFor("_currentMmrTxt", "3,000"));
    EXPECT_FALSE(player.Shows("_inProgress"));
}

TEST(WholeRace, ShowsAnUnknownPlayerInTheLastPlace) {
    RacingPlayer player;
    ASSERT_TRUE(player.WaitsFor(GamePhase::Running));
    // Without a "player" entry the screen can't know the rank, and falls back to the last of four
    // places.
    player.On([] { UIManager::Instance().GetUI<RaceResultUI>()->Show({{"exp", 0}}); });
    EXPECT_EQ(player.Reads("_rankTxt") + player.Reads("_rankSuffix"), "4TH");
}

// Players without a tier have no trophies yet, so the result shows how many races are missing until the first
// tier.
TEST(WholeRace, ShowsHowManyRacesAreMissingForTheFirstTier) {
    // The first tier comes with the third ranked race, and this race counts as one of them. With 0
    // before, 1 of 3 is done and 2 are missing; with 2 before, the tier is reached. Without
    // experience, nothing is shown.
    const struct {
        int Before, Exp;  // the ranked races before this one, and the experience from this race
        const char* Text;
    } cases[] = {
        {0, 0, ""}, {0, 30, "Ranked in 2 races"}, {1, 30, "Ranked in 1 race"}, {2, 30, "First tier!"}};
    RacingPlayer player;
    ASSERT_TRUE(player.WaitsFor(GamePhase::Running));
    for (const auto& c : cases) {
        player.On([&c] {
            // The seven stage matches are a trap: if they were counted as ranked races, the cases
            // with 0 and 1 races before would already show the first tier.
            UserDataManager::Instance().UserData.LifetimePlayData[MissionType::MatchCount] = {
                {MissionMeasureType::Count, 7, {{MissionPropertyType::MatchType, int(MatchType::Stage)}}},
                {MissionMeasureType::Count, c.Before,
                    {{MissionPropertyType::MatchType, int(MatchType::Matchmake)}}}};
            UIManager::Instance().GetUI<RaceResultUI>()->Show({{"player", 0}, {"exp", c.Exp}, {"mmr", -20}});
        });
        EXPECT_EQ(player.Reads("_mmrText"), c.Text);
        EXPECT_FALSE(player.Shows("_trophies"));
        // Hides the result, so that the next case opens it anew.
        player.On([] { UIManager::Instance().GetUI<RaceResultUI>()->Self().SetActive(false); });
    }
}

// Memory may grow during the first three races, which fill caches.
TEST(WholeRace, DoesntLeakMemory) {
    RacingPlayer player;
    size_t before = 0;
    for (const int race : {1, 2, 3, 4, 5}) {
        ASSERT_TRUE(player.WaitsFor(GamePhase::Running));
        // Measures at the same point of each race, so that the amounts can be compared.
        player.RunFrames(60);
        // Or the measured memory would depend on when the collector runs.
        player.On([] { Window().Engine().collectGarbage(); });
        // Counts the bytes that are allocated at the moment, not those that the allocator holds in
        // reserve.
        const size_t used = mallinfo2().uordblks;
        // In the first three races `before` follows the measurement, so the check below passes in
        // any case. Races 4 and 5 are both compared with race 3: from 80,000,000 bytes, they must
        // stay below 80,500,000.
        if (race <= 3) before = used;
        EXPECT_LT(used, before + 500'000) << "memory shouldn't grow any more in race " << race;
        player.WinRace();
        ASSERT_TRUE(player.WaitsFor("_rankTxt", "1"));
        // The result ignores keys at first, so an earlier press wouldn't lead to the next race.
        player.RunFrames(90);
        player.Press("<Gamepad>/buttonSouth");
    }
}

}  // namespace
}  // namespace Orvanta
