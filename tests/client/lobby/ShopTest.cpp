/*
 * Tests the shop against a backend whose offers and failures are chosen by each test. The layout
 * names categories and product ids, the catalogue holds the products themselves, and a tile needs
 * both, as well as a product that the player can use. Sell fills both lists and comes before the
 * shop is opened, while Restock later changes the catalogue alone. The handlers and the test share
 * these lists under a lock and the counters and switches as atomics, so a test can wait for a
 * counter while it runs frames.
 */
#include "LobbyFixture.h"
#include "account/AddTaskClaims.h"
#include "calls/Reward.h"
#include "hosted/Ads.h"
#include "lobby/TopFrameUI.h"
#include "lobby/rewards/CommonRewardPopupUI.h"
#include "lobby/runners/RunnerProgress.h"
#include "lobby/runners/SkinPreviewPopupUI.h"
#include "lobby/shop/ShopUI.h"
#include "presentation/popups/AnnouncementUI.h"
#include "presentation/popups/CommonDialogUI.h"
#include "presentation/popups/CommonLoadingUI.h"

namespace Orvanta {
namespace {

// Kim has 100 gold and the runner Zivor. The test chooses what the shop sells.
class ShopScreen : public Lobby {
protected:
    ShopScreen() {
        backend.On(Calls::Sync::Sync, [](auto&, auto&, auto& response) {
            *response.mutable_userstate() = KimWithGold(100);
            response.mutable_userstate()->mutable_userdata()->set_accountlevel(1);
            Commons::DeckItemEntry& best = *response.mutable_userstate()->add_owneddeckitems();
            best.set_deckitemid(20004);  // the shield, which needs no more cards at level 5
            best.set_level(5);
            return grpc::Status::OK;
        });
        backend.On(Calls::Shop::GetCatalog, [this](auto&, auto&, auto& response) {
            // The switch is read before the request is counted. A test that sees the counter rise
            // may turn the switch off at once, and this request is still rejected.
            const bool isRejected = rejectsCatalogueRequests;
            ++catalogues;
            if (isRejected) return grpc::Status(grpc::StatusCode::FAILED_PRECONDITION, "not now");
            const std::lock_guard lock(_guard);
            for (const Commons::Product& product : _products) *response.add_products() = product;
            return grpc::Status::OK;
        });
        // Sends a section for each call of Sell and in it a component for each product id. An id
        // stays here even if Restock has taken its product out of the catalogue.
        backend.On(Calls::Shop::GetLayout, [this](auto&, auto&, auto& response) {
            const std::lock_guard lock(_guard);
            for (const auto& [category, products] : _layout) {
                Frontend::LayoutComponents& section = *response.mutable_layout()->add_components();
                section.set_category(category);
                for (const std::string& product : products) section.add_components()->set_productid(product);
            }
            return grpc::Status::OK;
        });
        // Attempts are counted even if they are rejected. A purchase takes all of Kim's gold,
        // whatever the product costs, so tests can recognise it by a balance of 0.
        backend.On(Calls::Shop::Purchase, [this](auto&, auto& request, auto& response) {
            ++purchases;
            boughtProductId = request.productid();
            if (rejectsCalls) return grpc::Status(grpc::StatusCode::FAILED_PRECONDITION, "too late");
            *response.mutable_userstate() = KimWithGold(0);
            Frontend::RewardClaimEntry& claim = *response.add_rewardclaims();
            claim.set_contentid("90005");
            claim.set_amount(1);
            return grpc::Status::OK;
        });
    }

    // Builds a product that is on sale now and costs gold. A limit of 0 means that nothing is left
    // for Kim, and -1 sets no limit.
    static Commons::Product Product(const std::string& id, double price, int limit = -1,
        const std::string& reward = "box_ticket", const std::string& type = "BoxTicket") {
        Commons::Product product;
        product.set_product_id(id);
        product.set_name_key("product_box_ticket_name");
        product.set_currency_type("Gold");
        product.set_price(price);
        product.set_buy_limit_count(limit);
        product.set_display_type(type);
        product.add_reward_ids(reward);
        // Calling the mutable accessors is enough to make these fields present with the value
        // zero, so the sale began in 1970. It ends at 4'000'000'000 seconds, in 2096.
        product.mutable_restock_duration();
        product.mutable_start_time();
        product.mutable_end_time()->set_seconds(4'000'000'000);
        return product;
    }
    // Each call appends a new section and doesn't look for one of the same category, so a category
    // should be passed once with all its products.
    void Sell(const std::string& category, const std::vector<Commons::Product>& products) {
        const std::lock_guard lock(_guard);
        auto& section = _layout.emplace_back(category, std::vector<std::string>());
        for (const Commons::Product& product : products) {
            section.second.push_back(product.product_id());
            _products.push_back(product);
        }
    }
    // Replaces the products of the catalogue. The layout stays the same.
    void Restock(const std::vector<Commons::Product>& products) {
        const std::lock_guard lock(_guard);
        _products = products;
    }
    void EnterShop() {
        Enter();
        Click("_btnShop");
        ASSERT_TRUE(UIManager::Instance().IsOpenedUI<ShopUI>());
    }

    // Hidden tiles remain among the children of the shop, so they are left out here. The indices
    // in the tests count visible tiles and shift when a product goes.
    static std::vector<ShopSubSlotUI*> Tiles() {
        std::vector<ShopSubSlotUI*> seen;
        for (ShopSubSlotUI* tile : UIManager::Instance().GetUI<ShopUI>()->Object().GetAll<ShopSubSlotUI>())
            if (tile->Active()) seen.push_back(tile);
        return seen;
    }
    // Tiles are identified by their price texts, so tests give their products different prices
    // where they need to tell them apart.
    static std::string Shown() {
        std::string names;
        for (const ShopSubSlotUI* tile : Tiles())
            names += Text(*tile->Object().FindBelow("_priceText")).Get() + " ";
        return names;
    }
    static void ClickTile(size_t index) {
        RunFrames(1);
        SimulatedFinger::Mouse().Click(Button(*Tiles().at(index)->Object().FindBelow("_slotButton")));
        RunFrames(2);
    }
    template <class Popup>
    static bool IsOpen() {
        return UIManager::Instance().IsOpenedUI<Popup>();
    }
    // Runs ten frames of 0.1 seconds for each second, so the 590 seconds of the midnight test are
    // 5900 frames and no real wait.
    static void RunSeconds(int seconds) {
        for (int i = 0; i < seconds * 10; ++i) Window().RunFrame(0.1);
    }
    static void WaitUntilDone() {
        RunUntil([] { return !IsOpen<CommonLoadingUI>(); });
        RunFrames(3);
    }

    std::atomic<int> purchases = 0, catalogues = 0;
    std::atomic<bool> rejectsCalls = false, rejectsCatalogueRequests = false;

private:
    std::mutex _guard;
    std::vector<Commons::Product> _products;
    std::vector<std::pair<std::string, std::vector<std::string>>> _layout;
};

TEST_F(ShopScreen, AsksBeforeAPurchaseAndOffersMoreCurrency) {
    Sell("BoxTicket", {Product("free", 0), Product("costs all gold", 100), Product("too expensive", 101),
                          Product("sold out", 1, 0)});
    Sell("Currency", {Product("gold", 1, -1, "gold_100", "Gold")});
    EnterShop();
    // The limit of this product is 0, so just a message appears. It's cleared before the next tile
    // is clicked.
    ClickTile(3);
    EXPECT_TRUE(IsOpen<AnnouncementUI>());
    AnnouncementUI::ClearQueue();

    // 101 is one more than Kim's gold, so the dialog offers more gold and buys nothing. The next
    // product costs 100, which is just enough, and the shop asks for a confirmation that names the
    // price.
    ClickTile(2);
    ASSERT_TRUE(IsOpen<CommonDialogUI>());
    Click("_btnConfirm");
    EXPECT_TRUE(IsOpen<ShopUI>());
    EXPECT_EQ(purchases, 0);

    ClickTile(1);
    ASSERT_TRUE(IsOpen<CommonDialogUI>());
    EXPECT_NE(Reads("_messageTxt").find("100 gold"), std::string::npos) << Reads("_messageTxt");
    Click("_btnCancel");
    EXPECT_EQ(purchases, 0);

    ClickTile(0);
    EXPECT_FALSE(IsOpen<CommonDialogUI>());
    RunUntil([] { return IsOpen<CommonRewardPopupUI>(); });
    EXPECT_EQ(boughtProductId, "free");
}

TEST_F(ShopScreen, ExplainsWhereGemsComeFromIfItDoesntSellThem) {
    Commons::Product skin = Product("skin", 10);
    skin.set_currency_type("Gem");
    Sell("BoxTicket", {skin});
    // The only gem product is used up, so the shop has no gems to offer, and a message takes the
    // place of the dialog.
    Sell("Currency", {Product("bought today", 10, 0, "gem_10", "Gem")});
    EnterShop();
    ClickTile(0);
    EXPECT_TRUE(IsOpen<AnnouncementUI>());
    EXPECT_FALSE(IsOpen<CommonDialogUI>()) << "the open shop shouldn't be offered";
    AnnouncementUI::ClearQueue();

    UIManager::Instance().CloseUI<ShopUI>();
    RunFrames(1);
    // The second money display of the top frame is the one for gems. Its button should explain the
    // same while the shop is closed.
    const MoneyUI& gems = *UIManager::Instance().GetUI<TopFrameUI>()->Object().GetAll<MoneyUI>().at(1);
    SimulatedFinger::Mouse().Click(Button(*gems.Object().FindBelow("_btn")));
    EXPECT_TRUE(IsOpen<AnnouncementUI>());
}

TEST_F(ShopScreen, BuysOnceDespiteRepeatedClicks) {
    Sell("BoxTicket", {Product("ticket", 50, 1)});
    EnterShop();
    const int before = catalogues;
    ClickTile(0);
    // The button is looked up once and then clicked three times, followed by the tile again.
    // Purchases are compared after the gold has gone and the catalogue has been loaded anew, which
    // gives a second purchase time to show up.
    const Button yes(Item("_btnConfirm").Object());
    for (int i = 0; i < 3; ++i) SimulatedFinger::Mouse().Click(yes);
    ClickTile(0);
    RunUntil([&] { return KnownAccount().Gold == 0 && catalogues > before; });
    EXPECT_EQ(purchases, 1);
}

TEST_F(ShopScreen, ReportsAnOfferThatEndedWhileItWasOpen) {
    Sell("BoxTicket", {Product("ticket", 50), Product("other", 60)});
    EnterShop();
    ClickTile(0);
    // The dialog is already open when the offer ends, so the client learns of it from the rejected
    // purchase. It then has to load the catalogue again, which drops the tile for 50.
    rejectsCalls = true;
    Restock({Product("other", 60)});
    Click("_btnConfirm");
    RunUntil([] { return IsOpen<AnnouncementUI>(); });
    WaitUntilDone();
    EXPECT_EQ(KnownAccount().Gold, 100);
    RunUntil([] { return Shown() == "60 "; });
}

// The clocks of the game and of the backend can differ.
TEST_F(ShopScreen, LoadsNewOffersAtMidnightWithFewRequests) {
    // Midnight is 600 seconds ahead on the game's clock. The new offer starts a second after the
    // old one ends, so a request made exactly at midnight could come too early.
    const int64_t midnight = Time().UtcNow().UnixSeconds() + 600;
    Commons::Product today = Product("today", 0, 0, "gem_10", "TodayOfferFree");
    today.mutable_end_time()->set_seconds(midnight);
    today.mutable_expiration()->set_seconds(midnight + 1);
    Commons::Product tomorrow = Product("tomorrow", 0, 1, "gem_10", "TodayOfferFree");
    tomorrow.mutable_start_time()->set_seconds(midnight + 1);
    tomorrow.mutable_expiration()->set_seconds(midnight + 86'401);
    Sell("TodayItem", {today, tomorrow});
    EnterShop();
    EXPECT_EQ(Tiles().size(), 1u);
    EXPECT_FALSE(Item("_freeMark").Active())
        << "the free offer, which was claimed before, shouldn't be marked";

    const int before = catalogues;
    const double opened = Time().UnscaledNow();
    RunSeconds(590);
    EXPECT_EQ(catalogues, before);
    RunSeconds(13);
    RunUntil([&] { return catalogues > before; });
    RunUntil([] { return Item("_freeMark").Active(); });
    EXPECT_EQ(Tiles().size(), 1u);
    RunUntil([&] {  // the backend keeps sending `today`, although its offer is over
        RunSeconds(1);
        return catalogues > before + 3;
    });
    // Allows one request for the change of offers and then one a minute. If the loop ends 780
    // seconds after the opening, the limit is before + 1 + 180 / 60, thus before + 4, which is
    // just the count that ends the loop.
    EXPECT_LE(catalogues, before + 1 + (Time().UnscaledNow() - opened - 600) / 60);

    Click("_btnClose");
    EXPECT_TRUE(Item("_mark").Active()) << "the lobby should mark the new offer";
}

TEST_F(ShopScreen, ShowsANewOfferEvenIfTheFirstRequestForItFails) {
    Commons::Product later = Product("later", 60);
    Sell("BoxTicket", {Product("now", 50), later});
    EnterShop();
    // The product was on sale when the shop opened and is now moved 60 seconds into the future.
    // The direct GetCatalog brings this to the open shop, whose tile for 60 has to go.
    later.mutable_start_time()->set_seconds(Time().UtcNow().UnixSeconds() + 60);
    Restock({Product("now", 50), later});
    ResultOf(Client().GetCatalog());
    EXPECT_EQ(Shown(), "50 ");

    const int previousRequests = catalogues;
    // The request that the shop makes for the new offer is rejected. The tile for 60 has to appear
    // all the same, without a further call from the test.
    rejectsCatalogueRequests = true;
    RunUntil([&] {
        RunSeconds(1);
        return catalogues > previousRequests;
    });
    rejectsCatalogueRequests = false;
    RunUntil([&] {
        RunSeconds(1);
        return Shown() == "50 60 ";
    });
}

TEST_F(ShopScreen, ClaimsTheRewardOfAnAdvertisement) {
    struct TestAds : AdService {
        bool IsAvailable() override { return true; }
        // The video counts as watched at once: the source is completed before it is returned, so
        // the caller gets a finished task.
        Task<bool> ShowRewardedVideo(std::string taskId, std::string /*userId*/) override {
            WatchedTask = taskId;
            const TaskSource<bool> watched;
            watched.Complete(true);
            return watched;
        }
        std::string WatchedTask;
    } ads;
    // The service lives on the stack of this test, so it has to be unplugged before the test
    // returns.
    Ads.Plug(ads);
    std::atomic<int> claims = 0;
    // Kim had watched an advertisement when the game ended, and hasn't claimed the reward
    std::atomic<bool> isEarned = true;
    // Takes the place of the fixture's answer. The task has the value 1 while its reward is earned
    // and not yet claimed, and -1 otherwise.
    backend.On(Calls::Sync::Sync, [&](auto&, auto&, auto& response) {
        *response.mutable_userstate() = KimWithGold(100);
        (*response.mutable_userstate()->mutable_claimabletasks())["for an advertisement"] = isEarned ? 1 : -1;
        return grpc::Status::OK;
    });
    backend.On(Calls::Reward::ClaimRewards, [&](auto&, auto& request, auto& response) {
        // Counted before the rejection, so claims is 1 after the failed attempt, 2 after the shop
        // is opened again and 3 after the video.
        ++claims;
        if (rejectsCalls) return grpc::Status(grpc::StatusCode::FAILED_PRECONDITION, "not now");
        *response.mutable_userstate() = KimWithGold(200);
        AddTaskClaims(response, request.taskids(0), {"gold_100"});
        isEarned = false;
        return grpc::Status::OK;
    });
    rejectsCalls = true;
    Sell("TodayItem", {Product("for an advertisement", 0, 1, "gold_100", "TodayOfferAdFree"),
                          Product("for the pass", 0, 1, "gold_100", "TodayOfferVIPFree")});
    EnterShop();
    RunUntil([&] { return claims == 1; });
    WaitUntilDone();
    RunFrames(60);
    EXPECT_EQ(claims, 1) << "a failed claim shouldn't be repeated at once";

    rejectsCalls = false;
    UIManager::Instance().CloseAllUI();
    Click("_btnShop");
    RunUntil([] { return IsOpen<CommonRewardPopupUI>(); });
    EXPECT_EQ(KnownAccount().Gold, 200);
    UIManager::Instance().CloseLastUI();
    WaitUntilDone();

    isEarned = true;  // the backend grants the reward as soon as the video has been watched
    ClickTile(0);
    RunUntil([&] { return claims == 3; });
    EXPECT_EQ(ads.WatchedTask, "for an advertisement");
    WaitUntilDone();
    while (!IsOpen<ShopUI>() || IsOpen<CommonRewardPopupUI>()) UIManager::Instance().CloseLastUI();

    ClickTile(1);
    EXPECT_TRUE(IsOpen<AnnouncementUI>()) << "a message should say that a pass is needed";
    EXPECT_EQ(purchases, 0);
    Ads.Unplug();
}

TEST_F(ShopScreen, ListsOnlyWhatThePlayerCanUse) {
    // Invalid products in the catalogue don't keep the shop from opening.
    Sell("RunnerAndItem", {Product("owned runner", 1, 1, "runner_zivor", "Runner"),
                              Product("new runner", 2, 1, "runner_reru", "Runner"),
                              Product("item", 3, 1, "item_bola_3", "PowerUp"),
                              Product("no items left", 4, 0, "item_bola_3", "PowerUp"),
                              Product("above Kim's level", 5, 1, "item_lightning_3", "PowerUp"),
                              Product("needs no more cards", 6, 1, "item_shield_3", "PowerUp"),
                              Product("unknown reward", 6, 1, "no such reward", "PowerUp")});
    Sell("RunnerSkin", {Product("for Zivor", 7, 1, "skin_zivor_harbour", "RunnerSkin"),
                           Product("for Reru", 8, 1, "skin_reru_carnival", "RunnerSkin")});
    Sell("Currency", {Product("gold", 10, -1, "gold_100", "Gold"), Product("gems", 9, -1, "gem_10", "Gem"),
                         Product("no money", 11, -1, "box_ticket", "BoxTicket")});
    Sell("SpecialOffer", {Product("bought before", 12, 0, "gold_100", "SpecialOffer")});
    Sell("LockerRoom", {Product("no section", 13)});
    Sell("Nonsense", {Product("no section either", 14)});
    EnterShop();
    // Of the prices left out, 1 is a runner that Kim has, 4 has nothing left, 5 needs a higher
    // level, 6 stands for a maxed item and an unknown reward, 8 is a skin for a runner that Kim
    // lacks, 11 isn't a currency, 12 was bought before, and 13 and 14 have no section. Gems at 9
    // come before gold at 10, although the layout names gold first.
    EXPECT_EQ(Shown(), "2 3 7 9 10 ");
    EXPECT_FALSE(Item("_tabs SpecialOffer").Active());
    ClickTile(0);
    EXPECT_TRUE(IsOpen<SkinPreviewPopupUI>()) << "runners should be previewed before the purchase";
}

TEST_F(ShopScreen, MarksProductsThatAreSoldOutOrNeedAPass) {
    Sell("RunnerAndItem", {Product("runner_reru", 1, 0, "runner_reru", "Runner"),
                              Product("runner_zuziru", 2, 1, "runner_zuziru", "Runner")});
    Sell("TodayItem", {Product("for the pass", 0, 1, "gold_100", "TodayOfferVIPFree"),
                          Product("for all", 0, 1, "gold_100", "TodayOfferFree")});
    EnterShop();
    const auto marked = [](const char* mark) {
        std::string marks;
        for (const ShopSubSlotUI* tile : Tiles())
            marks += Widget(*tile->Object().FindBelow(mark)).ActiveSelf() ? "x" : "-";
        return marks;
    };
    EXPECT_EQ(Shown(), "1 2 Needs VIP Free ");
    EXPECT_EQ(marked("_soldOutLayer"), "x---");
    EXPECT_EQ(marked("_lockedLayer"), "--x-");
    EXPECT_EQ(marked("_freeLayer"), "---x");
    // Runner 4 is Reru, sold out here, and 3 is Zuziru, which Kim can still buy.
    EXPECT_FALSE(RunnerProgress(4).CanBuy()) << "the lobby shouldn't mark a sold-out runner";
    EXPECT_TRUE(RunnerProgress(3).CanBuy());
}

TEST_F(ShopScreen, OpensAtTheNeededCurrency) {
    std::vector<Commons::Product> tickets;
    // Twenty tiles make this section wide, so that the currency section and this one aren't on the
    // screen together and the checks below can tell them apart.
    for (int i = 0; i < 20; ++i) tickets.push_back(Product("ticket " + std::to_string(i), i + 1));
    Sell("BoxTicket", tickets);
    Sell("LootBox", {Product("box", 1, -1, "box_common", "LootBox")});
    Sell("Currency", {Product("gems", 1, -1, "gem_10", "Gem")});
    Enter();
    Click("_btn");  // the button with the plus sign beside the gems
    EXPECT_FALSE(IsOpen<ShopUI>());
    EXPECT_EQ(Reads("_messageTxt"), "Go to the shop for more gems?");
    Click("_btnConfirm");
    ASSERT_TRUE(IsOpen<ShopUI>());
    // A section counts as seen if its screen point lies within the width of 1920 pixels. Moving
    // there can take several frames, hence the waits.
    const auto isSeen = [](const char* slot) {
        const Widget section = Item(slot);
        const float x = section.ScreenPoint().x;
        return x >= 0 && x < 1920;
    };
    RunUntil([&] { return isSeen("_slots Currency"); });
    EXPECT_FALSE(isSeen("_slots BoxTicket"));
    UIManager::Instance().GetUI<ShopUI>()->MoveTab(ShopTabType::BoxTicket);
    RunUntil([&] { return isSeen("_slots BoxTicket"); });
    EXPECT_FALSE(isSeen("_slots Currency"));
    // A tab without products can't be moved to, so the view should stay at the tickets.
    UIManager::Instance().GetUI<ShopUI>()->MoveTab(ShopTabType::RunnerSkin);  // this tab is empty
    RunFrames(1);
    EXPECT_TRUE(isSeen("_slots BoxTicket"));
}

}  // namespace
}  // namespace Orvanta
