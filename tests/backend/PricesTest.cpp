/*
 * Puts Kim's account into a chosen state, makes a call that costs something, and then compares
 * both the answer and what is left on the account. A refused call must leave the balance as it
 * was, so the tables of cases check it after failures too. The cases of a table share one account:
 * they either set the values that they depend on or rely on their order. Shop tests may swap the
 * global product table for products of their own, and tests about days move Kim's clock.
 */
#include <set>

#include "TestAccount.h"
#include "calls/Deck.h"
#include "calls/Hero.h"
#include "calls/Lootbox.h"
#include "calls/Mission.h"
#include "calls/Reward.h"
#include "calls/Shop.h"
#include "data/constants/GameConfigData.h"
#include "data/heroes/HeroLevelData.h"
#include "data/items/ItemData.h"
#include "data/progression/BattlePassData.h"
#include "data/shop/ProductData.h"
#include "rules/Collection.h"

// These tests check what players pay, and what they can't buy at any price.

namespace Orvanta::Backend {
namespace {

class Prices : public AccountTest {
protected:
    // Returns false if the backend rejects the purchase.
    bool TryBuy(const std::string& productId) {
        Frontend::PurchaseRequest request;
        request.set_productid(productId);
        return kim.TryCall(Calls::Shop::Purchase, request);
    }
    // Looks the product up as Kim sees it at the current time of her clock. If the catalog doesn't
    // have it, the result is an empty product, whose limit of 0 looks like that of a sold-out one.
    Commons::Product FindOffer(const std::string& productId) {
        const Frontend::GetCatalogResponse catalog = kim.Call(Calls::Shop::GetCatalog);
        for (const Commons::Product& offer : catalog.products())
            if (offer.product_id() == productId) return offer;
        return {};
    }
    static void ReplaceProducts(const std::vector<ProductData>& products) {
        std::remove_cvref_t<decltype(*DataManager::Products)> rows;
        for (const ProductData& product : products) rows.Add(product);
        DataManager::Products.Replace(rows);
    }
    // Every product made here gives 100 gold, so a sale can be recognized by the gold alone.
    static ProductData MakeProduct(const std::string& id, CurrencyType currency, double price, int limit) {
        ProductData product{};
        product.ProductId = id;
        product.CurrencyType = currency;
        product.Price = price;
        product.BuyLimitCount = limit;
        product.RewardIds = {"gold_100"};
        return product;
    }
};

TEST_F(Prices, ProductsAreSoldOnlyToPlayersWhoCanPay) {
    // The price of 9.5 gems must be rounded up: 10 gems buy the product and leave 0, and 9 aren't
    // enough. The product for cash has the price 0 and must still not be given away for a plain
    // purchase call.
    ReplaceProducts(
        {MakeProduct("gold", CurrencyType::Gem, 50, -1), MakeProduct("odd", CurrencyType::Gem, 9.5, -1),
            MakeProduct("real", CurrencyType::Cash, 0, -1), MakeProduct("gift", CurrencyType::Gold, -5, -1)});
    const struct {
        const char* Product;
        int Gems;
        bool IsSold;
        int GemsLeft;
    } cases[] = {
        {"gold", 50, true, 0},
        {"gold", 49, false, 49},
        {"odd", 10, true, 0},
        {"odd", 9, false, 9},
        {"real", 100, false, 100},
        {"no such product", 100, false, 100},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(Format("{0} with {1} gems", c.Product, c.Gems));
        // Read again for every case, because each sale before has added 100.
        const int gold = kim.UserData().gold();
        kim.UserData().set_gem(c.Gems);
        EXPECT_EQ(TryBuy(c.Product), c.IsSold);
        EXPECT_EQ(kim.UserData().gem(), c.GemsLeft);
        EXPECT_EQ(kim.UserData().gold(), gold + 100 * c.IsSold);
    }
    // This is stricter than a refusal, for which TryBuy would return false: the exception must
    // pass through it.
    EXPECT_ANY_THROW(TryBuy("gift")) << "a product with a negative price must not be sold";
}

TEST_F(Prices, ProductsThatThePlayerHasArentSoldAgain) {
    kim.UserData().set_gem(10000);
    EXPECT_TRUE(TryBuy("skin_dozavi_midnight"));
    EXPECT_TRUE(HasSkin(kim.State, 102));
    EXPECT_EQ(FindOffer("skin_dozavi_midnight").buy_limit_count(), 0);
    EXPECT_FALSE(TryBuy("skin_dozavi_midnight"));

    // The skin comes without a purchase, so the refusal must depend on what the player owns and
    // not on what was bought.
    GiveSkin(kim.State, 202);  // as from a loot box
    EXPECT_FALSE(TryBuy("skin_zivor_harbour"));

    int lastStep = 0;
    for (const auto& [taskId, step] : DataManager::BattlePassData) lastStep = std::max(lastStep, step.Level);
    // Kim starts at step 1, so reaching the last one takes lastStep - 1 purchases of 30 gems. With
    // 50 steps, that would be 49 * 30 = 1470. The assertion in the loop keeps a refused purchase
    // from repeating it forever.
    const int previousGems = kim.UserData().gem();
    while (kim.State.battlepass().level() < lastStep) ASSERT_TRUE(TryBuy("battle_pass_skip"));
    EXPECT_FALSE(TryBuy("battle_pass_skip"));
    EXPECT_EQ(kim.UserData().gem(), previousGems - (lastStep - 1) * 30)
        << "expected the price of all steps but the first";
}

TEST_F(Prices, DailyOffersAreRestockedAtMidnight) {
    ProductData free = MakeProduct("free", CurrencyType::Gold, 0, 1), forPass = free, afterAd = free;
    free.RestockDuration = forPass.RestockDuration = "86400s";
    free.DisplayType = ProductDisplayType::TodayOfferFree;
    forPass.ProductId = "for the pass";
    forPass.DisplayType = ProductDisplayType::TodayOfferVIPFree;
    afterAd.ProductId = "after an advertisement";
    afterAd.DisplayType = ProductDisplayType::TodayOfferAdFree;
    ProductData untilMidnight = MakeProduct("until midnight", CurrencyType::Gold, 0, -1);
    // This fixed time must be the midnight that is computed below, so the test depends on Kim's
    // clock starting on the day before it.
    untilMidnight.EndTime = "2030-01-08T00:00:00Z";
    ReplaceProducts({free, forPass, afterAd, untilMidnight});

    const Moment midnight = std::chrono::floor<days>(kim.Now) + days(1);
    // The product can be bought once per calendar day, not once in 24 hours: a purchase one second
    // before midnight doesn't prevent the next one at midnight. The last case sets the clock back
    // by a day, which must not restock the product.
    const struct {
        Moment Time;
        bool IsSold;
    } cases[] = {{midnight - 1s, true}, {midnight - 1s, false}, {midnight, true}, {midnight + 23h, false},
        {midnight + days(1), true}, {midnight, false}};
    for (const auto& c : cases) {
        kim.Now = c.Time;
        const Commons::Product offer = FindOffer("free");
        EXPECT_EQ(offer.buy_limit_count(), int(c.IsSold));
        EXPECT_GT(MomentOf(offer.expiration()), c.Time) << "the client would repeat the call at once";
        EXPECT_EQ(TryBuy("free"), c.IsSold);
    }
    // A plain purchase call doesn't show that an advertisement was watched.
    EXPECT_FALSE(TryBuy("after an advertisement"));
    EXPECT_FALSE(TryBuy("for the pass"));
    kim.State.mutable_battlepass()->set_type("VIP");
    EXPECT_TRUE(TryBuy("for the pass"));

    // The end time itself still belongs to the offer, and one second later it is over.
    kim.Now = midnight;
    EXPECT_TRUE(TryBuy("until midnight"));
    kim.Now = midnight + 1s;
    EXPECT_FALSE(TryBuy("until midnight"));
}

TEST_F(Prices, RunnersAreUpgradedForSuperCoins) {
    // The row of a level has the cost of leaving it, so levels[1] is the price from level 1 to 2.
    // The number of rows is the highest level.
    const auto& levels = DataManager::HeroesLevelData[1];
    const int price = int(levels[1].UpgradeCost), top = int(levels.Size());
    const struct {
        const char* Runner;
        int Level, Coins;
        bool IsUpgraded;
    } cases[] = {{"1", 1, price, true}, {"1", 1, price - 1, false}, {"1", top, 1000000, false},
        {"2", 0, 1000000, false}, {"", 1, 1000000, false}};
    for (const auto& c : cases) {
        SCOPED_TRACE(Format("runner {0} at level {1} for {2}", c.Runner, c.Level, c.Coins));
        // Kim doesn't have runner 2, and no runner has an empty id, so there is no level to set.
        // The check below then uses the level of the case, and would notice if the refused call
        // had added runner 2 at level 1.
        if (Commons::HeroEntry* runner = FindRunner(kim.State, c.Runner)) runner->set_level(c.Level);
        kim.UserData().set_supercoin(c.Coins);
        Frontend::UpgradeHeroRequest request;
        request.set_heroid(c.Runner);
        EXPECT_EQ(kim.TryCall(Calls::Hero::UpgradeHero, request), c.IsUpgraded);
        EXPECT_EQ(kim.UserData().supercoin(), c.IsUpgraded ? c.Coins - price : c.Coins);
        const Commons::HeroEntry* runner = FindRunner(kim.State, c.Runner);
        EXPECT_EQ(runner ? runner->level() : c.Level, c.Level + c.IsUpgraded);
    }
}

TEST_F(Prices, ItemsAreUpgradedForGoldAndCards) {
    const ItemUpgradeData& next = DataManager::ItemUpgradeData[RarityType::Common][1];
    const struct {
        int Item, Level, Gold, Cards;
        bool IsUpgraded;
    } cases[] = {{20001, 1, next.GoldCost, next.CardCost, true},
        {20001, 1, next.GoldCost - 1, next.CardCost, false},
        {20001, 1, next.GoldCost, next.CardCost - 1, false}, {20001, 99, 1000000, 1000000, false},
        {20011, 1, 1000000, 1000000, false}};  // the player doesn't have it
    for (const auto& c : cases) {
        SCOPED_TRACE(Format("{0} at level {1} for {2} gold, {3} cards", c.Item, c.Level, c.Gold, c.Cards));
        // All cases prepare the first item, even the one that asks for an item which Kim lacks.
        // The checks below then show that this call didn't change the bola instead.
        Commons::DeckItemEntry& bola = *kim.State.mutable_owneddeckitems(0);
        ASSERT_EQ(bola.deckitemid(), 20001);
        bola.set_level(c.Level);
        bola.set_count(c.Cards);
        kim.UserData().set_gold(c.Gold);
        Frontend::UpgradeDeckItemRequest request;
        request.set_deckitemid(c.Item);
        EXPECT_EQ(kim.TryCall(Calls::Deck::UpgradeDeckItem, request), c.IsUpgraded);
        EXPECT_EQ(kim.UserData().gold(), c.IsUpgraded ? c.Gold - next.GoldCost : c.Gold);
        EXPECT_EQ(kim.State.owneddeckitems(0).count(), c.IsUpgraded ? c.Cards - next.CardCost : c.Cards);
        EXPECT_EQ(kim.State.owneddeckitems(0).level(), c.Level + c.IsUpgraded);
    }
}

TEST_F(Prices, SpareCardsCanBeExchangedForGold) {
    const int goldPerCard = DataManager::DismantleData[DataManager::Items[20001].RarityType].Gold;
    // Kim has 10 cards at the start of each case. Two orders of 6 would fit one by one, but
    // together they need 12, so the backend must add them up first. A request is carried out
    // completely or not at all: one bad order also stops the valid one beside it.
    const struct {
        const char* What;
        std::vector<std::pair<int, int>> Orders;  // item, cards
        int Exchanged;
    } cases[] = {
        {"some", {{20001, 3}}, 3},
        {"all, in two orders", {{20001, 4}, {20001, 6}}, 10},
        {"more than there are, in two orders", {{20001, 6}, {20001, 6}}, 0},
        {"less than none", {{20001, -5}}, 0},
        {"none", {{20001, 0}}, 0},
        {"one that the player doesn't have", {{20001, 1}, {20011, 1}}, 0},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.What);
        kim.State.mutable_owneddeckitems(0)->set_count(10);
        kim.UserData().set_gold(0);
        Frontend::DismantleDeckItemRequest request;
        for (const auto& [item, cards] : c.Orders) {
            Frontend::DismantleDeckEntry& order = *request.add_dismantlingdeckitems();
            order.set_deckitemid(item);
            order.set_count(cards);
        }
        EXPECT_EQ(kim.TryCall(Calls::Deck::DismantleDeckItem, request), c.Exchanged > 0);
        EXPECT_EQ(kim.State.owneddeckitems(0).count(), 10 - c.Exchanged);
        EXPECT_EQ(kim.UserData().gold(), c.Exchanged * goldPerCard);
    }
}

TEST_F(Prices, ADeckMustBeFullOfItemsThatThePlayerMayUse) {
    for (const int item : {20010, 20018}) GiveItem(kim.State, item, 1);
    // One level too low for 20018, so that owning the item isn't enough to use it.
    kim.UserData().set_accountlevel(DataManager::Items[20018].UnlockAccountLevel - 1);
    // A copy, because accepted cases change the equipped deck while later ones are still built
    // from this one.
    const std::vector<int> basic(
        kim.State.equippeddeckitemids().begin(), kim.State.equippeddeckitemids().end());
    const auto basicWith = [&basic](size_t slot, int item) {
        std::vector<int> deck = basic;
        deck[slot] = item;
        return deck;
    };
    const struct {
        const char* What;
        std::vector<int> Deck;
        bool IsAccepted;
    } cases[] = {
        {"another item in the third place", basicWith(2, 20010), true},
        {"the same in another order", {basic.rbegin(), basic.rend()}, true},
        {"one item twice", basicWith(0, basic[1]), false},
        {"one that Kim doesn't have", basicWith(0, 20003), false},
        {"one for a higher level", basicWith(0, 20018), false},
        {"one that isn't there any more", basicWith(0, 7), false},
        {"one less", {basic.begin() + 1, basic.end()}, false},
        {"none", {}, false},
    };
    for (const auto& c : cases) {
        Frontend::UpdateEquippedDeckItemsRequest request;
        request.mutable_deckitemids()->Assign(c.Deck.begin(), c.Deck.end());
        EXPECT_EQ(kim.TryCall(Calls::Deck::UpdateEquippedDeckItems, request), c.IsAccepted) << c.What;
        const auto& equipped = kim.State.equippeddeckitemids();
        // One comparison covers both outcomes: an accepted deck must be stored in the given order,
        // and a rejected one must not replace the deck before it.
        EXPECT_EQ(std::ranges::equal(equipped, c.Deck), c.IsAccepted) << c.What;
    }
}

TEST_F(Prices, MissionsCanBeReplacedForGoldAFewTimesADay) {
    const int price = DataManager::GameConfig->DailyMissionChangeCost;
    const int limit = DataManager::GameConfig->BattlePassMissionRerollLimit;
    // Daily missions have the numbers 1 to 5, those of the pass 6 to 10.
    const auto tryReplace = [this](int number) {
        Frontend::RerollMissionRequest request;
        request.set_missionnumber(number);
        return kim.TryCall(Calls::Mission::RerollMission, request);
    };
    kim.UserData().set_gold(price - 1);
    EXPECT_FALSE(tryReplace(1));
    // Enough for 100 replacements. The refused attempts that follow must cost nothing, or the sums
    // in the loop below would be wrong.
    kim.UserData().set_gold(100 * price);
    for (const int number : {0, 11, -1}) EXPECT_FALSE(tryReplace(number)) << number;

    // Index 2 is mission number 3. Its progress is set so high that it counts as finished, and a
    // finished mission must not be replaced.
    Commons::DailyMission& done = *kim.State.mutable_dailymissions(2);
    done.mutable_record()->set_measurevalue(1000000);
    EXPECT_FALSE(tryReplace(3));

    // Alternates between daily missions and those of the pass, because both use up the same limit.
    // Number 2 is index 1 of the daily ones, and number 8 is index 2 of the pass, which starts at
    // 6.
    for (int i = 0; i < limit; ++i) {
        const bool isOfPass = i % 2;
        const int number = isOfPass ? 8 : 2, index = isOfPass ? 2 : 1;
        // A reference, so it shows the new mission after the call. The old task id is copied
        // before that.
        const auto& missions = isOfPass ? kim.State.passmissions() : kim.State.dailymissions();
        const std::string replaced = missions[index].taskid();
        EXPECT_TRUE(tryReplace(number));
        std::set<std::string> different;
        for (const Commons::DailyMission& mission : missions) different.insert(mission.taskid());
        // The new mission must differ from the one it replaces and from the other four. After the
        // first round, 99 prices are left.
        EXPECT_EQ(different.size(), 5u);
        EXPECT_FALSE(different.contains(replaced));
        EXPECT_EQ(kim.UserData().gold(), (99 - i) * price);
    }
    EXPECT_FALSE(tryReplace(1));
    kim.Now = std::chrono::floor<days>(kim.Now) + days(1);
    EXPECT_TRUE(tryReplace(1));
}

TEST_F(Prices, TheBoxOfARaceCostsATicketAndCanBeClaimedOnce) {
    const int tickets = kim.UserData().boxticket();
    std::set<std::string> boxes;
    EXPECT_FALSE(kim.TryCall(Calls::Lootbox::ClaimMatchLootbox)) << "a box without a race must be rejected";
    // Writes the paid place directly into the store, which is what entitles Kim to a box. Each
    // race needs a number of its own.
    const auto finishRace = [this](int number) {
        store.Run("INSERT INTO place (match, owner, uid, paid) VALUES (?, 'kim', 'kim:laptop', 1)", number);
    };
    for (int i = 0; i < tickets; ++i) {
        finishRace(i);
        boxes.insert(kim.Call(Calls::Lootbox::ClaimMatchLootbox).claimedlootboxtaskid());
        EXPECT_FALSE(kim.TryCall(Calls::Lootbox::ClaimMatchLootbox))
            << "a second box for one race must be rejected";
    }
    // There is a race without a box again, so the refusal below can only be due to the missing
    // ticket.
    finishRace(tickets);
    EXPECT_EQ(int(boxes.size()), tickets);  // a second box of the same kind would be lost
    EXPECT_EQ(kim.UserData().boxticket(), 0);
    EXPECT_FALSE(kim.TryCall(Calls::Lootbox::ClaimMatchLootbox));

    Frontend::ClaimRewardsRequest claim;
    claim.set_userid("kim");
    for (const std::string& taskId : boxes) claim.add_taskids(taskId);
    // The first claim pays for every box. Repeating it isn't an error, but must pay nothing.
    EXPECT_EQ(kim.Call(Calls::Reward::ClaimRewards, claim).taskclaims_size(), tickets);
    EXPECT_EQ(kim.Call(Calls::Reward::ClaimRewards, claim).taskclaims_size(), 0);
}

}  // namespace
}  // namespace Orvanta::Backend
