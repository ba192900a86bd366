/*
 * Plays ninety days as one player against the backend and checks on which days runners, skins and
 * new shop offers arrive. PlayFor repeats the same day: races, stages, rewards and shopping, then
 * a diary entry from the counts in kim.State. Race results are paid straight into that state,
 * while boxes, stages, rewards and purchases go through backend calls. The test moves kim.Now
 * forward itself, so no real time passes.
 */
#include <array>
#include <iostream>
#include <map>
#include <set>

#include "TestAccount.h"
#include "calls/Lootbox.h"
#include "calls/Map.h"
#include "calls/Reward.h"
#include "calls/Shop.h"
#include "core/Random.h"
#include "core/Text.h"
#include "data/maps/SoloMapData.h"
#include "data/rewards/ContentDetailData.h"
#include "data/rewards/RewardData.h"
#include "data/shop/ProductData.h"
#include "matches/MatchPayout.h"
#include "rules/Collection.h"
#include "rules/Missions.h"
#include "rules/Progress.h"

namespace Orvanta::Backend {
namespace {

// Six races and two stages a day, and never a penny: an average player who takes what he is given and saves his gold for runners.
class Regular : public AccountTest {
protected:
    struct Diary {
        // Entry i is the day on which the count was first seen to reach i + 1, so Runners[1] is
        // the day of the second runner.
        std::vector<int> Runners;  // the day on which he had each of them
        std::vector<int> Skins;
        std::map<int, std::set<std::string>> NewOffers;  // by day: what he hadn't seen in the shop before
        std::string Text;
    };

    Diary PlayFor(int lastDay) {
        Diary diary;
        std::set<std::string> seen;
        // The races add ten minutes each, so one round moves the clock by 25 hours in all; the
        // diary goes by the loop's day number.
        for (int day = 1; day <= lastDay; ++day, kim.Now += days(1)) {
            kim.Ask(Calls::Shop::GetCatalog);  // a new day begins
            for (int race = 0; race < 6; ++race) Race();
            RunStages();
            TakeRewards();
            // Looks at the offers before shopping, since a purchase can use up an offer's limit
            // and hide it. A day gets an entry in NewOffers only if at least one product was never
            // seen before.
            for (const Commons::Product& offer : OnSale())
                if (seen.insert(offer.product_id()).second) diary.NewOffers[day].insert(offer.product_id());
            GoShopping();
            // Writes a line if the count has grown, then fills the new places with today. If two
            // runners are known and day 9 ends with four, entries 2 and 3 both become 9; an
            // unchanged count changes nothing.
            const auto note = [&](const char* what, int count, std::vector<int>& when) {
                if (int(when.size()) < count)
                    diary.Text += Format("day {0}: {1} {2}, {3} gold and {4} gems left\n", day, what, count,
                        kim.Purse().gold(), kim.Purse().gem());
                when.resize(size_t(count), day);
            };
            note("runner", CountRunners(), diary.Runners);
            note("skin", CountSkins(), diary.Skins);
        }
        return diary;
    }

private:
    void Race() {
        constexpr std::array places{2, 1, 3, 4, 2, 1, 3, 2, 1, 4};  // he wins three of ten
        // The index is taken before _races goes up, so the first race uses places[0], while the
        // match number stored below is already 1. The list starts over after ten races, across
        // days.
        const int place = places[size_t(_races++) % places.size()];
        PayForPlace(kim.State, place, kim.State.selectedheroid());
        CountRun(kim.State, Played(place == 1), MatchType::Matchmake, true);
        // Each race needs its own match number, which the running counter gives. The row is marked
        // as paid because the payout has been made above.
        store.Run("INSERT INTO place (match, owner, uid, paid) VALUES (?, 'kim', 'kim:laptop', 1)", _races);
        if (kim.Purse().boxticket() > 0) kim.Ask(Calls::Lootbox::ClaimMatchLootbox);
        TakeRewards();
        kim.Now += 10min;
    }

    static Commons::GamePlayData Played(bool isWon) {
        using Commons::Mission;
        Commons::GamePlayData played;
        // Keys and values are parallel lists, so each call must append exactly one of both to keep
        // a mission beside its record.
        const auto add = [&played](Mission::Type type, Mission::Measure::Type measure, int value) {
            played.add_keys(type);
            Commons::MissionRecord& record = *played.add_values()->add_records();
            record.set_measuretype(measure);
            record.set_measurevalue(value);
        };
        add(Mission::MatchCount, Mission::Measure::Count, 1);
        // The flag counts as 1 or 0, so a lost race still reports this mission, with nothing
        // gained.
        add(Mission::GameWin, Mission::Measure::Count, isWon);
        add(Mission::RoundWin, Mission::Measure::Count, isWon ? 2 : 1);
        add(Mission::TotalMoveDistance, Mission::Measure::Distance, 1000);
        add(Mission::TotalItemUse, Mission::Measure::Count, 4);
        add(Mission::TotalSkillUse, Mission::Measure::Count, 4);
        add(Mission::AcquireItemBox, Mission::Measure::Count, 5);
        add(Mission::ItemAttack, Mission::Measure::Count, 2);
        add(Mission::TotalDamageDealt, Mission::Measure::Damage, 80);
        return played;
    }

    void RunStages() {
        const auto& stages = *DataManager::Stages;
        // _stages lives on between days, so each stage is run once, in the table's order. Five
        // stages would take three days, as 2, 2 and 1, and after that the loop does nothing.
        for (int i = 0; i < 2 && _stages < int(stages.Size()); ++i, ++_stages) {
            Frontend::PostSingleModeRecordRequest run;
            run.set_docid(std::next(stages.begin(), _stages)->first);
            run.set_matchtype("Stage");
            run.set_score(60);
            run.set_supercoin(2);
            kim.Ask(Calls::Map::PostSingleModeRecord, run);
        }
    }

    void TakeRewards() {
        // Must come before the list is read, so that rewards opened now are claimed in the same
        // call. If none can be claimed, no call is made.
        OpenRewards(kim.State);
        Frontend::ClaimRewardsRequest claim;
        claim.set_userid("kim");
        for (const auto& [taskId, count] : kim.State.claimabletasks())
            if (count > 0) claim.add_taskids(taskId);
        if (claim.taskids_size() > 0) kim.Ask(Calls::Reward::ClaimRewards, claim);
    }

    std::vector<Commons::Product> OnSale() {
        std::vector<Commons::Product> offers;
        const auto catalogue = kim.Ask(Calls::Shop::GetCatalog);
        // The layout is the outer loop, so offers come out in shop order and products without a
        // place there are left out. Both ends of the sale period count as on sale, and only a
        // limit of exactly 0 hides an offer.
        for (const ShopLayoutData& place : *DataManager::ShopLayoutData)
            for (const Commons::Product& offer : catalogue.products())
                if (offer.product_id() == place.ProductId && MomentOf(offer.start_time()) <= kim.Now &&
                    kim.Now <= MomentOf(offer.end_time()) && offer.buy_limit_count() != 0)
                    offers.push_back(offer);
        return offers;
    }

    // The next runner comes before everything else, and gems are for skins.
    void GoShopping() {
        // Walks through a list made before the first purchase, so buying doesn't disturb the loop
        // and each listed offer is tried once.
        for (const Commons::Product& offer : OnSale()) {
            // Judges a product by its first reward alone, even if it holds several.
            const ContentType bought =
                DataManager::ContentData[DataManager::RewardData[offer.reward_ids(0)].ContentId].ContentType;
            const bool isWanted = offer.price() <= 0 || bought == ContentType::RunnerCard ||
                                  (bought == ContentType::RunnerSkin && offer.currency_type() == "Gem");
            Frontend::PurchaseRequest request;
            request.set_productid(offer.product_id());
            // The result is dropped because a wanted offer may cost more than he has. What matters
            // is checked next: whatever the answer, neither balance may fall below zero.
            if (isWanted) kim.IsRefused(Calls::Shop::Purchase, request);
            EXPECT_GE(kim.Purse().gold(), 0);
            EXPECT_GE(kim.Purse().gem(), 0);
        }
    }

    // The state can also list runners at level 0; those don't count as his.
    int CountRunners() const {
        return int(
            std::ranges::count_if(kim.State.heroes(), [](const auto& hero) { return hero.level() > 0; }));
    }
    // Without those that runners come with.
    int CountSkins() const {
        // Takes one skin off per entry, so entries with 3 and 1 skins give 2. This relies on each
        // entry owning at least one.
        int skins = 0;
        for (const Commons::HeroEntry& hero : kim.State.heroes()) skins += hero.ownedskinids_size() - 1;
        return skins;
    }

    int _races = 0, _stages = 0;
};

TEST_F(Regular, HasARunnerOnTheSecondDayAndAllOfThemAfterTwoMonths) {
    // Runs past day 75, the latest day allowed below, so a late last runner still gets a date in
    // the diary.
    const Diary diary = PlayFor(90);
    std::cout << diary.Text;
    // Has to stop the test on failure, since the lines below index up to 7.
    ASSERT_EQ(diary.Runners.size(), 8u);
    EXPECT_EQ(diary.Runners[1], 2);
    EXPECT_GE(diary.Runners[3], 8);
    EXPECT_LE(diary.Runners[3], 14);
    EXPECT_GE(diary.Runners[7], 45);
    EXPECT_LE(diary.Runners[7], 75);
    ASSERT_FALSE(diary.Skins.empty());
    EXPECT_LE(diary.Skins[0], 7);
    for (int day = 1; day <= 14; ++day) EXPECT_TRUE(diary.NewOffers.contains(day)) << "day " << day;
}

}  // namespace
}  // namespace Orvanta::Backend
