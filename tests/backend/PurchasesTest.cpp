/*
 * Sends calls through a CallDispatcher that works on a database file, and checks that a purchase
 * takes the gold and delivers the box ticket once, even if its call is repeated, runs beside
 * others or comes again after a restart. The fixture signs in and claims a reward to get gold. For
 * each case, Offer fills the global onSale and calls Sell, which makes it the only product. Buy
 * swallows refusals, so the test reads the result from the account with a Sync call.
 */
#include <gtest/gtest.h>

#include <optional>
#include <thread>

#include "calls/Identity.h"
#include "calls/Reward.h"
#include "calls/Shop.h"
#include "calls/Sync.h"
#include "data/shop/ProductData.h"
#include "server/CallDispatcher.h"
#include "server/CallHandler.h"
#include "store/Account.h"
#include "support/FreshFolder.h"

namespace Orvanta::Backend {
namespace {

// The backend loads the game's tables itself. Tests make this call to replace all its products by `onSale`.
using SellCall = UnaryCall<Frontend::SyncRequest, Frontend::SyncResponse>;
constexpr SellCall sellCall{"/test/Sell"};
// The request of sellCall names no product, so Sell takes it from here. Offer must set it before
// the call.
ProductData onSale;
void Sell(Account&, const Frontend::SyncRequest&, Frontend::SyncResponse&) {
    std::remove_cvref_t<decltype(*DataManager::Products)> products;
    products.Add(onSale);
    DataManager::Products.Replace(products);
}
const CallHandler sell(sellCall, Sell);

// A new player buys box tickets with the 500 gold that the first reward brings.
class Purchases : public testing::Test {
protected:
    const std::string file = FreshFolder() + "/accounts.db";
    // Optional, so that Restart can destroy the backend and build another one on the same file.
    std::optional<CallDispatcher> dispatcher;
    std::string token;

    Purchases() {
        Restart();
        Frontend::ClaimRewardsRequest firstReward;
        firstReward.set_userid(State().userdata().userid());
        firstReward.add_taskids("event_first_access");
        Call(Calls::Reward::ClaimRewards, firstReward, "first");
    }
    void Restart() {
        dispatcher.reset();
        dispatcher.emplace(file, std::chrono::hours(1));
        identity::SignInRequest request;
        // The same secret leads back to the same account, so its gold and tickets are still there
        // after a restart.
        request.set_secret(std::string(32, 'x'));
        token = Call(Calls::Identity::SignIn, request, "").token();
    }
    template <class Request, class Response>
    Response Call(UnaryCall<Request, Response> method, const Request& request, const std::string& callId) {
        Response response;
        response.ParseFromString(
            dispatcher->Handle({method.Path, token, request.SerializeAsString(), callId}));
        return response;
    }
    Commons::UserState State() { return Call(Calls::Sync::Sync, {}, "").userstate(); }
    void Buy(const std::string& callId) {
        Frontend::PurchaseRequest request;
        request.set_productid("ticket");
        // Buy also runs in threads, where an exception that escapes would end the whole test
        // program.
        try {
            Call(Calls::Shop::Purchase, request, callId);
        } catch (const Refusal&) {  // the test checks the player's gold and tickets instead
        }
    }
    // Replaces the products by a ticket at this price.
    void Offer(double price, int limit, const std::string& end) {
        onSale = {};
        onSale.ProductId = "ticket";
        onSale.Price = price;
        onSale.BuyLimitCount = limit;
        onSale.EndTime = end;
        onSale.RewardIds = {"box_ticket"};
        Call(sellCall, {}, "");
    }
};

TEST_F(Purchases, AreChargedAndDeliveredOnce) {
    enum CallOrder { OneByOne, AtOnce, WithARestart };
    // The cases share one account and one product id, so their order matters. The ticket sold in
    // the second case counts towards the limit of 2 in the fourth, which leaves one ticket for two
    // clicks. A limit of -1 means no limit.
    const struct {
        const char* What;
        double Price;
        int Limit;
        const char* End;
        std::vector<const char*> Calls;  // the ids of the calls; a client repeats a call with the same id
        CallOrder Order;
        int Sold;
    } cases[] = {
        {"not enough gold", 501, -1, "", {"a"}, OneByOne, 0},
        {"sold out", 100, 1, "", {"b", "c"}, OneByOne, 1},
        {"the offer has expired", 100, -1, "2020-01-01T00:00:00Z", {"d"}, OneByOne, 0},
        {"two clicks on the last of two", 50, 2, "", {"e", "f"}, AtOnce, 1},
        {"the response got lost", 50, -1, "", {"g", "g"}, OneByOne, 1},
        {"the call is repeated before its response", 50, -1, "", {"h", "h", "h"}, AtOnce, 1},
        {"the backend restarts before the call is repeated", 50, -1, "", {"i", "i"}, WithARestart, 1},
        {"just enough", 200, -1, "", {"j"}, OneByOne, 1},
        {"no gold is left", 1, -1, "", {"k"}, OneByOne, 0},
    };
    int gold = State().userdata().gold(), tickets = State().userdata().boxticket();
    ASSERT_EQ(gold, 500);
    for (const auto& c : cases) {
        SCOPED_TRACE(c.What);
        Offer(c.Price, c.Limit, c.End);
        std::vector<std::thread> clicks;
        for (const char* id : c.Calls) {
            if (c.Order != AtOnce) Buy(id);
            if (c.Order == WithARestart) {
                Restart();
                // The new backend has loaded the game's own tables, so the ticket must be offered
                // again before the call is repeated.
                Offer(c.Price, c.Limit, c.End);
            }
            if (c.Order == AtOnce) clicks.emplace_back([this, id] { Buy(id); });
        }
        // The account may only be read when all clicks have been handled.
        for (std::thread& click : clicks) click.join();
        gold -= int(c.Price) * c.Sold;
        tickets += c.Sold;
        EXPECT_EQ(State().userdata().gold(), gold);
        EXPECT_EQ(State().userdata().boxticket(), tickets);
    }
    // The six sales cost 100 + 4 * 50 + 200 = 500, so the last case really starts without gold.
    EXPECT_EQ(gold, 0);
}

}  // namespace
}  // namespace Orvanta::Backend
