#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <future>
#include <optional>

#include "TestPlayer.h"
#include "calls/Session.h"
#include "calls/SignInNonce.h"
#include "calls/UserData.h"
#include "core/Files.h"
#include "core/Log.h"
#include "core/Text.h"
#include "server/CallDispatcher.h"
#include "support/FreshFolder.h"
#include "support/OpenIdServer.h"

namespace Orvanta::Backend {
namespace {

using Lie = OpenIdServer::Lie;

// Players can sign in with an account at an OpenID Connect service.
class AccountsElsewhere : public testing::Test {
protected:
    OpenIdServer service;
    const std::string folder = FreshFolder(), file = folder + "/accounts.db";
    std::optional<CallDispatcher> accounts;

    AccountsElsewhere() { Know(service.Address()); }
    ~AccountsElsewhere() override { unsetenv("ORVANTA_CONTENT"); }

    // Configures the address of the sign-in service, as the operator of a region does.
    void Know(const std::string& address) {
        OpenIdServer::WriteContent(folder, address);
        setenv("ORVANTA_CONTENT", folder.c_str(), true);
        accounts.reset();
        accounts.emplace(file, std::chrono::hours(1));
    }

    static std::string SecretOf(const std::string& machine) { return machine + std::string(32, '.'); }
    static identity::SignInRequest From(const std::string& machine) {
        identity::SignInRequest request;
        request.set_secret(SecretOf(machine));
        return request;
    }
    identity::SignInRequest Through(
        const std::string& machine, bool isToLink = false, const std::string& backend = {}) const {
        identity::SignInRequest request = From(machine);
        request.set_provider("google");
        request.set_idtoken(service.IdToken(SignInNonce(request.secret(), backend)));
        request.set_link(isToLink);
        return request;
    }
    identity::SignInResponse SignIn(
        const identity::SignInRequest& request, const std::string& address = LoopbackAddress) {
        const CallDispatcher::Call call{
            Calls::Identity::SignIn.Path, "", request.SerializeAsString(), "", address};
        std::promise<void> ready;
        accounts->Prepare(call, [&ready] { ready.set_value(); });
        ready.get_future().wait();
        identity::SignInResponse response;
        response.ParseFromString(accounts->Handle(call));
        return response;
    }
    std::string WhoIsAt(const std::string& machine) { return SignIn(From(machine)).userid(); }
    std::string WhyNot(const identity::SignInRequest& request, const std::string& address = LoopbackAddress) {
        try {
            return "it is " + SignIn(request, address).userid();
        } catch (const Refusal& refusal) {
            return Format("{0}", int(refusal.Code));
        }
    }
    const std::string unauthenticated = Format("{0}", int(grpc::StatusCode::UNAUTHENTICATED)),
                      alreadyExists = Format("{0}", int(grpc::StatusCode::ALREADY_EXISTS)),
                      unavailable = Format("{0}", int(grpc::StatusCode::UNAVAILABLE));
};

TEST_F(AccountsElsewhere, OpenTheSameOneOnEachMachine) {
    const std::string kim = WhoIsAt("desk"), other = WhoIsAt("laptop");
    const auto unlinked = SignIn(From("desk"));
    EXPECT_EQ(unlinked.linkedemail(), "");
    const auto open = accounts->OpenStream({Calls::Session::SessionStream.Path, unlinked.token(), "", ""});
    bool isOver = false;
    const auto linked = SignIn(Through("desk", true));
    EXPECT_EQ(accounts->PollStream(open, isOver).size(), 1u) << "the settings of other devices don't show it";
    EXPECT_EQ(linked.userid(), kim);
    EXPECT_EQ(linked.linkedemail(), "kim@example.org");

    EXPECT_EQ(WhyNot(Through("laptop", true)), alreadyExists);
    EXPECT_EQ(WhoIsAt("laptop"), other) << "refused, but moved";
    EXPECT_EQ(SignIn(Through("laptop")).userid(), kim);
    EXPECT_EQ(SignIn(Through("a machine that has lost everything")).userid(), kim);
    Know(service.Address());  // the backend restarts
    EXPECT_EQ(SignIn(From("laptop")).linkedemail(), "kim@example.org");
    EXPECT_EQ(WhoIsAt("laptop"), kim);
    EXPECT_EQ(WhoIsAt("desk"), kim);
}

TEST_F(AccountsElsewhere, ComeToWhoeverSignsInFirst) {
    const std::string kim = WhoIsAt("desk");
    EXPECT_EQ(SignIn(Through("desk")).userid(), kim) << "all that was won so far is lost";
    service.Player = {"lee-elsewhere", "lee@example.org"};
    const std::string lee = SignIn(Through("desk")).userid();
    EXPECT_NE(lee, kim) << "whoever sits down at this machine has Kim's account";
    EXPECT_EQ(WhyNot(Through("desk", true)), "it is " + lee);
    service.Player = {};
    EXPECT_EQ(SignIn(Through("desk")).userid(), kim);
    EXPECT_EQ(WhyNot(Through("desk", true)), "it is " + kim) << "it is linked already";
}

TEST_F(AccountsElsewhere, AreForgottenWithTheOneHere) {
    const auto kim = SignIn(Through("desk"));
    SignIn(Through("laptop"));
    accounts->Handle({Calls::UserData::DeleteUser.Path, kim.token(), "", "delete"});
    const auto next = SignIn(From("laptop"));
    EXPECT_NE(next.userid(), kim.userid());
    EXPECT_EQ(next.linkedemail(), "");
    EXPECT_NE(SignIn(Through("desk")).userid(), kim.userid());
    accounts.reset();
    EXPECT_FALSE(Database(file).Run("SELECT 1 FROM machine WHERE owner = ?", kim.userid()));
}

TEST_F(AccountsElsewhere, OpenNothingByLies) {
    const std::string kim = SignIn(Through("desk")).userid();
    for (const Lie lie : {Lie::OtherGame, Lie::OtherMachine, Lie::OtherService, Lie::Old, Lie::WrongSignature,
             Lie::NoSignature, Lie::SignedWithPublicKey}) {
        service.Lies = lie;
        EXPECT_EQ(WhyNot(Through("thief")), unauthenticated) << int(lie);
    }
    service.Lies = Lie::None;
    identity::SignInRequest nonsense = Through("thief");
    for (const char* token : {"", "x", "..", "e30.e30.e30"}) {
        nonsense.set_idtoken(token);
        EXPECT_EQ(WhyNot(nonsense), unauthenticated) << token;
    }
    identity::SignInRequest stolen = Through("desk");
    stolen.set_secret(SecretOf("thief"));
    EXPECT_EQ(WhyNot(stolen), unauthenticated);
    EXPECT_EQ(WhyNot(Through("desk", false, "https://192.168.0.66:8100")), unauthenticated)
        << "whoever runs another backend comes in with what its players show there";
    EXPECT_NE(WhoIsAt("thief"), kim);

    service.Player.IsEmailVerified = false;  // anybody can enter an address that isn't verified
    EXPECT_EQ(SignIn(Through("laptop")).linkedemail(), "google");
}

TEST_F(AccountsElsewhere, StillOpenThemWhenTheServiceChangesItsKeys) {
    const std::string kim = SignIn(Through("desk")).userid();
    const identity::SignInRequest old = Through("laptop");
    service.ChangeKeys();
    EXPECT_EQ(SignIn(Through("laptop")).userid(), kim);
    EXPECT_EQ(WhyNot(old), unauthenticated);

    service.TakeRequests();
    for (int i = 0; i < 30; ++i) WhyNot(old, "203.0.113.7");
    EXPECT_LE(service.TakeRequests().size(), 10u) << "strangers can make the backend ask without an end";
    service.ChangeKeys();
    EXPECT_EQ(SignIn(Through("laptop"), "203.0.113.8").userid(), kim)
        << "strangers have used up all questions";
}

// Other calls and the shutdown of the backend must not wait for the sign-in service.
TEST_F(AccountsElsewhere, AreAskedForBesideAllElse) {
    WebServer slow;
    slow.Put("/.well-known/openid-configuration",
        {.Body = Format(R"({"jwks_uri": "{0}/keys"})", service.Address()), .Time = std::chrono::seconds(1)});
    Know(slow.Address());
    accounts.reset();
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    const BackendServer backend({.Folder = FreshFolder()});
    const TestPlayer lee(backend, "Lee");
    const auto kim = lee.Channel().Call(Calls::Identity::SignIn, Through("desk"));
    lee.State();
    EXPECT_FALSE(kim.Done());
    EXPECT_EQ(CodeOf(kim), StatusCode::Unauthenticated) << "the keys are right, but it isn't their service";

    const LogSink before = ReplaceConsoleLog([](auto...) {});
    Know("http://127.0.0.1:1");
    EXPECT_EQ(WhyNot(Through("desk")), unavailable);
    WebServer endless;
    endless.Put("/.well-known/openid-configuration",
        {.Body = Format(R"({"jwks_uri": "{0}/keys"{1}})", service.Address(), std::string(100'000, ' '))});
    Know(endless.Address());
    EXPECT_EQ(WhyNot(Through("desk")), unavailable) << "it has read all that";
    ReplaceConsoleLog(before);
}

}  // namespace
}  // namespace Orvanta::Backend
