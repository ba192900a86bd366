#include <set>

#include "TestAccount.h"
#include "calls/Challenge.h"
#include "calls/Map.h"
#include "calls/Puzzle.h"
#include "calls/Rankings.h"
#include "data/constants/SupplyConsts.h"
#include "data/maps/SoloMapData.h"

namespace Orvanta::Backend {
namespace {

// Endless runs on hard maps.
class EndlessRuns : public AccountTest {
protected:
    const Commons::ChallengeData& Run() const { return kim.State.challengeharddata(); }
    static std::string MapOf(const TestAccount& player) {
        const auto& records = player.State.challengeharddata().records();
        return records.empty() ? "" : records.rbegin()->map().docid();
    }
    static void Begin(TestAccount& player) {
        Frontend::ResetChallengeRequest request;
        request.set_matchtype("ChallengeHard");
        player.Ask(Calls::Challenge::ResetChallenge, request);
    }
    bool CanSkip() {
        Frontend::SkipChallengeRequest request;
        request.set_matchtype("ChallengeHard");
        return !kim.IsRefused(Calls::Challenge::SkipChallenge, request);
    }
    static void Post(TestAccount& player, const std::string& docId, float score) {
        Frontend::PostSingleModeRecordRequest run;
        run.set_docid(docId);
        run.set_matchtype("ChallengeHard");
        run.set_score(score);
        player.Ask(Calls::Map::PostSingleModeRecord, run);
    }
    static int RankOf(TestAccount& player) {  // 0 if the player has no rank
        Frontend::GetRankingsRequest request;
        request.set_matchtype("ChallengeHard");
        try {
            return player.Ask(Calls::Rankings::GetRankings, request).rank();
        } catch (const Refusal& refusal) {
            EXPECT_EQ(refusal.Code, grpc::StatusCode::NOT_FOUND);
            return 0;
        }
    }
};

TEST_F(EndlessRuns, EachClearedMapGivesAPointALifeAndTheNextMap) {
    EXPECT_FALSE(CanSkip());  // no run has begun
    Begin(kim);
    const int lives = kim.State.challengehardlifecount(), skips = kim.State.challengehardskipcount();
    EXPECT_EQ(lives, DataManager::SupplyConsts->ChallengeLives);
    ASSERT_EQ(Run().records_size(), 1);
    EXPECT_EQ(Run().records(0).map().difficulty(), "Hard");
    EXPECT_GT(Run().records(0).map().timelimit(), 0);

    const std::string first = MapOf(kim);
    Post(kim, first, -1);
    Post(kim, first, 0);  // the run ended before the goal
    EXPECT_EQ(MapOf(kim), first);
    Post(kim, first, 30);
    Post(kim, first, 30);  // another window of the game repeats the report
    EXPECT_EQ(Run().score(), 1);
    EXPECT_EQ(Run().records_size(), 2);
    EXPECT_EQ(kim.State.challengehardlifecount(), lives + 1);
    EXPECT_EQ(kim.State.challengehardhighestscore(), 1);
    EXPECT_EQ(kim.State.challengehardattemptcount(), 1);
    EXPECT_NE(MapOf(kim), first);

    for (int left = skips - 1; left >= 0; --left) {
        const std::string before = MapOf(kim);
        EXPECT_TRUE(CanSkip());
        EXPECT_NE(MapOf(kim), before);
        EXPECT_EQ(kim.State.challengehardskipcount(), left);
    }
    EXPECT_FALSE(CanSkip());
    EXPECT_EQ(Run().skippedmapcount(), skips);
    EXPECT_TRUE(Run().records(1).skipped() && !Run().records(0).skipped());
    EXPECT_EQ(Run().score(), 1);

    Begin(kim);
    EXPECT_EQ(Run().records_size(), 1);
    EXPECT_EQ(Run().score(), 0);
    EXPECT_EQ(kim.State.challengehardskipcount(), skips);
    EXPECT_EQ(kim.State.challengehardhighestscore(), 1);
    EXPECT_EQ(kim.State.challengeeasydata().records_size(), 0);
}

TEST_F(EndlessRuns, UseAllMapsBeforeOneIsRepeated) {
    size_t maps = 0;
    for (const auto& [id, map] : DataManager::ChallengeMaps) maps += map.Difficulty == StageDifficulty::Hard;
    Begin(kim);
    for (int round = 0; round < 3; ++round) {
        std::set<std::string> seen;
        for (size_t i = 0; i < maps; ++i) {
            const std::string map = MapOf(kim);
            seen.insert(map);
            Post(kim, map, 20);
            EXPECT_NE(MapOf(kim), map);
        }
        EXPECT_EQ(seen.size(), maps);
    }
}

TEST_F(EndlessRuns, AreRankedByThePlayersBestRun) {
    TestAccount lee(store, "lee");
    EXPECT_EQ(RankOf(kim), 0);
    for (TestAccount* player : {&kim, &lee}) {
        Begin(*player);
        Post(*player, MapOf(*player), 20);
    }
    EXPECT_EQ(RankOf(kim), 1);
    Post(lee, MapOf(lee), 20);
    Begin(lee);
    EXPECT_EQ(RankOf(kim), 2);
    EXPECT_EQ(RankOf(lee), 1);
}

TEST_F(EndlessRuns, RestartingAMapCostsALifeUnlessTheGameCrashed) {
    const auto livesForFirstSpawn = [this] {
        const int lives = kim.State.challengehardlifecount();
        Frontend::PuzzleRespawnRequest request;
        request.set_matchtype("ChallengeHard");
        request.set_firstspawn(true);
        return kim.IsRefused(Calls::Puzzle::PuzzleRespawn, request)
                   ? -1
                   : lives - kim.State.challengehardlifecount();
    };
    Begin(kim);
    Post(kim, MapOf(kim), -1);
    EXPECT_EQ(livesForFirstSpawn(), 0);
    Post(kim, MapOf(kim), -1);
    EXPECT_EQ(livesForFirstSpawn(), 0) << "a restart after a crash must be free";
    Post(kim, MapOf(kim), 0);  // Kim has given up
    EXPECT_EQ(livesForFirstSpawn(), 1);
    EXPECT_EQ(livesForFirstSpawn(), 0) << "a life must be charged only once for a restart";
    Post(kim, MapOf(kim), 0);
    kim.State.set_challengehardlifecount(0);
    EXPECT_EQ(livesForFirstSpawn(), -1);
    EXPECT_TRUE(CanSkip());
    EXPECT_EQ(livesForFirstSpawn(), 0) << "the first start of another map must be free";
}

TEST_F(EndlessRuns, RespawningCostsALifeInModesWithLives) {
    const struct {
        const char* Match;
        bool IsFirst;
        int Lives, Left;
        bool IsRefused;
    } cases[] = {{"ChallengeHard", false, 2, 1, false}, {"ChallengeHard", false, 0, 0, true},
        {"ChallengeHard", true, 0, 0, false}, {"Stage", false, 0, 0, false},
        {"TimeAttack", false, 0, 0, false}, {"Nonsense", false, 2, 2, true}};
    for (const auto& c : cases) {
        SCOPED_TRACE(Format("{0} with {1}", c.Match, c.Lives));
        kim.State.set_challengehardlifecount(c.Lives);
        Frontend::PuzzleRespawnRequest request;
        request.set_matchtype(c.Match);
        request.set_firstspawn(c.IsFirst);
        EXPECT_EQ(kim.IsRefused(Calls::Puzzle::PuzzleRespawn, request), c.IsRefused);
        EXPECT_EQ(kim.State.challengehardlifecount(), c.Left);
    }
}

}  // namespace
}  // namespace Orvanta::Backend
