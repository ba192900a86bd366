/*
 * Plays simulated accounts through the backend's calls and rules to check the balance of rewards
 * and prices. One test lets seven players live 80 days each and compares the median day of each
 * milestone with a range. The other buys products without a purchase limit 300 times each and
 * converts gems to gold at the rate of a gold pack. AveragePlayer drives one account with its own
 * clock: it races, claims, buys and upgrades, then notes the day in vectors whose element n - 1
 * belongs to the n-th thing.
 */
#include <array>
#include <iostream>
#include <map>
#include <set>

#include "TestAccount.h"
#include "calls/Deck.h"
#include "calls/Hero.h"
#include "calls/Lootbox.h"
#include "calls/Map.h"
#include "calls/Reward.h"
#include "calls/Shop.h"
#include "core/Random.h"
#include "core/Text.h"
#include "data/items/ItemData.h"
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

// Simulates an average player who never spends real money: six races and two stages a day. The player claims
// all rewards, buys the next runner as soon as possible, and buys skins for gems.
class AveragePlayer {
public:
    AveragePlayer(Database& store, const std::string& id) : _store(store), _player(store, id) {}

    // For each runner, skin and so on: the day on which the player got it.
    std::vector<int> Runners, Skins, BestItems, PassSteps;
    std::vector<int> Levels;                         // levels of the runner who races
    std::map<int, std::set<std::string>> NewOffers;  // by day: the products that were never on sale before

    void PlayFor(int lastDay) {
        // Covers all days so far, so a product that returns to the shop after a break doesn't
        // count as new.
        std::set<std::string> seen;
        // Added to the last midnight, this leads to 9:00 on the next day. Rounding down first
        // keeps the ten minutes that each race takes from shifting the following mornings.
        constexpr auto nextMorning = 24h + 9h;
        for (int day = 1; day <= lastDay;
             ++day, _player.Now = std::chrono::floor<days>(_player.Now) + nextMorning) {
            for (int race = 0; race < 6; ++race) Race();
            // Only Race claims rewards, so whatever the stages leave to be claimed waits until the
            // first race of the next day.
            RunStages();
            // Must come before the purchases: an offer whose limit is used up is no longer listed
            // as available.
            for (const Commons::Product& offer : AvailableOffers())
                if (seen.insert(offer.product_id()).second) NewOffers[day].insert(offer.product_id());
            BuyOffers();
            UpgradeItems();
            UpgradeRunner();
            // Only added elements get the current day. If two runners are known and four are owned
            // on day 9, the vector gains two entries of 9, and the first two keep their days.
            Runners.resize(CountRunners(), day);
            // The maximum keeps a count that has fallen from cutting recorded days off the end.
            // The same holds for the steps of the pass.
            Skins.resize(std::max(CountSkins(), Skins.size()), day);
            BestItems.resize(CountBestItems(), day);
            PassSteps.resize(std::max(size_t(_player.State.battlepass().level()), PassSteps.size()), day);
            Levels.resize(size_t(FindRunner(_player.State, _player.State.selectedheroid())->level()), day);
        }
    }

private:
    // Applies the result of a race straight to the player's state, without running a match. The
    // clock moves at the end, so everything claimed here still happens at the time of the race.
    void Race() {
        constexpr std::array places{2, 1, 3, 4, 2, 1, 3, 2, 1, 4};  // wins three of ten
        // The cycle of ten runs on across days: day 1 takes the first six places with two wins,
        // and day 2 starts at the seventh. Five days make 30 races with nine wins.
        const int place = places[size_t(_races++) % places.size()];
        GrantPlaceRewards(_player.State, place, _player.State.selectedheroid());
        CountRun(_player.State, MeasurementsOfRace(place == 1), MatchType::Matchmake, true);
        _store.Run("INSERT INTO place (match, owner, uid, paid) VALUES (?, ?, ?, 1)", _races,
            _player.UserData().userid(), _player.UserData().userid());
        // Opens at most one box after each race. Further tickets wait for later races.
        if (_player.UserData().boxticket() > 0) _player.Call(Calls::Lootbox::ClaimMatchLootbox);
        ClaimRewards();
        _player.Now += 10min;
    }

    static Commons::GamePlayData MeasurementsOfRace(bool isWon) {
        using Commons::Mission;
        Commons::GamePlayData played;
        // Keys and values are parallel lists, so each call must add exactly one of both. Each
        // value holds a single record.
        const auto add = [&played](Mission::Type type, Mission::Measure::Type measure, int value) {
            played.add_keys(type);
            Commons::MissionRecord& record = *played.add_values()->add_records();
            record.set_measuretype(measure);
            record.set_measurevalue(value);
        };
        add(Mission::MatchCount, Mission::Measure::Count, 1);
        add(Mission::GameWin, Mission::Measure::Count, isWon);
        add(Mission::RoundWin, Mission::Measure::Count, isWon ? 2 : 1);
        add(Mission::TotalMoveDistance, Mission::Measure::Distance, 1000);
        add(Mission::TotalItemUse, Mission::Measure::Count, 4);
        add(Mission::TotalSkillUse, Mission::Measure::Count, 4);
        add(Mission::AcquireItemBox, Mission::Measure::Count, 5);
        add(Mission::ItemAttack, Mission::Measure::Count, 2);
        add(Mission::ItemHit, Mission::Measure::Count, 2);
        add(Mission::TotalDamageTaken, Mission::Measure::Damage, 120);
        add(Mission::TotalDamageDealt, Mission::Measure::Damage, 80);
        return played;
    }

    // The counter goes on from day to day, so each stage is played once, in the order of the
    // table. With five stages, the days would bring two, two and one, and nothing after that.
    void RunStages() {
        const auto& stages = *DataManager::Stages;
        for (int i = 0; i < 2 && _stages < int(stages.Size()); ++i, ++_stages) {
            Frontend::PostSingleModeRecordRequest run;
            *run.mutable_gameplaydata() = MeasurementsOfRace(true);
            run.set_docid(std::next(stages.begin(), _stages)->first);
            run.set_matchtype("Stage");
            run.set_score(60);
            run.set_supercoin(3);
            _player.Call(Calls::Map::PostSingleModeRecord, run);
        }
    }

    // Unlocks first, so that rewards earned by the latest race are already among the claimable
    // tasks. Tasks with a count of 0 are left out, and without any task there is no call.
    void ClaimRewards() {
        UnlockRewards(_player.State);
        Frontend::ClaimRewardsRequest claim;
        claim.set_userid(_player.UserData().userid());
        for (const auto& [taskId, count] : _player.State.claimabletasks())
            if (count > 0) claim.add_taskids(taskId);
        if (claim.taskids_size() > 0) _player.Call(Calls::Reward::ClaimRewards, claim);
    }

    std::vector<Commons::Product> AvailableOffers() {
        std::vector<Commons::Product> offers;
        const auto catalogue = _player.Call(Calls::Shop::GetCatalog);
        // The slots form the outer loop, so the offers come in the order of the shop's layout, and
        // products without a slot are left out. A remaining count of 0 excludes an offer, but a
        // negative one doesn't.
        for (const ShopLayoutData& slot : *DataManager::ShopLayoutData)
            for (const Commons::Product& offer : catalogue.products())
                if (offer.product_id() == slot.ProductId && MomentOf(offer.start_time()) <= _player.Now &&
                    _player.Now <= MomentOf(offer.end_time()) && offer.buy_limit_count() != 0)
                    offers.push_back(offer);
        return offers;
    }

    // Buys free offers, offers at half price, runner cards, and skins for gems.
    void BuyOffers() {
        for (const Commons::Product& offer : AvailableOffers()) {
            // Only the first reward decides what an offer counts as. A bundle that has a runner
            // card in second place isn't recognised by it.
            const ContentType bought =
                DataManager::ContentData[DataManager::RewardData[offer.reward_ids(0)].ContentId].ContentType;
            const bool isWanted = offer.price() <= 0 || offer.sales_percent() == 50 ||
                                  bought == ContentType::RunnerCard ||
                                  (bought == ContentType::RunnerSkin && offer.currency_type() == "Gem");
            Frontend::PurchaseRequest request;
            request.set_productid(offer.product_id());
            // A rejected purchase is simply ignored. The checks below run after each offer, bought
            // or not, so no attempt may leave the player in debt.
            if (isWanted) _player.TryCall(Calls::Shop::Purchase, request);
            EXPECT_GE(_player.UserData().gold(), 0);
            EXPECT_GE(_player.UserData().gem(), 0);
        }
    }

    void UpgradeItems() {
        // A copy, because the upgrades may change the list in the state while the loop runs. Each
        // item gets one attempt a day.
        const auto owned = _player.State.owneddeckitems();
        for (const Commons::DeckItemEntry& item : owned) {
            Frontend::UpgradeDeckItemRequest request;
            request.set_deckitemid(item.deckitemid());
            _player.TryCall(Calls::Deck::UpgradeDeckItem, request);
        }
    }
    // Spends all stamps on the runner who races.
    void UpgradeRunner() {
        // Buys coins before upgrading, so that the upgrades can use them on the same day. The
        // larger pack is bought until it is rejected, then the smaller one takes what is left.
        Frontend::PurchaseRequest coins;
        for (const char* productId : {"super_coin_50", "super_coin_10"}) {
            coins.set_productid(productId);
            CallUntilRejected(Calls::Shop::Purchase, coins);
        }
        Frontend::UpgradeHeroRequest upgrade;
        upgrade.set_heroid(_player.State.selectedheroid());
        CallUntilRejected(Calls::Hero::UpgradeHero, upgrade);
    }
    // Ends only when the backend rejects the call. It therefore suits calls that use something up
    // or reach a limit; with others it would run forever.
    void CallUntilRejected(auto call, const auto& request) {
        while (_player.TryCall(call, request)) continue;
    }
    size_t CountBestItems() const {
        return size_t(std::ranges::count_if(_player.State.owneddeckitems(), [](const auto& item) {
            const RarityType rarity = DataManager::Items[item.deckitemid()].RarityType;
            // A table of n steps leads from level 1 to level n + 1. With nine steps, an item at
            // level 10 counts and one at level 9 doesn't.
            return item.level() > int(DataManager::ItemUpgradeData[rarity].Size());
        }));
    }

    // Runners at level 0 are listed in the state too, but don't count as owned.
    size_t CountRunners() const {
        return size_t(
            std::ranges::count_if(_player.State.heroes(), [](const auto& hero) { return hero.level() > 0; }));
    }
    // Doesn't count the skin that each runner has from the start.
    size_t CountSkins() const {
        size_t skins = 0;
        for (const Commons::HeroEntry& hero : _player.State.heroes())
            skins += size_t(hero.ownedskinids_size() - 1);
        return skins;
    }

    Database& _store;
    TestAccount _player;
    int _races = 0, _stages = 0;
};

class Economy : public AccountTest {};

// Some players are lucky with their loot boxes, so the tests compare the median.
int Median(std::vector<int> days) {
    std::ranges::sort(days);
    // For seven players this is the fourth smallest day, so three outliers on either side don't
    // matter. An even number of players would give the higher of the two middle days, and an empty
    // list makes at() throw.
    return days.at(days.size() / 2);
}

TEST_F(Economy, GivesRunnersSkinsAndLevelsAtThePromisedPace) {
    std::vector<AveragePlayer> players;
    for (const char* name : {"ana", "joon", "lea", "lee", "mina", "oskar", "tom"}) {
        players.emplace_back(store, name).PlayFor(80);
        for (int day = 1; day <= 14; ++day)
            EXPECT_TRUE(players.back().NewOffers.contains(day))
                << "the shop must have a new offer on day " << day;
    }
    // Takes the list to read as a pointer to a member, and counts from 1. A player who never got
    // that far enters with day 1000, which is beyond each range below, so a promise fails as soon
    // as four of the seven players miss it.
    const auto dayOf = [&players](std::vector<int> AveragePlayer::*things, size_t number) {
        std::vector<int> days;
        for (const AveragePlayer& player : players)
            days.push_back(number <= (player.*things).size() ? (player.*things)[number - 1] : 1000);
        return Median(days);
    };
    // Both bounds are inclusive and apply to the median. The lower one matters as well, as it
    // catches rewards that come too fast: a fourth runner passes on days 4 to 17, but not on day
    // 3.
    const struct {
        const char* What;
        std::vector<int> AveragePlayer::*Things;
        size_t Number;
        int Earliest, Latest;
    } promises[] = {
        {"second runner", &AveragePlayer::Runners, 2, 1, 2},
        {"fourth runner", &AveragePlayer::Runners, 4, 4, 17},
        {"fifth runner", &AveragePlayer::Runners, 5, 10, 24},
        {"eighth runner", &AveragePlayer::Runners, 8, 35, 80},
        {"first skin", &AveragePlayer::Skins, 1, 1, 8},
        {"first item at its highest level", &AveragePlayer::BestItems, 1, 14, 75},
        {"last step of the pass", &AveragePlayer::PassSteps, 30, 20, 28},
        {"runner's second level", &AveragePlayer::Levels, 2, 1, 1},
        {"runner's fifth level", &AveragePlayer::Levels, 5, 1, 4},
        {"runner's tenth level", &AveragePlayer::Levels, 10, 4, 10},
        {"runner's highest level", &AveragePlayer::Levels, 20, 25, 45},
    };
    for (const auto& promise : promises) {
        const int day = dayOf(promise.Things, promise.Number);
        std::cout << Format("{0}: day {1}\n", promise.What, day);  // for content/README.md
        EXPECT_GE(day, promise.Earliest) << promise.What;
        EXPECT_LE(day, promise.Latest) << promise.What;
    }
}

// Players could buy such a product again and again to get rich.
TEST_F(Economy, NoPurchaseReturnsMoreThanItCosts) {
    // Buys the product repeatedly. Returns the average changes of the player's gold and gems.
    const auto averageChange = [this](const std::string& productId, int times) {
        constexpr int plenty = 100'000'000;
        // Refills the balances before each product, so that earlier products don't affect the
        // result and no purchase fails for lack of money.
        for (const auto set :
            {&Commons::UserData::set_gold, &Commons::UserData::set_gem, &Commons::UserData::set_heromaterial})
            (kim.UserData().*set)(plenty);
        Frontend::PurchaseRequest request;
        request.set_productid(productId);
        for (int i = 0; i < times; ++i) kim.TryCall(Calls::Shop::Purchase, request);
        // Divides by the number of attempts, including rejected ones. If 300 attempts cost 3000
        // gold in total, the average change is -10.
        return std::pair(
            double(kim.UserData().gold() - plenty) / times, double(kim.UserData().gem() - plenty) / times);
    };
    // The price of this pack defines what a gem is worth. If it gave 3000 gold for 30 gems, the
    // changes would be 3000 and -30, and the rate 100 gold per gem.
    const auto [goldBought, gemsPaid] = averageChange("gold_3000", 1);
    const double goldPerGem = -goldBought / gemsPaid;
    for (const auto& [id, product] : DataManager::Products) {
        if (product.BuyLimitCount > 0) continue;  // products with a limit may be worth more than they cost
        // Many repetitions even out products with random contents.
        const auto [gold, gems] = averageChange(id, 300);
        // Counts only gold and gems; other things that a product contains have no value here. At
        // 100 gold per gem, a product that costs 50 gems and returns 4000 gold comes to 4000 -
        // 5000 = -1000 and passes.
        EXPECT_LE(gold + gems * goldPerGem, 0) << id;
    }
}

}  // namespace
}  // namespace Orvanta::Backend
