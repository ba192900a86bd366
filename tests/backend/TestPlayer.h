/*
 * Signs in to a backend during construction, so a finished object already has an account id and a
 * token. Calls then go through a channel from the same address and certificate, with the token and
 * the device in their headers.
 */
#pragma once

#include <string>

#include "BackendServer.h"
#include "calls/Identity.h"
#include "calls/Sync.h"
#include "connection/calls/GrpcUtils.h"
#include "support/CallResults.h"

namespace Orvanta {

// A client that is signed in to a backend. Clients with the same secret use the same account.
class TestPlayer {
public:
    std::string Id, Token, Device;

    explicit TestPlayer(const BackendServer& backend, const std::string& secret = "Kim")
        : TestPlayer(backend.Address(), backend.Certificate(), secret) {}
    TestPlayer(const std::string& address, const std::string& certificate, const std::string& secret)
        : _address(address),
          _certificate(certificate) {
        identity::SignInRequest request;
        // The padding makes even a short secret longer than 32 characters: "Kim" is sent with 35.
        request.set_secret(secret + std::string(32, '.'));
        // Uses the channel directly, because Call would add the headers of a token that doesn't
        // exist yet.
        const identity::SignInResponse response = ResultOf(Channel().Call(Calls::Identity::SignIn, request));
        Id = response.userid();
        Token = response.token();
    }

    GrpcChannel Channel() const { return GrpcUtils::GetChannel(_address, _certificate); }
    template <class Request, class Response>
    Task<Response> Call(UnaryCall<Request, Response> call, const Request& request = {}) const {
        return Channel().Call(call, request, Headers());
    }
    // Built anew for each call, so a changed Token or Device applies from the next call on.
    CallHeaders Headers() const { return {{"token", Token}, {"device", Device}}; }
    // Fetches the account's current state.
    Commons::UserState State() const { return ResultOf(Call(Calls::Sync::Sync)).userstate(); }

private:
    std::string _address, _certificate;
};

}  // namespace Orvanta
