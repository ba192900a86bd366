#pragma once

#include <cjose/cjose.h>

#include <memory>
#include <nlohmann/json.hpp>
#include <string>
#include <string_view>

#include "core/Json.h"
#include "store/Moment.h"

namespace Orvanta::Backend {

// What another service says of one of its accounts, as OpenID Connect has it. Anybody can write one, so nothing in it counts before
// Verify. It is a secret while it is valid: errors don't quote it.
class IdToken {
public:
    explicit IdToken(const std::string& text);  // refused if it is none

    std::string KeyId() const;     // of the key that is said to have signed it
    std::string Audience() const;  // the program that it is for; empty for several
    std::string Nonce() const;     // what the player's game wanted to have vouched for as well

    struct Person {
        std::string Id;     // never given to anybody else there
        std::string Email;  // empty unless the service knows that it is theirs
    };
    // `key` is public, and JSON. Refused if the token is forged, old, or comes from somebody else.
    Person Verify(const std::string& key, std::string_view issuer, Moment now) const;

private:
    bool IsSignedBy(const std::string& key) const;
    std::string Header(const char* name) const;

    std::unique_ptr<cjose_jws_t, void (*)(cjose_jws_t*)> _signed;
    Json _claims;
};

}  // namespace Orvanta::Backend
