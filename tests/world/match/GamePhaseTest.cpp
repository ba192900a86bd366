/*
 * Drives simulated matches of bots through their phases and checks what these leave behind on the
 * host and on a client, such as rankings, winners, scores, positions and the order of the phases.
 * A fixture reports the scene as ready on the host; its tests then let simulated time pass until a
 * phase is reached, and kill, remove or change bots on the host in between. Results are read by
 * running code on the peer in question. A client lags behind the host because of the simulated
 * delay, so tests run some time before they compare the two.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <set>

#include "animation/Animator.h"
#include "core/EnumNames.h"
#include "core/Log.h"
#include "core/Text.h"
#include "data/ReplaceTable.h"
#include "data/heroes/HeroData.h"
#include "interfaces/Metrics.h"
#include "interfaces/Screens.h"
#include "interfaces/Sounds.h"
#include "level/objects/OVCrown.h"
#include "match/GameModeManager.h"
#include "match/TestMatch.h"
#include "match/phases/GamePhaseChangedEvent.h"
#include "match/records/GamePlayDataManager.h"
#include "match/results/InGameRaceResultSyncEvent.h"
#include "objects/Scenes.h"
#include "show/Visual.h"
#include "simulation/OV.h"
#include "simulation/movement/OVNetworkCharacterController.h"
#include "simulation/stats/StatsStorage.h"

namespace Orvanta {
namespace {

using enum GamePhase;

// Records the phases that a peer enters.
struct PhaseRecorder final : Listener<GamePhaseChangedEvent> {
    std::vector<GamePhase> Phases;
    // Listening starts in the constructor, so a recorder has to be created on the peer whose
    // phases it records.
    PhaseRecorder() { StartListening(); }
    void OnEvent(const GamePhaseChangedEvent& event) override { Phases.push_back(event.Phase); }
};

TEST(GamePhases, ChangeOnAllPeersAndOnlyByTheAuthority) {
    TestMatch match({.Bots = 2, .Clients = 1, .Quality = {.Delay = 0.05}});
    const auto onHost = match.OnHost([] { return std::make_unique<PhaseRecorder>(); });
    const auto onClient = match.OnClient(0, [] { return std::make_unique<PhaseRecorder>(); });
    // If the client could change the phase, None would show up in the records at the end of the
    // test.
    match.OnClient(0, [] { OV::GamePhaseManager->Get()->ChangeState(None); });
    match.OnHost([] {
        // The change is due after 1 s: at 0.8 s the host is still in Introduction, at 1.3 s both
        // peers are in Loading.
        OV::GamePhaseManager->Get()->ChangeStateAfter(1, Loading);
        OV::GamePhaseManager->Get()->ChangeState(Loading);  // this change is already scheduled
    });
    match.RunSeconds(0.8f);
    EXPECT_EQ(match.OnHost(OV::CurrentPhase), Introduction);
    match.RunSeconds(0.5f);
    EXPECT_EQ(match.OnHost(OV::CurrentPhase), Loading);
    EXPECT_EQ(match.OnClient(0, OV::CurrentPhase), Loading);
    // A single entry on each peer shows that the second request for Loading did not enter the
    // phase again.
    EXPECT_EQ(onHost->Phases, std::vector{Loading});
    EXPECT_EQ(onClient->Phases, std::vector{Loading});
}

// A match of three bots, whose runners a test can kill.
class Match : public testing::Test {
protected:
    TestMatch match{{.Bots = 3, .Clients = 1, .Quality = {.Delay = 0.1, .Jitter = 0.02, .Loss = 0.1}}};

    // Runs before the body of each test, so a test that selects a mode does so after the scene was
    // reported ready.
    void SetUp() override {
        match.OnHost([] { GameModeManager::Instance().InGameSceneReady(); });
    }
    // The given bots die within one call on the host, with no time passing between them. Deaths
    // that need an order take separate calls with RunSeconds in between.
    void Kill(std::initializer_list<int> bots) {
        match.OnHost([&] {
            for (const int bot : bots) AgentManager::Get(TestMatch::BotRef(bot))->OnDead();
        });
    }
    // Looks at the host's phase twice per simulated second for at most the given time. It returns
    // almost at once if the phase is already current, so a test that wants the next round must
    // wait for a phase in between, such as RoundResult, before it waits for Running again. A phase
    // shorter than half a second could be missed. A failed assertion leaves only this method, and
    // the calling test goes on.
    void RunUntil(GamePhase phase, int seconds = 30) {
        for (int i = 0; i < 2 * seconds && match.OnHost(OV::CurrentPhase) != phase; ++i)
            match.RunSeconds(0.5f);
        ASSERT_EQ(match.OnHost(OV::CurrentPhase), phase);
        // The client hears of the change about 0.1 s later, so it needs this time before a test
        // looks at it.
        match.RunSeconds(0.2f);
    }
    // Returns the bots' numbers from first to last place as this peer sees them, where peer 0 is
    // the host and peer 1 the client. Subtracting the first bot's id turns player ids into numbers
    // from 0, so {2, 0, 1} means that bot 2 is first and bot 1 last.
    std::vector<int> RankedBots(int peer) {
        return match.Session().OnPeer(peer, [] {
            std::vector<int> bots;
            for (const InactivePlayer& one : PlayerManager::RankOrderedPlayers(ModeType::Main))
                bots.push_back(one.PlayerRef.Id() - TestMatch::BotRef(0).Id());
            return bots;
        });
    }
};

TEST_F(Match, GoesOnRoundAfterRoundUntilOneIsLeft) {
    RunUntil(Running);
    Kill({0, 1});
    RunUntil(RoundResult);
    match.OnHost([] { EXPECT_EQ(PlayerManager::Get(TestMatch::BotRef(2))->WinCount, 1); });

    RunUntil(Running);
    // The two who died in the first round run again in the second.
    match.OnHost([] { EXPECT_EQ(AgentManager::AgentsAlive(), 3); });
    // Bot 1 dies 0.1 s before bot 0, and the later death ranks higher, which gives the order 2, 0,
    // 1.
    Kill({1});
    match.RunSeconds(0.1f);
    Kill({0});
    RunUntil(POTG);
    RunUntil(GameResult);
    EXPECT_EQ(RankedBots(0), (std::vector{2, 0, 1}));
    EXPECT_EQ(RankedBots(1), RankedBots(0));
}

// A client that receives nothing from this phase of a round until the next round is running.
class OfflineClient : public Match, public testing::WithParamInterface<GamePhase> {};
// The phase's name becomes part of the test's name, so a failure tells where the client lost its
// connection.
INSTANTIATE_TEST_SUITE_P(Since, OfflineClient, testing::Values(Countdown, Running),
    [](const auto& phase) { return std::string(EnumName(phase.param)); });

TEST_P(OfflineClient, EntersTheNextRoundWithItsCountdown) {
    const auto onClient = match.OnClient(0, [] { return std::make_unique<PhaseRecorder>(); });
    RunUntil(GetParam());
    match.RunSeconds(0.3f);
    ASSERT_EQ(onClient->Phases.back(), GetParam());
    // Only phases entered from here on count, so the list must be emptied before the connection is
    // cut.
    onClient->Phases.clear();
    // From now on all packets are lost, while the host plays the round to its end and starts the
    // next one.
    match.Session().Network().SetQuality({.Loss = 1});
    RunUntil(Running);
    Kill({0, 1});
    RunUntil(RoundResult);
    RunUntil(Running);
    match.Session().Network().SetQuality({});
    match.RunSeconds(5);
    // The host is already in Running when the connection returns, yet the client must pass through
    // Countdown first. A client that was cut off in Running last saw the very phase the host is in
    // again, so comparing the two phases would not reveal the new round.
    EXPECT_EQ(onClient->Phases, (std::vector{Countdown, Running}));
}

TEST_F(Match, IsWonByTheLeaderIfAllDieAtOnce) {
    match.OnHost([] { GameModeManager::Instance().SetModeType(ModeType::FallingSky); });
    RunUntil(Running);
    Kill({0, 1, 2});
    RunUntil(RoundResult);
    RunUntil(Running);
    const std::vector<int> ranking = match.OnHost([] {
        std::vector<int> bots(3);
        // Ranks start at 1 and become positions in the list: ranks 2, 3 and 1 of the bots 0, 1 and
        // 2 give {2, 0, 1}. A rank outside 1 to 3 makes at() throw instead of writing past the
        // list.
        for (int bot = 0; bot < 3; ++bot)
            bots.at(size_t(AgentManager::Get(TestMatch::BotRef(bot))->Rank) - 1) = bot;
        return bots;
    });
    // Kill goes through the bots from 0 upwards, so if bot 0 led, the test could not tell a win by
    // rank from a win by the order of the calls.
    ASSERT_NE(ranking.front(), 0) << "this test needs another leader than the first bot";
    Kill({0, 1, 2});
    RunUntil(GameResult);
    for (const int peer : {0, 1}) EXPECT_EQ(RankedBots(peer), ranking) << peer;
    match.OnHost([&] {
        EXPECT_EQ(GameManager::Instance->Get()->RoundWinningPlayer(), TestMatch::BotRef(ranking.front()));
        // The losers must have the record of the match as well, not just the winner.
        for (int bot = 0; bot < 3; ++bot) {
            const auto* records = GamePlayDataManager::Instance().Get(TestMatch::BotRef(bot));
            EXPECT_TRUE(records && records->contains(MissionType::MatchCount)) << bot;
        }
    });
}

TEST_F(Match, StopsTheWinnerOfTheRound) {
    RunUntil(Running);
    match.RunSeconds(1);
    const auto winner = [] { return AgentManager::Get(TestMatch::BotRef(2)); };
    // At 15 units per second he would cover 10.5 units in the 0.7 s measured below, far more than
    // the 0.1 that the test allows.
    match.OnHost([&] { winner()->NetworkCC().Velocity = {15, 0}; });
    Kill({0, 1});
    match.RunSeconds(0.1f);
    ASSERT_EQ(match.OnHost(OV::CurrentPhase), RoundResult);
    const auto place = [&] { return winner()->Object().Position().x; };
    const float previous = match.OnHost(place);
    match.RunSeconds(0.7f);
    EXPECT_NEAR(match.OnHost(place), previous, 0.1f);
}

TEST_F(Match, GivesEachRunnerADifferentPlaceInTheNextRound) {
    RunUntil(Running);
    // Both dead runners had rank 2 when they died, so start places taken straight from that rank
    // would coincide.
    for (int i = 0; i < 2; ++i) {  // each is second when he dies
        match.OnHost([] { AgentManager::GetAgentFromRank(2)->OnDead(); });
        match.RunSeconds(0.1f);
    }
    RunUntil(Countdown);
    match.OnHost([] {
        // Positions are rounded to whole units, so that runners who stand on practically the same
        // spot normally count as one place.
        std::set<float> places;
        for (const OVHeroController* runner : AgentManager::AllAgents())
            places.insert(std::round(runner->Object().Position().x));
        EXPECT_EQ(places.size(), 3u);
    });
}

TEST_F(Match, EndsEvenIfAllRunnersDieInTheSameTick) {
    RunUntil(Running);
    Kill({0, 1, 2});  // in the same tick
    RunUntil(RoundResult);
    RunUntil(Running);
    // After the first shared death the match went on to another round; this second one has to
    // finish it.
    Kill({0, 1, 2});
    RunUntil(GameResult);
}

TEST_F(Match, KeepsTheRankOfEliminatedPlayersWhoLeave) {
    RunUntil(Running);
    match.OnHost([] {
        // With one life left, a single death eliminates a player, so this match is over after its
        // first round.
        for (Participant* bot : PlayerManager::ActivePlayers()) bot->Life = 1;
    });
    Kill({0});
    // Bot 0 dies a second before bot 1, which makes the expected ranking 2, 1, 0.
    match.RunSeconds(1);
    Kill({1});
    RunUntil(POTG);
    match.OnHost([&] {
        // The player object of bot 0 is gone before the ranking is read, so his last place must be
        // known without it, on the client too.
        PlayerManager::Get(TestMatch::BotRef(0))->Eliminate();
        match.Session().Host().Despawn(match.Session().Host().PlayerObject(TestMatch::BotRef(0)));
    });
    match.RunSeconds(1);
    EXPECT_EQ(RankedBots(0), (std::vector{2, 1, 0}));
    EXPECT_EQ(RankedBots(1), RankedBots(0));
}

TEST_F(Match, IsWonByTheLastPlayerWhenTheOthersLeave) {
    RunUntil(Countdown);
    match.OnHost([&] {
        for (const int bot : {0, 1}) {
            // Runner and player object both disappear, but OnDead is not called here. The win of
            // bot 2 has to follow from the others being gone.
            AgentManager::Get(TestMatch::BotRef(bot))->DespawnObject();
            match.Session().Host().Despawn(match.Session().Host().PlayerObject(TestMatch::BotRef(bot)));
        }
    });
    RunUntil(POTG);
    EXPECT_EQ(match.OnClient(0, [] { return GameManager::Instance->Get()->RoundWinningPlayer(); }),
        TestMatch::BotRef(2));
    RunUntil(GameResult);
}

TEST_F(Match, RemovesDeadRunnersEvenIfAnotherStepFails) {
    RunUntil(Running);
    // Other runners gain from a death for their skills, which fails now.
    match.OnHost([] { TuneTable("Heroes", "key\tvalue\nskill_id\t-1\n"); });
    Kill({0});
    match.RunSeconds(0.2f);
    match.OnHost([] { EXPECT_EQ(AgentManager::AllAgents().size(), 2u); });
}

// The screens and sounds that phases use on the authority throw exceptions.
TEST_F(Match, GoesOnWhenAPhaseFails) {
    struct : ScreenInterface, SoundInterface {
        void Open(std::string_view screen, const Json&) override {
            throw std::runtime_error(Format("no {0}", screen));
        }
        float CountdownFrom() override { throw std::runtime_error("no countdown"); }
        int Play(SoundId, SameClipPlayType) override { throw std::runtime_error("no music"); }
        void StopAll() override { throw std::runtime_error("no silence"); }
    } broken;
    const LogRedirection silence([](auto...) {});
    const auto onHost = match.OnHost([] { return std::make_unique<PhaseRecorder>(); });
    match.OnHost([&] {
        Screens.Plug(broken);
        Sounds.Plug(broken);
    });
    // The limits here reach up to 90 s instead of the usual 30, which leaves room for phases that
    // go on later after a failure.
    RunUntil(Running, 70);
    Kill({0, 1});
    RunUntil(RoundResult);
    RunUntil(Running, 90);
    Kill({0, 1});
    RunUntil(GameResult, 20);
    EXPECT_EQ(onHost->Phases.back(), GameResult) << "expected the host to enter the phase too";
    // The broken interfaces are local to this test, so they must be unplugged before it returns. A
    // timeout in RunUntil does not skip this, because its assertion leaves only RunUntil.
    match.OnHost([] {
        Screens.Unplug();
        Sounds.Unplug();
    });
}

TEST_F(Match, GoesOnWithoutPlayersWhoseHeroIsUnknown) {
    RunUntil(Running);
    match.OnHost([] {
        for (const int bot : {0, 1}) PlayerManager::Get(TestMatch::BotRef(bot))->HeroID = -1;
    });
    Kill({0, 1});
    // Nobody is killed a second time: once the two players without a valid hero are out, bot 2 has
    // to win without further deaths.
    RunUntil(GameResult, 60);
    EXPECT_EQ(RankedBots(0).front(), 2);
}

TEST_F(Match, ForTheCrownIsWonByScoreWithABonusForItsWearer) {
    RunUntil(Running);
    match.OnHost([] {
        GameModeManager::Instance().SetModeType(ModeType::CrownChaser);
        TuneTable("GamePlayConsts", "key\tvalue\ncrownchaser_crown_bonus_score\t10\n");
        Participant& ahead = *PlayerManager::Get(TestMatch::BotRef(1));
        ahead.Score = 5;
        auto& crown = GameObject::Create("Crown").Add<OVCrown>();
        // At first bot 2 wears the crown, and bot 1 keeps his 5 points and still wins. Then bot 1
        // wears it himself and gets the bonus: 5 + 10 = 15.
        for (const auto& [wearer, score] : {std::pair(2, 5), {1, 15}}) {
            OVHeroController& hero = *AgentManager::Get(TestMatch::BotRef(wearer));
            hero.SetCrown(&crown);
            GameModeManager::Instance().EndMatchByRanking();
            EXPECT_EQ(ahead.Score, score);
            EXPECT_EQ(GameManager::Instance->Get()->RoundWinningPlayer(), ahead.GetPlayerRef());
        }
    });
    RunUntil(GameResult);
}

TEST_F(Match, ForTheCrownIsWonByTheFirstOfTheRanking) {
    RunUntil(Running);
    match.OnHost([this] {
        GameModeManager::Instance().SetModeType(ModeType::CrownChaser);
        // Bot 2 has the highest score but leaves, and bots 0 and 1 are tied at 7. The winner must
        // then be the same player who comes first in the ranking, here bot 1, on both peers.
        constexpr float scores[] = {7, 7, 9};
        for (int bot = 0; bot < 3; ++bot) PlayerManager::Get(TestMatch::BotRef(bot))->Score = scores[bot];
        PlayerManager::Get(TestMatch::BotRef(2))->Eliminate();  // the player leaves the match
        match.Session().Host().Despawn(PlayerManager::Get(TestMatch::BotRef(2))->NetObject());
        GameModeManager::Instance().EndMatchByRanking();
    });
    match.RunSeconds(0.5f);
    for (const int peer : {0, 1})
        match.Session().OnPeer(peer, [] {
            EXPECT_EQ(GameManager::Instance->Get()->RoundWinningPlayer(), TestMatch::BotRef(1));
            EXPECT_EQ(PlayerManager::RankOrderedPlayers(ModeType::CrownChaser).front().PlayerRef,
                TestMatch::BotRef(1));
        });
}

TEST_F(Match, ForTheCrownGoesOnWhenItsWearerLeaves) {
    for (const int peer : {0, 1})
        match.Session().OnPeer(peer, [] { GameModeManager::Instance().SetModeType(ModeType::CrownChaser); });
    RunUntil(Running);
    OVCrown& crown = *match.OnHost([&] {
        // The crown appears right where bot 0 stands, so he picks it up by touching it within the
        // next 0.1 s.
        const Vector3 at = AgentManager::Get(TestMatch::BotRef(0))->Object().Position();
        return match.Session().Host().Spawn("templates/level/crown", at)->Object().Get<OVCrown>();
    });
    match.RunSeconds(0.1f);
    ASSERT_EQ(crown.AttachedPlayerRef, TestMatch::BotRef(0));
    match.OnHost([&] {
        AgentManager::Get(TestMatch::BotRef(0))->DespawnObject();
        match.Session().Host().Despawn(match.Session().Host().PlayerObject(TestMatch::BotRef(0)));
    });
    match.RunSeconds(0.2f);
    // The client must notice that the wearer is gone as well, though it was only the host that
    // removed him.
    match.OnClient(0, [] { EXPECT_FALSE(OVCrown::IsWornBy(TestMatch::BotRef(0))); });
    EXPECT_NE(crown.AttachedPlayerRef, TestMatch::BotRef(0));
}

// A runner without health is groggy for a moment instead of dead, and one who dies otherwise soon respawns.
TEST_F(Match, ForTheCrownEliminatesNobody) {
    struct : MetricsInterface {
        // Adds up the reported seconds for holding the crown; times reported under other names are
        // ignored.
        double Worn = 0;
        void AddTime(PlayerRef, std::string_view what, double seconds) override {
            if (what == "holding_crown") Worn += seconds;
        }
    } metrics;
    match.OnHost([&] { Metrics.Plug(metrics); });
    match.OnHost([] { GameModeManager::Instance().SetModeType(ModeType::CrownChaser); });
    match.OnClient(0, [] { GameModeManager::Instance().SetModeType(ModeType::CrownChaser); });
    RunUntil(Running);
    const auto hero = [] { return AgentManager::Get(TestMatch::BotRef(0)); };
    OVCrown& crown = *match.OnHost([&] {
        auto* spawned = match.Session().Host().Spawn("templates/level/crown", hero()->Object().Position());
        return spawned->Object().Get<OVCrown>();
    });
    match.RunSeconds(0.1f);
    ASSERT_EQ(crown.AttachedPlayerRef, TestMatch::BotRef(0));
    match.RunSeconds(0.4f);  // he wears the crown for half a second
    match.OnHost([&] { crown.DropByHit(); });
    EXPECT_NEAR(metrics.Worn, 0.5, 0.1);
    match.RunSeconds(0.2f);
    EXPECT_FALSE(crown.AttachedPlayerRef.Get()) << "expected the crown to fly off his head";
    match.RunSeconds(2);
    match.OnHost([&] {
        // The crown may have landed anywhere by now, so the test reports the contact itself
        // instead of waiting for one.
        crown.OnCollisionWithCharacter(*hero());
        ASSERT_EQ(crown.AttachedPlayerRef, TestMatch::BotRef(0));
        constexpr bool showText = false;
        // The damage is meant to use up his whole health, which must make him groggy and cost him
        // the crown.
        hero()->ApplyDamage({}, 1000, showText);
    });
    match.RunSeconds(0.5f);
    for (const int peer : {0, 1})
        match.Session().OnPeer(peer, [&] {
            ASSERT_TRUE(hero()) << peer;
            EXPECT_EQ(hero()->State, NetState::Groggy) << peer;
            EXPECT_EQ(hero()->GetAnimator()->State().Name, "Groggy") << peer;
        });
    EXPECT_NE(crown.AttachedPlayerRef, TestMatch::BotRef(0));
    // After 4 more seconds he must be active again, with his health back to within 1 of the
    // maximum.
    match.RunSeconds(4);
    match.OnHost([&] {
        EXPECT_EQ(hero()->State, NetState::Active);
        EXPECT_NEAR(hero()->CurrentHp, hero()->Stats().GetValue(StatType::MaxHp), 1);
    });

    // OnDead is the other way to die, without loss of health: after 2 s all three must be alive
    // again.
    Kill({0, 1, 2});
    match.RunSeconds(2);
    match.OnHost([] {
        EXPECT_EQ(AgentManager::AgentsAlive(), 3);
        Metrics.Unplug();
    });

    match.OnHost([&] {
        crown.OnCollisionWithCharacter(*hero());
        GameModeManager::Instance().EndMatch(TestMatch::BotRef(0));
    });
    RunUntil(GameResult);
    match.RunSeconds(0.5f);
    EXPECT_EQ(crown.AttachedPlayerRef, TestMatch::BotRef(0))
        << "expected the winner to keep the crown when all runners are removed";
}

TEST_F(Match, ToAGoalThatNobodyReachesEndsAfterItsTime) {
    match.OnHost([] { GameModeManager::Instance().SetModeType(ModeType::Goal); });
    RunUntil(Running);
    match.RunSeconds(300);  // longer than a round of another mode
    EXPECT_EQ(match.OnHost(OV::CurrentPhase), Running);
    // This makes 585 s in all, and RunUntil allows 30 more. The match must therefore end after
    // more than 300 s and by about 615 s.
    match.RunSeconds(285);
    RunUntil(GameResult);
    match.OnHost([] {
        // Bot 2 is first through his win despite his last rank of 2. Bots 1 and 0 have no win and
        // follow with ranks 1 and 3, which gives "210".
        constexpr int ranks[] = {3, 1, 2};
        for (int bot = 0; bot < 3; ++bot) {
            PlayerManager::Get(TestMatch::BotRef(bot))->LastRank = ranks[bot];
            PlayerManager::Get(TestMatch::BotRef(bot))->WinCount = bot == 2;
        }
        std::string places;
        for (const InactivePlayer& one : PlayerManager::RankOrderedPlayers(ModeType::Goal))
            places += std::to_string(one.PlayerRef.Id() - TestMatch::BotRef(0).Id());
        EXPECT_EQ(places, "210") << "expected the winner first, and the others by their last rank";
    });
}

TEST_F(Match, PlaysTheSoundOfTheGoalOnClients) {
    struct : SoundInterface {
        int Play(SoundId sound, SameClipPlayType) override {
            // Other sounds add 0, so whatever else the client plays does not disturb the count.
            Goals += sound.Name == SoundName::Goal;
            return -1;
        }
        int Goals = 0;
    } recorded;
    match.OnHost([] { GameModeManager::Instance().SetModeType(ModeType::Goal); });
    match.OnClient(0, [&] {
        GameModeManager::Instance().SetModeType(ModeType::Goal);
        Sounds.Plug(recorded);
    });
    RunUntil(Running);
    // The match is ended on the host, but the sound is counted on the client, where it must be
    // played exactly once.
    match.OnHost([] { GameModeManager::Instance().EndMatch(TestMatch::BotRef(2)); });
    match.RunSeconds(1);
    EXPECT_EQ(recorded.Goals, 1);
    match.OnClient(0, [] { Sounds.Unplug(); });
}

TEST_F(Match, ShowsTheWinnerOnAllPeersWhereHeWon) {
    const auto onClient = match.OnClient(0, [] { return std::make_unique<PhaseRecorder>(); });
    RunUntil(Running);
    match.RunSeconds(1);
    match.OnHost([] {
        OVHeroController& winner = *AgentManager::Get(TestMatch::BotRef(2));
        // Without a stop, he would move about 37 units sideways in the 2.5 s between the two
        // positions compared below.
        winner.NetworkCC().Velocity = {15, 5};
        GameModeManager::Instance().EndMatch(winner.GetPlayerRef());
    });
    match.RunSeconds(0.1f);
    const auto place = [] { return AgentManager::Get(TestMatch::BotRef(2))->Object().Position(); };
    const Vector3 previous = match.OnHost(place);
    match.RunSeconds(2.5f);
    EXPECT_LT(Distance(match.OnHost(place), previous), 0.1f);
    EXPECT_EQ(onClient->Phases.back(), POTG) << "expected the winner's camera on the client, too";
    // The negated z of his forward direction is the cosine of his angle to the negative z axis, so
    // more than 0.99 means that he is turned away from it by about 8 degrees at most.
    const auto toTheCamera = [] { return -AgentManager::Get(TestMatch::BotRef(2))->Object().Forward().z; };
    EXPECT_GT(match.OnHost(toTheCamera), 0.99f);
    EXPECT_GT(match.OnClient(0, toTheCamera), 0.99f);
}

TEST_F(Match, AgainstTheClockEndsWithoutPeople) {
    match.OnHost([] { GameModeManager::Instance().SetModeType(ModeType::TimeAttack); });
    // No runner is killed and no winner is named here, so the mode has to reach its end by itself
    // within 30 s.
    RunUntil(GameResult);
}

TEST(GamePhases, ShowTheRunnersAtTheStartLineUntilTheCountdown) {
    TestMatch match({.Bots = 3, .Clients = 1, .PrepareBot = [](Bot& bot) {
                         bot.SkinID = DataManager::GetHero(bot.HeroID)->DefaultSkin;
                     }});
    // Counts the animators below the start line's visual on the client. The result is 0 both if
    // there is no such visual and if it is empty.
    const auto countRunnersAtStartLine = [&] {
        return match.OnClient(0, [] {
            for (const Visual* stage : LoadedScenes().GetAll<Visual>())
                if (stage->Asset() == "StartLine") return stage->Object().GetAll<Animator>().size();
            return size_t(0);
        });
    };
    EXPECT_EQ(countRunnersAtStartLine(), 0u);
    match.EnterPhase(ReadyCamera);
    match.RunSeconds(0.2f);
    EXPECT_EQ(countRunnersAtStartLine(), 3u);
    match.RunSeconds(2);
    EXPECT_EQ(match.OnClient(0, OV::CurrentPhase), Countdown);
    EXPECT_EQ(countRunnersAtStartLine(), 0u);
}

}  // namespace
}  // namespace Orvanta
