/*
 * Plays endless runs against the backend's rules and checks points, lives, skips, ranks and the
 * choice of maps. A run begins with ResetChallenge and keeps a list of records, the last of which
 * is the current map. Reporting a finish or skipping adds the next record, while reports of a
 * start or of giving up leave the map as it is. These reports also decide what the next respawn
 * costs.
 */
#include <set>

#include "RunScores.h"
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
    // Returns the id of the current map; empty if no run has begun.
    static std::string MapOf(const TestAccount& player) {
        const auto& records = player.State.challengeharddata().records();
        return records.empty() ? "" : records.rbegin()->map().docid();
    }
    static void BeginRun(TestAccount& player) {
        Frontend::ResetChallengeRequest request;
        request.set_matchtype("ChallengeHard");
        player.Call(Calls::Challenge::ResetChallenge, request);
    }
    // Returns false if the backend rejects skipping the current map.
    bool TrySkip() {
        Frontend::SkipChallengeRequest request;
        request.set_matchtype("ChallengeHard");
        return kim.TryCall(Calls::Challenge::SkipChallenge, request);
    }
    // Takes the map's id instead of looking it up, so that a test can also report a map that is no
    // longer the current one.
    static void PostRun(TestAccount& player, const std::string& docId, float score) {
        Frontend::PostSingleModeRecordRequest run;
        run.set_docid(docId);
        run.set_matchtype("ChallengeHard");
        run.set_score(score);
        player.Call(Calls::Map::PostSingleModeRecord, run);
    }
    // Having no rank is reported as a refusal with NOT_FOUND and turned into 0 here. Any other
    // refusal is a failure of the test.
    static int RankOf(TestAccount& player) {  // 0 if the player has no rank
        Frontend::GetRankingsRequest request;
        request.set_matchtype("ChallengeHard");
        try {
            return player.Call(Calls::Rankings::GetRankings, request).rank();
        } catch (const Refusal& refusal) {
            EXPECT_EQ(refusal.Code, grpc::StatusCode::NOT_FOUND);
            return 0;
        }
    }
};

TEST_F(EndlessRuns, EachClearedMapGivesAPointALifeAndTheNextMap) {
    EXPECT_FALSE(TrySkip()) << "a map must not be skipped before a run has begun";
    BeginRun(kim);
    // Read after the run has begun, because beginning it fills up the lives and skips.
    const int lives = kim.State.challengehardlifecount(), skips = kim.State.challengehardskipcount();
    EXPECT_EQ(lives, DataManager::SupplyConsts->ChallengeLives);
    ASSERT_EQ(Run().records_size(), 1);
    EXPECT_EQ(Run().records(0).map().difficulty(), "Hard");
    EXPECT_GT(Run().records(0).map().timelimit(), 0);

    const std::string first = MapOf(kim);
    // Neither a start nor giving up clears the map, so the run stays where it is.
    PostRun(kim, first, ScoreAtStart);
    PostRun(kim, first, ScoreWithoutGoal);
    EXPECT_EQ(MapOf(kim), first);
    PostRun(kim, first, 30);
    PostRun(kim, first, 30);  // another window of the game repeats the report
    // The second report names a map that the run has already left and must not count: one point,
    // and two records, the cleared map and the current one.
    EXPECT_EQ(Run().score(), 1);
    EXPECT_EQ(Run().records_size(), 2);
    EXPECT_EQ(kim.State.challengehardlifecount(), lives + 1);
    EXPECT_EQ(kim.State.challengehardhighestscore(), 1);
    EXPECT_EQ(kim.State.challengehardattemptcount(), 1);
    EXPECT_NE(MapOf(kim), first);

    // Uses up all skips. Each of them must lead to another map and lower the number by one until
    // it is 0.
    for (int left = skips - 1; left >= 0; --left) {
        const std::string skippedMap = MapOf(kim);
        EXPECT_TRUE(TrySkip());
        EXPECT_NE(MapOf(kim), skippedMap);
        EXPECT_EQ(kim.State.challengehardskipcount(), left);
    }
    EXPECT_FALSE(TrySkip());
    EXPECT_EQ(Run().skippedmapcount(), skips);
    // Record 0 is the map that was cleared and record 1 the first that was skipped.
    EXPECT_TRUE(Run().records(1).skipped() && !Run().records(0).skipped());
    EXPECT_EQ(Run().score(), 1);

    // A new run resets the points, records and skips but keeps the highest score.
    BeginRun(kim);
    EXPECT_EQ(Run().records_size(), 1);
    EXPECT_EQ(Run().score(), 0);
    EXPECT_EQ(kim.State.challengehardskipcount(), skips);
    EXPECT_EQ(kim.State.challengehardhighestscore(), 1);
    EXPECT_EQ(kim.State.challengeeasydata().records_size(), 0);
}

// Clears all hard maps three times over in a single run. If a map came twice within a round, the
// set would end up smaller than the number of maps.
TEST_F(EndlessRuns, UseAllMapsBeforeOneIsRepeated) {
    size_t mapCount = 0;
    for (const auto& [id, map] : DataManager::ChallengeMaps)
        mapCount += map.Difficulty == StageDifficulty::Hard;
    BeginRun(kim);
    for (int round = 0; round < 3; ++round) {
        std::set<std::string> seen;
        for (size_t i = 0; i < mapCount; ++i) {
            const std::string map = MapOf(kim);
            seen.insert(map);
            PostRun(kim, map, 20);
            // Also holds from the last map of a round to the first of the next, so a new round
            // must not begin with the map just played.
            EXPECT_NE(MapOf(kim), map);
        }
        EXPECT_EQ(seen.size(), mapCount);
    }
}

TEST_F(EndlessRuns, AreRankedByThePlayersBestRun) {
    // Shares the store with Kim, so that both appear in the same ranking.
    TestAccount lee(store, "lee");
    EXPECT_EQ(RankOf(kim), 0);
    for (TestAccount* player : {&kim, &lee}) {
        BeginRun(*player);
        PostRun(*player, MapOf(*player), 20);
    }
    EXPECT_EQ(RankOf(kim), 1);
    PostRun(lee, MapOf(lee), 20);
    // Lee's current run is back at 0 points, but the best run with 2 points still puts Lee ahead
    // of Kim, who has 1.
    BeginRun(lee);
    EXPECT_EQ(RankOf(kim), 2);
    EXPECT_EQ(RankOf(lee), 1);
}

// The first spawn on a map is free unless the last report said that the player gave up. A start
// that no such report follows is taken for a crash.
TEST_F(EndlessRuns, RestartingAMapCostsALifeUnlessTheGameCrashed) {
    constexpr int rejected = -1;
    // Returns how many lives the spawn has cost, or -1 if it was refused, which no accepted spawn
    // can give here.
    const auto livesForFirstSpawn = [this] {
        const int lives = kim.State.challengehardlifecount();
        Frontend::PuzzleRespawnRequest request;
        request.set_matchtype("ChallengeHard");
        request.set_firstspawn(true);
        return kim.TryCall(Calls::Puzzle::PuzzleRespawn, request) ? lives - kim.State.challengehardlifecount()
                                                                  : rejected;
    };
    BeginRun(kim);
    PostRun(kim, MapOf(kim), ScoreAtStart);
    EXPECT_EQ(livesForFirstSpawn(), 0);
    PostRun(kim, MapOf(kim), ScoreAtStart);
    EXPECT_EQ(livesForFirstSpawn(), 0) << "a restart after a crash must be free";
    PostRun(kim, MapOf(kim), ScoreWithoutGoal);  // Kim has given up
    EXPECT_EQ(livesForFirstSpawn(), 1);
    // The spawn before has settled the restart, so the same report must not be charged again.
    EXPECT_EQ(livesForFirstSpawn(), 0) << "a life must be charged only once for a restart";
    PostRun(kim, MapOf(kim), ScoreWithoutGoal);
    // Without lives, the restart that is now due can't be paid and is refused.
    kim.State.set_challengehardlifecount(0);
    EXPECT_EQ(livesForFirstSpawn(), rejected);
    // Skipping leaves the abandoned map behind, and its open charge with it, so even a player
    // without lives can go on.
    EXPECT_TRUE(TrySkip());
    EXPECT_EQ(livesForFirstSpawn(), 0) << "the first start of another map must be free";
}

TEST_F(EndlessRuns, RespawningCostsALifeInModesWithLives) {
    // Lives are set by hand before each case, without a run having begun. With 0 lives a respawn
    // is refused in the endless mode, but a first spawn there is accepted, as are respawns in
    // modes that don't use lives. An unknown mode is refused and costs nothing.
    const struct {
        const char* Match;
        bool IsFirstSpawn;
        int Lives, LivesLeft;
        bool IsAccepted;
    } cases[] = {{"ChallengeHard", false, 2, 1, true}, {"ChallengeHard", false, 0, 0, false},
        {"ChallengeHard", true, 0, 0, true}, {"Stage", false, 0, 0, true}, {"TimeAttack", false, 0, 0, true},
        {"Nonsense", false, 2, 2, false}};
    for (const auto& c : cases) {
        SCOPED_TRACE(Format("{0} with {1} lives", c.Match, c.Lives));
        kim.State.set_challengehardlifecount(c.Lives);
        Frontend::PuzzleRespawnRequest request;
        request.set_matchtype(c.Match);
        request.set_firstspawn(c.IsFirstSpawn);
        EXPECT_EQ(kim.TryCall(Calls::Puzzle::PuzzleRespawn, request), c.IsAccepted);
        EXPECT_EQ(kim.State.challengehardlifecount(), c.LivesLeft);
    }
}

}  // namespace
}  // namespace Orvanta::Backend
