/*
 * Plays a player's room through backend calls: placing runners, upgrading the room, and accepting
 * and ending sponsorships. The runners in the room determine its performance, and the performance
 * determines how fast the sponsor's points grow. The tests move kim.Now by hand and read the
 * result from kim.State, so progress depends only on the calls and the times they set.
 */
#include "TestAccount.h"
#include "calls/Hero.h"
#include "calls/Room.h"
#include "calls/Sync.h"
#include "data/room/RoomData.h"
#include "data/room/RoomPerformance.h"
#include "data/room/SponsorshipData.h"
#include "rules/Collection.h"

namespace Orvanta::Backend {
namespace {

// Kim has Dozavi from the start, and gets Dudad and Doze from cards.
class PlayerRoom : public AccountTest {
protected:
    PlayerRoom() {
        GiveRunnerCards(kim.State, 5, 1000);
        GiveRunnerCards(kim.State, 6, 1000);
    }
    // Return false if the backend rejects the call.
    bool TryPlace(const std::vector<int>& heroIds) {
        // The list replaces the whole placement, and an id of 0 leaves a place empty.
        Frontend::PlaceRoomRunnersRequest request;
        request.mutable_heroids()->Assign(heroIds.begin(), heroIds.end());
        return kim.TryCall(Calls::Room::PlaceRoomRunners, request);
    }
    bool TryAccept(int sponsorshipId) {
        Frontend::AcceptSponsorshipRequest request;
        request.set_sponsorshipid(sponsorshipId);
        return kim.TryCall(Calls::Room::AcceptSponsorship, request);
    }
    const Commons::Room& Room() const { return kim.State.room(); }
};

TEST_F(PlayerRoom, AcceptsEachOfThePlayersRunnersOnce) {
    // The cases build on each other: a rejected placement must leave the room as it was, so the
    // performance stays at the 20 of the last accepted pair. Each runner adds 10 here.
    const struct {
        std::vector<int> Runners;
        bool IsAccepted;
        float Performance;
    } cases[] = {
        {{1, 5}, true, 20 * 1.15f},  // this pair has a bonus of 15%
        {{1, 6}, true, 20},
        {{6, 6}, false, 20},
        {{2, 0}, false, 20},     // Kim doesn't have Zivor
        {{1, 5, 6}, false, 20},  // the room has two places
        {{0, 5}, true, 10},
        {{}, true, 0},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(TryPlace(c.Runners), c.IsAccepted);
        EXPECT_FLOAT_EQ(Room().performance(), c.Performance);
    }
}

TEST_F(PlayerRoom, CanBeUpgradedForGoldUpToTheHighestLevel) {
    const int highestLevel = int(DataManager::RoomUpgradeData->Size());
    EXPECT_FALSE(kim.TryCall(Calls::Room::UpgradeRoom)) << "an upgrade without gold must be rejected";
    // Gold beyond the cost, which shows that exactly the cost is taken.
    constexpr int rest = 7;
    // A new room has level 1, and the row of a level holds the cost of reaching it.
    for (int level = 2; level <= highestLevel; ++level) {
        kim.UserData().set_gold(DataManager::RoomUpgradeData[level].UpgradeCost + rest);
        kim.Call(Calls::Room::UpgradeRoom);
        EXPECT_EQ(Room().level(), level);
        EXPECT_EQ(kim.UserData().gold(), rest);
    }
    // With this much gold, only the level can be the reason for the rejection.
    kim.UserData().set_gold(1'000'000);
    EXPECT_FALSE(kim.TryCall(Calls::Room::UpgradeRoom));
    EXPECT_TRUE(TryPlace({1, 5, 6}));
    kim.State.mutable_room()->set_level(highestLevel + 1);  // an older version had a higher level
    EXPECT_TRUE(TryPlace({1, 5, 6}));
}

// The sponsor's mission takes 7200 points, which two runners earn in an hour.
TEST_F(PlayerRoom, IsPaidByItsSponsorWhenItHasReachedTheTarget) {
    ASSERT_TRUE(TryPlace({1, 6}));
    EXPECT_FALSE(TryAccept(99));
    ASSERT_TRUE(TryAccept(1));
    EXPECT_FALSE(TryAccept(2)) << "a second sponsor at the same time must be rejected";
    kim.Now += 30min;
    ASSERT_TRUE(TryPlace({1}));  // keeps the progress, which grows half as fast from now on
    // Two runners earn 2 points a second and one runner earns 1. The first 30 minutes gave 3600
    // points and these 59 give 3540, so 7140 of the 7200 are reached. The next minute brings the
    // missing 60.
    kim.Now += 59min;
    EXPECT_FALSE(kim.TryCall(Calls::Room::EndSponsorship));
    kim.Now += 1min;
    const int gold = kim.UserData().gold();
    const Frontend::EndSponsorshipResponse paid = kim.Call(Calls::Room::EndSponsorship);
    EXPECT_EQ(kim.UserData().gold() - gold, 50) << "expected the reward of the first of two tiers";
    EXPECT_EQ(paid.rewardclaims_size(), 1);
    EXPECT_FALSE(kim.TryCall(Calls::Room::EndSponsorship)) << "a sponsor must pay only once";
    EXPECT_TRUE(TryAccept(2));
}

TEST_F(PlayerRoom, EarnsMoreOnlyAfterARunnersUpgrade) {
    ASSERT_TRUE(TryPlace({1, 6}));
    ASSERT_TRUE(TryAccept(1));
    kim.Now += 30min;
    const float previousPerformance = Room().performance();
    kim.UserData().set_supercoin(1'000'000);
    Frontend::UpgradeHeroRequest upgrade;
    upgrade.set_heroid("6");
    kim.Call(Calls::Hero::UpgradeHero, upgrade);
    EXPECT_GT(Room().performance(), previousPerformance);
    // 30 minutes at 2 points a second. The upgrade must add up the progress before it changes the
    // performance.
    EXPECT_FLOAT_EQ(float(Room().sponsorshipprogress()), 3600)
        << "progress before the upgrade must count at the old rate";
}

TEST_F(PlayerRoom, EarnsAgainAfterTheClockWasSetBack) {
    ASSERT_TRUE(TryPlace({1, 6}));
    ASSERT_TRUE(TryAccept(1));
    kim.Now -= days(400);
    // This call lets the backend notice the earlier clock. If the progress still counted from a
    // time 400 days ahead, the following hour would earn nothing, though it is just enough for the
    // 7200 points.
    kim.Call(Calls::Sync::Sync);
    kim.Now += 1h;
    kim.Call(Calls::Room::EndSponsorship);
    EXPECT_EQ(Room().sponsorshipid(), 0);
}

}  // namespace
}  // namespace Orvanta::Backend
