#pragma once

#include <openssl/types.h>
#include <memory>

#include "core/Json.h"
#include "support/WebServer.h"
#include "web/WebForm.h"

namespace Orvanta {

// An OpenID Connect service on this machine. It can also return wrong responses.
class OpenIdServer {
public:
    enum class Lie {
        None,
        OtherState,           // the redirect to the game has the state of another sign-in
        OtherGame,            // the ID token was issued to another client
        OtherMachine,         // the ID token has another nonce
        OtherService,         // the ID token has another issuer
        Old,                  // the ID token has expired
        WrongSignature,       // the ID token was changed after it was signed
        NoSignature,          // the ID token's header says that it isn't signed
        SignedWithPublicKey,  // the ID token is signed with the public key as an HMAC secret
    };
    struct Person {
        std::string Id = "kim-elsewhere", Email = "kim@example.org";
        bool IsEmailVerified = true;
    };
    static constexpr const char *ClientId = "the-game", *ClientSecret = "no-real-secret";

    // Port 0 means any free port. If `asks` is true, a page lets the user choose who signs in; otherwise it
    // is always Player.
    explicit OpenIdServer(int port = 0, bool asks = false);

    Person Player;
    Lie Lies = Lie::None;
    bool Refuses = false;  // the player cancels the sign-in

    std::string Address() const { return _web.Address(); }
    // Writes the table of a region whose sign-in service is at the address.
    static void WriteContent(const std::string& folder, const std::string& address);
    // Returns an ID token like the one that the game gets, for tests without a browser.
    std::string IdToken(const std::string& nonce) const { return IdTokenOf(Player, nonce); }
    void ChangeKeys();  // tokens with the old signature become invalid
    std::vector<std::string> TakeRequests() { return _web.TakeRequests(); }
    std::vector<std::string> Revoked() const { return _revoked; }

private:
    using Page = WebServer::Page;
    Page SignIn(const WebForm& question);
    Page GiveToken(const WebForm& question);
    std::string IdTokenOf(const Person& who, const std::string& nonce) const;
    std::string Signed(const std::string& said) const;
    Json PublishedKeys() const;

    struct Visit {
        WebForm Question;
        Person Who;
    };
    bool _asks;
    std::map<std::string, Visit, std::less<>> _visits;  // by authorization code
    std::vector<std::string> _revoked;
    std::string _keyId;
    std::shared_ptr<EVP_PKEY> _key;
    WebServer _web;  // must be the last member, because its thread uses the others
};

}  // namespace Orvanta
