#include <atomic>
#include <thread>

#include "account/ScriptedAccount.h"
#include "calls/Shop.h"
#include "data/shop/ProductData.h"
#include "events/EventBus.h"
#include "storage/Preferences.h"

namespace Orvanta {
namespace {

using namespace std::chrono_literals;
using grpc::Status;

class AccountSync : public ScriptedAccount {};

// Each case is a behaviour of the backend, and the gold that the player sees afterwards.
TEST_F(AccountSync, UpdatesTheAccountOnlyOnSuccess) {
    std::atomic<int> times = 0;
    using Script = std::function<Status(grpc::ServerContext&, Commons::UserState&)>;
    const struct {
        const char* peer;
        Script answer;
        StatusCode code;
        int gold;
    } cases[] = {
        {"answers", [](auto&, auto& state) { return state = Kim(7), Status::OK; }, StatusCode::OK, 7},
        {"answers late",
            [](auto&, auto& state) {
                std::this_thread::sleep_for(200ms);
                return state = Kim(7), Status::OK;
            },
            StatusCode::OK, 7},
        {"loses its first answer",
            [&](auto&, auto& state) {
                state = Kim(7);
                return times++ ? Status::OK : Status(grpc::StatusCode::UNKNOWN, "lost");
            },
            StatusCode::OK, 7},
        {"refuses", [](auto&, auto&) { return Status(grpc::StatusCode::FAILED_PRECONDITION, "no"); },
            StatusCode::FailedPrecondition, 100},
        {"forgets the account", [](auto&, auto&) { return Status::OK; }, StatusCode::Internal, 100},
        {"names a runner that is none",
            [](auto&, auto& state) {
                state = Kim(7);
                state.set_selectedheroid("Dozavi");
                return Status::OK;
            },
            StatusCode::Internal, 100},
        {"talks gibberish",
            [](auto&, auto& state) {
                state = Kim(7);
                state.mutable_userdata()->set_nickname("\xff");
                return Status::OK;
            },
            StatusCode::Internal, 100},
        {"never answers",
            [](auto& context, auto&) {
                while (!context.IsCancelled()) std::this_thread::sleep_for(1ms);
                return Status::OK;
            },
            StatusCode::DeadlineExceeded, 100},
    };
    SignIn();
    for (const auto& c : cases) {
        backend.On(Calls::Sync::Sync, [](auto&, auto&, auto& answer) {
            *answer.mutable_userstate() = Kim(100);
            return Status::OK;
        });
        ResultOf(Client().Sync());
        backend.On(Calls::Sync::Sync, [&c](auto& context, auto&, auto& answer) {
            return c.answer(context, *answer.mutable_userstate());
        });
        const Task<> sync = Client().Sync();
        if (c.code != StatusCode::DeadlineExceeded) PlayUntilDone(sync);
        EXPECT_EQ(CodeOf(sync), c.code) << c.peer;
        EXPECT_EQ(Known().Gold, c.gold) << c.peer;
    }
    backend.HangUp();
    EXPECT_NE(CodeOf(Client().Sync()), StatusCode::OK);
    EXPECT_EQ(Known().Gold, 100);
}

// The response to the first call arrives last, with an outdated state.
TEST_F(AccountSync, IgnoresOutdatedResponses) {
    std::atomic<int> asked = 0;
    backend.On(Calls::Sync::Sync, [&](auto&, auto&, auto& answer) {
        const int number = ++asked;
        if (number == 1) std::this_thread::sleep_for(200ms);
        *answer.mutable_userstate() = Kim(number);
        return Status::OK;
    });
    SignIn();
    const Task<> first = Client().Sync();
    RunUntil([&] { return asked == 1; });
    ResultOf(Client().Sync());
    EXPECT_EQ(Known().Gold, 2);
    ResultOf(first);
    EXPECT_EQ(Known().Gold, 2);
    RunUntil([&] {
        return Known().Gold == 3;
    });  // the client syncs again, because the first call may have changed the account
}

// The backend handles the second call first, but its response arrives last.
TEST_F(AccountSync, EndsWithTheNewestStateIfCallsOverlap) {
    std::atomic<int> asked = 0, answered = 0;
    backend.On(Calls::Sync::Sync, [&](auto&, auto&, auto& answer) {
        const int number = ++asked;
        while (number == 1 && answered == 0) std::this_thread::sleep_for(1ms);
        *answer.mutable_userstate() = Kim(++answered);
        if (number == 2) std::this_thread::sleep_for(200ms);
        return Status::OK;
    });
    SignIn();
    const Task<> first = Client().Sync();
    RunUntil([&] { return asked == 1; });
    const Task<> second = Client().Sync();
    ResultOf(first);
    EXPECT_EQ(Known().Gold, 2);
    ResultOf(second);
    RunUntil([&] { return Known().Gold == 3; });
    for (int frame = 0; frame < 30; ++frame) RunFrame(1. / 60);
    EXPECT_EQ(asked, 3) << "once more is enough";
}

TEST_F(AccountSync, IsCancelledAndClearedOnSigningOut) {
    std::atomic<int> signedIn = 0;
    std::string tokens;
    backend.On(Calls::Identity::SignIn, [&](auto&, auto&, auto& answer) {
        answer.set_userid("kim");
        answer.set_token("token " + std::to_string(++signedIn));
        return Status::OK;
    });
    backend.On(Calls::Sync::Sync, [&](auto& context, auto&, auto& answer) {
        const auto token = context.client_metadata().find("token")->second;
        tokens += std::string(token.data(), token.size()) + ";";
        *answer.mutable_userstate() = Kim(7);
        std::this_thread::sleep_for(50ms);
        return Status::OK;
    });
    EXPECT_EQ(CodeOf(Client().Sync()), StatusCode::Unauthenticated);
    SignIn();
    const Task<> late = Client().Sync();
    RunUntil([&] { return !tokens.empty(); });
    UserDataManager::Instance().SaveGameOptions();
    AuthManager::Instance().SignOut();
    EXPECT_THROW(late.Result(), Cancelled);
    EXPECT_EQ(CodeOf(Client().Sync()), StatusCode::Unauthenticated);
    EXPECT_EQ(Known().UserId, "");
    EXPECT_FALSE(Preferences().Has("UserData"));
    EXPECT_TRUE(Preferences().Has("GameOptionData")) << "language and volumes are the machine's";

    SignIn();
    ResultOf(Client().Sync());
    EXPECT_EQ(tokens, "token 1;token 2;");
}

TEST_F(AccountSync, RenewsTheTokenOnceBeforeItExpires) {
    std::atomic<int> signedIn = 0;
    backend.On(Calls::Identity::SignIn, [&](auto&, auto&, auto& answer) {
        answer.set_userid("kim");
        answer.set_token("token " + std::to_string(++signedIn));
        return Status::OK;
    });
    SignIn();
    const struct {
        double minutes;  // minutes since the previous case
        int tokens;
    } cases[] = {{14, 1}, {2, 2}, {1, 2}, {60, 3}};
    for (const auto& c : cases) {
        Time().Advance(c.minutes * 60);
        const Task<> one = Client().Sync(), another = Client().Sync();
        ResultOf(one);
        ResultOf(another);
        EXPECT_EQ(signedIn, c.tokens) << c.minutes;
    }
}

TEST_F(AccountSync, SendsNoSecretsToAnotherServer) {
    std::string secrets, tokens;
    TestBackend other;
    for (TestBackend* server : {&backend, &other}) {
        server->On(Calls::Identity::SignIn,
            [&, name = server == &other ? "other" : "this"](auto&, auto& request, auto& answer) {
                EXPECT_EQ(secrets.find(request.secret()), std::string::npos);
                secrets += request.secret();
                answer.set_userid("kim");
                answer.set_token(name);
                return Status::OK;
            });
        server->On(Calls::Sync::Sync, [&](auto& context, auto&, auto& answer) {
            const auto token = context.client_metadata().find("token")->second;
            tokens += std::string(token.data(), token.size()) + ";";
            *answer.mutable_userstate() = Kim(7);
            return Status::OK;
        });
    }
    SignIn();
    ResultOf(Client().Sync());
    UseBackend(other.Address(), other.Certificate());
    ResultOf(Client().Sync());
    EXPECT_EQ(tokens, "this;other;");
}

TEST_F(AccountSync, SkipsInvalidProductsOfTheShop) {
    backend.On(Calls::Shop::GetCatalog, [](auto&, auto&, auto& answer) {
        for (const char* id : {"gems", "no times", "gold", "gems"}) {
            Commons::Product& product = *answer.add_products();
            product.set_product_id(id);
            product.set_currency_type("Gem");
            if (product.product_id() == "no times") continue;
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
    EXPECT_GT(DataManager::Products["gold"].Expiration, Time().UtcNow());
}

}  // namespace
}  // namespace Orvanta
