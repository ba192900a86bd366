/*
 * Signs devices in to a CallDispatcher with ID tokens from a local OpenID Connect server and
 * checks which account each device ends up with. A device is identified by a secret made from its
 * machine name, so equal names mean the same device. The database file outlasts the dispatcher, so
 * building a new dispatcher on it acts as a restart. Tests change the player, the fault or the
 * keys of the service before they build a request, because the token is made at that moment.
 */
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

using Fault = OpenIdServer::Fault;

// Players can sign in with an account at an OpenID Connect service.
class ExternalAccounts : public testing::Test {
protected:
    // Declared before the dispatcher, so it is destroyed after it and is still there while the
    // dispatcher shuts down.
    OpenIdServer service;
    const std::string folder = FreshFolder(), file = folder + "/accounts.db";
    std::optional<CallDispatcher> accounts;

    ExternalAccounts() { SetServiceAddress(service.Address()); }
    // The variable belongs to the whole process, so without this later tests would inherit the
    // folder.
    ~ExternalAccounts() override { unsetenv("ORVANTA_CONTENT"); }

    // Configures the address of the sign-in service, as the operator of a region does.
    void SetServiceAddress(const std::string& address) {
        // The content and the variable must be in place before the new dispatcher is built. The
        // variable also applies to a BackendServer that a test starts afterwards.
        OpenIdServer::WriteContent(folder, address);
        setenv("ORVANTA_CONTENT", folder.c_str(), true);
        accounts.reset();
        accounts.emplace(file, std::chrono::hours(1));
    }

    // The padding makes even a short name a secret of at least 32 characters: "desk" gives 36.
    static std::string SecretOf(const std::string& machine) { return machine + std::string(32, '.'); }
    static identity::SignInRequest RequestFrom(const std::string& machine) {
        identity::SignInRequest request;
        request.set_secret(SecretOf(machine));
        return request;
    }
    // With `isToLink`, the request asks to attach the external account to the device's current
    // account, which is refused if another account has it. Otherwise the device may move to the
    // account that is already linked.
    identity::SignInRequest ExternalRequestFrom(
        const std::string& machine, bool isToLink = false, const std::string& backend = {}) const {
        identity::SignInRequest request = RequestFrom(machine);
        request.set_provider("google");
        // The nonce binds the token to this secret and this backend, so changing either afterwards
        // makes the token invalid.
        request.set_idtoken(service.IdToken(SignInNonce(request.secret(), backend)));
        request.set_link(isToLink);
        return request;
    }
    identity::SignInResponse SignIn(
        const identity::SignInRequest& request, const std::string& address = LoopbackAddress) {
        const CallDispatcher::Call call{
            Calls::Identity::SignIn.Path, "", request.SerializeAsString(), "", address};
        // Verifying a token can take a while, so `Prepare` reports through a callback when the
        // call can be handled. `Handle` must get the same call, and not before that. It throws a
        // Refusal if the sign-in is rejected.
        std::promise<void> ready;
        accounts->Prepare(call, [&ready] { ready.set_value(); });
        ready.get_future().wait();
        identity::SignInResponse response;
        response.ParseFromString(accounts->Handle(call));
        return response;
    }
    std::string UserAt(const std::string& machine) { return SignIn(RequestFrom(machine)).userid(); }
    // Gives accepted and refused sign-ins one comparable form: "it is " and the user id, or the
    // status code as a number, such as "16" for UNAUTHENTICATED. Exceptions other than Refusal
    // still fail the test.
    std::string UserOrError(
        const identity::SignInRequest& request, const std::string& address = LoopbackAddress) {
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

TEST_F(ExternalAccounts, OpenTheLinkedAccountOnEachDevice) {
    const std::string kim = UserAt("desk"), other = UserAt("laptop");
    const auto unlinked = SignIn(RequestFrom("desk"));
    EXPECT_EQ(unlinked.linkedemail(), "");
    // The stream is opened before the link is made, so the link's notification is the one message
    // waiting in it.
    const auto open = accounts->OpenStream({Calls::Session::SessionStream.Path, unlinked.token(), "", ""});
    bool isOver = false;
    const auto linked = SignIn(ExternalRequestFrom("desk", true));
    EXPECT_EQ(accounts->PollStream(open, isOver).size(), 1u) << "other devices must be notified of the link";
    EXPECT_EQ(linked.userid(), kim);
    EXPECT_EQ(linked.linkedemail(), "kim@example.org");

    // The laptop has an account of its own, and the external account already belongs to the
    // desk's.
    EXPECT_EQ(UserOrError(ExternalRequestFrom("laptop", true)), alreadyExists);
    EXPECT_EQ(UserAt("laptop"), other) << "a rejected link must not change the account of the device";
    EXPECT_EQ(SignIn(ExternalRequestFrom("laptop")).userid(), kim);
    EXPECT_EQ(SignIn(ExternalRequestFrom("a machine that has lost everything")).userid(), kim);
    SetServiceAddress(service.Address());  // the backend restarts
    // The request has no ID token, so the move to the linked account must have been stored with
    // the laptop's secret.
    EXPECT_EQ(SignIn(RequestFrom("laptop")).linkedemail(), "kim@example.org");
    EXPECT_EQ(UserAt("laptop"), kim);
    EXPECT_EQ(UserAt("desk"), kim);
}

TEST_F(ExternalAccounts, AreLinkedToTheFirstUnlinkedAccount) {
    const std::string kim = UserAt("desk");
    EXPECT_EQ(SignIn(ExternalRequestFrom("desk")).userid(), kim)
        << "the first sign-in must keep the account of the device";
    service.Player = {"lee-elsewhere", "lee@example.org"};
    // The desk's account is already linked to the first player, so it can't take a second external
    // account. The desk now belongs to the new account.
    const std::string lee = SignIn(ExternalRequestFrom("desk")).userid();
    EXPECT_NE(lee, kim) << "another external account must open another account";
    EXPECT_EQ(UserOrError(ExternalRequestFrom("desk", true)), "it is " + lee);
    // Back to the default player, whose account is the first one.
    service.Player = {};
    EXPECT_EQ(SignIn(ExternalRequestFrom("desk")).userid(), kim);
    EXPECT_EQ(UserOrError(ExternalRequestFrom("desk", true)), "it is " + kim)
        << "linking a linked account again must change nothing";
}

TEST_F(ExternalAccounts, AreUnlinkedWhenTheAccountIsDeleted) {
    const auto kim = SignIn(ExternalRequestFrom("desk"));
    SignIn(ExternalRequestFrom("laptop"));
    accounts->Handle({Calls::UserData::DeleteUser.Path, kim.token(), "", "delete"});
    const auto next = SignIn(RequestFrom("laptop"));
    EXPECT_NE(next.userid(), kim.userid());
    EXPECT_EQ(next.linkedemail(), "");
    // The external account must not lead back to the deleted account either.
    EXPECT_NE(SignIn(ExternalRequestFrom("desk")).userid(), kim.userid());
    // Closes the dispatcher's database before the test looks into the file.
    accounts.reset();
    EXPECT_FALSE(Database(file).Run("SELECT 1 FROM machine WHERE owner = ?", kim.userid()));
}

TEST_F(ExternalAccounts, CantBeOpenedWithInvalidTokens) {
    const std::string kim = SignIn(ExternalRequestFrom("desk")).userid();
    for (const Fault fault : {Fault::OtherClient, Fault::OtherNonce, Fault::OtherIssuer, Fault::Expired,
             Fault::WrongSignature, Fault::NoSignature, Fault::SignedWithPublicKey}) {
        service.CurrentFault = fault;
        // Each request is built after the fault is set, so its token has that fault.
        EXPECT_EQ(UserOrError(ExternalRequestFrom("thief")), unauthenticated) << int(fault);
    }
    service.CurrentFault = Fault::None;
    identity::SignInRequest nonsense = ExternalRequestFrom("thief");
    // An empty token, one without dots, one with three empty parts, and one with three parts but
    // no usable content.
    for (const char* token : {"", "x", "..", "e30.e30.e30"}) {
        nonsense.set_idtoken(token);
        EXPECT_EQ(UserOrError(nonsense), unauthenticated) << token;
    }
    // The token itself is valid, but its nonce was made from the desk's secret.
    identity::SignInRequest stolen = ExternalRequestFrom("desk");
    stolen.set_secret(SecretOf("thief"));
    EXPECT_EQ(UserOrError(stolen), unauthenticated);
    EXPECT_EQ(UserOrError(ExternalRequestFrom("desk", false, "https://192.168.0.66:8100")), unauthenticated)
        << "a token for another backend must be rejected";
    // None of the rejected attempts may have tied this device to the account.
    EXPECT_NE(UserAt("thief"), kim);

    service.Player.IsEmailVerified = false;  // anybody can enter an address that isn't verified
    // The sign-in still succeeds, but the provider's name takes the place of the address.
    EXPECT_EQ(SignIn(ExternalRequestFrom("laptop")).linkedemail(), "google");
}

TEST_F(ExternalAccounts, CanBeOpenedAfterTheServiceHasChangedItsKeys) {
    const std::string kim = SignIn(ExternalRequestFrom("desk")).userid();
    // Built before the keys change, so it is signed with a key that the service then gives up.
    const identity::SignInRequest old = ExternalRequestFrom("laptop");
    service.ChangeKeys();
    EXPECT_EQ(SignIn(ExternalRequestFrom("laptop")).userid(), kim);
    EXPECT_EQ(UserOrError(old), unauthenticated);

    // Discards the requests made so far, so that the next count covers just the 30 attempts below.
    service.TakeRequests();
    for (int i = 0; i < 30; ++i) UserOrError(old, "203.0.113.7");
    EXPECT_LE(service.TakeRequests().size(), 10u)
        << "invalid tokens must not cause unlimited requests to the service";
    // With new keys, the sign-in can't succeed unless the backend asks the service again, although
    // the other address has just used up its share.
    service.ChangeKeys();
    EXPECT_EQ(SignIn(ExternalRequestFrom("laptop"), "203.0.113.8").userid(), kim)
        << "one address must not use up the requests for others";
}

// Other calls and the shutdown of the backend must not wait for the sign-in service.
TEST_F(ExternalAccounts, AreVerifiedWithoutDelayingOtherCalls) {
    // Delays the first step of the verification by a second, but refers to the real keys. The
    // token names the real service as its issuer, not this server.
    WebServer slow;
    slow.Put("/.well-known/openid-configuration",
        {.Body = Format(R"({"jwks_uri": "{0}/keys"})", service.Address()), .Delay = std::chrono::seconds(1)});
    SetServiceAddress(slow.Address());
    accounts.reset();
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    const BackendServer backend({.Folder = FreshFolder()});
    const TestPlayer lee(backend, "Lee");
    const auto kim = lee.Channel().Call(Calls::Identity::SignIn, ExternalRequestFrom("desk"));
    // Completes a whole call while the sign-in is still waiting for the slow server.
    lee.State();
    EXPECT_FALSE(kim.Done());
    EXPECT_EQ(CodeOf(kim), StatusCode::Unauthenticated) << "a token of another issuer must be rejected";

    const LogSink before = ReplaceConsoleLog([](auto...) {});
    // Nothing is expected to listen on this port. A service that can't be reached must give a
    // different error than an invalid token.
    SetServiceAddress("http://127.0.0.1:1");
    EXPECT_EQ(UserOrError(ExternalRequestFrom("desk")), unavailable);
    WebServer endless;
    // The 100,000 spaces leave the JSON valid, so its length is the one reason to reject it.
    endless.Put("/.well-known/openid-configuration",
        {.Body = Format(R"({"jwks_uri": "{0}/keys"{1}})", service.Address(), std::string(100'000, ' '))});
    SetServiceAddress(endless.Address());
    EXPECT_EQ(UserOrError(ExternalRequestFrom("desk")), unavailable)
        << "a response that is too long must be rejected";
    ReplaceConsoleLog(before);
}

}  // namespace
}  // namespace Orvanta::Backend
