/*
 * Signs in with tokens from a local OpenID Connect service and checks which backend account each
 * device then opens. Most tests drive a CallDispatcher directly: the request builders extend each
 * other from a plain sign-in to an external one and then to a link, and SignIn passes the request
 * through Prepare and Handle. SetServiceAddress creates a new dispatcher over the same database
 * file, so accounts outlive the change. The last test uses a whole backend to see that a slow
 * service doesn't hold up other calls.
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
    OpenIdServer service;
    const std::string folder = FreshFolder(), file = folder + "/accounts.db";
    // Declared after the service and thus destroyed before it, so the service is still there while
    // the dispatcher shuts down. It is optional so that tests can replace or close it.
    std::optional<CallDispatcher> dispatcher;

    ExternalAccounts() { SetServiceAddress(service.Address()); }
    // The variable belongs to the whole process and would otherwise reach the tests that run
    // afterwards.
    ~ExternalAccounts() override { unsetenv("ORVANTA_CONTENT"); }

    // Configures the address of the sign-in service, as the operator of a region does.
    void SetServiceAddress(const std::string& address) {
        // The content and the variable must be in place before the new dispatcher is created, so
        // that it starts with the new address.
        OpenIdServer::WriteContent(folder, address);
        setenv("ORVANTA_CONTENT", folder.c_str(), true);
        dispatcher.reset();
        dispatcher.emplace(file, std::chrono::hours(1));
    }

    // Depends on the name alone, so the same name stands for the same device in each request. The
    // padding makes short names long: "desk" becomes a secret of 36 characters.
    static std::string SecretOf(const std::string& device) { return device + std::string(32, '.'); }
    // Signs in with the account of the device.
    static identity::SignInRequest RequestFrom(const std::string& device) {
        identity::SignInRequest request;
        request.set_secret(SecretOf(device));
        return request;
    }
    // Signs in with the external account.
    identity::SignInRequest ExternalRequestFrom(
        const std::string& device, const std::string& backend = {}) const {
        identity::SignInRequest request = RequestFrom(device);
        request.set_provider("google");
        // The nonce ties the token to the secret of this device and to one backend. A token that
        // is sent with another secret or to another backend no longer matches.
        request.set_idtoken(service.IdToken(SignInNonce(request.secret(), backend)));
        return request;
    }
    // Links the account of the device to the external account.
    identity::SignInRequest LinkRequestFrom(const std::string& device) const {
        identity::SignInRequest request = ExternalRequestFrom(device);
        request.set_link(true);
        return request;
    }
    identity::SignInResponse SignIn(
        const identity::SignInRequest& request, const std::string& address = LoopbackAddress) {
        const CallDispatcher::Call call{
            Calls::Identity::SignIn.Path, "", request.SerializeAsString(), "", address};
        std::promise<void> ready;
        // Handle may run only after Prepare has reported that the call is ready. Waiting here also
        // keeps the promise alive, to which the callback holds a reference.
        dispatcher->Prepare(call, [&ready] { ready.set_value(); });
        ready.get_future().wait();
        identity::SignInResponse response;
        response.ParseFromString(dispatcher->Handle(call));
        return response;
    }
    std::string UserIdOn(const std::string& device) { return SignIn(RequestFrom(device)).userid(); }
    // Returns the user's id, or the code of the error if the backend rejects the request.
    std::string UserIdOrError(
        const identity::SignInRequest& request, const std::string& address = LoopbackAddress) {
        // Ids and error codes both come back as strings, so tests can compare either with one
        // expression. A rejected token, for example, yields "16", the gRPC code for
        // UNAUTHENTICATED.
        try {
            return SignIn(request, address).userid();
        } catch (const Refusal& refusal) {
            return Format("{0}", int(refusal.Code));
        }
    }
    const std::string unauthenticated = Format("{0}", int(grpc::StatusCode::UNAUTHENTICATED)),
                      alreadyExists = Format("{0}", int(grpc::StatusCode::ALREADY_EXISTS)),
                      unavailable = Format("{0}", int(grpc::StatusCode::UNAVAILABLE));
};

TEST_F(ExternalAccounts, OpenTheLinkedAccountOnEachDevice) {
    const std::string kimId = UserIdOn("desk"), otherId = UserIdOn("laptop");
    const auto unlinked = SignIn(RequestFrom("desk"));
    EXPECT_EQ(unlinked.linkedemail(), "");
    // Opened before the link with the token of the same account, so the poll below finds exactly
    // the message that the link causes.
    const auto stream =
        dispatcher->OpenStream({Calls::Session::SessionStream.Path, unlinked.token(), "", ""});
    bool isOver = false;
    const auto linked = SignIn(LinkRequestFrom("desk"));
    EXPECT_EQ(dispatcher->PollStream(stream, isOver).size(), 1u)
        << "other devices must be notified of the link";
    EXPECT_EQ(linked.userid(), kimId);
    EXPECT_EQ(linked.linkedemail(), "kim@example.org");

    EXPECT_EQ(UserIdOrError(LinkRequestFrom("laptop")), alreadyExists);
    EXPECT_EQ(UserIdOn("laptop"), otherId) << "a rejected link must not change the account of the device";
    // Unlike a link, a sign-in with the external account moves the laptop from its own account to
    // the linked one.
    EXPECT_EQ(SignIn(ExternalRequestFrom("laptop")).userid(), kimId);
    EXPECT_EQ(SignIn(ExternalRequestFrom("a new device")).userid(), kimId);
    SetServiceAddress(service.Address());  // the backend restarts
    // A plain request is enough now: the database remembers which account the laptop opens.
    EXPECT_EQ(SignIn(RequestFrom("laptop")).linkedemail(), "kim@example.org");
    EXPECT_EQ(UserIdOn("laptop"), kimId);
    EXPECT_EQ(UserIdOn("desk"), kimId);
}

TEST_F(ExternalAccounts, AreLinkedToTheFirstUnlinkedAccount) {
    const std::string kimId = UserIdOn("desk");
    EXPECT_EQ(SignIn(ExternalRequestFrom("desk")).userid(), kimId)
        << "the first sign-in must keep the account of the device";
    // The account of the device is already linked to the first external account, so this one can't
    // be linked to it as well.
    service.Player = {"lee-elsewhere", "lee@example.org"};
    const std::string leeId = SignIn(ExternalRequestFrom("desk")).userid();
    EXPECT_NE(leeId, kimId) << "another external account must open another account";
    // The previous sign-in moved the device to the second account, which is therefore the one that
    // this link concerns.
    EXPECT_EQ(UserIdOrError(LinkRequestFrom("desk")), leeId);
    service.Player = {};
    EXPECT_EQ(SignIn(ExternalRequestFrom("desk")).userid(), kimId);
    EXPECT_EQ(UserIdOrError(LinkRequestFrom("desk")), kimId)
        << "linking a linked account again must change nothing";
}

TEST_F(ExternalAccounts, AreUnlinkedWhenTheAccountIsDeleted) {
    const auto kim = SignIn(ExternalRequestFrom("desk"));
    // Brings a second device to the same account, so that the deletion has to release both.
    SignIn(ExternalRequestFrom("laptop"));
    dispatcher->Handle({Calls::UserData::DeleteUser.Path, kim.token(), "", "delete"});
    const auto newAccount = SignIn(RequestFrom("laptop"));
    EXPECT_NE(newAccount.userid(), kim.userid());
    EXPECT_EQ(newAccount.linkedemail(), "");
    // The link is gone as well: the same external account now leads to another backend account.
    EXPECT_NE(SignIn(ExternalRequestFrom("desk")).userid(), kim.userid());
    // Closes the dispatcher before the test opens its database file directly.
    dispatcher.reset();
    EXPECT_FALSE(Database(file).Run("SELECT 1 FROM machine WHERE owner = ?", kim.userid()))
        << "no device may be left that opens the deleted account";
}

TEST_F(ExternalAccounts, CantBeOpenedWithInvalidTokens) {
    // Links an account first, so that a token accepted by mistake would have something to open.
    const std::string kimId = SignIn(ExternalRequestFrom("desk")).userid();
    for (const Fault fault : {Fault::OtherClient, Fault::OtherNonce, Fault::OtherIssuer, Fault::Expired,
             Fault::WrongSignature, Fault::NoSignature, Fault::SignedWithPublicKey}) {
        service.CurrentFault = fault;
        EXPECT_EQ(UserIdOrError(ExternalRequestFrom("thief")), unauthenticated) << int(fault);
    }
    service.CurrentFault = Fault::None;
    identity::SignInRequest invalidRequest = ExternalRequestFrom("thief");
    for (const char* token : {"", "x", "..", "e30.e30.e30"}) {
        invalidRequest.set_idtoken(token);
        EXPECT_EQ(UserIdOrError(invalidRequest), unauthenticated) << token;
    }
    // The token itself is valid, but its nonce was made from the secret of the other device.
    identity::SignInRequest stolenRequest = ExternalRequestFrom("desk");
    stolenRequest.set_secret(SecretOf("thief"));
    EXPECT_EQ(UserIdOrError(stolenRequest), unauthenticated);
    EXPECT_EQ(UserIdOrError(ExternalRequestFrom("desk", "https://192.168.0.66:8100")), unauthenticated)
        << "a token for another backend must be rejected";
    // None of the rejected attempts may have tied this device to the linked account.
    EXPECT_NE(UserIdOn("thief"), kimId);

    service.Player.IsEmailVerified = false;  // anybody can enter an address that isn't verified
    // Without a verified address, the name of the provider is shown in its place.
    EXPECT_EQ(SignIn(ExternalRequestFrom("laptop")).linkedemail(), "google");
}

TEST_F(ExternalAccounts, CanBeOpenedAfterTheServiceHasChangedItsKeys) {
    const std::string kimId = SignIn(ExternalRequestFrom("desk")).userid();
    // Holds a token signed with the old key, for use after the change.
    const identity::SignInRequest oldRequest = ExternalRequestFrom("laptop");
    service.ChangeKeys();
    // The new token can be verified only with the new keys, so the backend must notice the change
    // and fetch them again.
    EXPECT_EQ(SignIn(ExternalRequestFrom("laptop")).userid(), kimId);
    EXPECT_EQ(UserIdOrError(oldRequest), unauthenticated);

    // Drops the requests recorded so far, so that only those caused by the loop are counted.
    service.TakeRequests();
    // Each of these tokens names a key that the service no longer has, which could make the
    // backend ask for the keys every time. Thirty attempts may lead to ten requests at most.
    for (int i = 0; i < 30; ++i) UserIdOrError(oldRequest, "203.0.113.7");
    EXPECT_LE(service.TakeRequests().size(), 10u)
        << "invalid tokens must not cause unlimited requests to the service";
    service.ChangeKeys();
    EXPECT_EQ(SignIn(ExternalRequestFrom("laptop"), "203.0.113.8").userid(), kimId)
        << "one address must not use up the requests for others";
}

// Other calls and the shutdown of the backend must not wait for the sign-in service.
TEST_F(ExternalAccounts, AreVerifiedWithoutDelayingOtherCalls) {
    WebServer slowService;
    // Only the configuration is delayed, by one second. The keys still come from the fixture's
    // service, which also issues the token.
    slowService.Put("/.well-known/openid-configuration",
        {.Body = Format(R"({"jwks_uri": "{0}/keys"})", service.Address()), .Delay = std::chrono::seconds(1)});
    SetServiceAddress(slowService.Address());
    dispatcher.reset();
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    const BackendServer backend({.Folder = FreshFolder()});
    const TestPlayer lee(backend, "Lee");
    // Keeps the pending call instead of waiting for it, so that the next call overlaps with the
    // delay.
    const auto signIn = lee.Channel().Call(Calls::Identity::SignIn, ExternalRequestFrom("desk"));
    lee.State();
    EXPECT_FALSE(signIn.Done()) << "another call must be handled while the service is slow";
    EXPECT_EQ(CodeOf(signIn), StatusCode::Unauthenticated) << "a token of another issuer must be rejected";

    const LogRedirection silence([](auto...) {});
    // Nothing is expected to listen on this port, so the connection fails. The call also creates
    // the dispatcher again, which was closed above and is needed by UserIdOrError.
    SetServiceAddress("http://127.0.0.1:1");
    EXPECT_EQ(UserIdOrError(ExternalRequestFrom("desk")), unavailable);
    WebServer endlessService;
    // The response is valid JSON, padded with 100,000 spaces before the closing brace, so its
    // length is the only reason to reject it. The error is the one for an unreachable service, not
    // the one for an invalid token.
    endlessService.Put("/.well-known/openid-configuration",
        {.Body = Format(R"({"jwks_uri": "{0}/keys"{1}})", service.Address(), std::string(100'000, ' '))});
    SetServiceAddress(endlessService.Address());
    EXPECT_EQ(UserIdOrError(ExternalRequestFrom("desk")), unavailable)
        << "a response that is too long must be rejected";
}

}  // namespace
}  // namespace Orvanta::Backend
