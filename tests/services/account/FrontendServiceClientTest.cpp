/*
 * Tests how the client keeps its copy of the account in step with a backend whose handlers the
 * tests replace. The amount of gold marks which response the client has accepted. The handlers run
 * on other threads, so most of the counters they share with the test are atomic, and sleeps in
 * them put responses into a chosen order. Further tests cover signing out, renewing tokens,
 * changing the server and loading the shop.
 */
#include <atomic>
#include <thread>

#include "account/ClientWithTestBackend.h"
#include "calls/Shop.h"
#include "data/shop/ProductData.h"
#include "events/EventBus.h"
#include "storage/Preferences.h"

namespace Orvanta {
namespace {

using namespace std::chrono_literals;
using grpc::Status;

class AccountSync : public ClientWithTestBackend {};

// Each case is a way in which the backend handles the second sync, and the gold that the player sees
// afterwards.
TEST_F(AccountSync, UpdatesTheAccountOnlyOnSuccess) {
    // Lets the third case fail only once: the first call sees 0 and returns an error, the client's
    // second attempt sees 1 and succeeds.
    std::atomic<int> attempts = 0;
    using Handler = std::function<Status(grpc::ServerContext&, Commons::UserState&)>;
    const struct {
        const char* what;
        Handler handler;
        StatusCode code;
        int gold;
    } cases[] = {
        {"responds",
            [](auto&, auto& state) {
                state = KimWithGold(7);
                return Status::OK;
            },
            StatusCode::OK, 7},
        {"responds late",
            [](auto&, auto& state) {
                std::this_thread::sleep_for(200ms);
                state = KimWithGold(7);
                return Status::OK;
            },
            StatusCode::OK, 7},
        {"loses the first response",
            [&](auto&, auto& state) {
                state = KimWithGold(7);
                return attempts++ ? Status::OK : Status(grpc::StatusCode::UNKNOWN, "lost");
            },
            StatusCode::OK, 7},
        {"rejects the call", [](auto&, auto&) { return Status(grpc::StatusCode::FAILED_PRECONDITION, "no"); },
            StatusCode::FailedPrecondition, 100},
        {"sends no account", [](auto&, auto&) { return Status::OK; }, StatusCode::Internal, 100},
        {"sends an unknown runner",
            [](auto&, auto& state) {
                state = KimWithGold(7);
                state.set_selectedheroid("Dozavi");
                return Status::OK;
            },
            StatusCode::Internal, 100},
        {"sends invalid UTF-8",
            [](auto&, auto& state) {
                state = KimWithGold(7);
                state.mutable_userdata()->set_nickname("\xff");
                return Status::OK;
            },
            StatusCode::Internal, 100},
        {"never responds",
            [](auto& context, auto&) {
                while (!context.IsCancelled()) std::this_thread::sleep_for(1ms);
                return Status::OK;
            },
            StatusCode::DeadlineExceeded, 100},
    };
    SignIn();
    for (const auto& c : cases) {
        // Brings the account back to 100 gold before each case, so that the 7 of an earlier case
        // can't pass for a success.
        backend.On(Calls::Sync::Sync, [](auto&, auto&, auto& response) {
            *response.mutable_userstate() = KimWithGold(100);
            return Status::OK;
        });
        ResultOf(Client().Sync());
        backend.On(Calls::Sync::Sync, [&c](auto& context, auto&, auto& response) {
            return c.handler(context, *response.mutable_userstate());
        });
        const Task<> sync = Client().Sync();
        // The other cases run in real time, so that a late response isn't mistaken for a timeout.
        // The case that never responds skips this: CodeOf runs frames much faster and reaches the
        // deadline soon.
        if (c.code != StatusCode::DeadlineExceeded) PlayUntilDone(sync);
        EXPECT_EQ(CodeOf(sync), c.code) << c.what;
        EXPECT_EQ(KnownAccount().Gold, c.gold) << c.what;
    }
    backend.Stop();
    EXPECT_NE(CodeOf(Client().Sync()), StatusCode::OK);
    // The last case ended with 100 gold, and the failed sync must not clear it.
    EXPECT_EQ(KnownAccount().Gold, 100);
}

// The response to the first call arrives last, with an outdated state.
TEST_F(AccountSync, IgnoresOutdatedResponses) {
    // The gold equals the number of the request. The second response sets 2, the late first one
    // with 1 is ignored, and the additional sync brings 3.
    std::atomic<int> requests = 0;
    backend.On(Calls::Sync::Sync, [&](auto&, auto&, auto& response) {
        const int number = ++requests;
        if (number == 1) std::this_thread::sleep_for(200ms);
        *response.mutable_userstate() = KimWithGold(number);
        return Status::OK;
    });
    SignIn();
    const Task<> first = Client().Sync();
    // The first call must have reached the backend before the second starts, or their numbers
    // could be swapped.
    RunUntil([&] { return requests == 1; });
    ResultOf(Client().Sync());
    EXPECT_EQ(KnownAccount().Gold, 2);
    ResultOf(first);
    EXPECT_EQ(KnownAccount().Gold, 2);
    // The client syncs again, because the first call may have changed the account.
    RunUntil([&] { return KnownAccount().Gold == 3; });
}

// The backend handles the second call first, but its response arrives last.
TEST_F(AccountSync, EndsWithTheNewestStateIfCallsOverlap) {
    std::atomic<int> requests = 0, responses = 0;
    backend.On(Calls::Sync::Sync, [&](auto&, auto&, auto& response) {
        // The first request waits until the second has taken its state. So the second carries 1
        // gold but is held back for 200 ms, while the first carries 2 and arrives earlier.
        const int number = ++requests;
        while (number == 1 && responses == 0) std::this_thread::sleep_for(1ms);
        *response.mutable_userstate() = KimWithGold(++responses);
        if (number == 2) std::this_thread::sleep_for(200ms);
        return Status::OK;
    });
    SignIn();
    const Task<> first = Client().Sync();
    RunUntil([&] { return requests == 1; });
    const Task<> second = Client().Sync();
    ResultOf(first);
    // The first call brought the newer state, and the 1 that arrives later must not replace it.
    EXPECT_EQ(KnownAccount().Gold, 2);
    ResultOf(second);
    RunUntil([&] { return KnownAccount().Gold == 3; });
    // Gives the client half a second of frame time in which a needless fourth request would show
    // up.
    for (int frame = 0; frame < 30; ++frame) RunFrame(1. / 60);
    EXPECT_EQ(requests, 3) << "the client should sync only once more";
}

TEST_F(AccountSync, IsCancelledAndClearedOnSigningOut) {
    std::atomic<int> signIns = 0;
    std::string tokens;
    backend.On(Calls::Identity::SignIn, [&](auto&, auto&, auto& response) {
        response.set_userid("kim");
        response.set_token("token " + std::to_string(++signIns));
        return Status::OK;
    });
    backend.On(Calls::Sync::Sync, [&](auto& context, auto&, auto& response) {
        const auto token = context.client_metadata().find("token")->second;
        tokens += std::string(token.data(), token.size()) + ";";
        *response.mutable_userstate() = KimWithGold(7);
        // Keeps the sync pending for long enough to sign out in the meantime.
        std::this_thread::sleep_for(50ms);
        return Status::OK;
    });
    EXPECT_EQ(CodeOf(Client().Sync()), StatusCode::Unauthenticated);
    SignIn();
    const Task<> pendingSync = Client().Sync();
    RunUntil([&] { return !tokens.empty(); });
    // Stores options first, so that the check after signing out has something to find.
    UserDataManager::Instance().SaveGameOptions();
    AuthManager::Instance().SignOut();
    EXPECT_THROW(pendingSync.Result(), Cancelled);
    EXPECT_EQ(CodeOf(Client().Sync()), StatusCode::Unauthenticated);
    EXPECT_EQ(KnownAccount().UserId, "");
    EXPECT_FALSE(Preferences().Has("UserData"));
    EXPECT_TRUE(Preferences().Has("GameOptionData")) << "the device should keep its language and volumes";

    SignIn();
    ResultOf(Client().Sync());
    // The two syncs without a sign-in never reached the backend, and the second account session
    // used a new token.
    EXPECT_EQ(tokens, "token 1;token 2;");
}

TEST_F(AccountSync, RenewsTheTokenOnceBeforeItExpires) {
    std::atomic<int> signIns = 0;
    backend.On(Calls::Identity::SignIn, [&](auto&, auto&, auto& response) {
        response.set_userid("kim");
        response.set_token("token " + std::to_string(++signIns));
        return Status::OK;
    });
    SignIn();
    const struct {
        double minutes;  // minutes since the previous case
        int tokens;
    } cases[] = {{14, 1}, {2, 2}, {1, 2}, {60, 3}};
    for (const auto& c : cases) {
        Time().Advance(c.minutes * 60);
        // Both calls start together and may find the same old token, but must share a single
        // renewal.
        const Task<> first = Client().Sync(), second = Client().Sync();
        ResultOf(first);
        ResultOf(second);
        EXPECT_EQ(signIns, c.tokens) << c.minutes;
    }
}

TEST_F(AccountSync, SendsNoSecretsToAnotherServer) {
    std::string secrets, tokens;
    TestBackend other;
    for (TestBackend* server : {&backend, &other}) {
        server->On(Calls::Identity::SignIn,
            [&, name = server == &other ? "other" : "this"](auto&, auto& request, auto& response) {
                // No server may receive a secret that was already sent, so the client needs a
                // different one for each server.
                EXPECT_EQ(secrets.find(request.secret()), std::string::npos);
                secrets += request.secret();
                response.set_userid("kim");
                response.set_token(name);
                return Status::OK;
            });
        server->On(Calls::Sync::Sync, [&](auto& context, auto&, auto& response) {
            const auto token = context.client_metadata().find("token")->second;
            tokens += std::string(token.data(), token.size()) + ";";
            *response.mutable_userstate() = KimWithGold(7);
            return Status::OK;
        });
    }
    SignIn();
    ResultOf(Client().Sync());
    UseBackend(other.Address(), other.Certificate());
    // There is no explicit sign-in at the other server. The client must notice the change and get
    // a new token instead of sending the old one.
    ResultOf(Client().Sync());
    EXPECT_EQ(tokens, "this;other;");
}

TEST_F(AccountSync, SkipsInvalidProductsOfTheShop) {
    backend.On(Calls::Shop::GetCatalog, [](auto&, auto&, auto& response) {
        // Of these four, one lacks its times and one repeats an id, which leaves two products.
        for (const char* id : {"gems", "without times", "gold", "gems"}) {
            Commons::Product& product = *response.add_products();
            product.set_product_id(id);
            product.set_currency_type("Gem");
            if (product.product_id() == "without times") continue;
            // Calling the mutable accessors is enough to mark the fields as present, although
            // their values stay at the default.
            product.mutable_start_time();
            product.mutable_end_time();
            product.mutable_restock_duration();
        }
        return Status::OK;
    });
    SignIn();
    ResultOf(Client().GetCatalog());
    EXPECT_EQ(DataManager::Products->Size(), 2u);
    EXPECT_EQ(DataManager::Products["gold"].CurrencyType, CurrencyType::Gem);
    // The end time was sent with its default value, which must not make the product count as
    // expired.
    EXPECT_GT(DataManager::Products["gold"].Expiration, Time().UtcNow());
}

}  // namespace
}  // namespace Orvanta
