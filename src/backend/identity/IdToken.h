#pragma once

#include <cjose/cjose.h>

#include <memory>
#include <nlohmann/json.hpp>
#include <string>
#include <string_view>

#include "core/Json.h"
#include "store/Moment.h"

namespace Orvanta::Backend {

// An OpenID Connect ID token, with which another service confirms who has signed in there. Anybody can write
// such a token, so call Verify before you trust its content. Error messages don't quote the token, because a
// valid one can be used to sign in.
class IdToken {
public:
    explicit IdToken(const std::string& text);  // throws a Refusal if the text isn't an ID token

    std::string KeyId() const;  // returns the id of the key with which the token claims to be signed
    // Returns the id of the program for which the token was issued. Empty if there are several.
    std::string Audience() const;
    // Returns the nonce with which the client requested the token: see SignInNonce.
    std::string Nonce() const;

    struct Subject {        // who has signed in
        std::string Id;     // of the account at that service, which never reuses it
        std::string Email;  // empty unless the service has verified it
    };
    // `key` is the service's public key as JSON. Throws a Refusal if the token isn't signed with it, has
    // expired, or was issued by another service.
    Subject Verify(const std::string& key, std::string_view issuer, Moment now) const;

private:
    bool IsSignedWith(const std::string& key) const;
    std::string Header(const char* name) const;

    std::unique_ptr<cjose_jws_t, void (*)(cjose_jws_t*)> _jws;
    Json _claims;
};

}  // namespace Orvanta::Backend
